import type { Furnishing } from '../core/furnishing'
import { PayAccounts } from './tables'

const ACCOUNTS = [
  [1, '现金'],
  [3, '微信'],
  [4, '支付宝'],
] as const

export default (({ give }) => {
  const blank = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  for (const [pay_type, pay_name] of ACCOUNTS) give(PayAccounts, [{ ...blank, pay_type, pay_name, is_open: 1, balance: 0 }], { pay_type })
}) satisfies Furnishing
