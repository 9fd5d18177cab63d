// The road of a return bill: finance passes or refuses it, and may open it again when a change is asked for.
import { CHANGE_WISH, DECISION, isGivenBack } from '@/contract/books'
import { BILL_STATE, type BillState, CHANGE_REFUSED, sales_return_bill_status } from '@/contract/sales-returns'
import type { Bill } from '../books/bills'
import { bookRefund } from '../books/returns'
import { findDocument } from '../books/settlement'
import { customer } from '../books/sides'
import { soldLine } from '../books/sold-lines'
import { batchNumbered } from '../books/stock'
import { servedBy } from '../books/sellers'
import { StockRows } from '../books/tables/stock'
import { bookTrade, bringBack, noEarlier } from '../books/trade'
import { unbook } from '../books/undo'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { baseQuantity, claimsOf, claimWhatIsLeft, countOnSales, linesOf, refundOf, refuseUnpaid, settleFen } from './lines'
import { type BillLine, BillLines, type ReturnBill, ReturnBills } from './tables'

const billOf = ({ id, order_sn, customer_name }: ReturnBill): Bill => ({
  kind: 'salesReturnBill',
  id,
  sn: order_sn,
  party_name: customer_name,
})

const whyNot = ({ status }: ReturnBill, step: string) => `退货单${sales_return_bill_status[status]}，不能${step}`

/** Its writer may change it until finance has passed it, and once finance has given it back. */
export const whyClosed = (bill: ReturnBill) => (bill.status === BILL_STATE.waits || isGivenBack(bill) ? '' : whyNot(bill, '修改'))

/** A bill that must stand in this state for what is about to happen. */
export function billIn(records: Records, id: number, state: BillState, step: string): ReturnBill {
  const bill = records.need(ReturnBills, id)
  return bill.status === state ? bill : refuse(whyNot(bill, step))
}

/** Goods go back on the shelf, into the batch that the bill names, else into their own. */
function shelve(call: Booker, bill: Bill, line: BillLine) {
  const { records } = call
  const { id: line_id, stock_id, amount, lot_number } = line
  const quantity = baseQuantity(line)
  const sold = claimsOf(line).map((claim) => ({ ...soldLine(records, claim).booked, quantity: claim.quantity }))
  const lot_id = line.lot_id || (lot_number ? batchNumbered(records, records.need(StockRows, stock_id), lot_number) : 0)
  const moved = bringBack(call, bill, sold, { stock_id, line_id, lot_id, quantity, amount })
  // The next line takes up where this one ended.
  countOnSales(records, [line], { from: 'returning', to: 'returned' })
  return { line_id, stock_id, quantity, amount, cost: moved.value }
}

export function passBill(call: Booker, id: number): ReturnBill {
  const { records } = call
  const stored = billIn(records, id, BILL_STATE.waits, '审核')
  const { customer_id } = stored
  const bill = billOf(stored)
  claimWhatIsLeft(records, stored)
  const written = linesOf(records, id)
  const refund = refundOf(records, stored, written)
  const lines = settleFen(records, stored, written, refund)
  refuseUnpaid(records, stored, lines)
  const orders = refund.of.map((order) => findDocument(records, 'customer', order)!)
  // Without a salesman of its own, a return lessens the sales of the one who sold the goods.
  const soldBy = () => (orders[0] ? parseInt(String(orders[0].salesman_id)) || 0 : servedBy(records, customer_id, stored.user_id))
  const salesman_id = stored.salesman_id || soldBy()
  const date = noEarlier(stored.add_time, ...orders.map((order) => order.add_time))
  bookTrade(call, bill, { date, party_id: customer_id, salesman_id, lines: lines.map((line) => shelve(call, bill, line)) })
  records.change(ReturnBills, id, { status: BILL_STATE.decided, is_back: DECISION.passed, passed_time: clock.now() })
  bookRefund(call, bill, customer(customer_id), refund)
  return records.need(ReturnBills, id)
}

export function refuseBill({ records }: Booker, id: number, audit_note: string): ReturnBill {
  billIn(records, id, BILL_STATE.waits, '审核')
  countOnSales(records, linesOf(records, id), { from: 'returning' })
  const refused = { status: BILL_STATE.decided, is_back: DECISION.refused, apply_edit: CHANGE_WISH.granted, audit_note }
  return records.change(ReturnBills, id, refused)!
}

/** A bill that its writer may change lets go of all that it counts against, and leaves the books if finance gave it back. */
export function undoBill(call: Booker, id: number, step: string): ReturnBill {
  const { records } = call
  const stored = records.need(ReturnBills, id)
  const lines = linesOf(records, id)
  if (!isGivenBack(stored)) {
    billIn(records, id, BILL_STATE.waits, step)
    countOnSales(records, lines, { from: 'returning' })
    return stored
  }
  const undecided = { status: BILL_STATE.waits, is_back: DECISION.waits, apply_edit: CHANGE_WISH.none, audit_note: '' }
  // Refused, it had let go already.
  if (stored.is_back === DECISION.refused) return records.change(ReturnBills, id, undecided)!
  const waiting = records.change(ReturnBills, id, undecided)!
  unbook(call, billOf(stored), '撤回退货')
  countOnSales(records, lines, { from: 'returned' })
  return waiting
}

export function deleteBill(call: Booker, id: number): ReturnBill {
  const { records } = call
  const stored = undoBill(call, id, '删除')
  for (const line of linesOf(records, id)) records.remove(BillLines, line.id)
  records.remove(ReturnBills, id)
  return stored
}

export function askForChange(records: Records, id: number): ReturnBill {
  const stored = billIn(records, id, BILL_STATE.decided, '申请修改')
  if (isGivenBack(stored)) refuse('退货单可以直接编辑')
  return records.change(ReturnBills, id, { status: BILL_STATE.changeAsked, audit_note: '' })!
}

export function decideChange(call: Booker, id: number, grants: boolean): ReturnBill {
  const { records } = call
  if (records.need(ReturnBills, id).status !== BILL_STATE.changeAsked) refuse('这张退货单没有待处理的修改申请')
  const decided = records.change(ReturnBills, id, {
    status: BILL_STATE.decided,
    apply_edit: grants ? CHANGE_WISH.granted : CHANGE_WISH.none,
    audit_note: grants ? '' : CHANGE_REFUSED,
  })!
  // Where the goods have left again, finance hears it now, and not the writer in the end.
  if (grants) records.rehearse(() => undoBill(call, id, '修改'))
  return decided
}
