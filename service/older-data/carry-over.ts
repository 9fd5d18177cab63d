// For companies that began with an older version of Tavrin. Its records lack fields that were added since, such as the value of a
// stock row or the account of a payment. The first start of a newer version fills them in, and notes it on the company (`furnishing.ts`).
// It reads the documents of several areas, so it stands beside them: no area imports it.
import { type BillKind, DECISION, type Side } from '@/contract/books'
import { SHIPMENT, SHIPPED_ORDER } from '@/contract/delivery'
import { FORM_STATE, purposeOf, SETTLED_TYPE, wayOfCode } from '@/contract/finance'
import { sumOf } from '@/contract/money'
import { RETURN_BILL } from '@/contract/purchase-returns'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { CASH_TYPE, isSold, ORDER_STATE, REFUND } from '@/contract/sales-orders'
import { BILL_STATE } from '@/contract/sales-returns'
import { type Bill, entriesOf, stamp } from '../books/bills'
import { bookPayment } from '../books/debts'
import { fitDocument, leaveDocument } from '../books/fitting'
import { addLoose, payFromPot } from '../books/loose'
import { type AccountChoice, findAccount } from '../books/money'
import {
  changeDocument,
  type DocumentKey,
  entriesOn,
  findDocument,
  holdDocument,
  openOf,
  orderKey,
  partyOf,
  settledKinds,
} from '../books/settlement'
import { SIDES, standingOf } from '../books/sides'
import { CustomerLedger } from '../books/tables/debts'
import { GoodsItems } from '../books/tables/goods'
import { MoneyLedger } from '../books/tables/money'
import { Customers, Suppliers } from '../books/tables/parties'
import { ReceiptForms, type Settlement, type SettlementForm, Settlements } from '../books/tables/settlement'
import { StockMovements, StockRows } from '../books/tables/stock'
import { type TradeLine, TradeLines } from '../books/tables/trade'
import { bookTrade } from '../books/trade'
import type { Booker } from '../core/endpoints'
import { Refusal } from '../core/fields'
import type { Kind, Records } from '../core/store'
import { isAllBack, markReturned } from '../delivery/shipments'
import { DeliveryNotes } from '../delivery/tables'
import { OnlineLines } from '../online-orders/tables'
import { claimPurchases } from '../purchase-returns/bought'
import { PurchaseReturnBills, PurchaseReturnLines } from '../purchase-returns/tables'
import { PurchaseOrders } from '../purchasing/tables'
import { billOfReturn } from '../sales-orders/returns'
import { tradeSale } from '../sales-orders/road'
import { LineReturns, SalesLines, SalesOrders } from '../sales-orders/tables'
import { claimSales, isUnclaimed, linesOf as salesReturnLines } from '../sales-returns/lines'
import { ReturnBills } from '../sales-returns/tables'
import { nameSellers, noteSellers } from './sellers'

type Former = { customer_id: number; customer_name: string; receipt_id: number; bill_type: string }

function complete<T extends object>(records: Records, table: Kind<T>, lacking: (record: T & Former) => NoInfer<Partial<T>>) {
  for (const record of records.find(table, { order: ['id'] }))
    records.change(table, (record as Record<string, number>)[table.id]!, lacking(record as T & Former))
}

function takeFirst<T>(list: T[], fits: (each: T) => boolean): T | undefined {
  const at = list.findIndex(fits)
  return at < 0 ? undefined : list.splice(at, 1)[0]
}

/** The lines of one booking follow one another. */
function markHeads(records: Records) {
  let before: TradeLine | undefined
  for (const line of records.find(TradeLines, { where: { head: null }, order: ['id'] })) {
    const goesOn = before && !before.undoes && before.bill_kind === line.bill_kind && before.bill_id === line.bill_id
    records.change(TradeLines, line.id, { head: line.undoes || goesOn ? 0 : 1 })
    before = line
  }
}

