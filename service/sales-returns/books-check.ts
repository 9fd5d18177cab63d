import { DECISION } from '@/contract/books'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { LineReturns, SalesLines } from '../sales-orders/tables'
import { baseQuantity, claimsOf } from './lines'
import { BillLines, ReturnBills } from './tables'

export default (({ records, booked, equal }) => {
  const linesOf = grouped(records.find(BillLines), (line) => line.bill_id)
  const claims = records.find(LineReturns).map(({ line_id, status, quantity }) => ({ sold_id: line_id, status, quantity }))
  for (const { id, order_sn, order_amount, is_back } of records.find(ReturnBills)) {
    const lines = linesOf(id)
    const { trade, cost, stock, value } = booked('salesReturnBill', id)
    const passed = is_back === DECISION.passed
    equal(
      `amount of ${order_sn}`,
      -order_amount,
      sum(lines, (line) => line.amount),
    )
    equal(`trade of ${order_sn}`, trade, passed ? order_amount : 0)
    equal(`cost of ${order_sn}`, cost, -value)
    equal(`goods that came with ${order_sn}`, stock, passed ? sum(lines, baseQuantity) : 0)
    claims.push(...lines.flatMap(claimsOf).map((claim) => ({ ...claim, status: is_back })))
  }
  // Bills and returns of order lines share the counts of a sold line.
  const claimsOn = grouped(claims, ({ sold_id, status }) => `${sold_id} ${status}`)
  for (const { id, returned, returning } of records.find(SalesLines)) {
    const claimed = (status: number) => sum(claimsOn(`${id} ${status}`), (claim) => claim.quantity)
    equal(`what came back of sold line ${id}`, returned, claimed(DECISION.passed))
    equal(`what is asked back of sold line ${id}`, returning, claimed(DECISION.waits))
  }
}) satisfies AreaCheck
