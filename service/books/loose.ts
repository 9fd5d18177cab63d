// Nobody has a credit and a debt at once: money that stands on no document, and what is left of a return, settle whatever is open, or
// the next to come. Nobody books that by hand, so it is taken back and done anew whenever the documents change.
import { BILL_KINDS } from '@/contract/books'
import { sumOf } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { type Bill, entriesOf, stamp } from './bills'
import { type DocumentKey, entriesOn, findDocument, openDocuments, partyOf, settle, type SettledDocument } from './settlement'
import { changeDebts, type Party, SIDES, standingOf } from './sides'
import { Settlements } from './tables/settlement'

/** Where money comes from. Without a bill it was paid earlier, on no document. */
export interface Source {
  bill?: Bill
  account_id?: number
  /** fen: what came with this bill, and what was let off beside it */
  money?: number
  discount?: number
}

/** Documents that a form holds are that form's to settle. */
export const freeDocuments = (records: Records, party: Party, open?: { above: 0 } | { below: 0 }) =>
  openDocuments(records, party, [], { open }).filter(({ form_id }) => !form_id)

/** The oldest open documents, as many as so much money settles: whoever owes thousands pays a few at a time. */
function debtsUpTo(records: Records, party: Party, amount: number): SettledDocument[] {
  for (let limit = 50; ;) {
    const oldest = openDocuments(records, party, [], { open: { above: 0 }, limit })
    const free = oldest.filter(({ form_id }) => !form_id)
    const settled = sumOf(free, ({ open }) => open)
    if (oldest.length < limit || settled >= amount) return free
    // A little more than it takes if the next ones are like these.
    limit = Math.ceil(limit * Math.min(50, Math.max(2, (1.2 * amount) / (settled || 1))))
  }
}

const addLoose = (records: Records, party: Party, amount: number) =>
  changeDebts(records, party, { loose: standingOf(records, party).loose + amount })

/** Notes what a bill pays of the debt that stands on no document. */
export function payLooseDebt(call: Booker, party: Party, bill: Bill, amount: number, undoes = 0) {
  if (!amount) return
  const onNone = { side: party.side, party_id: party.id, type: 0, document_id: 0, let_off: 0, account_id: 0 }
  call.records.add(Settlements, { ...stamp(call, bill, undoes), ...onNone, amount })
  addLoose(call.records, party, -amount)
}

/** The bill under which a document gets money that was paid earlier. */
const earlierPayment = ({ side, order_sn }: SettledDocument): Bill => ({ kind: SIDES[side].payment.kind, id: 0, sn: order_sn })

/** The account of the money that was paid last. */
const lastAccount = (records: Records, { side, id }: Party) =>
  records.first(SIDES[side].Payments, { party_id: id, price: { above: 0 } })?.account_id ?? 0

/** Settles these documents in their order with up to `most`, and returns how much of it they took. */
function share(call: Booker, party: Party, documents: SettledDocument[], most: number, source: Source = {}): number {
  const { bill, money = 0, discount = 0 } = source
  const account_id = source.account_id ?? (bill ? 0 : lastAccount(call.records, party))
  // Every document gets its part of the discount, to the fen.
  const letOff = (some: number) => (discount ? Math.round((discount * Math.min(some, money + discount)) / (money + discount)) : 0)
  let gone = 0
  for (const document of documents) {
    const upTo = Math.min(most, gone + Math.max(0, document.open))
    if (upTo === gone) continue
    settle(call, bill ?? earlierPayment(document), document, { amount: upTo - gone, account_id, let_off: letOff(upTo) - letOff(gone) })
    gone = upTo
  }
  return gone
}

/** The same with money that stands on no document, or is about to. */
export const spread = (...given: Parameters<typeof share>) => addLoose(given[0].records, given[1], share(...given))

/** What a document has as a credit pays debts under a bill of its own, by which it is taken back. */
const creditBill = (id: number, sn: string): Bill => ({ kind: 'setOff', id, sn })