/** Expenses used to count when they were booked. */
function dateExpenses(records: Records) {
  for (const { id, add_time } of records.find(MoneyLedger, { where: { party: 'expense', date: null } }))
    records.change(MoneyLedger, id, { date: add_time })
}

/** What was settled once said nothing of the discount that came with it. */
function shareDiscounts(records: Records) {
  function rateOf({ side, type, document_id, bill_kind, bill_id }: Settlement) {
    const { Forms, Payments, form, payment } = SIDES[side]
    const paid = bill_kind === payment.kind && records.get(Payments, bill_id)
    if (paid) return paid.discount_price / (paid.price + paid.discount_price)
    const settling = bill_kind === form.kind && records.get(Forms, bill_id)
    if (!settling || settling.status === DECISION.refused) return 0
    const debts = settling.lines.filter(({ amount }) => amount > 0)
    const isDebt = debts.some((line) => line.type === type && line.id === document_id)
    return isDebt ? settling.zekou_price / sumOf(debts, ({ amount }) => amount) : 0
  }
  for (const entry of records.find(Settlements, { where: { let_off: null } }))
    records.change(Settlements, entry.id, { let_off: Math.sign(entry.amount) * Math.round(Math.abs(entry.amount) * rateOf(entry)) })
}

/** Returns and forms of some versions changed their documents without a note, or noted only what took them back. */
function noteSettled(call: Booker) {
  const { records } = call
  function complete(bill: Bill, side: Side, { type, id }: DocumentKey, expected: { amount: number; returned?: number }) {
    const document = findDocument(records, side, { type, id })
    const own = entriesOn(records, side, { type, id }).filter(({ bill_kind, bill_id }) => bill_kind === bill.kind && bill_id === bill.id)
    const [decisive, of] =
      expected.returned === undefined ? (['amount', expected.amount] as const) : (['returned', expected.returned] as const)
    const lacks = of - sumOf(own, (entry) => entry[decisive] ?? 0)
    if (!document || !lacks) return
    const share = of ? expected : { amount: -sumOf(own, ({ amount }) => amount), returned: lacks }
    const note = { side, party_id: document.party_id, type, document_id: id, let_off: 0, account_id: 0, ...share }
    records.add(Settlements, { ...stamp(call, bill), ...note })
  }
  for (const back of records.find(LineReturns)) {
    const passed = back.status === DECISION.passed
    const paidBack = back.back_type === REFUND.paidBack ? back.amount : 0
    const expected = { returned: passed ? back.amount : 0, amount: passed ? -paidBack : 0 }
    complete(billOfReturn(back), 'customer', orderKey({ id: back.order_id }), expected)
  }
  for (const side of ['customer', 'supplier'] as const)
    for (const { id, cash_sn, lines } of records.find(SIDES[side].Forms, { where: { status: FORM_STATE.passed } }))
      for (const line of lines) complete({ kind: SIDES[side].form.kind, id, sn: cash_sn }, side, line, line)
}

type Credited = Settlement & { credited?: number }

/** A return bill once bore all of its credit, while the orders that it gives back stayed open or kept what was paid on them. */
function settleReturned(call: Booker) {
  const { records } = call
  const former = records.find(Settlements, { order: ['id'] }).filter(({ party_id }) => party_id === undefined)
  for (const entry of former as Credited[]) {
    const { side, type, document_id: id, credited = 0, returned = 0, amount } = entry
    const document = findDocument(records, side, { type, id })
    records.change(Settlements, entry.id, { party_id: document?.party_id ?? 0 })
    if (!document || !credited) continue
    const moved = { returned: returned + credited, amount: amount - credited, credited: 0 }
    records.change(Settlements, entry.id, moved as Partial<Settlement>)
    changeDocument(records, document, { returned: document.returned + credited, settled: document.settled - credited })
    fitDocument(call, document)
  }
}

