// Three weeks of the web shop: orders in every state, and what members asked for and said afterwards.
import {
  AFTER_SALE,
  type AfterSaleKind,
  type AfterSaleState,
  NO_INVOICE,
  ONLINE_STATE,
  type OnlineState,
  PICKED_UP,
} from '@/contract/online-orders'
import { MAIN_WAREHOUSE } from '@/contract/warehouses'
import { StockRows, Warehouses } from '../books/tables/stock'
import type { Sample } from '../core/sample'
import { customerOfMember } from '../customers/register'
import { ShippingPoints } from '../delivery/tables'
import { Members } from '../members/tables'
import { askAfterSale, askRefund, commentOrder, complain, moveOrder, placeOrder, reviewGoods, sharePost } from './outside'
import { decideAfterSale, decideRefund, linesOf, shipExchange, shipOrder } from './road'
import { AfterSales, OnlineLines, OnlineOrders } from './tables'

/**
 * make looks up members, stock, warehouses and shipping points and creates none of them, so they
 * must exist before it runs.
 */
export const needs = ['delivery', 'finance', 'goods', 'members', 'warehouses']

/**
 * The numbers matter as well as the names: the code below compares states with <= and >, counting
 * on paid, confirmed, shipped and done to rise in that order and on cancelled and invalid to lie
 * above done.
 */
const { unpaid, paid, confirmed, shipped, done, cancelled, invalid } = ONLINE_STATE
const times = (count: number, state: OnlineState) => Array<OnlineState>(count).fill(state)
/** The newest come last. */
const GOALS = [...times(10, done), invalid, cancelled, ...times(4, shipped), ...times(8, confirmed), paid, paid, unpaid, unpaid]
const ADDRESSES = ['南山区桃园路86号', '宝安区新安三路12号首层', '福田区梅华路105号', '龙华区民治大道398号后门']
const MESSAGES = ['', '上午十点前送到', '', '', '要生产日期新一点的', '']

/**
 * Each row goes to the done order at the same position, so there may not be more rows than done
 * orders. The note is used only where the request is decided.
 */
const AFTER_SALES: [kind: AfterSaleKind, state: AfterSaleState, reason: string, note?: string][] = [
  ['return', AFTER_SALE.passed, '外包装破损', '已验货入库'],
  ['exchange', AFTER_SALE.passed, '发错了批次'],
  ['return', AFTER_SALE.refused, '买多了用不完', '已拆封，影响二次销售'],
  ['return', AFTER_SALE.cancelled, '下错单了'],
  ['exchange', AFTER_SALE.passed, '临近保质期'],
  ['return', AFTER_SALE.arrived, '运输途中受潮'],
  ['return', AFTER_SALE.sentBack, '和页面描述不符'],
  ['exchange', AFTER_SALE.confirmed, '封口不严'],
  ['return', AFTER_SALE.asked, '重复下单'],
]
/**
 * Row n goes to done order n + 5, so five rows use up the ten done orders.
 */
const OPINIONS: [desc: number, server: number, send: number, shippingr: number, tags: string, content: string][] = [
  [5, 5, 4, 4, '日期新鲜 包装完好', '日期很新，比市场上拿货便宜。'],
  [4, 5, 5, 5, '送货快', '上午下单下午就到，师傅还帮忙搬进了后厨。'],
  [3, 4, 2, 2, '', '东西还行，就是晚到了一天，差点耽误开档。'],
  [5, 5, 5, 5, '回头客 分量足', '第三次回购了，品质一直稳定。'],
  [5, 4, 5, 4, '票据齐全', '检验报告和票据都齐全，用着放心。'],
]
const COMPLAINTS = [
  ['司机把货放在门口就走了，没有打电话。', '已处理'],
  ['买完第二天就降价了，要求补差价。', '未通过'],
  ['约好上午送到，晚上才来。', '待处理'],
] as const
const POSTS = ['店里常备，整箱囤更划算', '开箱验货，日期都很新', '今天的进货到了']

