import type { CostLine, OwnFields, PayLogEntry, Person, RequestKind, RequestState } from '@/contract/approvals'
import type { Decision } from '@/contract/books'
import { Customers, Suppliers } from '../books/tables/parties'
import { kind } from '../core/store'

/** What a request asks for. A field that its kind does not use is empty. */
export interface Matter {
  /** a code of `LEAVE_KINDS` */
  qj_type: string
  ty_type: string
  qk_type: string
  day: number
  start_time: string
  end_time: string
  apply_time: string
  /** of a reimbursement, an advance and a vehicle request */
  costs: CostLine[]
  /** fen */
  amount: number
  customer_id: number
  customer_name: string
  suppliers_id: number
  car_id: number
  own: OwnFields
}

/** `user_id` and `user_name` are the applicant's. */
export interface StoredRequest extends Matter, Person {
  id: number
  general_type: RequestKind
  state: RequestState
  add_time: string
  reson: string
  image: string[]
  file: string | null
  /** the texts that a search reads */
  words: string
  /** the approver whose turn it is, 0 unless it is open */
  waits_for: number
  /** empty until it is approved; `unpaid` is 1 while a line waits for finance */
  pay_log: PayLogEntry[]
  unpaid: 0 | 1
}

export const ApprovalRequests = kind<StoredRequest>('approval_requests')({
  reviewed: true,
  label: '申请',
  columns: {
    general_type: 'whole',
    state: 'whole',
    user_id: 'whole',
    add_time: 'text',
    words: 'text',
    waits_for: 'whole',
    unpaid: 'whole',
    suppliers_id: 'whole',
    customer_id: 'whole',
    car_id: 'whole',
  },
  called: { customer_id: [Customers, 'words'], suppliers_id: [Suppliers, 'words'] },
  indexes: [
    ['user_id', 'add_time'],
    ['waits_for', 'add_time'],
    ['unpaid', 'add_time'],
    ['general_type', 'add_time'],
    ['suppliers_id', 'state'],
    ['suppliers_id', 'unpaid'],
  ],
})

/** An approver of a request. They decide in the order of their ids. */
export interface Step extends Person {
  id: number
  request_id: number
  depart_name: string
  decision: Decision
  audit_ps: string
  audit_time: string
}
export const ApprovalSteps = kind<Step>('approval_steps')({
  label: '审批记录',
  columns: { request_id: 'whole', user_id: 'whole', decision: 'whole', audit_ps: 'text' },
  indexes: [['request_id'], ['user_id', 'decision', 'request_id']],
})

export interface Copy extends Person {
  id: number
  request_id: number
  is_read: 0 | 1
}
export const ApprovalCopies = kind<Copy>('approval_copies')({
  columns: { request_id: 'whole', user_id: 'whole', is_read: 'whole' },
  indexes: [['request_id'], ['user_id', 'is_read', 'request_id']],
})
