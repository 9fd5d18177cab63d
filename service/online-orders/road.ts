// The steps of a web-shop order that book something: its sale, its shipment, and the way back of its goods and money.
import { SHIPPED_ORDER } from '@/contract/delivery'
import { BALANCE_CHANGE, balancePayType, SETTLED_TYPE } from '@/contract/finance'
import { addNumbers, sumOf } from '@/contract/money'
import { AFTER_SALE, awaitsDecision, holdsOnlineGoods, online_order_status, ONLINE_STATE, PICKED_UP } from '@/contract/online-orders'
import { type Bill, entriesOf } from '../books/bills'
import { bookArrears, bookPayment } from '../books/debts'
import { bookBalance } from '../books/platform-balance'
import { discountOn } from '../books/discounts'
import { fitDocument } from '../books/fitting'
import { slackOf, worthBack } from '../books/returns'
import { servedBy } from '../books/sellers'
import { findDocument, partyOf, settle } from '../books/settlement'
import { type BackCounts, refuseBeyondLeft, soldLine } from '../books/sold-lines'
import { holdStock, moveStock, shelfOf } from '../books/stock'
import { StockMovements } from '../books/tables/stock'
import { bookCost, bookTrade, bringBack, soldCost, type SoldGoods, type TradedGoods } from '../books/trade'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { chosenPoint } from '../delivery/points'
import { markReturned, recordShipment } from '../delivery/shipments'
import { SHIPPING_KINDS } from '../delivery/tables'
import { type AfterSale, AfterSales, type OnlineLine, OnlineLines, OnlineOrders, type StoredDispatch, type WebOrder } from './tables'

export const linesOf = (records: Records, order_id: number | number[]): OnlineLine[] =>
  records.find(OnlineLines, { where: { order_id }, order: ['order_id', 'id'] })

export const stateOf = ({ refunded, order_status }: WebOrder) => (refunded ? '已退款' : online_order_status[order_status])

/** Whatever an order gives rise to books under its number. */
const billOf = (order: WebOrder, kind: Bill['kind'] = 'onlineOrder', id = order.order_id): Bill => ({
  kind,
  id,
  sn: order.order_sn,
  party_name: order.user_name,
})

/** What so many of a line were sold for. */
export const shareOf = (line: OnlineLine, quantity: number) => Math.round((line.amount * quantity) / line.quantity)

const forGoods = ({ order_amount, shipping_fee }: WebOrder) => order_amount - shipping_fee

/** The same, less their share of what was taken off the order. */
export const paidFor = (order: WebOrder, line: OnlineLine, quantity: number) =>
  order.goods_amount ? Math.round((shareOf(line, quantity) * forGoods(order)) / order.goods_amount) : 0

/** Fen of the goods that have not come back. A refund has given back the freight. */
export const goodsLeftOf = (order: WebOrder) => (order.refunded ? order.order_amount : forGoods(order)) - order.returned

function holdGoods(records: Records, { order_id }: WebOrder, sign: 1 | -1) {
  for (const { stock_id, quantity } of linesOf(records, order_id)) holdStock(records, stock_id, sign * quantity)
}

/** What is not goods, freight or something taken off, is the rest of `amount`. */
function trade(call: Call, order: WebOrder, bill: Bill, date: string, lines: TradedGoods[], amount: number) {
  const fees = lines.reduce((rest, line) => rest - line.amount, amount)
  bookTrade(call, bill, { date, party_id: order.customer_id, member_id: order.user_id, salesman_id: order.seller_id, lines, fees })
}

const bookPurchase = (call: Call, { order_sn, pay_name }: WebOrder, amount: number, reason: string) =>
  bookBalance(call, amount, { change_type: BALANCE_CHANGE.memberPurchase, pay_type: balancePayType(pay_name), reason, bill_sn: order_sn })

/** What the member paid lies with the platform; the rest is owed by the customer that the member is. */
export function bookSale(call: Call, paid: WebOrder) {
  const { records } = call
  const { order_id, order_amount, money_paid, customer_id } = paid
  const open = order_amount - money_paid
  if (open && !customer_id) refuse('会员还不是客户，不能赊账')
  const lines = linesOf(records, order_id).map(({ id, stock_id, quantity, amount }) => ({ line_id: id, stock_id, quantity, amount }))
  const order = records.change(OnlineOrders, order_id, { seller_id: servedBy(records, customer_id) })!
  holdGoods(records, order, 1)
  trade(call, order, billOf(order), order.add_time, lines, order_amount)
  bookPurchase(call, order, money_paid, '会员购物')
  records.change(OnlineOrders, order_id, { settled: money_paid, open })
  bookArrears(call, billOf(order), customer_id, open)
}

type SentDispatch = Omit<StoredDispatch, 'shipping_name' | 'shipping_time'>

