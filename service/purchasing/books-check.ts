/*
 * Holds each purchase order against its own lines and against what the books have booked for it.
 * Trade and stock must be zero until the goods have arrived; from then on they equal the order's
 * amount and its goods in base units. Lines are grouped by order once, before the loop.
 */
import { addNumbers } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { PurchaseLines, PurchaseOrders } from './tables'

export default (({ records, booked, equal, atMost }) => {
  const linesOf = grouped(records.find(PurchaseLines), (line) => line.order_id)
  for (const { id, order_sn, status, order_amount, tax, shipping_fee } of records.find(PurchaseOrders)) {
    const lines = linesOf(id)
    const arrived = status === PURCHASE_STATE.arrived
    const { trade, cost, stock, value } = booked('purchaseOrder', id)
    equal(`amount of ${order_sn}`, order_amount, sum(lines, (line) => line.amount) + tax + shipping_fee)
    equal(`trade of ${order_sn}`, trade, arrived ? order_amount : 0)
    equal(`goods that came with ${order_sn}`, stock, arrived ? sum(lines, (line) => line.quantity * line.unit_ratio) : 0)
    equal(`cost of ${order_sn}`, cost, value)
    // Both kinds count together: 3 gone back and 2 on their way need a line of at least 5. Before
    // arrival nothing may go back.
    for (const line of lines) atMost(`returned of ${order_sn}`, addNumbers(line.returned, line.returning), arrived ? line.quantity : 0)
  }
}) satisfies AreaCheck
