// Undoing a document: the opposite of all that it booked.
import type { Booker } from '../core/endpoints'
import type { Bill } from './bills'
import { takeBackDebts } from './debts'
import { fitDiscount } from './discounts'
import { setOffAll, unsettle } from './loose'
import { takeBackMoney } from './money'
import { findDocument, partyOf } from './settlement'
import { takeBackStock } from './stock'
import { unbookTrade } from './trade'

/**
 * Takes back all that a document has booked on stock, documents, debts, money and trade, on the same rows and accounts. It is refused when
 * the goods have left since. What the document holds (`holdStock`) and what is open on it are its own to set.
 */
export function unbook(call: Booker, bill: Bill, reason: string) {
  takeBackStock(call, bill)
  const documents = unsettle(call, bill)
  takeBackDebts(call, bill, reason)
  takeBackMoney(call, bill, reason)
  unbookTrade(call, bill)
  for (const document of documents) fitDiscount(call, findDocument(call.records, document.side, document)!)
  // What a member bought before he was a customer is no debt of anybody.
  setOffAll(call, documents.filter(({ party_id }) => party_id).map(partyOf))
}
