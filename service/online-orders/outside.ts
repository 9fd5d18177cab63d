// What members do in the web shop. Nothing in this app does it: only the sample company and tests call these.
import { SHIPPED_ORDER } from '@/contract/delivery'
import { addNumbers, lineAmount, yuan } from '@/contract/money'
import {
  AFTER_SALE,
  awaitsDecision,
  NO_INVOICE,
  ONLINE_STATE,
  type OnlineState,
  type OrderComment,
  type OrderReview,
  type SharedPost,
} from '@/contract/online-orders'
import { UNSETTLED } from '../books/settlement'
import { GoodsItems, Variants } from '../books/tables/goods'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { refuse } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import { customerOfMember } from '../customers/register'
import { markReceived } from '../delivery/shipments'
import { Members } from '../members/tables'
import { bookSale, goodsLeftOf, leftOf, paidFor, refuseIfBack, stateOf } from './road'
import {
  type AfterSale,
  AfterSales,
  Complaints,
  GoodsReviews,
  OnlineLines,
  OnlineOrders,
  OrderComments,
  RefundRequests,
  SharedPosts,
  type WebOrder,
} from './tables'

interface WantedGoods {
  stock_id: number
  quantity: number
  /** fen; the shop's price where none is given */
  price?: number
}
/**
 * The goods and the member are required. Whatever else is given replaces the defaults in
 * placeOrder.
 */
type Basket = { user_id: number; lines: WantedGoods[] } & Partial<
  Pick<WebOrder, 'shipping_fee' | 'discount' | 'bonus' | 'integral_money' | 'address' | 'postscript' | 'froms' | 'invoice'>
>

/**
 * Follows the stock row to its goods and its variant, and notes their names and price on the line.
 */
function lineOf(records: Records, { stock_id, quantity, price }: WantedGoods) {
  const { wid, gid: goods_id, goods_attr } = records.need(StockRows, stock_id)
  const { goods_name, goods_thumb, is_warranty, shop_price } = records.need(GoodsItems, goods_id)
  const { attr_value, shop_price: own } = records.need(Variants, goods_attr)
  // A given price stands, even 0. Otherwise the variant's own price comes first, and the goods'
  // price steps in where that is 0.
  price ??= own || shop_price
  const goods = { stock_id, wid, goods_id, goods_name, goods_attr, attr_value, goods_thumb, is_warranty: is_warranty ? 1 : 0 } as const
  // Prices are in fen but lineAmount takes yuan: ten at 1000 fen go in as 10.00 each and come to
  // an amount of 10000 fen.
  return { ...goods, quantity, price, amount: lineAmount(quantity, yuan(price)), returned: 0 }
}

/** A new order, not yet paid. */
export function placeOrder({ records }: Call, { lines: wanted, ...basket }: Basket): WebOrder {
  const { user_id, shipping_fee = 0, discount = 0, bonus = 0, integral_money = 0 } = basket
  const { user_name, mobile_phone } = records.need(Members, user_id)
  const lines = wanted.map((each) => lineOf(records, each))
  const goods_amount = addNumbers(...lines.map((line) => line.amount))
  // Deductions may use up the goods but not the freight, so order_amount never falls below
  // shipping_fee. Goods of 100.00 with 8.00 freight and 5.00 off come to 103.00.
  if (!lines.length || discount + bonus + integral_money > goods_amount) refuse('订单金额不正确')
  // What stands before the basket is a default it may replace, such as the address. What stands
  // after it cannot be replaced, so no caller sets the state or the total. The customer stays 0
  // until the order is paid.
  const order = records.add(OnlineOrders, {
    address: customerOfMember(records, user_id)?.address ?? '',
    postscript: '',
    froms: '微信商城',
    invoice: NO_INVOICE,
    ...basket,
    ...UNSETTLED,
    order_sn: nextNumber(records, 'WS'),
    order_status: ONLINE_STATE.unpaid,
    add_time: clock.now(),
    pay_time: '',
    pay_name: '',
    user_name,
    consignee: user_name,
    mobile_phone,
    customer_id: 0,
    goods_amount,
    shipping_fee,
    discount,
    bonus,
    integral_money,
    order_amount: goods_amount + shipping_fee - discount - bonus - integral_money,
    total_num: addNumbers(...lines.map((line) => line.quantity)),
    money_paid: 0,
    surplus: 0,
    paid_back: 0,
    refund_id: 0,
    refunded: 0,
  })
  // The lines can be added only now, because they need the id that the order got when it was
  // added.
  for (const line of lines) records.add(OnlineLines, { ...line, order_id: order.order_id })
  return order
}

