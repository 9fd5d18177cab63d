/*
 * Guards changes to repair requests. The stored status is read first, a done or closed request is
 * refused with a message naming that status and the attempted step, and otherwise the given fields
 * are written.
 */
import { REPAIR_REQUEST_STATE, REPAIR_REQUEST_TAGS } from '@/contract/repairs'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type RepairRequest, RepairRequests } from './tables'

/** Changes a request that is neither completed nor closed. */
export function changeOpenRequest(records: Records, back_id: number, step: string, change: Partial<RepairRequest>) {
  const { status_back } = records.need(RepairRequests, back_id)
  if (status_back === REPAIR_REQUEST_STATE.done || status_back === REPAIR_REQUEST_STATE.closed)
    refuse(`维修${REPAIR_REQUEST_TAGS[status_back]!.name}，不能${step}`)
  records.change(RepairRequests, back_id, change)
}
