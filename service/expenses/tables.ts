import { kind } from '../core/store'

/** Amounts are fen. Names are kept as they were when it was written. */
export interface Expense {
  id: number
  expense_sn: string
  /** when the money was spent: the cost counts on that day, though it is booked when it is written */
  add_time: string
  depart_id: number
  depart_name: string | null
  agent: number
  agent_name: string
  marke: string
  account_id: number
  lines: { cate_id: number; cate_name: string; amount: number; note: string }[]
  total_amount: number
  /** a code of `BEARER`, the customer or supplier, and both in words */
  undertaker_type: string
  undertaker_id: number
  undertaker: string
  operator_name: string
}
export const Expenses = kind<Expense>('expenses')({ label: '费用单' })
