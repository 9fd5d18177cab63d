// The road of an order from the salesman's phone to the customer's shelf. Each step happens here, once: it checks where
// the order stands and books stock, debts and money.
import { CHANGE_WISH } from '@/contract/books'
import { SHIPPED_ORDER } from '@/contract/delivery'
import { lineAmount } from '@/contract/money'
import { isShipped, ORDER_STATE, type OrderState } from '@/contract/sales-orders'
import type { Bill } from '../books/bills'
import { saleChanged, saleShipped } from '../books/followers'
import { fitDocument, leaveDocument } from '../books/fitting'
import { orderKey } from '../books/settlement'
import { bookTrade } from '../books/trade'
import { unbook } from '../books/undo'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { orTell, refuse } from '../core/fields'
import { among, type Records } from '../core/store'
import { chosenPoint } from '../delivery/points'
import { markReceived, recordShipment } from '../delivery/shipments'
import { CustomerPrices } from '../goods/tables'
import { linesOf } from './lines'
import { charge, dueOf, holdLines, shipLines, standingIn } from './sale'
import { SalesLines, type SalesOrder, SalesOrders } from './tables'

export const orderOf = (records: Records, id: number): SalesOrder => records.get(SalesOrders, id) ?? refuse('没有找到这张订单')

/** Plans, orders under review and refused ones may be changed; a passed one once, after finance has agreed to it. */
export function whyClosed({ order_status, apply_edit }: SalesOrder): string {
  if (isShipped(order_status)) return '订单已经发货，不能修改'
  return order_status === ORDER_STATE.passed && apply_edit !== CHANGE_WISH.granted ? '订单已经审核，请先申请修改' : ''
}

export const billOf = (order: SalesOrder): Bill => ({
  kind: 'salesOrder',
  id: order.id,
  sn: order.order_sn,
  party_name: order.customer_name,
})

/** Fen of the goods that have not come back. */
export const goodsLeftOf = ({ order_amount, shipping_fee, returned }: SalesOrder) => order_amount - shipping_fee - returned

/** By which the books know it beside documents of other kinds. */
const documentOf = (order: SalesOrder) => ({ side: 'customer' as const, ...orderKey(order) })

const orderIn = (records: Records, id: number, state: OrderState, step: string) => standingIn(orderOf(records, id), state, step)

export const holdGoods = (records: Records, order: Pick<SalesOrder, 'id' | 'order_status'>, sign: 1 | -1 = 1) =>
  holdLines(records, order.order_status, linesOf(records, order.id), sign)

export const tradeSale = (call: Booker, order: SalesOrder) =>
  bookTrade(call, billOf(order), {
    date: order.add_time,
    party_id: order.customer_id,
    salesman_id: order.seller_id,
    lines: linesOf(call.records, order.id).map(({ id: line_id, stock_id, quantity, amount }) => ({ line_id, stock_id, quantity, amount })),
    fees: order.shipping_fee,
  })

/** Passes an order: books debt, money and trade, and remembers the customer's prices. */
export function bookSale(call: Booker, order: SalesOrder): SalesOrder {
  const { records } = call
  const { id, customer_id } = order
  // What was paid on it before it was changed stays, up to its new amount.
  records.change(SalesOrders, id, { order_status: ORDER_STATE.passed, open: order.order_amount - order.settled })
  fitDocument(call, documentOf(order))
  const due = records.change(SalesOrders, id, dueOf(orderOf(records, id)))!
  charge(call, billOf(order), due)
  tradeSale(call, order)
  for (const line of linesOf(records, id)) {
    if (line.isgift) continue
    const place = { customer_id, goods_attr: line.goods_attr }
    const price = lineAmount(1, line.price, line.rate)
    const known = records.first(CustomerPrices, place)
    if (known) records.change(CustomerPrices, known.id, { price })
    else records.add(CustomerPrices, { ...place, price })
  }
  return orderOf(records, id)
}

/** What the customer paid last is what the newest order asks that is still in the books. */
function forgetPrices(records: Records, { id, customer_id }: SalesOrder) {
  const order_id = among(SalesOrders, 'id', { customer_id, order_status: { above: ORDER_STATE.waits } })
  for (const { goods_attr } of linesOf(records, id)) {
    const known = records.first(CustomerPrices, { customer_id, goods_attr })
    const sold = records.find(SalesLines, { where: { customer_id, goods_attr, order_id }, order: ['-id'], limit: 20 })
    const last = sold.find(({ isgift }) => !isgift)
    if (known && last) records.change(CustomerPrices, known.id, { price: lineAmount(1, last.price, last.rate) })
    else if (known) records.remove(CustomerPrices, known.id)
  }
}

/** Takes a sale back out of the books, before the order is changed. What was paid on it later stays. */
export function unbookSale(call: Booker, order: SalesOrder): SalesOrder {
  const { records } = call
  const { id, settled, paid_at_once } = order
  records.change(SalesOrders, id, { order_status: ORDER_STATE.waits, settled: settled - paid_at_once, paid_at_once: 0, open: 0 })
  unbook(call, billOf(order), '销售单修改')
  forgetPrices(records, order)
  fitDocument(call, documentOf(order))
  return orderOf(records, id)
}

export function passOrder(call: Booker, id: number, audit_note = '') {
  const order = orderIn(call.records, id, ORDER_STATE.waits, '审核')
  bookSale(call, order)
  call.records.change(SalesOrders, id, { audit_note })
}

/** The order is refused, deleted or given to somebody else: what was paid on it stays with its customer. */
export const leaveMoney = (call: Booker, order: SalesOrder) => leaveDocument(call, documentOf(order))

export function refuseOrder(call: Booker, id: number, audit_note = '') {
  const { records } = call
  const order = orderIn(records, id, ORDER_STATE.waits, '审核')
  holdGoods(records, order, -1)
  leaveMoney(call, order)
  records.change(SalesOrders, id, { order_status: ORDER_STATE.refused, audit_note })
  saleChanged(records, id)
}

/** The goods leave their warehouses. */
export function shipOrder(call: Booker, id: number, sent: Partial<Pick<SalesOrder, 'invoice_no' | 'shipping_id' | 'address' | 'note'>>) {
  const { records } = call
  const order = orderIn(records, id, ORDER_STATE.passed, '发货')
  if (order.apply_edit === CHANGE_WISH.waits) refuse('订单的修改申请正在等待处理，暂时不能发货')
  chosenPoint(records, sent.shipping_id, order.shipping_id)
  orTell(() => shipLines(call, billOf(order), linesOf(records, id)), '。补不到货时，请在订单的“…”里申请修改，开单员会看到原因')
  const shipped = records.change(SalesOrders, id, {
    ...sent,
    order_status: ORDER_STATE.shipped,
    apply_edit: CHANGE_WISH.none,
    send_time: clock.now(),
  })!
  const { order_sn, add_time: order_time, invoice_no, mobile_phone, address, note, shipping_id } = shipped
  const consignee = [...new Set([shipped.customer_name, shipped.contacts])].join(' ').trim()
  const receiver = { consignee, mobile_phone, address }
  recordShipment(call, { order_type: SHIPPED_ORDER.sales, order_id: id, order_sn, order_time, invoice_no, note, shipping_id, ...receiver })
  saleShipped(records, id)
}

export function receiveOrder({ records }: Booker, id: number) {
  orderIn(records, id, ORDER_STATE.shipped, '确认收货')
  records.change(SalesOrders, id, { order_status: ORDER_STATE.done })
  markReceived(records, SHIPPED_ORDER.sales, id)
}
