// The road of a request: who may do what with it, and the one place where its state changes.
import {
  type Deed,
  isMoneyRequest,
  type PayLogEntry,
  REQUEST_KIND,
  REQUEST_STATE,
  REQUEST_TAGS,
  type RequestState,
} from '@/contract/approvals'
import { DECISION } from '@/contract/books'
import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { isOwner, lackOf, may, type Needed } from '../core/rights'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { isSettled } from './orders'
import { ApprovalCopies, ApprovalRequests, ApprovalSteps, type Copy, type Step, type StoredRequest } from './tables'

const { open, approved, refused, withdrawn, cancelled, draft } = REQUEST_STATE

export interface Request extends StoredRequest {
  steps: Step[]
  copies: Copy[]
}

export function withPeople(records: Records, request: StoredRequest): Request {
  const own = { where: { request_id: request.id }, order: ['id'] } as const
  return { ...request, steps: records.find(ApprovalSteps, own), copies: records.find(ApprovalCopies, own) }
}

const takesPart = (user_id: number, request: Request) =>
  [request, ...request.steps, ...request.copies].some((each) => each.user_id === user_id)

/** Work reports are read with the daily logs. Leave, claims and the like are for those who handle them. */
export function readersOf(general_type: number): Needed {
  if (general_type === REQUEST_KIND.report) return 'office.read'
  return isMoneyRequest(general_type) ? ['office.write', 'finance.read'] : 'office.write'
}

/** A draft is its writer's alone. */
export function mayRead(call: Booker, request: Request): boolean {
  const { user_id } = call.account
  if (request.state === draft) return request.user_id === user_id
  return takesPart(user_id, request) || may(call, readersOf(request.general_type))
}

/** The request, for those who may read it. */
export function readable(call: Booker, id: number): Request {
  const request = withPeople(call.records, call.records.need(ApprovalRequests, id))
  return mayRead(call, request) ? request : refuse('没有权限查看这份申请')
}

/** Nobody pays or lends to themselves, or grants themselves leave: somebody else must agree. Only the owner answers to nobody. */
export function needsOthers(records: Records, request: StoredRequest, approvers: number[]): string | false {
  const { user_id, amount, general_type, own } = request
  const isWorkTime = general_type === REQUEST_KIND.leave || general_type === REQUEST_KIND.overtime
  const borrower = Number(own.borrowinger ?? user_id)
  const alone = [user_id, ...approvers].every((each) => [user_id, borrower].includes(each) && !isOwner(records.need(Accounts, each)))
  const others = `请选择本人${borrower === user_id ? '' : '和借支人'}以外的审批人`
  return alone && (amount > 0 || isWorkTime) && `${isWorkTime ? '请假和加班' : '涉及付款'}的申请，${others}`
}

/** For each deed, why the caller cannot do it now; nothing where they can. */
function obstacles(call: Booker, request: Request): Record<Deed, string | false> {
  const { user_id } = call.account
  const { state, steps } = request
  const unless = (...states: RequestState[]) => !states.includes(state) && (state === open ? '申请正在审批中' : `申请${stateText(state)}`)
  const notMine = request.user_id !== user_id && '只有申请人本人可以操作这份申请'
  const settled = isSettled(call.records, request) && '所请款的单据已经结清，不用再付'
  const isPaid = request.pay_log.some(({ is_pay }) => is_pay) && '申请已经付款'
  const paid = isPaid || settled
  const decided = steps.filter(({ decision }) => decision !== DECISION.waits)
  const passed = steps.filter(({ decision }) => decision === DECISION.passed)
  const myPass = passed.find((step) => step.user_id === user_id)
  const pays = may(call, 'finance.write')
  const alone = needsOthers(
    call.records,
    request,
    steps.map((step) => step.user_id),
  )
  return {
    edit: notMine || unless(draft, open, withdrawn, refused) || (state === open && passed.length > 0 && '已有人审批通过，请先撤回再修改'),
    withdraw: notMine || unless(open),
    again: notMine || unless(draft, withdrawn, refused) || alone,
    decide: unless(open) || (request.waits_for !== user_id && '现在不是由您审批') || alone,
    revoke: paid || unless(open, approved) || (!myPass && '您没有通过这份申请') || (myPass !== decided.at(-1) && '后面的审批人已经审批'),
    cancel: paid || unless(open, approved) || (!!notMine && !myPass && !(request.unpaid && pays) && '您不能取消这份申请'),
    // Also where the orders were paid otherwise: money that has left is booked.
    pay: (!pays && lackOf('finance.write')) || alone || (!request.unpaid && (isPaid || '申请没有待确认的付款')),
    copy: unless(open, approved) || (!takesPart(user_id, request) && '您不能为这份申请添加抄送人'),
  }
}

