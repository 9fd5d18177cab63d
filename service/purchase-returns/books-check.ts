import { DECISION } from '@/contract/books'
import { RETURN_BILL } from '@/contract/purchase-returns'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { Settlements } from '../books/tables/settlement'
import { baseUnits } from '../purchasing/lines'
import { PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { claimsOf } from './bought'
import { PurchaseLineReturns, PurchaseReturnBills, PurchaseReturnLines } from './tables'

export default (({ records, booked, equal, holds }) => {
  const claims: { line_id: number; quantity: number; gone: boolean }[] = []

  const linesOf = grouped(records.find(PurchaseReturnLines), (line) => line.bill_id)
  for (const { id, order_sn, status, opening, order_amount, tax } of records.find(PurchaseReturnBills)) {
    const lines = linesOf(id)
    const gone = status === RETURN_BILL.shipped && !opening
    const { trade, cost, stock, value } = booked('purchaseReturnBill', id)
    equal(`amount of ${order_sn}`, -order_amount, sum(lines, (line) => line.amount) + tax)
    equal(`trade of ${order_sn}`, trade, gone ? order_amount : 0)
    equal(`goods that left with ${order_sn}`, -stock, gone ? sum(lines, (line) => baseUnits(line, line.quantity)) : 0)
    equal(`cost of ${order_sn}`, cost, value)
    if (status === RETURN_BILL.passed) for (const line of lines) holds(line.stock_id, baseUnits(line, line.quantity))
    if (status !== RETURN_BILL.refused) claims.push(...lines.flatMap(claimsOf).map((claim) => ({ ...claim, gone })))
  }

  const asked = records.find(PurchaseLineReturns, { where: { status: [DECISION.waits, DECISION.passed] } })
  for (const { id, order_sn, status, line_id, quantity, amount, tax } of asked) {
    const gone = status === DECISION.passed
    const { trade, cost, stock, value } = booked('purchaseLineReturn', id)
    equal(`trade of ${order_sn}`, -trade, gone ? amount + tax : 0)
    equal(`goods that left with ${order_sn}`, -stock, gone ? baseUnits(records.need(PurchaseLines, line_id), quantity) : 0)
    equal(`cost of ${order_sn}`, cost, value)
    claims.push({ line_id, quantity, gone })
  }
  const billed = records.find(Settlements, { where: { side: 'supplier', bill_kind: 'purchaseReturnBill' } })
  const billedOn = grouped(billed, (entry) => entry.document_id)
  const agreedOn = grouped(asked, ({ order_id, status }) => status === DECISION.passed && order_id)
  for (const { id, order_sn, returned } of records.find(PurchaseOrders))
    equal(
      `what went back of ${order_sn}`,
      returned,
      sum(agreedOn(id), ({ amount, tax }) => amount + tax) + sum(billedOn(id), (entry) => entry.returned ?? 0),
    )

  // Bills and returns of order lines share the counts of a purchase line.
  const claimsOn = grouped(claims, ({ line_id, gone }) => `${line_id} ${gone}`)
  for (const { id, returned = 0, returning = 0 } of records.find(PurchaseLines)) {
    const claimed = (gone: boolean) => sum(claimsOn(`${id} ${gone}`), (claim) => claim.quantity)
    equal(`what went back of purchase line ${id}`, returned, claimed(true))
    equal(`what is asked back of purchase line ${id}`, returning, claimed(false))
  }
}) satisfies AreaCheck
