/*
 * Checks repair orders and the stock-ins for repairs against the books. For each order it compares
 * the amount, trade, stock and cost with what the order's status calls for, then the returned
 * parts with their claims, and reports the goods still held for it.
 */
import { DECISION } from '@/contract/books'
import { SETTLED_TYPE } from '@/contract/finance'
import { holdsGoods, isShipped, isSold } from '@/contract/sales-orders'
import { type AreaCheck, sum } from '../books/check/area-check'
import { claimsIn } from '../sales-returns/books-check'
import { partsOf } from './sold-goods'
import { baseUnits, linesOf } from './stock-in'
import { RepairOrders, StockIns } from './tables'

export default (({ records, holds, booked, equal }) => {
  const claimed = claimsIn(records)
  for (const order of records.find(RepairOrders)) {
    const { id, order_sn, order_status, order_amount, repair_cost, shipping_fee, lines } = order
    const { trade, cost, stock, value } = booked('repairOrder', id)
    equal(`amount of ${order_sn}`, order_amount, sum(lines, (line) => line.amount) + repair_cost + shipping_fee)
    equal(`trade of ${order_sn}`, trade, isSold(order_status) ? order_amount : 0)
    // Leaving goods are booked as negative stock, so the sign is turned: 3 parts sent out stand as
    // -3.
    equal(`parts that left for ${order_sn}`, -stock, isShipped(order_status) ? sum(lines, (line) => line.quantity) : 0)
    if (isShipped(order_status)) equal(`cost of ${order_sn}`, cost, -value)
    for (const part of partsOf(order)) {
      // The order of the statuses matches the text compared below: passed claims against
      // `returned`, waiting ones against `returning`.
      const claims = [DECISION.passed, DECISION.waits].map((status) => claimed(SETTLED_TYPE.repairOrder, part.id, status))
      equal(`parts of ${order_sn} that came back, or wait for it`, `${part.returned} ${part.returning}`, claims.join(' '))
    }
    if (holdsGoods(order_status)) for (const { stock_id, quantity } of lines) holds(stock_id, quantity)
  }
  for (const { id, order_sn, audit_status } of records.find(StockIns)) {
    // A stock-in that has not passed must have moved nothing.
    const brought = audit_status === DECISION.passed ? sum(linesOf(records, id), baseUnits) : 0
    equal(`goods of ${order_sn}`, booked('repairStockIn', id).stock, brought)
  }
}) satisfies AreaCheck
