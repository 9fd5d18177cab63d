// What the reports answer. Amounts are yuan as texts, rates are texts such as "12.50%".
import type { BillKind } from './books'
import { toFen } from './money'

export const rateText = (part: number, whole: number) => `${(whole > 0 ? Math.round((part * 10_000) / whole) / 100 : 0).toFixed(2)}%`

interface MonthRow {
  /** "2026-12" */
  month: string
  month_money: string
}
export interface MonthSalesRow extends MonthRow {
  month_purchase_money: string
  /** the margin */
  gross: string
}
export interface MonthCashRow extends MonthRow {
  /** of customers what they newly owed; of suppliers all that was owed to them at the month's end */
  cash_money_all: string
  cash_ratio: string
}
export interface MonthExpenseRow extends MonthRow {
  /** expenses / sales, and the gross profit */
  gross: string
  gross_total: string
}
export type MonthStockRow = { month: string } & Record<'in_total' | 'out_total' | 'd_total', number> &
  Record<'in_total_price' | 'out_total_price' | 'd_total_price', string>

interface Sold {
  id: number
  /** after returns, and its margin */
  money: string
  gross: string
}
export interface CustomerTotalRow extends Sold {
  contacts: string
  total_num: number
}
export interface GoodsRankRow extends Sold {
  goods_name: string
  goods_attr: string
  total_num: number
}
export interface SalesmanRankRow extends Sold {
  user_name: string
  cash_price_all: string
}

export interface OnlineSaleLine {
  id: number
  add_time: string
  order_sn: string
  goods_name: string
  goods_attr: string
  /** below 0 where it came back */
  goods_number: number
  goods_price: string
}

export interface MemberSummary {
  user_total: number
  user_buy: number
  user_buy_total: number
  total_fee: string
}

/** Cut, not rounded, to two decimals. Multiplying first keeps 23 / 5 from becoming 4.59. */
export function memberRatios({ user_total, user_buy, user_buy_total, total_fee }: MemberSummary) {
  const each = (hundredths: number) => (Number(user_total) ? Math.floor(hundredths / user_total) / 100 : 0)
  return {
    member_purchase_rate: each(user_buy * 10_000),
    unit_menber_order_number: each(user_buy_total * 100),
    unit_member_user_money: each(toFen(total_fee)),
  }
}

export const BUYER_RANK = { orders: '1', amount: '2', pieces: '3' } as const
/** The `type` of the business flow, and that of the transactions with one side. */
export const FLOW_TYPE = { sales: '1', salesReturns: '2', purchases: '3', purchaseReturns: '4' } as const
export const TRANSACTION_TYPE = { orders: '1', returns: '2' } as const

export interface Due {
  pay_period: string
  overdue_date: number
}
export interface AccountLogEntry extends Partial<Due> {
  id: number
  add_time: string
  addtime: string
  suppliers_name?: string
  bill_type: string
  order_sn_print: string
  /** went into the advance, and was taken from it */
  now_advance_price: string
  advance_price: string
  /** newly owed, and settled; of the latter the money and the discount */
  now_price: string
  tatol_price: string
  cash_price: string
  discount_price: string
  after_price: string
  note: string
  order_info?: Due
}

/** A document in the books. `order_id` is the one to open: for the return of a line, its order. */
export interface TradeDocument {
  id: number
  bill_kind: BillKind
  order_id: number
  order_sn: string
  user_name: string
}
export interface BusinessFlowEntry extends TradeDocument {
  open_time: string
  type: string
  salesman_name: string
  name: string
  money: string
  note: string
  pay_type_name: string
  pay_status: string
  audit_user: string
}
export interface TransactionSummaryRow extends TradeDocument {
  add_times: string
  type_name: string
  contacts?: string
  order_amount?: string
  suppliers_name?: string
  totalAmount?: string
}
