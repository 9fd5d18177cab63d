import {
  type ApprovalRequest,
  type ApproverStep,
  DRAFT,
  isMoneyRequest,
  LEAVE_KINDS,
  type Person,
  REQUEST_KIND,
  REQUEST_STATE,
  REQUEST_TAGS,
} from '@/contract/approvals'
import { DECISION } from '@/contract/books'
import { yuan } from '@/contract/money'
import { writeList } from '@/contract/underscore-list'
import { advanceLeft } from '../books/forms'
import { supplier } from '../books/sides'
import { customerNow, supplierNow, Suppliers } from '../books/tables/parties'
import type { Booker } from '../core/endpoints'
import { findInTurn, type Slice } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { Accounts } from '../core/session'
import type { Where } from '../core/store'
import { isClaim, loanAdvice } from './loans'
import { isForeignAccount } from './matters'
import { payLogOf } from './orders'
import { deedsFor, type Request, withPeople } from './road'
import { ApprovalRequests, type Step } from './tables'

export const personOf = ({ user_id, user_name }: Person): Person => ({ user_id, user_name })

function stepRow({ records }: Booker, request: Request, step: Step): ApproverStep {
  const { id, depart_name, decision, audit_ps, audit_time } = step
  const halted = request.state === REQUEST_STATE.withdrawn || request.state === REQUEST_STATE.cancelled
  const state = halted && decision === DECISION.waits ? REQUEST_STATE.withdrawn : decision
  // Then the applicant has to name somebody else.
  const isStopped = state === REQUEST_STATE.open && !records.get(Accounts, step.user_id)?.is_enabled
  const audit_status = isStopped ? '账号已停用' : REQUEST_TAGS[state]!.name
  return { id, audit_id: personOf(step), depart_name, state, audit_status, audit_ps, audit_time }
}

/** A request as lists and details show it. */
export function requestRow(call: Booker, request: Request): ApprovalRequest {
  const { id, general_type, state, add_time, reson, image, file, ty_type, qk_type, day, start_time, end_time, apply_time } = request
  const { costs, suppliers_id } = request
  const { suppliers_name } = request.own
  const pay_log = payLogOf(call.records, request)
  const own = { ...request.own, ...(suppliers_name && { suppliers_name: supplierNow(call.records, { suppliers_id, suppliers_name }) }) }
  if (
    pay_log.some(({ is_pay, settled }) => !is_pay && !settled) &&
    suppliers_id &&
    isForeignAccount(call.records, suppliers_id, own.account)
  )
    own.account_gone = 1
  const isPaid = pay_log.some(({ is_pay }) => is_pay)
  const ahead = !isPaid && call.records.get(Suppliers, suppliers_id)?.advance ? advanceLeft(call.records, supplier(suppliers_id)).left : 0
  if (ahead) own.supplier_advance = yuan(ahead)
  const loan_advice = isClaim(request) && pay_log.some(({ is_pay }) => !is_pay) && loanAdvice(call.records, request.user_id).advice
  if (loan_advice) own.loan_advice = loan_advice
  // It asks for what its orders have left.
  const less = pay_log.find(({ is_pay, asked_money, settled }) => !is_pay && asked_money && !settled)
  const bx_money = isMoneyRequest(general_type) ? (less?.pay_money ?? yuan(request.amount)) : ''
  const vehicle = general_type === REQUEST_KIND.vehicle && {
    bx_money,
    bx_type: writeList(costs.map(({ expenses_cate_id, money }) => [expenses_cate_id, money])),
    bx_type_array: costs.map(({ expenses_cate_id: id, cate_name, money }) => ({ id, cate_name, cate_price: money })),
  }
  const bx_type_list = vehicle ? [] : costs
  return {
    id,
    revision: revisionOf(ApprovalRequests, request),
    general_type,
    uid: request.user_name,
    add_time,
    state,
    audit_status: REQUEST_TAGS[state]!.name,
    status: state === REQUEST_STATE.draft ? DRAFT : '',
    reson,
    image,
    file,
    qj_type: LEAVE_KINDS[request.qj_type] ?? '',
    bx_type: [...new Set(bx_type_list.map(({ cate_name }) => cate_name))].join(','),
    ty_type,
    qk_type,
    day,
    start_time,
    end_time,
    apply_time,
    bx_type_list,
    bx_money,
    apply_pay_time: pay_log[0]?.pay_time ?? '',
    customer_id: request.customer_id || '',
    customer_name: customerNow(call.records, request),
    suppliers_id: request.suppliers_id || '',
    extend_info: { ...own, ...vehicle, pay_log, apply_payer: pay_log[0]?.payer ?? '' },
    audit: request.steps.map((step) => stepRow(call, request, step)),
    read: request.copies.map((copy) => ({ read_id: personOf(copy), is_read: copy.is_read })),
    may: deedsFor(call, request),
  }
}

/** A page of requests: all that fit the first conditions, then those of the next, the latest first. */
export const requestRows = (call: Booker, groups: Where<typeof ApprovalRequests>[], page: Slice) =>
  findInTurn(call.records, ApprovalRequests, groups, { order: ['-add_time', '-id'], ...page }).map((request) =>
    requestRow(call, withPeople(call.records, request)),
  )
