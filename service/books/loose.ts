// Loose is what stands on no document. Money that was paid so settles open documents: those that are there, else the next to come.
import { sumOf } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import type { Bill } from './bills'
import { type DocumentKey, findDocument, openDocuments, settle, type SettledDocument, unsettle } from './settlement'
import { changeDebts, type Party, SIDES, standingOf } from './sides'

/** Where the money came from. Without a bill it was paid earlier, on no document. */
export interface Source {
  bill?: Bill
  account_id?: number
  /** fen: what came with this bill, and what was let off beside it */
  money?: number
  discount?: number
}

/** Documents that a form holds are that form's to settle. */
export const freeDocuments = (records: Records, party: Party) => openDocuments(records, party).filter(({ form_id }) => !form_id)

const addLoose = (records: Records, party: Party, amount: number) =>
  changeDebts(records, party, { loose: standingOf(records, party).loose + amount })

/** The bill under which a document gets money that was paid earlier. */
const earlierPayment = ({ side }: Party, { order_sn }: SettledDocument): Bill => ({ kind: SIDES[side].payment.kind, id: 0, sn: order_sn })

/** Settles these documents in their order with up to `most`. */
export function spread(call: Booker, party: Party, documents: SettledDocument[], most: number, source: Source = {}) {
  const { account_id, money = 0, discount = 0 } = source
  // Every document gets its share of the discount, to the fen.
  const letOff = (some: number) => (discount ? Math.round((discount * Math.min(some, money + discount)) / (money + discount)) : 0)
  let gone = 0
  for (const document of documents) {
    const upTo = Math.min(most, gone + Math.max(0, document.open))
    if (upTo === gone) continue
    const bill = source.bill ?? earlierPayment(party, document)
    settle(call, bill, party.side, document, { amount: upTo - gone, account_id, let_off: letOff(upTo) - letOff(gone) })
    gone = upTo
  }
  if (gone) addLoose(call.records, party, gone)
}

/** Nobody has money on no document while one of theirs is open and free: call this whenever one becomes so. */
export function settleLoose(call: Booker, party: Party, source?: Source) {
  const { loose } = standingOf(call.records, party)
  if (loose < 0) spread(call, party, freeDocuments(call.records, party), -loose, source)
}

/** What a party has as a credit pays its debts before money does. */
export function setOffCredits(call: Booker, party: Party, bill: Bill) {
  const { records } = call
  const documents = freeDocuments(records, party)
  let left = Math.max(0, standingOf(records, party).loose) + sumOf(documents, ({ open }) => Math.max(0, open))
  for (const credit of documents.filter(({ open }) => open < 0)) {
    const amount = Math.min(left, -credit.open)
    if (!amount) break
    settle(call, bill, party.side, credit, { amount: -amount })
    addLoose(records, party, -amount)
    left -= amount
  }
  settleLoose(call, party, { bill })
}

/** Before a document leaves the books: what it got of money paid earlier is on no document again. */
export function loosen(call: Booker, party: Party, key: DocumentKey) {
  const document = findDocument(call.records, party.side, key)!
  const { amount } = unsettle(call, earlierPayment(party, document), party.side, key)
  if (amount) addLoose(call.records, party, amount)
}
