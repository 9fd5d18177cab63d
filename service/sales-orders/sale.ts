// What sales orders and repair orders have in common: goods are held, finance books the sale, the goods leave.
import { type TradingOrder, wayOfCode } from '@/contract/finance'
import { lineAmount, pricePerPiece, readNumber, yuan } from '@/contract/money'
import { CASH_TYPE, holdsGoods, OFFLINE_ORDER_STATUS, type OrderState } from '@/contract/sales-orders'
import type { Bill } from '../books/bills'
import { bookArrears, bookPayment } from '../books/debts'
import { accountFor } from '../books/money'
import { customer } from '../books/sides'
import { holdStock, moveStock } from '../books/stock'
import { bookCost } from '../books/trade'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { shippingText } from '../delivery/points'
import { ShippingPoints } from '../delivery/tables'
import type { SalesLine, SalesOrder } from './tables'

type Sale<Field extends keyof SalesOrder> = Pick<SalesOrder, Field>
type Lines<Field extends keyof SalesLine> = Pick<SalesLine, Field>[]

export const whyNot = ({ order_status }: Sale<'order_status'>, step: string) => `订单${OFFLINE_ORDER_STATUS[order_status]}，不能${step}`

/** An order that must stand in this state for what is about to happen. */
export const standingIn = <Order extends Sale<'order_status'>>(order: Order, state: OrderState, step: string): Order =>
  order.order_status === state ? order : refuse(whyNot(order, step))

/** Lines and fees, in fen. */
export function amountOf(lines: Lines<'amount'>, fees: number): number {
  const amount = lines.reduce((sum, line) => sum + line.amount, fees)
  // What no field could read any more would spoil every sum.
  return readNumber(yuan(amount)) === undefined ? refuse('订单金额太大') : amount
}

/** The account that an order paid at once goes to, else 0. It may have got another name since the order was `stored`. */
export function accountOf(
  records: Records,
  { cash_type, cash_way, pay_account }: Sale<'cash_type' | 'cash_way' | 'pay_account'>,
  stored?: Sale<'cash_way' | 'pay_account' | 'account_id'>,
): number {
  if (cash_type !== CASH_TYPE.paid) return 0
  const id = cash_way === stored?.cash_way && pay_account === stored.pay_account ? stored.account_id : 0
  return accountFor(records, { id, way: wayOfCode(cash_way), name: pay_account }, '请选择收款账号').id
}

/** Goods of an order that waits for review or shipping are spoken for; -1 sets them free again. */
export function holdLines(records: Records, state: OrderState, lines: Lines<'stock_id' | 'quantity'>, sign: 1 | -1 = 1) {
  if (holdsGoods(state)) for (const line of lines) holdStock(records, line.stock_id, sign * line.quantity)
}

/** What an order stores when it comes into the books: the customer owes it from then on, or pays for it at once. */
export function dueOf({ order_amount, settled, cash_type }: Sale<'order_amount' | 'settled' | 'cash_type'>) {
  const due = order_amount - settled
  const paid_at_once = cash_type === CASH_TYPE.paid ? due : 0
  return { settled: settled + paid_at_once, paid_at_once, open: due - paid_at_once }
}

/** Books the debt of an order that has stored what is due. */
export function charge(call: Booker, bill: Bill, order: Sale<'customer_id' | 'order_amount' | 'paid_at_once' | 'account_id'>) {
  const { customer_id, order_amount, paid_at_once, account_id } = order
  bookArrears(call, bill, customer_id, order_amount)
  bookPayment(call, bill, customer(customer_id), { money: paid_at_once, account_id, reason: '现结收款' })
}

/**
 * The goods that an order has held leave their warehouses: those without a batch last, since they take the oldest one, which another line
 * may have named.
 */
export function shipLines(
  call: Booker,
  bill: Bill,
  lines: (Lines<'stock_id' | 'quantity' | 'lot_id' | 'amount'>[number] & { id?: number })[],
) {
  const inOrder = [...lines].sort((one, other) => Number(!one.lot_id) - Number(!other.lot_id))
  for (const { id: line_id, stock_id, quantity, lot_id, amount } of inOrder) {
    holdStock(call.records, stock_id, -quantity)
    moveStock(call, bill, { stock_id, lot_id, quantity: -quantity, amount, line_id })
  }
  bookCost(call, bill)
}

/** An order as the money ledger shows it behind an entry. */
export const ledgerOrder = (
  records: Records,
  order: Sale<'order_sn' | 'order_status' | 'add_time' | 'address' | 'shipping_id' | 'shipping_fee' | 'order_amount' | 'bill_marke'>,
  lines: Lines<'goods_thumb' | 'goods_name' | 'attr_value' | 'price' | 'rate' | 'quantity'>,
): Omit<TradingOrder, 'consignee' | 'best_time' | 'froms'> => ({
  address: order.address,
  status_desc: OFFLINE_ORDER_STATUS[order.order_status],
  shipping_name: shippingText(records.get(ShippingPoints, order.shipping_id)),
  goods_info: lines.map(({ goods_thumb, goods_name, attr_value, price, rate, quantity }) => ({
    goods_thumb,
    goods_name,
    goods_attr: attr_value,
    goods_price: pricePerPiece(lineAmount(quantity, price, rate), quantity),
    goods_number: quantity,
  })),
  goods_amount: yuan(order.order_amount - order.shipping_fee),
  shipping_fee: yuan(order.shipping_fee),
  bonus: yuan(0),
  order_amount: yuan(order.order_amount),
  order_sn: order.order_sn,
  add_time: order.add_time,
  postscript: order.bill_marke,
})
