import { REQUEST_KINDS, REQUEST_LIST } from '@/contract/approvals'
import type { WaitingWork } from '../staff/endpoints'
import { LISTS } from './lists'
import { ApprovalRequests } from './tables'

export default ((records, user_id) => {
  const waiting = records.find(ApprovalRequests, { where: LISTS[REQUEST_LIST.waiting](user_id, records), order: ['id'] })
  const names = waiting.map(({ user_name, general_type }) => `${user_name}的${REQUEST_KINDS[general_type]}`)
  return names.length ? `还有${names.length}份申请等他审批，请申请人改选审批人：${[...new Set(names)].slice(0, 5).join('、')}` : ''
}) satisfies WaitingWork