/** Credits once stayed on returns, and whatever a form brought too much was an advance: the next debts were asked for in full. */
function fillPots(call: Booker, side: Side) {
  const { records } = call
  const { Ledger, Forms, form: own, payment } = SIDES[side]
  const former = { side, bill_kind: 'setOff' }
  for (const { id } of records.find(Settlements, { where: former }))
    records.change(Settlements, id, { bill_kind: payment.kind, bill_id: 0 })
  records.removeAll(Settlements, { side, document_id: 0 })
  records.removeAll(Settlements, { side, type: SETTLED_TYPE.returnBill })

  const kind = side === 'customer' ? 'salesReturnBill' : 'purchaseReturnBill'
  for (const id of new Set(records.find(Ledger, { where: { bill_kind: kind } }).map(({ bill_id }) => bill_id))) {
    const [entries, notes] = [entriesOf(records, Ledger, { kind, id }), entriesOf(records, Settlements, { kind, id })]
    if (entries.some(({ money, loose }) => money || loose !== undefined)) continue
    // Only goods of no order are the bill's own.
    const ofOrders = sumOf(notes, ({ returned = 0 }) => returned)
    for (const entry of entries) if (entry.amount < 0) records.change(Ledger, entry.id, { loose: entry.amount + ofOrders })
    for (const note of notes) records.change(Settlements, note.id, { amount: note.let_off })
  }

  const waiting = { status: FORM_STATE.waits }
  for (const form of records.find(Forms, { where: waiting })) keepLines(records, side, form)

  for (const kind of settledKinds(side))
    for (const document of kind.find(records, kind.type === SETTLED_TYPE.returnBill ? {} : { open: { below: 0 } })) {
      if (document.type !== SETTLED_TYPE.returnBill) fitDocument(call, document)
      else if (document.settled || document.open) {
        changeDocument(records, document, { settled: 0 })
        addLoose(records, partyOf(document), document.open)
      }
    }

  const isFiled = ({ bill_kind, bill_id }: { bill_kind: BillKind; bill_id: number }) =>
    bill_kind === own.kind && records.get(Forms, bill_id)?.purpose === 'advance'
  const parties = side === 'customer' ? records.find(Customers) : records.find(Suppliers)
  for (const each of parties) {
    const party = { side, id: 'customer_id' in each ? each.customer_id : each.suppliers_id }
    const { advance } = standingOf(records, party)
    const filed = advance && sumOf(records.find(Ledger, { where: { party_id: party.id } }).filter(isFiled), (entry) => entry.advance)
    const tooMuch = Math.max(0, advance - filed)
    const bill = { kind: payment.kind, id: 0, sn: '' }
    const reason = `多${SIDES[side].words.paid}的转为余款`
    if (tooMuch) bookPayment(call, bill, party, { money: 0, account_id: 0, advance: -tooMuch, reason })
    payFromPot(call, party)
    let left = advance - tooMuch
    for (const form of records.find(Forms, { where: { party_id: party.id, ...waiting }, order: ['id'] })) {
      const advance_price = Math.min(form.advance_price, left)
      left -= advance_price
      if (advance_price < form.advance_price) useLess(records, side, form, advance_price)
    }
  }
}

/** A form that waits settles only what has an amount. Without any it goes back to its writer. */
function keepLines(records: Records, side: Side, form: SettlementForm) {
  const lines = form.lines.filter((line) => line.amount > 0)
  if (lines.length === form.lines.length) return
  for (const line of form.lines) if (!lines.includes(line)) holdDocument(records, side, line, 0)
  const status = lines.length ? FORM_STATE.waits : FORM_STATE.refused
  records.change(SIDES[side].Forms, form.id, { lines, total_price: sumOf(lines, ({ amount }) => amount), status })
}

/** What a waiting form was to take from an advance that is no longer one, the pot has paid already. */
function useLess(records: Records, side: Side, form: SettlementForm, advance_price: number) {
  let gone = form.advance_price - advance_price
  const lines = [...form.lines].reverse().map((line) => {
    const less = Math.min(gone, line.amount)
    gone -= less
    return { ...line, amount: line.amount - less }
  })
  const cut = { lines: lines.reverse(), advance_price, total_price: sumOf(lines, ({ amount }) => amount) }
  records.change(SIDES[side].Forms, form.id, cut)
  keepLines(records, side, { ...form, ...cut })
}

