// The road of an order from the salesman's phone to the customer's shelf. Each step happens here, once: it checks where
// the order stands and books stock, debts and money.
import { SHIPPED_ORDER } from '@/contract/delivery'
import { lineAmount } from '@/contract/money'
import { OFFLINE_ORDER_STATUS, type OrderState } from '@/contract/sales-orders'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { refuseUnknown } from '../core/references'
import type { Records } from '../core/store'
import { bookArrears } from '../customers/arrears'
import { markShipment, recordShipment } from '../delivery/shipments'
import { ShippingPoints } from '../delivery/tables'
import { accountNamed, bookMoney } from '../finance/money'
import { CustomerPrices } from '../goods/tables'
import { holdStock, moveStock } from '../warehouses/stock'
import { linesOf } from './lines'
import { type SalesOrder, SalesOrders } from './tables'

export const orderOf = (records: Records, id: number): SalesOrder => records.get(SalesOrders, id) ?? refuse('没有找到这张订单')

/** An order that must stand in this state for what is about to happen. */
function orderIn(records: Records, id: number, state: OrderState, step: string): SalesOrder {
  const order = orderOf(records, id)
  return order.order_status === state ? order : refuse(`订单${OFFLINE_ORDER_STATUS[order.order_status]}，不能${step}`)
}

/** Goods of an order that waits for review or shipping are spoken for; -1 sets them free again. */
export function holdGoods(records: Records, order: Pick<SalesOrder, 'id' | 'order_status'>, sign: 1 | -1 = 1) {
  if (order.order_status !== 1 && order.order_status !== 2) return
  for (const line of linesOf(records, order.id)) holdStock(records, line.stock_id, sign * line.quantity)
}

/** The customer owes the order from now on, or pays for it at once. */
export function bookSale(call: Booker, order: SalesOrder): SalesOrder {
  const { records } = call
  const { id, customer_id, order_sn: bill_sn, order_amount, settled } = order
  const due = order_amount - settled
  const paid_at_once = order.cash_type === 1 ? due : 0
  bookArrears(call, customer_id, order_amount, { reason: '销售单', bill_sn })
  bookArrears(call, customer_id, -paid_at_once, { reason: '现结收款', bill_sn })
  payInto(call, order, paid_at_once, '销售单现结')
  for (const line of linesOf(records, id)) {
    if (line.isgift) continue
    const place = { customer_id, goods_attr: line.goods_attr }
    const price = lineAmount(1, line.price, line.rate)
    const known = records.first(CustomerPrices, place)
    if (known) records.change(CustomerPrices, known.id, { price })
    else records.add(CustomerPrices, { ...place, price })
  }
  return records.change(SalesOrders, id, { settled: settled + paid_at_once, paid_at_once, open: due - paid_at_once })!
}

/** Takes a sale back out of the books, before the order is changed. What was collected on it stays settled. */
export function unbookSale(call: Booker, order: SalesOrder): SalesOrder {
  const { id, customer_id, order_sn: bill_sn, order_amount, paid_at_once, settled } = order
  bookArrears(call, customer_id, paid_at_once - order_amount, { reason: '销售单修改', bill_sn })
  payInto(call, order, -paid_at_once, '销售单修改')
  return call.records.change(SalesOrders, id, { settled: settled - paid_at_once, paid_at_once: 0, open: 0 })!
}

/** What the customer still owes of a sale; nothing before finance has passed it. */
export const openOf = ({ order_status, order_amount, settled, returned }: SalesOrder) =>
  order_status < 2 ? 0 : Math.max(0, order_amount - settled - returned)

/** Books money on the account that a document names, cash without a known one in the till. A money order lies in none. */
export function payInto(
  call: Booker,
  { cash_way, pay_account, order_sn: bill_sn }: { cash_way: string; pay_account: string; order_sn: string },
  amount: number,
  reason: string,
) {
  if (!amount || cash_way === '2') return
  const till = cash_way === '3' ? '' : '现金'
  const account = accountNamed(call.records, pay_account) ?? accountNamed(call.records, till) ?? refuse('资金账户不存在')
  bookMoney(call, account.id, amount, { reason, bill_sn })
}

export function passOrder(call: Booker, id: number, audit_note = '') {
  const order = orderIn(call.records, id, 1, '审核')
  bookSale(call, order)
  call.records.change(SalesOrders, id, { order_status: 2, audit_note })
}

export function refuseOrder({ records }: Booker, id: number, audit_note = '') {
  const order = orderIn(records, id, 1, '审核')
  holdGoods(records, order, -1)
  records.change(SalesOrders, id, { order_status: -1, audit_note })
}

/** The goods leave their warehouses. */
export function shipOrder(call: Booker, id: number, sent: Partial<Pick<SalesOrder, 'invoice_no' | 'shipping_id' | 'address' | 'note'>>) {
  const { records } = call
  const order = orderIn(records, id, 2, '发货')
  if (order.apply_edit === 1) refuse('订单的修改申请正在等待处理，暂时不能发货')
  refuseUnknown(records, ShippingPoints, '配送方式', sent.shipping_id, order.shipping_id)
  holdGoods(records, order, -1)
  for (const { stock_id, quantity, lot_id } of linesOf(records, id))
    moveStock(call, { stock_id, lot_id, quantity: -quantity, bill_type: 8, bill_id: id, bill_sn: order.order_sn })
  const shipped = records.change(SalesOrders, id, { ...sent, order_status: 3, apply_edit: 0, send_time: clock.now() })!
  const { order_sn, add_time: order_time, invoice_no, mobile_phone, address, note, shipping_id } = shipped
  const receiver = { consignee: shipped.contacts || shipped.customer_name, mobile_phone, address }
  recordShipment(call, { order_type: SHIPPED_ORDER.sales, order_id: id, order_sn, order_time, invoice_no, note, shipping_id, ...receiver })
}

export function receiveOrder({ records }: Booker, id: number) {
  orderIn(records, id, 3, '确认收货')
  records.change(SalesOrders, id, { order_status: 4 })
  markShipment(records, SHIPPED_ORDER.sales, id, 'received')
}
