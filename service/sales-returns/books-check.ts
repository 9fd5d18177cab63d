import { DECISION, type Decision } from '@/contract/books'
import { SETTLED_TYPE } from '@/contract/finance'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import type { Claim } from '../books/sold-lines'
import type { Records } from '../core/store'
import { LineReturns, SalesLines } from '../sales-orders/tables'
import { baseQuantity, claimsOf } from './lines'
import { BillLines, ReturnBills } from './tables'

type Decided = Claim & { status: Decision }

/** So many of a line that was sold are on return bills which wait, or were passed. */
export function claimsIn(records: Records, more: Decided[] = []) {
  const decided = new Map(records.find(ReturnBills).map(({ id, is_back }) => [id, is_back]))
  const billed = records
    .find(BillLines)
    .flatMap((line) => claimsOf(line).map((claim) => ({ ...claim, status: decided.get(line.bill_id)! })))
  const claimsOn = grouped([...billed, ...more], ({ type, sold_id, status }) => `${type} ${sold_id} ${status}`)
  return (type: number, id: number, status: Decision) => sum(claimsOn(`${type} ${id} ${status}`), (claim) => claim.quantity)
}

export default (({ records, booked, equal }) => {
  const linesOf = grouped(records.find(BillLines), (line) => line.bill_id)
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
  }
  // Bills and returns of order lines share the counts of a sold line.
  const type = SETTLED_TYPE.order
  const ofOrders = records.find(LineReturns).map(({ line_id, status, quantity }) => ({ type, sold_id: line_id, status, quantity }))
  const claimed = claimsIn(records, ofOrders)
  for (const { id, returned, returning } of records.find(SalesLines)) {
    equal(`what came back of sold line ${id}`, returned, claimed(type, id, DECISION.passed))
    equal(`what is asked back of sold line ${id}`, returning, claimed(type, id, DECISION.waits))
  }
}) satisfies AreaCheck
