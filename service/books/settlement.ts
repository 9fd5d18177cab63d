// Documents that are paid later: customers' by receipt forms, suppliers' by payment forms, both by plain payments. An area with
// such documents names their tables in a file `settled-documents.ts`, which exports by default a list of `settledKind(…)`.
import { BILL_KINDS, type Side, type UndoneForm } from '@/contract/books'
import { FORM_STATE, SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { CASH_FORM_TAGS } from '@/contract/payments'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { readOnce } from '../core/read-once'
import { Accounts } from '../core/session'
import type { Kind, Records, Where } from '../core/store'
import { type Bill, stamp } from './bills'
import { dueDays } from './due-days'
import { type Party, SIDES, standingOf } from './sides'
import { type Settlement, Settlements } from './tables/settlement'

/** What such a document stores, in fen. A return bill's `order_amount` is below 0. */
export interface Settling {
  order_amount: number
  /** paid so far, less what was paid back; and what came back */
  settled: number
  returned: number
  /** left to settle; 0 while the document is in no book */
  open: number
  /** the form that waits for review with this document on it, 0 for none */
  form_id: number
  /** the last form that was refused or reversed with this document on it, until another one holds it */
  undone_form?: number
}
export const UNSETTLED = { settled: 0, returned: 0, open: 0, form_id: 0 } as const

/** What is open on a document that is in the books. */
export const openOf = ({ order_amount, settled, returned }: Omit<Settling, 'open' | 'form_id'>) => order_amount - settled - returned

interface Stored extends Settling {
  id: number
  order_sn: string
  add_time: string
  /** paid with the sale or purchase itself */
  paid_at_once?: number
  /** ids, comma list */
  salesman_id?: string | number
  /** whose sale it is, also where nobody was chosen */
  seller_id?: number
  contract_sn?: string
  /** by when it is to be paid: as it was agreed on, or by the party's credit term */
  pay_period?: string
  /** who bought it, where there is no salesman */
  buyer_id?: string | number
}

export interface SettledDocument extends Stored {
  side: Side
  type: number
  party_id: number
  booked: boolean
  /** what can be settled on it: what is open, or what it will ask for once finance has passed its change */
  asked: number
  /** when its goods left or came; empty before that */
  warehousing_time: string
}

export const partyOf = ({ side, party_id }: SettledDocument): Party => ({ side, id: party_id })

interface SettledKind {
  table: Kind
  side: Side
  /** a code of `SETTLED_TYPE` */
  type: number
  /** the oldest first */
  find(records: Records, where: Where, limit?: number): SettledDocument[]
  /** fen that lie on documents under review, by party */
  kept(records: Records): [party_id: number, fen: number][]
  change(records: Records, id: number, fields: Partial<Settling>): void
}

const PARTY_COLUMN = { customer: 'customer_id', supplier: 'suppliers_id' } as const

/** What an area tells of such documents. */
interface Told<T> extends Pick<SettledKind, 'side' | 'type'> {
  booked(document: T): boolean
  /** whether finance is about to pass it: what is paid on it meanwhile stays there */
  waits?(document: T): boolean
  /** the condition of those that wait for finance again after a change, and keep what was paid on them */
  underReview?: Where
  moved?(document: T): string
}

/** The table needs the index `['customer_id', 'add_time', 'id', 'open']`, or the same with `suppliers_id`. */
export function settledKind<T extends Omit<Stored, 'id'>>(
  table: Kind<T>,
  { side, type, booked, waits, underReview, moved }: Told<T>,
): SettledKind {
  const numberIn = (document: object, field: string) => (document as Record<string, number>)[field]!
  return {
    table,
    side,
    type,
    find(records, where, limit) {
      const dueDay = dueDays(records, side)
      return records.find(table, { where, order: ['add_time', 'id'], limit }).map((document) => {
        const party_id = numberIn(document, PARTY_COLUMN[side])
        return Object.assign(document, {
          id: numberIn(document, table.id),
          party_id,
          side,
          type,
          salesman_id: document.salesman_id || document.seller_id,
          booked: booked(document),
          asked: waits?.(document) ? Math.max(0, openOf(document)) : document.open,
          pay_period: type === SETTLED_TYPE.returnBill ? '' : dueDay({ ...document, party_id }),
          warehousing_time: moved?.(document) ?? '',
        })
      })
    },
    kept(records) {
      if (!underReview) return []
      const by = PARTY_COLUMN[side]
      const sums = { settled: 'settled' } as const
      const found = records.totals(table as Kind, { where: { ...underReview, settled: { above: 0 } }, by: [by], sums })
      return found.map((each) => [numberIn(each, by), each.settled])
    },
    change: (records, id, fields) => void records.change(table, id, fields as Partial<T>),
  }
}

export const settledKinds = readOnce((side: Side) => collected<SettledKind>('settled-documents.ts').filter((kind) => kind.side === side))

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

/** What a party has open, the oldest first. With id 0 it is that of everybody on the side. */
export const openDocuments = (
  records: Records,
  { side, id }: Party,
  types: readonly number[] = [],
  {
    add_time,
    limit,
    open = { above: 0 },
  }: { add_time?: { from: string; to: string }; limit?: number; open?: number | { above: number } } = {},
): SettledDocument[] =>
  settledKinds(side)
    .filter(({ type }) => !types.length || types.includes(type))
    .flatMap((kind) => kind.find(records, { [PARTY_COLUMN[side]]: id || { above: 0 }, add_time, open }, limit))
    .sort((one, other) => (one.add_time === other.add_time ? one.id - other.id : one.add_time < other.add_time ? -1 : 1))
    .slice(0, limit)

/** Lets a form hold a document, or with 0 let go of it: then `undone_form` is the form itself, unless it was passed. */
export const holdDocument = (records: Records, side: Side, { type, id }: DocumentKey, form_id: number, undone_form = 0) =>
  kindOf(side, type).change(records, id, { form_id, undone_form })

/**
 * A document that is deleted, or given to somebody else, is on no form any more. The money of the form stays with its party, and the sum that
 * it was written for too: whoever passes it is asked.
 */
export function leaveForm(records: Records, side: Side, key: DocumentKey) {
  const { form_id, undone_form = 0 } = findDocument(records, side, key)!
  const { Forms } = SIDES[side]
  const form = records.get(Forms, form_id || undone_form)
  if (!form) return
  const others = form.lines.filter(({ type, id }) => type !== key.type || id !== key.id)
  // One that was passed and reversed is no longer corrected.
  if (form.status !== FORM_STATE.reversed) records.change(Forms, form.id, { lines: others })
  holdDocument(records, side, key, 0)
}

/** What became of the form by which somebody has collected or paid a document that is open again. Without it a customer is asked twice. */
export function undoneForm(
  records: Records,
  side: Side,
  { undone_form = 0, form_id, open }: Settling,
  told = (id: number) => formTold(records, side, id),
): UndoneForm | undefined {
  return !form_id && open ? told(undone_form) : undefined
}

/** Whose form it is, over how much money, and how it stands. */
export function formTold(records: Records, side: Side, form_id: number): UndoneForm | undefined {
  const form = records.get(SIDES[side].Forms, form_id)
  if (!form) return
  const { id, user_name, total_pay_price, status, audit_note } = form
  const money = total_pay_price ? ` ¥${yuan(total_pay_price)}` : ''
  const text = `${user_name}的${SIDES[side].words.pay}单${money} ${CASH_FORM_TAGS[status]!.name}`
  return { id, text: [text, audit_note].filter(Boolean).join('：') }
}

/** Changes what stands on a document, and what is open with it. */
export function changeDocument(records: Records, document: SettledDocument, after: Partial<Pick<Settling, 'settled' | 'returned'>>) {
  const open = document.booked ? openOf({ ...document, ...after }) : 0
  kindOf(document.side, document.type).change(records, document.id, { ...after, open })
}

type Share = Pick<Settlement, 'amount'> & Partial<Pick<Settlement, 'let_off' | 'returned' | 'account_id'>>

/** Notes on a document what a form, a payment or a return changed on it. The debt itself is booked by `bookPayment`. */
export function settle(call: Booker, bill: Bill, document: SettledDocument, share: Share, undoes = 0) {
  const { side, type, id, party_id } = document
  changeDocument(call.records, document, {
    settled: document.settled + share.amount,
    returned: document.returned + (share.returned ?? 0),
  })
  const note = { ...stamp(call, bill, undoes), side, party_id, type, document_id: id, let_off: 0, account_id: 0, ...share }
  call.records.add(Settlements, note)
}

/** By which payments and returns know an order, on either side. */
export const orderKey = ({ id }: { id: number }): DocumentKey => ({ type: SETTLED_TYPE.order, id })

/** The oldest first. */
export const entriesOn = (records: Records, side: Side, { type, id }: DocumentKey): Settlement[] =>
  records.find(Settlements, { where: { document_id: id, side, type }, order: ['id'] })

/** Whether money or a discount came with an entry; returns are the others. */
export const isPayment = ({ bill_kind }: Settlement) => !BILL_KINDS[bill_kind].trade && bill_kind !== 'discount'

/** How many days a term has passed, 0 before that and without one. */
export function daysSince(day: string) {
  const days = Math.floor((Date.parse(clock.today()) - Date.parse(day.slice(0, 10))) / 86_400_000)
  return days > 0 ? days : 0
}

/** Documents as the lists of both sides show them. */
export function openRows(records: Records, side: Side, documents: SettledDocument[]) {
  const partyName = readOnce((id: number) => standingOf(records, { side, id }).name)
  const salesmanName = readOnce((id: number) => records.get(Accounts, id)?.user_name ?? '')
  // A form may hold a thousand documents, each of which names it.
  const formNumber = readOnce((id: number) => records.get(SIDES[side].Forms, id)?.cash_sn ?? '')
  const told = readOnce((id: number) => formTold(records, side, id))
  return documents.map((document) => ({
    ...openRow(side, document, partyName, salesmanName, formNumber),
    undone_form: undoneForm(records, side, document, told),
  }))
}

type NameOf = (id: number) => string

function openRow(side: Side, document: SettledDocument, partyName: NameOf, salesmanName: NameOf, formNumber: NameOf) {
  const { id, type, order_sn, add_time, contract_sn = '', pay_period = '', warehousing_time } = document
  const salesman_id = String((side === 'supplier' ? document.buyer_id : document.salesman_id) || '')
  return {
    id,
    type,
    order_sn,
    add_time,
    addtime: add_time,
    customer_name: partyName(document.party_id),
    order_amount: yuan(document.order_amount),
    cash_price: yuan(document.settled),
    back_price: yuan(document.returned),
    total_back_price: yuan(document.returned),
    arrears_price: yuan(document.open),
    two_pay: document.form_id ? (1 as const) : (0 as const),
    form_sn: formNumber(document.form_id),
    salesman_id,
    salesman_name: salesmanName(parseInt(salesman_id) || 0),
    contract_sn,
    pay_period,
    pay_period_day: daysSince(pay_period),
    warehousing_time,
  }
}
