// Returns of the last days in every state: bills that name a sale and bills that don't, and returns of order lines.
import { yuan } from '@/contract/money'
import { ORDER_STATE, REFUND, soldPrice } from '@/contract/sales-orders'
import { BILL_REFUND, sales_return_bill_review_code as CODE, writeBillLines } from '@/contract/sales-returns'
import type { Sample } from '../core/sample'
import { linesOf } from '../sales-orders/lines'
import { LineReturns, SalesOrders } from '../sales-orders/tables'

/**
 * `make` picks its goods from finished sales orders, so without them it would create nothing.
 */
export const needs = ['sales-orders']

/** The newest come last. Those without `named` give back goods whose sale nobody looked up. */
const BILLS = [
  { days: 6, goal: 'passed', named: true, note: '运输途中外箱压坏' },
  { days: 5, goal: 'passed', paidBack: true, note: '门店歇业，退回未拆封的货' },
  { days: 4, goal: 'refused', note: '已开封，客户要求退' },
  { days: 3, goal: 'changeAsked', named: true, note: '临期商品退回' },
  { days: 1, goal: 'written', paidBack: true, note: '客户订多了' },
  { days: 0, goal: 'written', named: true, note: '包装漏气' },
]

/**
 * Everything goes through the endpoints as a seller or as finance, so the samples pass the same
 * steps as real returns. Only orders that are done and have had nothing returned are used, the
 * lowest id first.
 */
export function make(sample: Sample) {
  const { records } = sample
  const [seller, finance] = [sample.as('陈晓安'), sample.as('刘芳')]
  const orders = records
    .find(SalesOrders, { where: { order_status: ORDER_STATE.done }, order: ['id'] })
    .filter((order) => !order.back_count)

  // Each bill takes its own order, from `orders[1]` to `orders[6]`; the first is left alone. Where
  // there are too few orders, the remaining bills are skipped.
  BILLS.forEach(({ days, goal, named, paidBack, note }, at) => {
    const order = orders[at + 1]
    if (!order) return
    // The number of lines goes round with the position: at most 1, 2, 3, then 1 again. No line
    // gives back more than 2 or more than was sold. `id` becomes the stock row, so the sold line's
    // own id survives only in `oog_id`, and only for bills that are `named`.
    const lines = linesOf(records, order.id)
      .slice(0, 1 + (at % 3))
      .map((sold) => ({
        ...sold,
        id: sold.stock_id,
        piece_number: Math.min(sold.quantity, 2),
        unit_price: sold.price,
        model: '',
        lot_number_id: 0,
        product_ratio: 1,
        oog_id: named ? sold.id : '',
        open_id: '',
      }))
    // The id in the answer is what the later steps use to decide on the bill.
    const { id } = sample.daysAgo(days, 9, () =>
      seller.ask('/api/beginning/beginning_sale_add', {
        goods_list: writeBillLines(lines, 'long'),
        customerid: order.customer_id,
        pay_type: paidBack ? BILL_REFUND.paidBack : BILL_REFUND.setOff,
        back_type: paidBack ? '1' : '',
        salesman_id: order.salesman_id,
        order_contacts: order.contacts,
        mobile_phone: order.mobile_phone,
        address: order.address,
        note,
      }),
    )
    // These stay undecided, so the review has something waiting.
    if (goal === 'written') return
    const status = goal === 'refused' ? CODE.refuse : CODE.pass
    sample.daysAgo(days, 15, () => finance.ask('/api/beginning/beginning_sale_audit', { id, status }))
    // A change can be asked for only once a bill is decided, so this bill was passed above first.
    // It is 3 days old and the request 1 day, which keeps the steps in order.
    if (goal === 'changeAsked') sample.daysAgo(1, 10, () => seller.ask('/api/beginning/beginning_order_apply', { order_id: id }))
  })

  // A return of an order's line that was agreed to, and that somebody wants to change.
  const order = orders[BILLS.length + 1]
  // `orders[7]` lies just past those the bills used, so the two kinds of return do not share an
  // order. One with a `form_id` is not used.
  const [sold] = order && !order.form_id ? linesOf(records, order.id) : []
  if (!sold) return
  const price = yuan(soldPrice({ shop_price: sold.price, zekou: sold.rate }))
  sample.daysAgo(1, 16, () => {
    seller.ask('/api/order/back_order', {
      back_list: [sold.id, 1, price, REFUND.setOff, sold.wid, ''].join('_'),
      apply_remarke: '标签脱落',
    })
    // The return is found again by its line. Finance has to agree before the seller asks for a
    // change.
    const { id } = sample.one(LineReturns, { line_id: sold.id })
    finance.ask('/api/order/confirm_back', { id, status: '1' })
    seller.ask('/api/order/offline_order_apply', { id })
  })
}
