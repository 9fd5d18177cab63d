// No document keeps more than it costs, and none has given more than was paid on it.
import type { Booker } from '../core/endpoints'
import { bookDiscount } from './debts'
import { discountOn } from './discounts'
import { free } from './loose'
import { type DocumentKey, findDocument, partyOf, settle, type SettledDocument } from './settlement'
import type { Party } from './sides'

type Key = DocumentKey & Pick<SettledDocument, 'side'>

/**
 * Call this once a document has come into the books or left them, or goods of it came back, or something that was booked on it was taken
 * back. Who bought before he was a customer has no pot: the money is that of whoever returns the goods.
 */
export function fitDocument(call: Booker, { side, ...key }: Key, returner?: Party) {
  const document = () => findDocument(call.records, side, key)!
  const { takenBack } = discountOn(call.records, document())
  if (takenBack) {
    const bill = { kind: 'discount', id: 0, sn: document().order_sn } as const
    settle(call, bill, document(), { amount: -takenBack, let_off: -takenBack })
    bookDiscount(call, bill, partyOf(document()), -takenBack)
  }
  const fitted = document()
  const { open, party_id } = fitted
  const tooMuch = open < 0 || !party_id ? -open : Math.min(0, discountOn(call.records, fitted).movable)
  free(call, fitted, tooMuch, party_id ? undefined : returner)
}

/** An order that is refused, deleted or given to somebody else leaves its money with whoever paid it, and loses its discount. */
export function leaveDocument(call: Booker, { side, ...key }: Key) {
  fitDocument(call, { side, ...key })
  const document = findDocument(call.records, side, key)!
  free(call, document, document.settled)
}
