/*
 * Lists web-order lines as sold goods and hands over `countReturned` for recording returns.
 * `linesFor` picks the lines, each is joined to its order, and the helpers of `./road` work out
 * price and remaining quantities. Lines whose order has no dispatch are dropped, so goods that
 * never left are not offered.
 */
import { SETTLED_TYPE } from '@/contract/finance'
import type { SoldKind, SoldWhere } from '../books/sold-lines'
import { Customers } from '../books/tables/parties'
import { GoodsItems } from '../books/tables/goods'
import { readOnce } from '../core/read-once'
import { among, type Records } from '../core/store'
import { countReturned, goodsLeftOf, leftOf, paidFor, soldOf } from './road'
import { type OnlineLine, OnlineLines, OnlineOrders } from './tables'

/** What a member ordered before he became a customer is this customer's too. */
function linesFor(records: Records, where: SoldWhere): OnlineLine[] {
  if (!('customer_id' in where)) return records.find(OnlineLines, { where, order: ['-id'] })
  const { customer_id, goods_attr } = where
  const { userid } = records.need(Customers, customer_id)
  // Orders from before the link have `customer_id` 0 and are found by member id. Asking for that 0
  // keeps the two searches apart, so no line comes up twice. Without a `userid` the second search
  // must be left out, or it would look for orders of no member.
  const orders = [{ customer_id }, ...(userid ? [{ customer_id: 0, user_id: userid }] : [])]
  return orders.flatMap((those) =>
    records.find(OnlineLines, { where: { goods_attr, order_id: among(OnlineOrders, 'order_id', those) }, order: ['-id'] }),
  )
}

export default {
  type: SETTLED_TYPE.onlineOrder,

  find(records, where) {
    const orderWith = readOnce((id: number) => records.need(OnlineOrders, id))
    return linesFor(records, where).flatMap((line) => {
      const order = orderWith(line.order_id)
      if (!order.dispatch) return []
      const { id, goods_name, quantity, returned } = line
      return {
        id,
        order: { type: SETTLED_TYPE.onlineOrder, id: order.order_id },
        add_time: order.add_time,
        moved: order.dispatch.shipping_time,
        goods_name,
        unit: records.get(GoodsItems, line.goods_id)?.unit ?? '',
        quantity,
        amount: paidFor(order, line, quantity),
        returned,
        returning: line.returning ?? 0,
        left: leftOf(records, order, line),
        goodsLeft: goodsLeftOf(order),
        booked: soldOf(line),
      }
    })
  },

  count: countReturned,
} satisfies SoldKind
