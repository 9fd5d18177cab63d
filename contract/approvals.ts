// Requests that colleagues approve: leave, money, a car, and whatever else needs somebody's yes.
import type { Reviewed } from './envelope'
import { addNumbers, sumOf, toFen } from './money'
import { withTones } from './states'

export const REQUEST_KIND = {
  leave: 1,
  expenses: 2,
  general: 3,
  purchasePayment: 4,
  overtime: 5,
  report: 6,
  vehicle: 7,
  salesPayment: 8,
  advance: 9,
} as const
export type RequestKind = (typeof REQUEST_KIND)[keyof typeof REQUEST_KIND]

export const REQUEST_KINDS: Record<RequestKind, string> = {
  1: '请假',
  2: '报销',
  3: '通用',
  4: '采购请款',
  5: '加班',
  6: '工作汇报',
  7: '车辆申请',
  8: '销售请款',
  9: '借支',
}

/** It asks for the amounts of a supplier's or a customer's orders. */
export const isPaymentRequest = (kind: number) => kind === REQUEST_KIND.purchasePayment || kind === REQUEST_KIND.salesPayment
export const isMoneyRequest = (kind: number) =>
  isPaymentRequest(kind) || kind === REQUEST_KIND.expenses || kind === REQUEST_KIND.vehicle || kind === REQUEST_KIND.advance

/** The applicant withdraws a request and may send it again; one that was cancelled has ended. */
export const REQUEST_STATE = { open: 0, approved: 1, refused: -1, withdrawn: -2, cancelled: -3, draft: 2 } as const
export type RequestState = (typeof REQUEST_STATE)[keyof typeof REQUEST_STATE]
export const REQUEST_TAGS = withTones(
  { 0: '待审批', 1: '已通过', '-1': '已拒绝', '-2': '已撤回', '-3': '已取消', 2: '草稿' },
  { 0: 'wait', 1: 'good', '-1': 'bad', '-2': 'off', '-3': 'off', 2: 'off' },
)
/** The `status` with which a form keeps a request for later. */
export const DRAFT = 'draft'

/** The `type` of the lists of requests. */
export const REQUEST_LIST = { mine: '1', waiting: '2', decided: '3', copies: '4', unpaid: '5', drafts: '7' } as const
export type RequestList = (typeof REQUEST_LIST)[keyof typeof REQUEST_LIST]

/** What `apply_edit` is told for each step. */
export const REQUEST_STEP = {
  pass: { type: 'apply', audit_status: '1' },
  refuse: { type: 'apply', audit_status: '-1' },
  withdraw: { type: 'cancel', audit_status: '-2' },
  again: { type: 'again', audit_status: '0' },
  cancel: { type: 'cancel_apply', audit_status: '' },
} as const

/** Requests carry the code, replies the name. */
export const LEAVE_KINDS: Record<string, string> = { sj: '事假', bj: '病假', nj: '年假', tx: '调休', hj: '婚假', cj: '产假', qt: '其他' }
export const leaveCode = (name: string) => Object.keys(LEAVE_KINDS).find((code) => LEAVE_KINDS[code] === name) ?? 'qt'

/** How many days of leave lie between two times. Up to six hours are half a day; a day without an hour counts whole. */
export function leaveDays(start: string, end: string): number {
  const at = (time: string) => Date.parse(`${time.slice(0, 10)}T${time.slice(11) || '00:00'}Z`) / 3_600_000
  const hours = at(end) - at(start) + (end.length === 10 ? 24 : 0)
  const rest = hours % 24
  return hours > 0 ? Math.floor(hours / 24) + (rest > 6 ? 1 : rest && 0.5) : 0
}

/** How many hours lie between two times of a day, "18:30" and "21:00". Work that ends at or before its start ends the next day. */
export function overtimeHours(start: string, end: string): number {
  const at = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))
  return (((at(end) - at(start) + 1439) % 1440) + 1) / 60
}
/** Hours are told to a tenth, which may be rounded up: from 18:00 to 20:10 somebody works 2.2. */
export const isOvertimeTooLong = (hours: unknown, start: string, end: string) =>
  Number(hours) > Math.ceil(overtimeHours(start, end) * 10) / 10
export const OVERTIME_TOO_LONG = '加班时长不能超过开始到结束的时间'

export const OVERTIME_TYPES: Record<string, string> = { 1: '周末', 2: '法定节日', 3: '工作日' }
export const REPORT_TYPES: Record<string, string> = { 1: '日报', 2: '周报', 3: '月报' }
export const REQUEST_INVOICE_TYPES: Record<string, string> = { 1: '普通发票', 2: '增值税专票' }
export const INVOICING_TYPES: Record<string, string> = { 1: '开票', 0: '不开票' }

