import { endpoint, found, nothing, rows } from '../core/endpoints'
import { oneOf } from '../core/fields'
import { paging } from '../core/paging'
import { Agents, type PayAccount, PayAccounts } from './tables'

/** Readers tell the two payment services apart by these ids. */
const SERVICES = { weixin: { pay_type: 3, pay_id: 14 }, alipay: { pay_type: 4, pay_id: 1 } }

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
    rows(records.find(PayAccounts, { order: ['pay_type', 'id'] }).map((each) => ({ id: each.id, pay_name: each.pay_name }))),
  ),

  '/api/finance/get_pay_info': endpoint(
    'anyone',
    { pay_type: oneOf(['weixin', 'alipay', 'bank'], '账户类型') },
    ({ pay_type }, { records }) => {
      if (pay_type === 'bank') return rows(records.find(PayAccounts, { where: { pay_type: 5 }, order: ['id'] }).map(bankRow))
      const service = SERVICES[pay_type]
      const account = records.first(PayAccounts, { pay_type: service.pay_type })
      if (!account) return nothing('尚未设置账户')
      const { payment_name, payment_account, is_open, pay_config } = account
      return found({ pay_type, pay_id: service.pay_id, payment_name, payment_account, enabled: is_open, pay_config })
    },
  ),

  '/api/finance/agent_list': endpoint('anyone', { page: paging() }, ({ page }, { records }) => rows(records.find(Agents, page))),
}
