// Each customer and supplier has one pot: money of theirs that stands on no document, which is what `loose` says below 0. Whatever was
// paid too much goes there, whichever page took it, and the pot pays what is owed: the oldest first, and last what a form is about to settle.
// So nobody has money and a debt at once.
import { sumOf } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import type { Bill } from './bills'
import { discountOn } from './discounts'
import { entriesOn, findDocument, openDocuments, partyOf, settle, type SettledDocument } from './settlement'
import { changeDebts, type Party, SIDES, standingOf } from './sides'
import { type Settlement, Settlements } from './tables/settlement'

/** What a form is about to settle needs no other money, and comes last. */
export const heldLast = (documents: SettledDocument[]) =>
  [...documents].sort((one, other) => Math.sign(one.form_id) - Math.sign(other.form_id))

/** The open documents that so much money settles, in the order in which they are paid: whoever owes thousands pays a few at a time. */
export function debtsUpTo(records: Records, party: Party, amount: number): SettledDocument[] {
  if (amount <= 0) return []
  for (let limit = 50; ;) {
    const oldest = openDocuments(records, party, [], { limit })
    const settled = sumOf(oldest, ({ open, form_id }) => (form_id ? 0 : open))
    if (oldest.length < limit || settled >= amount) return heldLast(oldest)
    // A little more than it takes if the next ones are like these.
    limit = Math.ceil(limit * Math.min(50, Math.max(2, (1.2 * amount) / settled)))
  }
}

export const addLoose = (records: Records, party: Party, amount: number) =>
  changeDebts(records, party, { loose: standingOf(records, party).loose + amount })

/** Under it a document gets money that was paid earlier, or gives it back. */
const earlierPayment = ({ side, order_sn }: SettledDocument): Bill => ({ kind: SIDES[side].payment.kind, id: 0, sn: order_sn })

interface Source {
  /** the payment that is being booked; without one the money came earlier */
  bill?: Bill
  account_id?: number
  /** fen that were let off beside it: every document gets its part */
  discount?: number
}

/** Pays these documents in their order out of the pot, with up to `most`. Returns what they took. */
export function payDocuments(call: Booker, party: Party, documents: SettledDocument[], most: number, source: Source = {}): number {
  const { bill, account_id = 0, discount = 0 } = source
  const all = Math.min(
    most,
    sumOf(documents, ({ open }) => open),
  )
  /** The discount on the first fen that are paid. Each document gets what is added by its own, so that the parts make up the whole. */
  const letOff = (some: number) => Math.round((Math.min(discount, all) * some) / all)
  let gone = 0
  for (const document of documents) {
    const upTo = Math.min(all, gone + document.open)
    if (upTo <= gone) continue
    settle(call, bill ?? earlierPayment(document), document, { amount: upTo - gone, account_id, let_off: letOff(upTo) - letOff(gone) })
    gone = upTo
  }
  if (gone) addLoose(call.records, party, gone)
  return gone
}

/** Call this whenever a debt or a document has changed. */
export function payFromPot(call: Booker, party: Party) {
  const { loose } = standingOf(call.records, party)
  if (loose < 0) payDocuments(call, party, debtsUpTo(call.records, party, -loose), -loose)
}

/** Money leaves a document for the pot of its party; below 0 it comes from there. */
export function free(call: Booker, document: SettledDocument, amount: number, party = partyOf(document)) {
  if (!amount) return
  settle(call, earlierPayment(document), document, { amount: -amount })
  addLoose(call.records, party, -amount)
  payFromPot(call, party)
}

/**
 * What the pot lacks for a payment that is undone, the documents give that the pot has paid, and only then those with a payment of their
 * own; the last ones first. They are asked for again.
 */
export function giveBack(call: Booker, party: Party, lacking: number) {
  const { records } = call
  if (lacking <= 0) return
  const { side, id: party_id } = party
  const isOfPot = ({ bill_kind, bill_id }: Settlement) => bill_kind === SIDES[side].payment.kind && !bill_id
  const paid = records.find(Settlements, { where: { side, party_id, amount: { above: 0 } } })
  for (const entry of [...paid.filter(isOfPot), ...paid]) {
    const document = findDocument(records, side, { type: entry.type, id: entry.document_id })
    if (document?.party_id !== party_id) continue
    const ofPot = isOfPot(entry) ? sumOf(entriesOn(records, side, document).filter(isOfPot), ({ amount }) => amount) : lacking
    const some = Math.min(lacking, discountOn(records, document).movable, ofPot)
    if (some <= 0) continue
    free(call, document, some)
    lacking -= some
    if (!lacking) return
  }
}