const { unpaid, paid, confirmed, shipped, done, cancelled, invalid } = ONLINE_STATE
/** Where each step starts from. Shipping is missing: staff do that. */
const BEFORE: Partial<Record<OnlineState, OnlineState>> = {
  [paid]: unpaid,
  [confirmed]: paid,
  [done]: shipped,
  [cancelled]: unpaid,
  [invalid]: unpaid,
}

/**
 * A money_paid below the order's amount leaves the rest open as a debt: 40.00 paid on 103.00
 * leaves 63.00.
 */
type Payment = Partial<Pick<WebOrder, 'money_paid' | 'surplus' | 'pay_name'>>

/** One step on: paid (all of it, unless `payment` says less), confirmed, received, or given up while unpaid. */
export function moveOrder(call: Call, order_id: number, to: OnlineState, payment: Payment = {}): WebOrder {
  const { records } = call
  const order = records.need(OnlineOrders, order_id)
  // Shipped has no entry in BEFORE, so it is refused from any state. An open refund request stops
  // every step until staff have decided on it.
  if (BEFORE[to] !== order.order_status || order.refund_id) refuse(`订单${stateOf(order)}，不能这样操作`)
  records.change(OnlineOrders, order_id, { order_status: to })
  if (to === done) markReceived(records, SHIPPED_ORDER.online, order_id)
  if (to === paid) {
    // The customer is looked up when the order is paid, not when it is placed, so a member bound
    // to a customer in between is recognised. Without one it is 0.
    const customer_id = customerOfMember(records, order.user_id)?.customer_id ?? 0
    // The payment may replace the amount and the way of paying, but not the customer or the time,
    // which are set after it.
    const terms = { money_paid: order.order_amount, pay_name: '微信支付', ...payment, customer_id, pay_time: clock.now() }
    if (terms.money_paid < 0 || terms.money_paid > order.order_amount) refuse('付款金额不正确')
    // The booking works on the changed order, which carries the customer and the money paid.
    bookSale(call, records.change(OnlineOrders, order_id, terms)!)
  }
  return records.need(OnlineOrders, order_id)
}

export function askRefund({ records }: Call, order_id: number, reason: string) {
  const order = records.need(OnlineOrders, order_id)
  // Relies on the states from paid to shipped being numbered in that order. One open request is
  // allowed at a time.
  if (order.refund_id || order.order_status < paid || order.order_status > shipped) refuse('这张订单不能申请退款')
  refuseIfBack(records, order)
  const request = records.add(RefundRequests, { order_id, reason, add_time: clock.now() })
  // The order points to its open request. That mark is what blocks moveOrder and shipping in the
  // meantime.
  records.change(OnlineOrders, order_id, { refund_id: request.id })
  return request
}

function lineAndOrder(records: Records, line_id: number) {
  const line = records.need(OnlineLines, line_id)
  return { line, order: records.need(OnlineOrders, line.order_id) }
}

type Wish = Pick<AfterSale, 'line_id' | 'quantity' | 'reason'> & Partial<Pick<AfterSale, 'kind' | 'back_account' | 'status_back'>>

