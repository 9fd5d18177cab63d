import { REQUEST_LIST } from '@/contract/approvals'
import { may } from '../core/rights'
import type { AreaFigures } from '../home/figures'
import { LISTS, unreadBy } from './lists'
import { ApprovalRequests } from './tables'

export default ((call) => {
  const { records, account } = call
  return {
    audit_number: records.count(ApprovalRequests, LISTS[REQUEST_LIST.waiting](account.user_id, records)),
    read_number: records.count(ApprovalRequests, unreadBy(account.user_id)),
    pay_audit_number: may(call, 'finance.write')
      ? records.count(ApprovalRequests, LISTS[REQUEST_LIST.unpaid](account.user_id, records))
      : 0,
  }
}) satisfies AreaFigures
