// What each list of the approval centre holds. The workbench counts by the same conditions.
import { REQUEST_LIST, REQUEST_STATE, type RequestList } from '@/contract/approvals'
import { DECISION } from '@/contract/books'
import { among, type Records, type Where } from '../core/store'
import { unsettled } from './orders'
import { ApprovalCopies, ApprovalRequests, ApprovalSteps } from './tables'

type Requests = Where<typeof ApprovalRequests>

/** All but drafts. */
export const FILED = { state: { not: REQUEST_STATE.draft } }

export const unreadBy = (user_id: number): Requests => ({ ...FILED, id: among(ApprovalCopies, 'request_id', { user_id, is_read: 0 }) })

export const LISTS: Record<RequestList, (user_id: number, records: Records) => Requests> = {
  [REQUEST_LIST.mine]: (user_id) => ({ ...FILED, user_id }),
  [REQUEST_LIST.drafts]: (user_id) => ({ state: REQUEST_STATE.draft, user_id }),
  [REQUEST_LIST.waiting]: (user_id) => ({ waits_for: user_id }),
  [REQUEST_LIST.decided]: (user_id) => ({
    ...FILED,
    id: among(ApprovalSteps, 'request_id', { user_id, decision: [DECISION.passed, DECISION.refused] }),
  }),
  [REQUEST_LIST.copies]: (user_id) => ({ ...FILED, id: among(ApprovalCopies, 'request_id', { user_id }) }),
  [REQUEST_LIST.unpaid]: (_, records) => ({ id: unsettled(records).map(({ id }) => id) }),
}

/** All of the conditions, also where they name the same column. */
export const allOf = (...[first, ...rest]: Requests[]): Requests => (rest.length ? { ...first, any: [allOf(...rest)] } : first!)