/** `status_back` says how far the member has got with it; deciding is for staff. */
export function askAfterSale({ records }: Call, wish: Wish): AfterSale {
  const { line_id, quantity, kind = 'return' } = wish
  const { line, order } = lineAndOrder(records, line_id)
  const { order_id, order_sn, user_name } = order
  // Goods must have left before they can come back, and a refunded order has none left to ask for.
  if (!order.dispatch || order.refunded) refuse('这张订单不能申请售后')
  // Requests still waiting for a decision already claim their goods and money, although nothing
  // has been booked for them.
  const pending = records.find(AfterSales, { where: { order_id } }).filter((each) => awaitsDecision(each.status_back))
  // Negated so that addNumbers takes them off what is left. Of ten goods, one returned and one
  // waiting for an exchange leave eight. Once a request for those eight is waiting, one more is
  // refused.
  const asked = pending.filter((each) => each.line_id === line_id).map((each) => -each.quantity)
  if (quantity <= 0 || quantity > addNumbers(leftOf(records, order, line), ...asked)) refuse('退货数量不正确')
  // Rounding must not let the returns of an order come to more than its goods were paid with.
  const left = pending.reduce((rest, each) => rest - each.amount, goodsLeftOf(order))
  // An exchange moves no money. A return is paid its share: two of ten from goods of 100.00 with
  // 5.00 off come to 19.00.
  const amount = kind === 'return' ? Math.min(left, paidFor(order, line, quantity)) : 0
  const known = { order_id, order_sn, user_name, goods_name: line.goods_name, kind, amount, action_note: '', add_time: clock.now() }
  // The wish may replace the account and the state, but the amount and the order's data come last
  // and win.
  return records.add(AfterSales, { back_account: '', status_back: AFTER_SALE.asked, ...wish, ...known })
}

/**
 * The head that scores, reviews, complaints and shared posts have in common, taken from the order
 * so that callers cannot name another member.
 */
function signed(records: Records, order_id: number) {
  const { order_sn, user_name } = records.need(OnlineOrders, order_id)
  return { order_id, order_sn, user_name, add_time: clock.now() }
}

type Scores = Pick<OrderComment, 'desc' | 'server' | 'send' | 'shippingr' | 'is_comment'>

export function commentOrder({ records }: Call, order_id: number, scores: Scores) {
  // The average of the four scores as a text with one decimal: 5, 4, 5 and 4 give '4.5'.
  const all_avg = ((scores.desc + scores.server + scores.send + scores.shippingr) / 4).toFixed(1)
  return records.add(OrderComments, { ...signed(records, order_id), ...scores, all_avg })
}

type Opinion = Pick<OrderReview, 'comment_rank' | 'content'> &
  Partial<Pick<OrderReview, 'comment_tag' | 'shaidan' | 'status' | 'ip_address'>>

export function reviewGoods({ records }: Call, line_id: number, opinion: Opinion) {
  const { order_id, goods_id, goods_name, attr_value, goods_thumb, price, quantity } = records.need(OnlineLines, line_id)
  // A review shows the variant by its text rather than its id, and the price in yuan rather than
  // fen.
  const goods = { goods_id, goods_name, goods_attr: attr_value, goods_thumb, goods_price: yuan(price), goods_number: quantity }
  // These are defaults the opinion may replace. The empty reply list has to be there, since
  // answering a review spreads it.
  const blank = { comment_tag: '', shaidan: [], reply: [], status: 1, ip_address: '' }
  return records.add(GoodsReviews, { ...blank, ...signed(records, order_id), ...goods, ...opinion })
}

/**
 * Each call adds a complaint, even for an order that has one.
 */
export function complain({ records }: Call, order_id: number, complaints_message: string, complaints_status = '待处理') {
  const { consignee } = records.need(OnlineOrders, order_id)
  return records.add(Complaints, { ...signed(records, order_id), consignee, complaints_message, complaints_status })
}

export function sharePost({ records }: Call, line_id: number, post: Pick<SharedPost, 'title' | 'pay_points' | 'is_status'>) {
  const { order_id, goods_name } = records.need(OnlineLines, line_id)
  return records.add(SharedPosts, { ...signed(records, order_id), goods_name, ...post })
}