/**
 * Orders are placed and moved to their goal first, because all that follows picks from them by
 * goal and position. Choices come from remainders of that position, not from chance, so the same
 * records give the same sample.
 */
export function make(sample: Sample) {
  const { records } = sample
  const [keeper, finance] = [sample.as('孙建国'), sample.as('刘芳')]
  const members = records.find(Members, { order: ['id'] })
  const points = records.find(ShippingPoints, { order: ['id'] })
  const wid = sample.one(Warehouses, { ismain: MAIN_WAREHOUSE }).w_id
  const stock = records.find(StockRows, { where: { wid, goods_number: { above: 120 } }, order: ['id'] })
  // Picked-up goods need no number, but dispatchOf refuses any other kind without one. Different
  // positions give different numbers.
  const dispatch = (at: number) => {
    const { shipping_id, shipping_type } = points[at % points.length]!
    const invoice_no = shipping_type === PICKED_UP ? '' : `73${5_208_114_600 + at * 7919}`
    return { shipping_id, shipping_type, invoice_no, self_shipping_fee: invoice_no ? 1200 : 0, note: '', shipping_img: '' }
  }

  const orders = GOALS.map((goal, at) => {
    const age = GOALS.length - 1 - at
    // The six newest orders fall today, from 7:20 to 9:00; older ones lie one per day, back to 22
    // days ago.
    const [days, hour] = age < 6 ? [0, 9 - age / 3] : [age - 5, 9 + (at % 8)]
    const { user_id, user_name } = members.at(-1 - ((at * 5) % members.length))!
    const customer = customerOfMember(records, user_id)
    // One to three lines of 3 to 8 pieces: order 4 gets two lines, of 7 and 4.
    const lines = Array.from({ length: 1 + (at % 3) }, (_, turn) => ({
      stock_id: stock[(at * 7 + turn * 11) % stock.length]!.id,
      quantity: 3 + ((at + turn * 3) % 6),
    }))
    // The different remainders mix the extras: order 2 has a bonus, integral_money and an invoice
    // but no freight, while order 9 has freight of 800 and a discount of 300.
    const { order_id, order_amount } = sample.daysAgo(days, hour, () =>
      placeOrder(sample, {
        user_id,
        lines,
        address: customer?.address || `深圳市${ADDRESSES[at % ADDRESSES.length]}`,
        postscript: MESSAGES[at % MESSAGES.length]!,
        shipping_fee: at % 3 ? 0 : 800,
        discount: at % 4 === 1 ? 300 : 0,
        bonus: at % 6 === 2 ? 500 : 0,
        integral_money: at % 5 === 2 ? 120 : 0,
        invoice:
          at % 7 === 2
            ? { ...NO_INVOICE, inv_type: 'normal_invoice', inv_payee_type: 'unit', inv_payee: customer?.name ?? user_name }
            : NO_INVOICE,
      }),
    )
    // Only a customer may owe: bookSale refuses an unpaid rest for a member who is not one.
    const onCredit = customer && at % 4 === 3
    const payment = onCredit ? { money_paid: 0, pay_name: '月结' } : { surplus: at % 5 === 4 ? Math.min(order_amount, 2000) : 0 }
    // A shipped goal passes through paid, confirmed and shipped. Cancelled and invalid are reached
    // in one step, and an unpaid order takes none.
    const way = goal > done ? [goal] : [paid, confirmed, shipped, done].filter((state) => state <= goal)
    // Steps are half an hour apart, but done comes two days later. An order placed at 9:00 is paid
    // at 9:06, shipped at 10:06 and done at 10:36 on the later day. The order is read afresh
    // because shipOrder checks its present state.
    for (const [step, state] of way.entries())
      sample.daysAgo(state === done ? days - 2 : days, hour + 0.1 + step / 2, () =>
        state === shipped
          ? shipOrder(keeper, records.need(OnlineOrders, order_id), dispatch(at))
          : moveOrder(sample, order_id, state, payment),
      )
    return { order_id, goal, days, line: linesOf(records, order_id)[0]! }
  })
  // Three days after the order, which is a day after a done one was finished; for orders younger
  // than that, today.
  const later = <R>({ days }: { days: number }, hour: number, work: () => R) => sample.daysAgo(Math.max(0, days - 3), hour, work)
  // This goes by the goal, not the present state, so an order refunded below keeps its place.
  const standing = (state: OnlineState) => orders.filter(({ goal }) => goal === state)

  const [refunded, , , , wanted] = standing(confirmed)
  // The order is read again after the request, since decideRefund refuses one without a refund_id.
  // Nothing was shipped yet, so the refund releases held goods.
  later(refunded!, 10, () => {
    askRefund(sample, refunded!.order_id, '地址填错了，重新下单')
    decideRefund(finance, records.need(OnlineOrders, refunded!.order_id), true)
  })
  // Left undecided, and until it is decided shipOrder refuses this order.
  later(wanted!, 8, () => askRefund(sample, wanted!.order_id, '店里临时歇业，不需要了'))
  later(standing(shipped)[1]!, 9, () => askRefund(sample, standing(shipped)[1]!.order_id, '等太久了，已在别处进货'))

  const received = standing(done)
  AFTER_SALES.forEach(([kind, state, reason, note = ''], at) => {
    const order = received[at]!
    const decided = state === AFTER_SALE.passed || state === AFTER_SALE.refused
    const back_account = records.need(OnlineOrders, order.order_id).mobile_phone
    // One or two pieces, less than the smallest line of 3, so the quantity stays within what was
    // sold.
    const wish = { line_id: order.line.id, quantity: 1 + (at % 2), kind, reason, back_account }
    // A request that is to be decided enters as arrived, because decideAfterSale refuses one
    // already passed or refused. Others get their state at once.
    const request = later(order, 10, () => askAfterSale(sample, { ...wish, status_back: decided ? AFTER_SALE.arrived : state }))
    if (decided) later(order, 15, () => decideAfterSale(finance, request, state === AFTER_SALE.passed, note))
    // Only the first exchange gets its new goods; the other passed one keeps waiting for them. The
    // request is read again because the decision changed its state.
    if (at === 1) later(order, 17, () => shipExchange(keeper, records.need(AfterSales, request.id), dispatch(3)))
  })
  OPINIONS.forEach(([desc, server, send, shippingr, comment_tag, content], at) => {
    const order = received[at + 5]!
    // A score of 3 or less stays hidden and brings no picture.
    const shown = desc > 3 ? 1 : 0
    later(order, 19, () => {
      commentOrder(sample, order.order_id, { desc, server, send, shippingr, is_comment: shown })
      for (const [turn, { id, goods_thumb }] of linesOf(records, order.order_id).entries()) {
        // The full text goes to the order's first line, a short one to the others.
        const said = turn ? { content: '好评。' } : { content, comment_tag, shaidan: shown ? [{ image: goods_thumb }] : [] }
        reviewGoods(sample, id, { comment_rank: desc, status: shown, ip_address: `203.0.113.${20 + at * 17}`, ...said })
      }
    })
  })
  COMPLAINTS.forEach(([message, state], at) => {
    const order = received[1 + at * 3]!
    later(order, 20, () => complain(sample, order.order_id, message, state))
  })
  POSTS.forEach((title, at) => {
    const order = received[3 + at * 3]!
    // The first two posts are shown as accepted with 20 points, the third has neither.
    later(order, 21, () => sharePost(sample, order.line.id, { title, pay_points: at < 2 ? 20 : 0, is_status: at < 2 ? 1 : 0 }))
  })
  // The catalogue has no machines: one line stands for goods that were sold with a warranty.
  records.change(OnlineLines, received.at(-1)!.line.id, { is_warranty: 1 })
}
