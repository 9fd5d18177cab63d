// Undoing a document: the opposite of all that it booked.
import type { Booker } from '../core/endpoints'
import { type Bill, entriesOf, stamp } from './bills'
import { bookDiscount, partyIn, unbookDebts } from './debts'
import { fitDocument } from './fitting'
import { addLoose, giveBack, payFromPot } from './loose'
import { unbookMoney } from './money'
import { findDocument, isPayment, settle } from './settlement'
import { standingOf } from './sides'
import { unbookStock } from './stock'
import { Settlements } from './tables/settlement'
import { unbookTrade } from './trade'

/**
 * Undoes what a bill has settled. A document that has gone, or is somebody else's by now, had left its money in the pot, and its discount
 * was taken back then. Returns the others, and the discount of these.
 */
function unsettle(call: Booker, bill: Bill) {
  const { records } = call
  let lost = 0
  const documents = entriesOf(records, Settlements, bill).flatMap((note) => {
    const { id, side, party_id = 0, type, document_id, amount, let_off, returned = 0, account_id } = note
    const back = { amount: -amount, let_off: -let_off, returned: -returned, account_id }
    const document = findDocument(records, side, { type, id: document_id })
    if (document?.party_id !== party_id) {
      records.add(Settlements, { ...note, ...stamp(call, bill, id), ...back, amount: let_off - amount, let_off: 0 })
      lost += let_off
      return []
    }
    settle(call, bill, document, back, id)
    if (isPayment(note)) addLoose(records, { side, id: party_id }, -amount)
    return document
  })
  return { documents, lost }
}

/**
 * Undoes all that a document has booked on stock, documents, debts, money and trade, on the same rows and accounts. It is refused when
 * the goods have left since. What the document holds (`holdStock`) and what is open on it are its own to set.
 */
export function unbook(call: Booker, bill: Bill, reason: string) {
  const { records } = call
  const party = partyIn(records, bill)
  const owed = party ? Math.max(0, standingOf(records, party).loose) : 0
  unbookStock(call, bill)
  const { documents, lost } = unsettle(call, bill)
  if (party) unbookDebts(call, bill, party, reason)
  unbookMoney(call, bill, reason)
  unbookTrade(call, bill)
  for (const document of documents) fitDocument(call, document, party)
  if (!party) return
  if (lost) bookDiscount(call, bill, party, lost, -lost)
  giveBack(call, party, standingOf(records, party).loose - owed)
  payFromPot(call, party)
}