/** Return bills that wait count against the newest sales and purchases, as new ones do. One that asks too much is left to its reviewer. */
function claimWaitingReturns(records: Records) {
  const tryTo = (claim: () => void) => {
    try {
      claim()
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
    }
  }
  for (const bill of records.find(ReturnBills, { where: { status: BILL_STATE.waits } }))
    for (const line of salesReturnLines(records, bill.id).filter(isUnclaimed)) tryTo(() => claimSales(records, bill, [line]))
  const leaving = { status: [RETURN_BILL.waits, RETURN_BILL.passed] }
  for (const { id, suppliers_id, opening } of records.find(PurchaseReturnBills, { where: leaving })) {
    const lines = opening ? [] : records.find(PurchaseReturnLines, { where: { bill_id: id } })
    for (const line of lines.filter(({ claims, line_id }) => !claims && !line_id))
      tryTo(() => {
        claimPurchases(records, { suppliers_id }, [line])
        records.change(PurchaseReturnLines, line.id, { claims: line.claims })
      })
  }
}

/** Only the remark of a purchase used to tell that its arrival had been taken back. */
function markTakenBack(records: Records) {
  for (const { id, more, taken_back } of records.find(PurchaseOrders, { where: { status: PURCHASE_STATE.passed } }))
    if (taken_back === undefined && more.startsWith('入库未通过')) records.change(PurchaseOrders, id, { taken_back: 1 })
}

/** Searches look for the present name where documents know goods by another. */
function markRenamed(records: Records) {
  for (const lines of ['sales_lines', 'purchase_lines'])
    for (const { id } of records.select<{ id: number }>({
      columns: 'DISTINCT goods.id',
      from: `goods JOIN ${lines} AS lines ON lines.goods_id = goods.id AND lines.company = goods.company`,
      where: [["json_extract(lines.data, '$.goods_name') <> goods.goods_name"]],
      order: 'goods.id',
    }))
      records.change(GoodsItems, id, { renamed: 1 })
}

/** A single bottle that came back used to make a return of the whole shipment. */
function recountReturned(records: Records) {
  for (const { order_type, order_id } of records.find(DeliveryNotes, { where: { status: SHIPMENT.returned } })) {
    const where = { order_id }
    const lines = order_type === SHIPPED_ORDER.sales ? records.find(SalesLines, { where }) : records.find(OnlineLines, { where })
    if (!isAllBack(lines)) markReturned(records, order_type, order_id, lines)
  }
}

export function carryOver(call: Booker) {
  const { records } = call
  nameSellers(records)
  const lacksDiscounts = !!records.first(Settlements, { let_off: null })
  // Where nothing was ever settled, money may be waiting all the same.
  const isFormer = lacksDiscounts || !records.first(Settlements, {})
  if (lacksDiscounts) shareDiscounts(records)
  dateExpenses(records)
  markTakenBack(records)
  recountReturned(records)
  markRenamed(records)
  if (records.count(TradeLines, { head: null })) markHeads(records)
  joinBooks(call)
  const oldest = records.first(Settlements, {}, ['id'])
  if (!oldest || oldest.party_id === undefined) {
    noteSettled(call)
    settleReturned(call)
  }
  for (const side of ['customer', 'supplier'] as const) fillPots(call, side)
  for (const { id, order_status, settled } of records.find(SalesOrders))
    if (settled && !isSold(order_status) && order_status !== ORDER_STATE.waits)
      leaveDocument(call, { side: 'customer', ...orderKey({ id }) })
  if (isFormer) claimWaitingReturns(records)
  noteSellers(records)
}

