// The money side of goods that come back. A return gives back no more than was really paid on its order: what was let off was
// never money, so the rest of the return takes the discount back.
import { sumOf, yuan } from '@/contract/money'
import type { Side } from '@/contract/books'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import type { Bill } from './bills'
import { bookDebt, bookPayment } from './debts'
import { type DocumentKey, entriesOn, findDocument, type SettledDocument, settle } from './settlement'
import { type Party, SIDES } from './sides'

/** How much of its order's discount a return of that worth takes back. It is refused where more would be paid back than was paid. */
export function discountIn(records: Records, side: Side, document: SettledDocument, worth: number, paidBack: boolean): number {
  const entries = entriesOn(records, side, document)
  const letOff = sumOf(entries, (entry) => entry.let_off)
  // A discount can be no greater than what is left of the order.
  const left = document.order_amount - document.returned - sumOf(entries, (entry) => entry.credited ?? 0) - worth
  const taken = Math.max(0, Math.min(letOff, letOff - left, worth))
  const money = Math.max(0, document.settled - letOff)
  if (paidBack && worth - taken > money)
    refuse(`${document.order_sn}只${SIDES[side].words.paid}了${yuan(money)}，不能退还更多现款，退款类型请选“冲抵往来”`)
  return taken
}

/** So much of a document's worth comes back. Its credit stands on the document itself, or on a return bill. */
export type Returned = DocumentKey & { worth: number; onBill?: boolean }

/** Before a return bill is passed whose goods leave later: what was never paid cannot be paid back. */
export function refuseBeyondPaid(records: Records, side: Side, of: Returned[]) {
  for (const { worth, onBill, ...key } of of) if (!onBill) discountIn(records, side, findDocument(records, side, key)!, worth, true)
}

interface Refund {
  /** fen */
  amount: number
  /** the account that pays it back, 0 where it is set off */
  account_id: number
  /** whose goods come back, as far as that is known */
  of: Returned[]
}

/** Sets a return off or pays it back. Returns the discount that it took back. */
export function bookRefund(call: Booker, bill: Bill, party: Party, { amount, account_id, of }: Refund): number {
  const { side } = party
  const paidBack = !!account_id
  const taken = sumOf(of, ({ worth, onBill, ...key }) => {
    const document = findDocument(call.records, side, key)!
    const back = discountIn(call.records, side, document, worth, paidBack && !onBill)
    const returned = onBill ? back : worth
    const amount = paidBack && !onBill ? -worth : -back
    settle(call, bill, side, document, { returned, credited: worth - returned, amount, let_off: -back })
    return back
  })
  bookDebt(call, bill, party, -amount)
  const money = paidBack ? taken - amount : 0
  bookPayment(call, bill, party, { money, discount: -taken, account_id, reason: paidBack ? '退还现款' : '收回折扣' })
  return taken
}
