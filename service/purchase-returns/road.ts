// The one place where a return bill changes its state. Passed, it holds its goods; everything is booked when they are shipped. Those of
// the opening balances lower the debt when they are passed.
import { CHANGE_WISH, closedText } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { purchase_return_bill_status, RETURN_BILL, type ReturnBillState } from '@/contract/purchase-returns'
import { taxOn } from '@/contract/purchasing'
import type { Bill } from '../books/bills'
import { bookRefund, type Refund, refuseMoreThanPaid, type Returned, worthBack, worthByOrder } from '../books/returns'
import { orderKey } from '../books/settlement'
import { supplier } from '../books/sides'
import { holdStock } from '../books/stock'
import { bookTrade, noEarlier } from '../books/trade'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { chosenPoint } from '../delivery/points'
import { baseUnits, goodsLeftOf, linesOf as boughtLines } from '../purchasing/lines'
import { PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { claimsLeft, claimsOf, claimWhatIsLeft, countOnPurchases, refuseHigherTax, sendBack } from './bought'
import { PurchaseReturnBills, PurchaseReturnLines, type ReturnBill, type ReturnBillLine } from './tables'

export const linesOf = (records: Records, bill_id: number | number[]) =>
  records.find(PurchaseReturnLines, { where: { bill_id }, order: ['bill_id', 'id'] })

/** The orders whose goods these lines give back, what of each with its tax, and by how much rounding makes that more than the lines say. */
function worthOfLines(records: Records, { tax_rate }: ReturnBill, lines: ReturnBillLine[]) {
  const back = new Map<number, number>()
  const returned = lines.map((line) => ({
    amount: line.amount,
    quantity: baseUnits(line, line.quantity),
    isNamed: line.line_id > 0,
    claims: claimsLeft(records, line).map(({ line_id, quantity, pieces, bought }) => {
      back.set(line_id, addNumbers(back.get(line_id), quantity))
      return {
        order: orderKey({ id: bought.order_id }),
        pieces,
        traded: { amount: bought.amount, quantity: baseUnits(bought, bought.quantity) },
      }
    }),
  }))
  // Together they bear the bill's tax to the fen.
  let [before, rounded] = [0, 0]
  const of = worthByOrder(returned).map(({ order, asked, worth: net, slack, isUnnamed }): Returned => {
    const tax = taxOn(before + asked, tax_rate) - taxOn(before, tax_rate)
    before += asked
    const stays = boughtLines(records, order.id).some((line) => addNumbers(line.returned, back.get(line.id)) < line.quantity)
    const worth = worthBack({ worth: net + tax, slack }, goodsLeftOf(records.need(PurchaseOrders, order.id)), stays)
    rounded += worth - asked - tax
    return { ...order, worth, isUnnamed }
  })
  return { of, rounded }
}

export function refundOf(records: Records, bill: ReturnBill, lines: ReturnBillLine[]): Refund {
  const { order_amount, account_id, cash_back } = bill
  const { of, rounded } = worthOfLines(records, bill, lines)
  return { amount: rounded - order_amount, account_id, of, cash_back }
}

/** Lines that name their purchase cannot bring more money than was paid on it. */
export function refuseUnpaid(records: Records, bill: ReturnBill, lines: ReturnBillLine[]) {
  const named = lines.filter((line) => line.line_id)
  if (bill.account_id) refuseMoreThanPaid(records, 'supplier', worthOfLines(records, bill, named).of)
}

/** What a refund makes of the bill's amount, to the fen, is written on its dearest line. */
function settleFen(records: Records, { id, order_amount }: ReturnBill, lines: ReturnBillLine[], { amount }: Refund) {
  const rounded = amount + order_amount
  if (!rounded) return lines
  const [dearest] = [...lines].sort((one, other) => other.amount - one.amount)
  records.change(PurchaseReturnLines, dearest!.id, { amount: dearest!.amount + rounded })
  records.change(PurchaseReturnBills, id, { order_amount: -amount })
  return linesOf(records, id)
}

/** The bill, if it is where this step begins. */
function billIn(records: Records, id: number, state: ReturnBillState, step: string) {
  const bill = records.need(PurchaseReturnBills, id)
  return bill.status === state ? bill : refuse(`退货单${purchase_return_bill_status[bill.status]}，不能${step}`)
}

const step = (records: Records, id: number, fields: Partial<ReturnBill>) =>
  records.change(PurchaseReturnBills, id, { ...fields, end_time: clock.now() })!

function hold(records: Records, id: number, sign: 1 | -1) {
  for (const line of linesOf(records, id)) holdStock(records, line.stock_id, sign * baseUnits(line, line.quantity))
}

const billOf = ({ id, order_sn, suppliers_name }: ReturnBill): Bill => ({
  kind: 'purchaseReturnBill',
  id,
  sn: order_sn,
  party_name: suppliers_name,
})

export function decideBill(call: Booker, id: number, passes: boolean, audit_remarke: string): ReturnBill {
  const { records, account } = call
  const stored = billIn(records, id, RETURN_BILL.waits, '审核')
  if (passes && stored.opening) {
    step(records, id, { status: RETURN_BILL.shipped, audit_user: account.user_name })
    bookRefund(call, billOf(stored), supplier(stored.suppliers_id), { amount: -stored.order_amount, account_id: 0, of: [] })
    return records.need(PurchaseReturnBills, id)
  }
  const lines = linesOf(records, id)
  if (passes) {
    claimWhatIsLeft(records, stored, lines)
    refuseUnpaid(records, stored, lines)
    refuseHigherTax(records, stored.tax_rate, lines)
    hold(records, id, 1)
  } else countOnPurchases(records, lines.flatMap(claimsOf), { from: 'returning' })
  return step(records, id, { status: passes ? RETURN_BILL.passed : RETURN_BILL.refused, audit_user: account.user_name, audit_remarke })
}

/** The one way back for a passed bill that cannot be shipped, for instance because its goods were sold meanwhile. */
export function askForChange({ records }: Booker, id: number, apply_note: string): ReturnBill {
  if (billIn(records, id, RETURN_BILL.passed, '申请修改').apply_edit === CHANGE_WISH.waits) refuse('已经提交过申请，请等待处理')
  return step(records, id, { apply_edit: CHANGE_WISH.waits, apply_note })
}

/** Nobody can edit a bill. Granted, it lets go of its goods and is closed, and the buyer writes another. */
export function decideChange({ records }: Booker, id: number, grants: boolean, audit_remarke: string): ReturnBill {
  const { apply_edit, apply_note } = records.need(PurchaseReturnBills, id)
  if (apply_edit !== CHANGE_WISH.waits) refuse('这张退货单没有待处理的修改申请')
  if (!grants) return step(records, id, { apply_edit: CHANGE_WISH.none, audit_remarke })
  hold(records, id, -1)
  countOnPurchases(records, linesOf(records, id).flatMap(claimsOf), { from: 'returning' })
  // Its writer reads what to change: somebody else may have asked for it.
  const remark = closedText([apply_note, audit_remarke].filter(Boolean).join('；'))
  return step(records, id, { apply_edit: CHANGE_WISH.none, audit_remarke: remark, status: RETURN_BILL.refused })
}

export function shipBill(call: Booker, id: number, shipping_id: number, invoice_no: string): ReturnBill {
  const { records } = call
  const stored = billIn(records, id, RETURN_BILL.passed, '发货')
  if (stored.apply_edit === CHANGE_WISH.waits) refuse('退货单正在申请修改，不能发货')
  const { shipping_name } = chosenPoint(records, shipping_id) ?? refuse('没有找到配送方式')
  const { suppliers_id } = stored
  const bill = billOf(stored)

  const written = linesOf(records, id)
  const refund = refundOf(records, stored, written)
  const goods = settleFen(records, stored, written, refund)
  hold(records, id, -1)
  let date = stored.add_time
  const lines = goods.flatMap((line) => {
    const { id: line_id, stock_id, amount } = line
    const quantity = baseUnits(line, line.quantity)
    const claims = claimsOf(line).map((claim) => ({ ...claim, bought: records.need(PurchaseLines, claim.line_id) }))
    date = noEarlier(date, ...claims.map(({ bought }) => records.need(PurchaseOrders, bought.order_id).add_time))
    return sendBack(call, bill, { line_id, quantity, amount, of: claims, rows: [stock_id] })
  })
  countOnPurchases(records, goods.flatMap(claimsOf), { from: 'returning', to: 'returned' })
  bookTrade(call, bill, { date, party_id: suppliers_id, salesman_id: stored.user_id, lines, fees: stored.tax })
  step(records, id, { status: RETURN_BILL.shipped, shipping_id, shipping_name, invoice_no })
  bookRefund(call, bill, supplier(suppliers_id), refund)
  return records.need(PurchaseReturnBills, id)
}