/** From before the books were one. */
function joinBooks(call: Booker) {
  const { records } = call
  if (!records.first(StockRows, { value: null }) && !records.first(CustomerLedger, { bill_kind: null })) return
  const account = (choice: AccountChoice) => findAccount(records, { ...choice, way: choice.way === 'draft' ? 'draft' : 'cash' }).id
  const bills = new Map<string, { bill_kind: BillKind; bill_id: number; party_name: string }>()
  const onOrders = new Map<number, number>()
  const advances = new Map<string, number>()

  complete(records, StockRows, (row) => ({ value: Math.round(row.goods_number * row.cost_price) }))
  complete(records, SalesOrders, (order) => {
    const sold = isSold(order.order_status)
    if (sold) tradeSale(call, order)
    bills.set(order.order_sn, { bill_kind: 'salesOrder', bill_id: order.id, party_name: order.customer_name })
    onOrders.set(order.customer_id, (onOrders.get(order.customer_id) ?? 0) + (sold ? openOf(order) : -order.settled))
    const account_id = order.cash_type === CASH_TYPE.paid ? account({ way: wayOfCode(order.cash_way), name: order.pay_account }) : 0
    return { form_id: order.receipt_id, open: sold ? openOf(order) : 0, account_id }
  })
  complete(records, LineReturns, (back) => {
    const lines = [{ ...back, stock_id: records.need(SalesLines, back.line_id).stock_id }]
    if (back.status === DECISION.passed) bookTrade(call, billOfReturn(back), { date: back.add_time, party_id: back.customer_id, lines })
    return { account_id: back.back_type === REFUND.paidBack ? account({ way: wayOfCode(back.cash_way), name: back.account }) : 0 }
  })
  complete(records, ReceiptForms, (form) => {
    bills.set(form.cash_sn, { bill_kind: 'receiptForm', bill_id: form.id, party_name: form.customer_name })
    if (form.status === DECISION.passed) advances.set(form.cash_sn, form.total_pay_price + form.zekou_price - form.total_price)
    const account_id = account({ way: form.pay_type, name: form.pay_name })
    return { party_id: form.customer_id, party_name: form.customer_name, purpose: purposeOf(form.bill_type), account_id }
  })
  complete(records, Customers, ({ customer_id, arrears }) => ({ loose: arrears - (onOrders.get(customer_id) ?? 0) }))

  // Entries knew their document by its number alone.
  const billOf = (sn: string, bill_kind: BillKind) => ({ undoes: 0, ...(bills.get(sn) ?? { bill_kind, bill_id: 0, party_name: '' }) })
  complete(records, MoneyLedger, ({ bill_sn }) => billOf(bill_sn, 'customerPayment'))
  const payments = records.find(MoneyLedger, { where: { party: 'customer' }, order: ['id'] })
  complete(records, CustomerLedger, ({ bill_sn, customer_id, amount, collected }) => {
    const advance = advances.get(bill_sn) ?? 0
    advances.delete(bill_sn)
    const paid = takeFirst(payments, (each) => each.bill_sn === bill_sn && (collected === 1 || each.amount === -amount))
    const { amount: money = 0, account_id = 0 } = paid ?? {}
    const payment = { money, account_id, discount: paid ? advance - amount - money : 0, note: '' }
    return { ...billOf(bill_sn, bill_sn ? 'customerPayment' : 'openingDebt'), ...payment, party_id: customer_id, advance }
  })
  const returns = records.find(LineReturns, { where: { status: DECISION.passed }, order: ['id'] })
  complete(records, StockMovements, ({ bill_sn, stock_id, quantity }) => {
    const price = records.need(StockRows, stock_id).cost_price
    // What came back bore the number of its order.
    const back = takeFirst(returns, (each) => each.order_sn === bill_sn && each.quantity === quantity)
    const bill = { ...billOf(bill_sn, 'warehousing'), ...(back && { bill_kind: 'salesLineReturn' as const, bill_id: back.id }) }
    return { ...bill, line_id: 0, batches: [], price, value: Math.round(quantity * price) }
  })
}
