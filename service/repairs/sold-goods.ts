/*
 * Presents the parts of shipped repair orders as sold lines, so that returns can find them and
 * count against them. Parts live inside their order, so an id is computed from the order and the
 * position, and taken apart again to find or change a part. With 10,000 places, the part at
 * position 3 of order 12 has id 120003.
 */
import { SETTLED_TYPE } from '@/contract/finance'
import { addNumbers } from '@/contract/money'
import { isShipped, ORDER_STATE } from '@/contract/sales-orders'
import type { SoldKind, SoldLine } from '../books/sold-lines'
import type { Records } from '../core/store'
import { type RepairOrder, RepairOrders } from './tables'

/** Parts have no table of their own: the order and their place on it make their id. An order has far fewer. */
const PLACES = 10_000

const type = SETTLED_TYPE.repairOrder

/**
 * An order that has not shipped has sold nothing and gives an empty list. `left` is the quantity
 * neither returned nor on its way back: 5 sold, 1 returned and 1 returning leave 3. `goodsLeft` is
 * in fen and belongs to the whole order, without repair fee, freight and what was already
 * returned.
 */
export function partsOf(order: RepairOrder): SoldLine[] {
  const { id: order_id, add_time, send_time: moved = '', lines, order_amount, repair_cost, shipping_fee, returned: back } = order
  if (!isShipped(order.order_status)) return []
  return lines.map(({ id: line_id = 0, goods_name, unit, quantity, amount, returned, returning, goods_attr }, at) => ({
    id: order_id * PLACES + at,
    order: { type, id: order_id },
    add_time,
    moved,
    goods_name,
    unit,
    quantity,
    amount,
    returned,
    returning,
    left: addNumbers(quantity, -returned, -returning),
    goodsLeft: order_amount - repair_cost - shipping_fee - back,
    booked: {
      sale: { kind: 'repairOrder', id: order_id },
      line_id,
      goods_attr,
      // The logs of earlier versions know parts by their goods alone.
      back: line_id ? returned : addNumbers(...lines.filter((line) => line.goods_attr === goods_attr).map((line) => line.returned)),
    },
  }))
}

/**
 * Only shipped and done orders, newest first.
 */
const ofCustomer = (records: Records, customer_id: number) =>
  records.find(RepairOrders, { where: { customer_id, order_status: [ORDER_STATE.shipped, ORDER_STATE.done] }, order: ['-id'] })

export default {
  type,

  find(records, where) {
    if ('order_id' in where) return partsOf(records.need(RepairOrders, where.order_id))
    // Dividing by PLACES gives the order; the filter then picks the part and gives an empty list
    // when the order has none at that place.
    if ('id' in where) return partsOf(records.need(RepairOrders, Math.floor(where.id / PLACES))).filter(({ id }) => id === where.id)
    const parts = ofCustomer(records, where.customer_id).flatMap(partsOf)
    return parts.filter(({ booked }) => booked.goods_attr === where.goods_attr)
  },

  // Both numbers are differences added to what the part already counts, not new totals. The lines
  // keep their order, since a moved line would change the ids of the parts.
  count(records, id, { returning, returned }) {
    const order = records.need(RepairOrders, Math.floor(id / PLACES))
    const lines = order.lines.map((line, at) =>
      at === id % PLACES
        ? { ...line, returning: addNumbers(line.returning, returning), returned: addNumbers(line.returned, returned) }
        : line,
    )
    records.change(RepairOrders, order.id, { lines })
  },
} satisfies SoldKind