/** The expense categories of a vehicle request, in the order of its lines. */
export const VEHICLE_COSTS = ['油费', '检修费', '保养费', '车审费']

export const REQUEST_PAY_TYPES = ['现金', '微信', '支付宝', '网银', '备用金']
export const REQUEST_PAY = { cash: 0, bank: 3, petty: 4 } as const

/** How a payment names the company's bank account. */
export const paidFromText = (bank: { bname: string; bname2: string; account_number: string }) =>
  `${bank.bname} ${bank.bname2} \n ${bank.account_number}`

export interface Person {
  user_id: number
  user_name: string
}

export interface ApproverStep {
  id: number
  audit_id: Person
  depart_name: string
  /** a code of `REQUEST_STATE`, and its name */
  state: RequestState
  audit_status: string
  audit_ps: string
  audit_time: string
}

/** Its amount is yuan, with the digits that were typed. */
export interface CostLine {
  expenses_cate_id: number
  cate_name: string
  money: string
}

/** In fen, rounded once; what cannot be read counts 0. */
export const costTotal = (lines: { money: string }[]) => toFen(addNumbers(...lines.map(({ money }) => money)))

export interface LastOrderRow {
  id: number
  order_sn: string
  add_time: string
  /** yuan: what is still owed on a purchase order, the whole of a sales order */
  amount: string
}
export const ordersTotal = (orders: LastOrderRow[]) => sumOf(orders, ({ amount }) => toFen(amount))

export interface PayLogEntry {
  pay_money: string
  /** what was approved, where the orders have less left to pay by now */
  asked_money?: string
  /** 1 while they have nothing left, since they were paid otherwise or came back */
  settled?: 1
  /** 1 once finance has confirmed it; until then the rest is empty, and `agent` is -1 */
  is_pay: 0 | 1
  /** a position in `REQUEST_PAY_TYPES` */
  pay_type: number
  pay_name: string
  pay_time: string
  agent: number
  agent_name: string
  /** who confirmed it */
  payer: string
  /** how many loans the colleague had had, where whoever paid him otherwise has read of them */
  loans?: number
}

/** The fields that only one kind has. */
export interface OwnFields {
  work_time?: string
  work_type?: number
  work_start_time?: string
  work_end_time?: string
  work_time_total?: string

  report_type?: number
  now_report?: string
  future_report?: string
  now_title?: string
  duty_id?: string

  car_id?: number
  car_number?: string
  star_mileage?: string
  end_mileage?: string
  refueling?: string
  invoicing_type?: string
  overhaul_time?: string
  maintenance_time?: string
  car_audit_time?: string

  borrowinger?: string
  borrowinger_name?: string

  /** of payment requests: the reason's category, the payee's account and what is paid */
  reason?: number
  account?: string
  /** 1 once the supplier has other accounts than this one */
  account_gone?: 1
  orders?: LastOrderRow[]
  suppliers_name?: string
  /** the latest loans to the applicant of a claim, with what to check */
  loan_advice?: string
  /** what the supplier got in advance, and nobody has used yet */
  supplier_advance?: string
  invoice_type?: string
  tax_rate?: number
}

/** What the reader may do with a request as it stands. */
export type Deed = 'edit' | 'withdraw' | 'again' | 'decide' | 'revoke' | 'cancel' | 'pay' | 'copy'

export interface ApprovalRequest extends Reviewed {
  id: number
  general_type: RequestKind
  /** the applicant's name */
  uid: string
  add_time: string
  state: RequestState
  /** the state's name */
  audit_status: string
  status: '' | typeof DRAFT
  reson: string
  image: string[]
  file: string | null

  /** names: of the kind of leave, of the categories, of a general request's type, of a payment's reason */
  qj_type: string
  bx_type: string
  ty_type: string
  qk_type: string
  day: number
  start_time: string
  end_time: string
  apply_time: string
  bx_type_list: CostLine[]
  /** empty where the kind has no amount */
  bx_money: string
  apply_pay_time: string
  customer_id: number | ''
  customer_name: string
  suppliers_id: number | ''
  extend_info: OwnFields & {
    bx_money?: string
    bx_type?: string
    bx_type_array?: { id: number; cate_name: string; cate_price: string }[]
    pay_log: PayLogEntry[]
    apply_payer: string
  }

  audit: ApproverStep[]
  read: { read_id: Person; is_read: 0 | 1 }[]
  may: Deed[]
}
