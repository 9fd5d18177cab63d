// The one check of the books: what docs/books.md says always holds, in every company. A test calls `checkBooks(service)` after its
// steps. An area joins with a file `books-check.ts`, which exports by default an `AreaCheck`.
import { expect, onTestFinished } from 'vitest'
import { BILL_KINDS, type BillKind, type Side } from '@/contract/books'
import { ACCOUNT_TYPE, FORM_STATE } from '@/contract/finance'
import { addNumbers } from '@/contract/money'
import type { Service } from '../../core/service'
import { Companies } from '../../core/session'
import type { Records } from '../../core/store'
import { owner } from '../../testing/people'
import { sampleService } from '../../testing/sample-company'
import { discountOn } from '../discounts'
import { openOf, settledKinds } from '../settlement'
import { SIDES } from '../sides'
import type { Debts } from '../tables/debts'
import { BalanceLog, MoneyLedger, PayAccounts } from '../tables/money'
import { Customers, Suppliers } from '../tables/parties'
import { GoodsLots, StockMovements, StockRows } from '../tables/stock'
import { TradeLines } from '../tables/trade'
import { type AreaCheck, type Check, grouped, sum } from './area-check'

const areas = import.meta.glob<AreaCheck>('../../**/books-check.ts', { eager: true, import: 'default' })

const oldestFirst = { order: ['id'] } as const

/** Each entry of a log continues the one before, and the last one is the balance. */
function runs({ equal }: Check, what: string, entries: { id: number; amount: number; balance: number }[], balance: number) {
  let before = 0
  for (const entry of entries) {
    equal(`${what}, entry ${entry.id}`, entry.balance, addNumbers(before, entry.amount))
    before = entry.balance
  }
  equal(what, balance, before)
}

function stock(check: Check, held: Map<number, number>) {
  const { records, equal, atMost } = check
  const movements = grouped(records.find(StockMovements, oldestFirst), (move) => move.stock_id)
  const batches = grouped(records.find(GoodsLots), (lot) => `${lot.wid} ${lot.goods_attr}`)
  for (const { id, wid, goods_attr, goods_number, reviewed_number, value } of records.find(StockRows)) {
    const log = movements(id).map((move) => ({ ...move, amount: move.quantity }))
    const inBatches = sum(batches(`${wid} ${goods_attr}`), (lot) => lot.surplus_number)
    const moved = sum(log, (move) => move.value)
    runs(check, `stock row ${id}`, log, goods_number)
    atMost(`batches of stock row ${id}`, inBatches, goods_number)
    equal(`held of stock row ${id}`, reviewed_number, held.get(id) ?? 0)
    equal(`value of stock row ${id}`, value, moved)
    equal(`value of stock row ${id}, which holds ${goods_number}`, value, goods_number ? Math.max(0, value) : 0)
  }
  equal('value of all transfers', records.sum(StockMovements, 'value', { bill_kind: 'transfer' }), 0)
}

const partiesOn = (records: Records, side: Side): (Debts & { id: number })[] =>
  side === 'customer'
    ? records.find(Customers).map((each) => ({ ...each, id: each.customer_id }))
    : records.find(Suppliers).map((each) => ({ ...each, id: each.suppliers_id }))

function debts(check: Check, side: Side) {
  const { records, equal, atMost } = check
  const { Ledger, Forms, form: own, direction } = SIDES[side]
  const entries = records.find(Ledger, oldestFirst)
  const documents = settledKinds(side).flatMap((kind) => kind.find(records, {}))
  const [logOf, documentsOf] = [grouped(entries, (entry) => entry.party_id), grouped(documents, (each) => each.party_id)]
  for (const { id, arrears, advance = 0, loose = 0 } of partiesOn(records, side)) {
    // An order that is being changed is in no book, but keeps what was collected on it.
    const onDocuments = sum(documentsOf(id), (each) => (each.booked ? each.open : -each.settled))
    const paidAhead = sum(logOf(id), (entry) => entry.advance)
    runs(check, `debt of ${side} ${id}`, logOf(id), arrears)
    equal(`debt of ${side} ${id} beside open documents and loose debt`, arrears, onDocuments + loose)
    // What is paid, or came back, is not asked for again, whichever page took the money.
    const debt = sum(documentsOf(id), ({ open }) => open)
    equal(`the debt of ${debt} beside the loose money of ${-loose} of ${side} ${id}`, Math.min(debt, Math.max(0, -loose)), 0)
    equal(`advance of ${side} ${id}`, advance, paidAhead)
    atMost(`0 beside the advance of ${side} ${id}`, 0, advance)
  }

  const forms = records.find(Forms)
  const waiting = forms.filter(({ status }) => status === FORM_STATE.waits)
  const holder = new Map(waiting.flatMap((form) => form.lines.map(({ type, id }) => [`${type} ${id}`, form.id])))
  for (const document of documents) {
    // Nobody gets back more than they gave: what was let off is no money.
    const { takenBack, movable } = discountOn(records, document)
    atMost(`0 beside the money paid on ${document.order_sn}`, 0, movable)
    atMost(`0 beside what is open on ${document.order_sn}`, 0, document.open)
    equal(`discount above what is left of ${document.order_sn}`, takenBack, 0)
    equal(`open on ${document.order_sn}`, document.open, document.booked ? openOf(document) : 0)
    equal(`form that holds ${document.order_sn}`, document.form_id, holder.get(`${document.type} ${document.id}`) ?? 0)
  }
  const entriesOf = grouped(entries, (entry) => `${entry.bill_kind} ${entry.bill_id}`)
  for (const { id, cash_sn, status, total_pay_price, purpose } of forms) {
    const booked = entriesOf(`${own.kind} ${id}`)
    const moved = sum(booked, ({ money }) => money)
    equal(`money of ${cash_sn}`, moved, status === FORM_STATE.passed ? total_pay_price : 0)
    if (status === FORM_STATE.passed && purpose !== 'advance')
      atMost(
        `advance by ${cash_sn}`,
        sum(booked, ({ advance }) => advance),
        0,
      )
  }
  const paid = sum(entries, (entry) => direction * entry.money)
  equal(`money of all ${side}s`, records.sum(MoneyLedger, 'amount', { party: side }), paid)
}

