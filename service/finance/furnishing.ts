import { ACCOUNT_TYPE } from '@/contract/finance'
import type { Furnishing } from '../core/furnishing'
import { carryOver } from './carry-over'
import { PayAccounts } from './tables'

const ACCOUNTS = [
  [ACCOUNT_TYPE.cash, '现金'],
  [ACCOUNT_TYPE.weixin, '微信'],
  [ACCOUNT_TYPE.alipay, '支付宝'],
  [ACCOUNT_TYPE.draft, '汇票'],
  [ACCOUNT_TYPE.petty, '备用金'],
] as const

export default (({ give, records, founder }) => {
  const blank = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  for (const [pay_type, pay_name] of ACCOUNTS) give(PayAccounts, [{ ...blank, pay_type, pay_name, is_open: 1, balance: 0 }], { pay_type })
  carryOver({ records, account: founder })
}) satisfies Furnishing
