// Documents that are paid later: customers' by receipt forms, suppliers' by payment forms, both by plain payments. An area with
// such documents names their tables in a file `settled-documents.ts`, which exports by default a list of `settledKind(…)`.
import { BILL_KINDS, type Side } from '@/contract/books'
import { SETTLED_TYPE } from '@/contract/finance'
import { sumOf, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { Accounts } from '../core/session'
import type { Kind, Records, Where } from '../core/store'
import { type Bill, stamp } from './bills'
import { type Party, SIDES, standingOf } from './sides'
import { type Settlement, Settlements } from './tables/settlement'

/** What such a document stores, in fen. A return bill's `order_amount` is below 0. */
export interface Settling {
  order_amount: number
  /** paid so far, less what was paid back; and what came back */
  settled: number
  returned: number
  /** left to settle; below 0 it is a credit. 0 while the document is in no book */
  open: number
  /** the form that waits for review with this document on it, 0 for none */
  form_id: number
}
export const UNSETTLED = { settled: 0, returned: 0, open: 0, form_id: 0 } as const

/** What is open on a document that is in the books. */
export const openOf = ({ order_amount, settled, returned }: Omit<Settling, 'open' | 'form_id'>) => order_amount - settled - returned

interface Stored extends Settling {
  id: number
  order_sn: string
  add_time: string
  /** ids, comma list */
  salesman_id?: string | number
  contract_sn?: string
  pay_period?: string
  /** who bought it, where there is no salesman */
  buyer_id?: string | number
}

export interface SettledDocument extends Stored {
  type: number
  party_id: number
  booked: boolean
  /** when its goods left or came; empty before that */
  warehousing_time: string
}

interface SettledKind {
  side: Side
  /** a code of `SETTLED_TYPE` */
  type: number
  /** the oldest first */
  find(records: Records, where: Where, limit?: number): SettledDocument[]
  change(records: Records, id: number, fields: Partial<Settling>): void
}

const PARTY_COLUMN = { customer: 'customer_id', supplier: 'suppliers_id' } as const

/** The table needs the index `['customer_id', 'add_time', 'id', 'open']`, or the same with `suppliers_id`. */
export function settledKind<T extends Omit<Stored, 'id'>>(
  table: Kind<T>,
  { side, type, booked, moved }: Pick<SettledKind, 'side' | 'type'> & { booked(document: T): boolean; moved?(document: T): string },
): SettledKind {
  const numberIn = (document: object, field: string) => (document as Record<string, number>)[field]!
  return {
    side,
    type,
    find: (records, where, limit) =>
      records.find(table, { where, order: ['add_time', 'id'], limit }).map((document) => ({
        ...document,
        id: numberIn(document, table.id),
        party_id: numberIn(document, PARTY_COLUMN[side]),
        type,
        booked: booked(document),
        warehousing_time: moved?.(document) ?? '',
      })),
    change: (records, id, fields) => void records.change(table, id, fields as Partial<T>),
  }
}

export const settledKinds = (side: Side) => collected<SettledKind>('settled-documents.ts').filter((kind) => kind.side === side)

export interface DocumentKey {
  type: number
  id: number
}

const kindOf = (side: Side, type: number) => settledKinds(side).find((kind) => kind.type === type) ?? refuse('不能结算这种单据')

export const findDocument = (records: Records, side: Side, { type, id }: DocumentKey): SettledDocument | undefined =>
  kindOf(side, type).find(records, { id })[0]

/** The order with this number, by which people know it. */
export const orderNumbered = (records: Records, side: Side, order_sn: string): SettledDocument | undefined =>
  kindOf(side, SETTLED_TYPE.order).find(records, { order_sn })[0]

/** What a party has open, credits too, the oldest first. With id 0 it is that of everybody on the side. */
export const openDocuments = (
  records: Records,
  { side, id }: Party,
  types: readonly number[] = [],
  { add_time, limit }: { add_time?: { from: string; to: string }; limit?: number } = {},
): SettledDocument[] =>
  settledKinds(side)
    .filter(({ type }) => !types.length || types.includes(type))
    .flatMap((kind) => kind.find(records, { [PARTY_COLUMN[side]]: id || { above: 0 }, add_time, open: { not: 0 } }, limit))
    .sort((one, other) => one.add_time.localeCompare(other.add_time) || one.id - other.id)
    .slice(0, limit)

/** Lets a form hold a document, or with 0 let go of it. */
export const holdDocument = (records: Records, side: Side, { type, id }: DocumentKey, form_id: number) =>
  kindOf(side, type).change(records, id, { form_id })

type Share = Pick<Settlement, 'amount'> & Partial<Pick<Settlement, 'let_off' | 'returned' | 'credited' | 'account_id'>>

/** Notes on a document what a form, a payment or a return changed on it. The debt itself is booked by `bookPayment`. */
export function settle(call: Booker, bill: Bill, side: Side, document: SettledDocument, share: Share) {
  const { type, id, booked } = document
  const after = { settled: document.settled + share.amount, returned: document.returned + (share.returned ?? 0) }
  kindOf(side, type).change(call.records, id, { ...after, open: booked ? openOf({ ...document, ...after }) : 0 })
  call.records.add(Settlements, { ...stamp(call, bill), side, type, document_id: id, let_off: 0, account_id: 0, ...share })
}

/** By which payments and returns know an order, on either side. */
export const orderKey = ({ id }: { id: number }): DocumentKey => ({ type: SETTLED_TYPE.order, id })

/** The oldest first. */
export const entriesOn = (records: Records, side: Side, { type, id }: DocumentKey): Settlement[] =>
  records.find(Settlements, { where: { document_id: id, side, type }, order: ['id'] })

/** Whether money, a discount or a credit came with an entry; returns are the others. */
export const isPayment = ({ bill_kind }: Settlement) => !BILL_KINDS[bill_kind].trade

/** Takes back what a bill noted on a document. `unnoted` is what it was, should an earlier version have booked it without a note. */
export function unsettle(call: Booker, bill: Bill, side: Side, key: DocumentKey, unnoted: Share = { amount: 0 }): Share {
  const own = entriesOn(call.records, side, key).filter(({ bill_kind, bill_id }) => bill_kind === bill.kind && bill_id === bill.id)
  const sum = (field: 'amount' | 'let_off' | 'returned' | 'credited') =>
    own.length ? sumOf(own, (entry) => entry[field] ?? 0) : (unnoted[field] ?? 0)
  const back = { amount: -sum('amount'), let_off: -sum('let_off'), returned: -sum('returned'), credited: -sum('credited') }
  if (Object.values(back).some(Boolean))
    settle(call, bill, side, findDocument(call.records, side, key)!, { ...back, account_id: own[0]?.account_id ?? unnoted.account_id })
  return back
}

/** Before a document is taken out of the books: refuses while anything stands on it beyond what it settled itself. */
export function refuseIfSettled(side: Side, { settled, returned, form_id }: Settling, paid_at_once = 0) {
  const { pay } = SIDES[side].words
  if (form_id) refuse(`单据有待审核的${pay}单，不能撤回。请先到“${pay}单审核”处理`)
  if (returned) refuse('单据已有退货，不能撤回')
  if (settled !== paid_at_once) refuse(`单据已有${pay}记录，不能撤回。${pay}单可以先冲红`)
}

/** How many days a term has passed, 0 before that and without one. */
export function daysSince(day: string) {
  const days = Math.floor((Date.parse(clock.today()) - Date.parse(day.slice(0, 10))) / 86_400_000)
  return days > 0 ? days : 0
}

/** A document as the lists of both sides show it. */
export function openRow(records: Records, side: Side, document: SettledDocument) {
  const { id, type, order_sn, add_time, contract_sn = '', pay_period = '', warehousing_time } = document
  const salesman_id = String((side === 'supplier' ? document.buyer_id : document.salesman_id) || '')
  return {
    id,
    type,
    order_sn,
    add_time,
    addtime: add_time,
    customer_name: standingOf(records, { side, id: document.party_id }).name,
    order_amount: yuan(document.order_amount),
    cash_price: yuan(document.settled),
    back_price: yuan(document.returned),
    total_back_price: yuan(document.returned),
    arrears_price: yuan(document.open),
    two_pay: document.form_id ? (1 as const) : (0 as const),
    salesman_id,
    salesman_name: records.get(Accounts, parseInt(salesman_id) || 0)?.user_name ?? '',
    contract_sn,
    pay_period,
    pay_period_day: daysSince(pay_period),
    warehousing_time,
  }
}