/** A point says of which kind it is; without one the kind must be named. */
function dispatchOf(records: Records, sent: SentDispatch): StoredDispatch {
  const point = chosenPoint(records, sent.shipping_id)
  const shipping_type = point?.shipping_type ?? sent.shipping_type
  if (!SHIPPING_KINDS[shipping_type - 1]) refuse('还没选择配送方式')
  if (shipping_type !== PICKED_UP && !sent.invoice_no) refuse('未填写快递单号')
  return { ...sent, shipping_type, shipping_name: point?.shipping_name ?? '', shipping_time: clock.now() }
}

export function shipOrder(call: Call, order: WebOrder, sent: SentDispatch) {
  const { records } = call
  const { order_id, order_sn, add_time: order_time, consignee, mobile_phone, address } = order
  if (order.order_status !== ONLINE_STATE.confirmed) refuse(`订单${stateOf(order)}，不能发货`)
  if (order.refund_id) refuse('会员申请了退款，请先处理退款申请')
  const dispatch = dispatchOf(records, sent)
  holdGoods(records, order, -1)
  for (const { id, stock_id, quantity, amount } of linesOf(records, order_id))
    moveStock(call, billOf(order), { stock_id, quantity: -quantity, amount, line_id: id })
  bookCost(call, billOf(order))
  records.change(OnlineOrders, order_id, { order_status: ONLINE_STATE.shipped, dispatch })
  const { shipping_id, shipping_type, invoice_no, note } = dispatch
  const way = { shipping_id, shipping_type, invoice_no, note }
  recordShipment(call, { order_type: SHIPPED_ORDER.online, order_id, order_sn, order_time, consignee, mobile_phone, address, ...way })
}

export const soldOf = ({ id: line_id, order_id, goods_attr, returned }: OnlineLine): Omit<SoldGoods, 'quantity'> => ({
  sale: { kind: 'onlineOrder', id: order_id },
  line_id,
  goods_attr,
  back: returned,
})

const rowOf = (records: Records, line: OnlineLine) => shelfOf(records, line.stock_id, line.goods_id, line.goods_attr)

/** Goods go back on their shelf. Returns what they had cost. */
function restock(call: Call, bill: Bill, line: OnlineLine, quantity: number): number {
  if (!quantity) return 0
  const move = { stock_id: rowOf(call.records, line), quantity, amount: shareOf(line, quantity), line_id: line.id }
  return bringBack(call, bill, [{ ...soldOf(line), quantity }], move).value
}

/** Notes on a line what is asked back, and what came back for its money. */
export function countReturned(records: Records, id: number, { returning, returned }: BackCounts) {
  const line = records.need(OnlineLines, id)
  const counts = { returning: addNumbers(line.returning, returning), returned: addNumbers(line.returned, returned) }
  records.change(OnlineLines, id, counts)
  markReturned(records, SHIPPED_ORDER.online, line.order_id, linesOf(records, line.order_id))
}

interface GivenBack {
  line: OnlineLine
  quantity: number
  cost: number
}

/**
 * What becomes of the price of goods that come back: it takes back what was let off for them, ends what is still owed, and then comes from
 * what the platform took. The rest was collected by the company itself, and pays the customer's next debt.
 */
export function backOf(records: Records, { order_id, open, money_paid, paid_back }: WebOrder, amount: number) {
  const document = findDocument(records, 'customer', { type: SETTLED_TYPE.onlineOrder, id: order_id })!
  const letOff = discountOn(records, document, amount).takenBack
  const paidBack = Math.min(Math.max(0, amount - letOff - open), money_paid - paid_back)
  return { document, letOff, paidBack, credited: amount - letOff - paidBack }
}

/** Takes goods out of the sale. */
function giveBack(call: Call, order: WebOrder, bill: Bill, goods: GivenBack[], amount: number) {
  const { records } = call
  const lines = goods.map(({ line, quantity, cost }) => {
    countReturned(records, line.id, { returning: 0, returned: quantity })
    return { line_id: line.id, stock_id: rowOf(records, line), quantity, amount: shareOf(line, quantity), cost }
  })
  trade(call, order, bill, clock.now(), lines, amount)
  const { document, letOff, paidBack } = backOf(records, order, amount)
  bookPurchase(call, order, -paidBack, '会员退款')
  settle(call, bill, document, { returned: amount, amount: -paidBack - letOff, let_off: -letOff })
  records.change(OnlineOrders, order.order_id, { paid_back: order.paid_back + paidBack })
  if (order.customer_id) fitDocument(call, document)
  bookArrears(call, bill, order.customer_id, paidBack - amount)
  if (letOff) bookPayment(call, bill, partyOf(document), { money: 0, account_id: 0, discount: -letOff, reason: '收回折扣' })
}

/** The old goods are in, and the new ones have not left. */
export const awaitsNewGoods = ({ kind, status_back, dispatch }: AfterSale) =>
  kind === 'exchange' && status_back === AFTER_SALE.passed && !dispatch

/** How many of a line the member has, and has not given to the counter either. */
export function leftOf(records: Records, { refunded }: WebOrder, { id, order_id, quantity, returned, returning }: OnlineLine): number {
  const here = refunded
    ? []
    : records.find(AfterSales, { where: { order_id } }).filter((each) => each.line_id === id && awaitsNewGoods(each))
  return addNumbers(quantity, -returned, -(returning ?? 0), ...here.map((each) => -each.quantity))
}

