// What is let off beside a payment was never money. So a discount is no greater than what is left of its document: where goods come
// back, or an order gets smaller, the rest is owed again, and is let off once more if they were kept after all.
import { sumOf } from '@/contract/money'
import type { Records } from '../core/store'
import { entriesOn, isPayment, type SettledDocument } from './settlement'

/** A sale that has not left, and an arrival of which nothing went back, can be taken out of the books with what was paid at once. */
const paidAtOnce = ({ side, returned, warehousing_time, paid_at_once = 0 }: SettledDocument) =>
  returned || (side === 'customer' && warehousing_time) ? 0 : paid_at_once

/**
 * Fen that were let off on a document, and how much of that is too much once so much more comes back; what was really paid on it, and what
 * of this can leave it.
 */
export function discountOn(records: Records, document: SettledDocument, worth = 0) {
  const { side, party_id, booked, order_amount, settled, returned } = document
  // What was let off for somebody who had the order before is no discount of theirs.
  const entries = entriesOn(records, side, document).filter((entry) => (entry.party_id ?? party_id) === party_id)
  const discount = sumOf(entries, ({ let_off }) => let_off)
  const given = sumOf(entries.filter(isPayment), ({ let_off }) => let_off)
  // Returns that were rounded one by one may come to more than all of it.
  const left = booked ? Math.max(0, Math.max(0, order_amount) - returned - worth) : 0
  const paid = settled - discount
  return { discount, takenBack: discount - Math.min(given, left), paid, movable: paid - paidAtOnce(document) }
}
