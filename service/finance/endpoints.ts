import { ACCOUNT_TYPE } from '@/contract/finance'
import { endpoint, found, nothing, rows } from '../core/endpoints'
import { oneOf } from '../core/fields'
import { paging } from '../core/paging'
import { accountsInUse } from './money'
import { Agents, type PayAccount } from './tables'

/** Readers tell the two payment services apart by these ids. */
const SERVICES = { weixin: 14, alipay: 1 }
/** Forms reach these by their way of payment alone. */
const UNLISTED: number[] = [ACCOUNT_TYPE.draft, ACCOUNT_TYPE.petty]

const bankRow = ({ id: bankaccount_id, bname, bname2, account, account_number, is_open }: PayAccount) => ({
  bankaccount_id,
  bname,
  bname2,
  account,
  account_number,
  is_open,
})

export default {
  '/api/finance/get_all_pay': endpoint('anyone', {}, (_, { records }) =>
    rows(
      accountsInUse(records)
        .filter(({ pay_type }) => !UNLISTED.includes(pay_type))
        .map((each) => ({ id: each.id, pay_name: each.pay_name })),
    ),
  ),

  '/api/finance/get_pay_info': endpoint(
    'anyone',
    { pay_type: oneOf(['weixin', 'alipay', 'bank'], '账户类型') },
    ({ pay_type }, { records }) => {
      const accounts = accountsInUse(records).filter((each) => each.pay_type === ACCOUNT_TYPE[pay_type])
      if (pay_type === 'bank') return rows(accounts.map(bankRow))
      const [account] = accounts
      if (!account) return nothing('尚未设置账户')
      const { payment_name, payment_account, is_open, pay_config } = account
      return found({ pay_type, pay_id: SERVICES[pay_type], payment_name, payment_account, enabled: is_open, pay_config })
    },
  ),

  '/api/finance/agent_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) => rows(records.find(Agents, page))),
}