export const hasGoodsOut = (records: Records, { order_id }: WebOrder) =>
  linesOf(records, order_id).some(({ quantity, returned }) => returned < quantity)

/** A refund gives back what other returns have left. */
export function refuseIfBack(records: Records, order: WebOrder) {
  const waiting = linesOf(records, order.order_id).find(({ returning }) => returning)
  if (waiting) refuse(`“${waiting.goods_name}”已在退货单上，请先审核退货单`)
  if (order.order_amount === order.returned && !hasGoodsOut(records, order)) refuse('商品已经全部退回，没有可退的款')
}

/** An agreed refund ends the order: whatever has not come back yet does now, and its other requests lapse. */
export function decideRefund(call: Call, order: WebOrder, agrees: boolean) {
  const { records } = call
  const { order_id } = order
  if (!order.refund_id) refuse('这张订单没有待处理的退款申请')
  records.change(OnlineOrders, order_id, { refund_id: 0 })
  if (!agrees) return
  refuseIfBack(records, order)

  const bill = billOf(order, 'onlineRefund')
  const requests = records.find(AfterSales, { where: { order_id } })
  const unsent = holdsOnlineGoods(order.order_status)
  if (unsent) holdGoods(records, order, -1)
  const left = linesOf(records, order_id).map((line) => ({ line, quantity: addNumbers(line.quantity, -line.returned) }))
  const goods = left
    .filter(({ quantity }) => quantity)
    .map(({ line, quantity }): GivenBack => {
      if (unsent) return { line, quantity, cost: soldCost(records, { ...soldOf(line), quantity }) }
      const here = requests.filter((each) => each.line_id === line.id && awaitsNewGoods(each))
      const broughtBy = ({ id }: AfterSale) => sumOf(entriesOf(records, StockMovements, { kind: 'afterSale', id }), (move) => move.value)
      const cost = restock(call, bill, line, addNumbers(quantity, ...here.map((each) => -each.quantity)))
      return { line, quantity, cost: cost + sumOf(here, broughtBy) }
    })
  giveBack(call, order, bill, goods, order.order_amount - order.returned)
  for (const { id, status_back } of requests)
    if (awaitsDecision(status_back)) records.change(AfterSales, id, { status_back: AFTER_SALE.cancelled, action_note: '订单已整单退款' })
  records.change(OnlineOrders, order_id, { order_status: ONLINE_STATE.done, refunded: 1 })
}

export function decideAfterSale(call: Call, request: AfterSale, passes: boolean, action_note: string) {
  const { records } = call
  const { id, order_id, line_id, quantity, kind } = request
  if (!awaitsDecision(request.status_back)) refuse('这条售后申请已经处理过了')
  if (passes) refuseBeyondLeft(soldLine(records, { type: SETTLED_TYPE.onlineOrder, sold_id: line_id }), quantity)
  records.change(AfterSales, id, { status_back: passes ? AFTER_SALE.passed : AFTER_SALE.refused, action_note })
  if (!passes) return
  const order = records.need(OnlineOrders, order_id)
  const line = records.need(OnlineLines, line_id)
  const bill = billOf(order, 'afterSale', id)
  const cost = restock(call, bill, line, quantity)
  if (kind === 'exchange') return
  const amount = worthNow(records, order, line, request)
  records.change(AfterSales, id, { amount })
  giveBack(call, order, bill, [{ line, quantity, cost }], amount)
}

/** What was asked for, as far as other returns have left it. */
function worthNow(records: Records, order: WebOrder, line: OnlineLine, { quantity, amount }: AfterSale): number {
  const left = goodsLeftOf(order)
  const stays = linesOf(records, order.order_id).some((each) => addNumbers(each.returned, each.id === line.id && quantity) < each.quantity)
  const sold = { quantity: line.quantity, amount: paidFor(order, line, line.quantity) }
  return worthBack({ worth: amount, slack: slackOf(sold) }, left, stays)
}

export function shipExchange(call: Call, request: AfterSale, sent: SentDispatch) {
  const { records } = call
  const { id, quantity } = request
  const order = records.need(OnlineOrders, request.order_id)
  if (request.dispatch) refuse('换货商品已经发出')
  if (!awaitsNewGoods(request)) refuse('只有已通过的换货申请才能发货')
  if (order.refunded) refuse('订单已退款，不能发货')
  const line = records.need(OnlineLines, request.line_id)
  records.change(AfterSales, id, { dispatch: dispatchOf(records, sent) })
  const move = { stock_id: rowOf(records, line), quantity: -quantity, amount: shareOf(line, quantity), line_id: line.id }
  const sentNow = moveStock(call, billOf(order, 'exchange', id), move)
  bookCost(call, billOf(order), [...entriesOf(records, StockMovements, { kind: 'afterSale', id }), sentNow])
}
