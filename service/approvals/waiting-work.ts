import { REQUEST_KINDS, REQUEST_STATE } from '@/contract/approvals'
import { DECISION } from '@/contract/books'
import { among } from '../core/store'
import type { WaitingWork } from '../staff/endpoints'
import { latestLoans } from './loans'
import { ApprovalRequests, ApprovalSteps } from './tables'

/** Also those on which others decide first: they would stop at him later, when nobody thinks of it. */
export default ((records, user_id) => {
  const undecided = among(ApprovalSteps, 'request_id', { user_id, decision: DECISION.waits })
  const waiting = records.find(ApprovalRequests, { where: { state: REQUEST_STATE.open, id: undecided }, order: ['id'] })
  const names = waiting.map(({ user_name, general_type }) => `${user_name}的${REQUEST_KINDS[general_type]}`)
  const loans = latestLoans(records, user_id)
  return [
    names.length && `还有${names.length}份申请等他审批，请申请人改选审批人：${[...new Set(names)].slice(0, 5).join('、')}`,
    loans && `他${loans}，请先核对、收回`,
  ]
    .filter(Boolean)
    .join('。')
}) satisfies WaitingWork
