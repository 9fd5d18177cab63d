import { DECISION } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { holdsGoods, isShipped, isSold } from '@/contract/sales-orders'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { LineReturns, SalesLines, SalesOrders } from './tables'

export default (({ records, holds, booked, equal, atMost }) => {
  const linesOf = grouped(records.find(SalesLines), (line) => line.order_id)
  for (const { id, order_sn, order_status, order_amount, shipping_fee, total_num } of records.find(SalesOrders)) {
    const lines = linesOf(id)
    const { trade, cost, stock, value } = booked('salesOrder', id)
    equal(`amount of ${order_sn}`, order_amount, sum(lines, (line) => line.amount) + shipping_fee)
    equal(`trade of ${order_sn}`, trade, isSold(order_status) ? order_amount : 0)
    equal(`goods that left for ${order_sn}`, -stock, isShipped(order_status) ? total_num : 0)
    if (isShipped(order_status)) equal(`cost of ${order_sn}`, cost, -value)
    for (const { stock_id, quantity, returned, returning } of lines) {
      if (holdsGoods(order_status)) holds(stock_id, quantity)
      atMost(`returned of ${order_sn}`, addNumbers(returned, returning), isShipped(order_status) ? quantity : 0)
    }
  }
  for (const { id, status, amount, quantity } of records.find(LineReturns)) {
    const { trade, cost, stock, value } = booked('salesLineReturn', id)
    equal(`cost of return ${id}`, cost, -value)
    equal(`trade of return ${id}`, -trade, status === DECISION.passed ? amount : 0)
    equal(`goods of return ${id}`, stock, status === DECISION.passed ? quantity : 0)
  }
}) satisfies AreaCheck
