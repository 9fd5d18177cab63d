// Money spent outside purchases and sales.

/** `pay_type`; `wayOfClassicCode` reads it. */
export const EXPENSE_PAY_TYPES = [
  { value: '0', name: '现金' },
  { value: '1', name: '微信' },
  { value: '2', name: '支付宝' },
  { value: '3', name: '网银' },
  { value: '4', name: '备用金' },
] as const
export const PAID_BY_BANK = '3'

/** `undertaker_type`: who bears the cost. */
export const BEARER = { own: '0', customer: '1', supplier: '2' } as const
export const BEARERS = [
  { value: BEARER.own, name: '本身' },
  { value: BEARER.customer, name: '客户' },
  { value: BEARER.supplier, name: '供货商' },
] as const

/** A line on the wire: the category's id and name, the amount, the note. */
export const EXPENSE_LINE_FIELDS = ['id', 'piece_name', 'piece', 'model'] as const
export type ExpenseLine = Record<(typeof EXPENSE_LINE_FIELDS)[number], string>

/** An expense in its list. Amounts are yuan texts. */
export interface ExpenseRecord {
  id: number
  expense_sn: string
  /** who recorded it */
  operator_name: string
  add_time: string
  info: { expenses_cate: string; amount: string; note: string }[]
  marke: string
  /** 0 for none */
  agent: number
  agent_name: string
  depart_name: string | null
  undertaker: string
  pay_name: string
  total_amount: string
}