const stateText = (state: RequestState) => (state === draft ? '还是草稿' : REQUEST_TAGS[state]!.name)

export const deedsFor = (call: Booker, request: Request) =>
  Object.entries(obstacles(call, request)).flatMap(([deed, obstacle]) => (obstacle ? [] : [deed as Deed]))

/** The request, if the caller may do this with it now. */
export function requestTo(deed: Deed, call: Booker, id: number): Request {
  const request = readable(call, id)
  const obstacle = obstacles(call, request)[deed]
  return obstacle ? refuse(obstacle) : request
}

const TO_PAY: Omit<PayLogEntry, 'pay_money'> = { is_pay: 0, pay_type: 0, pay_name: '', pay_time: '', agent: -1, agent_name: '', payer: '' }
const UNDECIDED = { decision: DECISION.waits, audit_ps: '', audit_time: '' }

/** Whatever becomes of a request is news to those who have a copy. */
export function tellReaders(records: Records, request_id: number) {
  for (const { id } of records.find(ApprovalCopies, { where: { request_id, is_read: 1 } }))
    records.change(ApprovalCopies, id, { is_read: 0 })
}

/** Takes a request off the road. */
export function halt(records: Records, id: number, state: typeof withdrawn | typeof cancelled | typeof draft) {
  records.change(ApprovalRequests, id, { state, waits_for: 0, pay_log: [], unpaid: 0 })
  tellReaders(records, id)
}

/** Gives a request the state that its approvers' decisions leave it in. */
export function followSteps(records: Records, id: number) {
  const { steps, amount, state: before } = withPeople(records, records.need(ApprovalRequests, id))
  const next = steps.find(({ decision }) => decision !== DECISION.passed)
  const state = !next ? approved : next.decision === DECISION.refused ? refused : open
  const pay_log = state === approved && amount ? [{ ...TO_PAY, pay_money: yuan(amount) }] : []
  records.change(ApprovalRequests, id, { state, waits_for: state === open ? next!.user_id : 0, pay_log, unpaid: pay_log.length ? 1 : 0 })
  if (state !== before) tellReaders(records, id)
}

export function decide({ records, account }: Booker, request: Request, passes: boolean, audit_ps: string) {
  const step = request.steps.find(({ user_id }) => user_id === account.user_id)!
  records.change(ApprovalSteps, step.id, { decision: passes ? DECISION.passed : DECISION.refused, audit_ps, audit_time: clock.now() })
  followSteps(records, request.id)
}

export function revoke({ records, account }: Booker, request: Request) {
  records.change(ApprovalSteps, request.steps.find(({ user_id }) => user_id === account.user_id)!.id, UNDECIDED)
  followSteps(records, request.id)
}

/** It begins again with the first approver. */
export function sendAnew(records: Records, request: Request) {
  for (const { id } of request.steps) records.change(ApprovalSteps, id, UNDECIDED)
  records.change(ApprovalRequests, request.id, { add_time: clock.now() })
  followSteps(records, request.id)
}