function money(check: Check, platformBalance: number) {
  const { records, atMost } = check
  const entriesOf = grouped(records.find(MoneyLedger, oldestFirst), (entry) => entry.account_id)
  for (const { id, pay_name, pay_type, balance } of records.find(PayAccounts)) {
    runs(check, `account ${pay_name}`, entriesOf(id), balance)
    if (pay_type === ACCOUNT_TYPE.petty) atMost('0 beside petty cash', 0, balance)
  }
  runs(check, 'balance on the platform', records.find(BalanceLog, oldestFirst), platformBalance)
}

/** What does not add up, a line for each. */
export function faultsInBooks(service: Service): string[] {
  const faults: string[] = []
  for (const { supplier_id, supplier_name, balance } of service.store.company(0).find(Companies)) {
    const records = service.store.company(supplier_id)
    const held = new Map<number, number>()
    const byBill = (entry: { bill_kind: string; bill_id: number }) => `${entry.bill_kind} ${entry.bill_id}`
    const [trade, movements] = [records.find(TradeLines), records.find(StockMovements)]
    const [traded, moved] = [grouped(trade, byBill), grouped(movements, byBill)]
    // A corrected cost belongs to the goods that went back.
    const corrections = grouped(trade, (line) => line.corrects ?? 0)
    const corrected = (kind: BillKind, id: number) =>
      sum(moved(`${kind} ${id}`), (move) => sum(corrections(move.id), (line) => line.cost)) *
      (BILL_KINDS[kind].trade === 'purchase' ? -1 : 1)
    const check: Check = {
      records,
      service,
      holds: (stock_id, quantity) => held.set(stock_id, addNumbers(held.get(stock_id), quantity)),
      booked: (kind, id) => ({
        trade: sum(traded(`${kind} ${id}`), (line) => line.amount),
        cost: sum(traded(`${kind} ${id}`), (line) => (line.corrects ? 0 : line.cost)) + corrected(kind, id),
        stock: sum(moved(`${kind} ${id}`), (move) => move.quantity),
        value: sum(moved(`${kind} ${id}`), (move) => move.value),
      }),
      equal: (what, book, expected) => book === expected || faults.push(`${supplier_name}: ${what} is ${book}, not ${expected}`),
      atMost: (what, figure, limit) => figure <= limit || faults.push(`${supplier_name}: ${what} is ${figure}, above ${limit}`),
    }
    for (const area of Object.values(areas)) area(check)
    stock(check, held)
    debts(check, 'customer')
    debts(check, 'supplier')
    money(check, balance)
  }
  return faults
}

export const checkBooks = (service: Service) => expect(faultsInBooks(service)).toEqual([])

/** The owner of a fresh sample company, for a test that then ends with the check by itself. */
export function openBooks() {
  const service = sampleService()
  onTestFinished(() => {
    checkBooks(service)
    service.close()
  })
  return owner(service)
}

/** Quantities, debts and money as they stand: equal before a step and after its undo, and around a request that is refused. */
export const balancesOf = (records: Records) =>
  Object.fromEntries(
    [
      ...records.find(StockRows).flatMap(({ id, goods_number, reviewed_number }) => [
        [`stock ${id}`, goods_number],
        [`held ${id}`, reviewed_number],
      ]),
      ...records.find(GoodsLots).map(({ id, surplus_number }) => [`batch ${id}`, surplus_number]),
      ...(['customer', 'supplier'] as const).flatMap((side) =>
        partiesOn(records, side).flatMap(({ id, arrears, advance }) => [
          [`debt of ${side} ${id}`, arrears],
          [`advance of ${side} ${id}`, advance],
        ]),
      ),
      ...records.find(PayAccounts).map(({ id, balance }) => [`account ${id}`, balance]),
      ['platform', records.sum(BalanceLog, 'amount')],
      ['trade', records.sum(TradeLines, 'amount')],
    ].filter(([, figure]) => figure),
  )