/** Settles a debt of a party with one of its credits. */
export function setOffAgainst(call: Booker, credit: SettledDocument, debt: SettledDocument) {
  const bill = creditBill(credit.id, credit.order_sn)
  const amount = share(call, partyOf(credit), [debt], Math.max(0, -credit.open), { bill })
  if (amount) settle(call, bill, credit, { amount: -amount })
}

/** Call this whenever a debt or a document has changed, or a form lets go of one. */
export function setOff(call: Booker, party: Party, source?: Source) {
  const { records } = call
  const { loose } = standingOf(records, party)
  if (loose < 0) spread(call, party, debtsUpTo(records, party, -loose), -loose, source)
  for (const credit of freeDocuments(records, party, { below: 0 })) {
    const bill = creditBill(credit.id, credit.order_sn)
    const onLoose = Math.min(-credit.open, Math.max(0, standingOf(records, party).loose))
    payLooseDebt(call, party, bill, onLoose)
    const amount = onLoose + share(call, party, debtsUpTo(records, party, -credit.open - onLoose), -credit.open - onLoose, { bill })
    if (!amount) return
    settle(call, bill, credit, { amount: -amount })
  }
}

/** The same for several, each of them once. */
export function setOffAll(call: Booker, parties: Party[]) {
  for (const party of new Map(parties.map((each) => [`${each.side} ${each.id}`, each])).values()) setOff(call, party)
}

/** Takes back what a bill has settled, on whatever documents. */
function takeBack(call: Booker, bill: Bill, notes = entriesOf(call.records, Settlements, bill)) {
  for (const { id, side, party_id = 0, type, document_id, amount, let_off, returned = 0, account_id } of notes) {
    const document = document_id && findDocument(call.records, side, { type, id: document_id })
    const back = { amount: -amount, let_off: -let_off, returned: -returned, account_id }
    if (document) settle(call, bill, document, back, id)
    else payLooseDebt(call, { side, id: party_id }, bill, -amount, id)
  }
}

/** The credits that a document gave or got are free again, until `setOff` uses them anew. */
function freeCredits(call: Booker, { side, id }: Party, key: DocumentKey) {
  const credits = entriesOn(call.records, side, key).filter(({ bill_kind }) => bill_kind === 'setOff')
  for (const [credit, sn] of new Map(credits.map(({ bill_id, bill_sn }) => [bill_id, bill_sn]))) {
    const bill = creditBill(credit, sn)
    // Documents of several kinds may bear the same id.
    const notes = entriesOf(call.records, Settlements, bill).filter((note) => note.side === side && note.party_id === id)
    takeBack(call, bill, notes)
  }
}

/** Takes back what a bill has settled, and returns the documents that it was about. They may have a debt or a credit now: see `setOff`. */
export function unsettle(call: Booker, bill: Bill): SettledDocument[] {
  const { records } = call
  const notes = entriesOf(records, Settlements, bill).filter(({ document_id }) => document_id)
  const keys = new Map(notes.map(({ side, type, document_id: id }) => [`${side} ${type} ${id}`, { side, type, id }]))
  const documents = () => [...keys.values()].flatMap(({ side, ...key }) => findDocument(records, side, key) ?? [])
  for (const document of documents()) freeCredits(call, partyOf(document), document)
  takeBack(call, bill)
  return documents()
}

/** Before a document is changed or leaves the books: what was paid on it without a form stands on no document again. */
export function loosen(call: Booker, party: Party, key: DocumentKey) {
  const { records } = call
  freeCredits(call, party, key)
  const plain = entriesOn(records, party.side, key).filter(({ bill_kind }) => BILL_KINDS[bill_kind].loose)
  // What was let off stays with the document.
  const amount = sumOf(plain, (entry) => entry.amount - entry.let_off)
  if (!amount) return
  const document = findDocument(records, party.side, key)!
  settle(call, earlierPayment(document), document, { amount: -amount, account_id: plain.at(-1)!.account_id })
  addLoose(records, party, -amount)
}
