// What is let off beside a payment was never money. So a discount is no greater than what is left of its document: where goods come
// back, or an order gets smaller, the rest is owed again, and is let off once more if they were kept after all.
import { sumOf } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { bookPayment } from './debts'
import { entriesOn, isPayment, partyOf, settle, type SettledDocument } from './settlement'

/** Fen that were let off on a document, and how much of it is too much once so much more comes back. */
export function discountOn(records: Records, document: SettledDocument, worth = 0) {
  const { side, party_id, booked, order_amount, settled, returned } = document
  // What was let off for somebody who had the order before is no discount of theirs.
  const entries = entriesOn(records, side, document).filter((entry) => (entry.party_id ?? party_id) === party_id)
  const discount = sumOf(entries, ({ let_off }) => let_off)
  const given = sumOf(entries.filter(isPayment), ({ let_off }) => let_off)
  // Returns that were rounded one by one may come to more than all of it.
  const left = booked ? Math.max(0, order_amount) - returned - worth : 0
  // A payment that is reversed after its goods were paid back leaves a debt of money. What is let off of that stays.
  const ofMoney = Math.min(discount, Math.max(0, discount - settled))
  return { discount, beyond: discount - Math.max(ofMoney, Math.min(given, left)) }
}

/** Call this once a document has come into the books or left them, or something that was booked on it was taken back. */
export function fitDiscount(call: Booker, document: SettledDocument) {
  const { beyond } = discountOn(call.records, document)
  if (!beyond) return
  const bill = { kind: 'discount', id: 0, sn: document.order_sn } as const
  settle(call, bill, document, { amount: -beyond, let_off: -beyond })
  const reason = beyond > 0 ? '收回折扣' : '恢复折扣'
  bookPayment(call, bill, partyOf(document), { money: 0, account_id: 0, discount: -beyond, reason })
}
