// The money side of goods that come back. A return gives back no more than was really paid on its order: what was let off was
// never money, so the rest of the return takes the discount back.
import type { Side } from '@/contract/books'
import { addNumbers, money, plainNumber, sumOf, yuan } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type Bill, entriesOf } from './bills'
import { bookDebt, bookPayment } from './debts'
import { accountName } from './money'
import { type DocumentKey, entriesOn, findDocument, settle, type SettledDocument } from './settlement'
import { type Party, SIDES } from './sides'

/** What a return of that worth gives back of its order: the discount that it takes back, and at most so much money. */
export function shareIn(records: Records, side: Side, document: SettledDocument, worth: number) {
  const entries = entriesOn(records, side, document)
  const letOff = sumOf(entries, (entry) => entry.let_off)
  // A discount can be no greater than what is left of the order. Returns that were rounded one by one may come to more than all of it.
  const left = document.order_amount - document.returned - sumOf(entries, (entry) => entry.credited ?? 0) - worth
  const taken = Math.max(0, Math.min(letOff - left, worth))
  const paid = Math.max(0, document.settled - letOff)
  return { taken, let_off: Math.min(taken, letOff), paid, money: Math.min(worth - taken, paid) }
}

/** So much of a document's worth comes back. */
export type Returned = DocumentKey & { worth: number }

/** Whoever names what comes back cannot be paid back more than was paid on it. */
export function refuseBeyondPaid(records: Records, side: Side, of: Returned[]) {
  for (const { worth, ...key } of of) {
    const document = findDocument(records, side, key)!
    const { taken, paid } = shareIn(records, side, document, worth)
    if (worth - taken > paid)
      refuse(`${document.order_sn}只${SIDES[side].words.paid}了${yuan(paid)}，不能退还更多现款，退款类型请选“冲抵往来”`)
  }
}

/** The most that so much of a traded line is worth: all of it was rounded once, so a part may come to a fen more. */
export const mostWorth = ({ amount, quantity }: { amount: number; quantity: number }, part: number) => Math.ceil((amount * part) / quantity)

/**
 * A return that names no sale or purchase means the newest ones, and nobody gets more for the goods than they cost there. `left` are
 * the pieces that can still come back, and `worth` is what was asked for them. More than all of them is of none.
 */
export function claimNewest<Traded extends { left: number; worth: number }>(
  { goods_name, quantity, amount }: { goods_name: string; quantity: number; amount: number },
  traded: Traded[],
  price: '成交价' | '采购价',
): (Traded & { pieces: number })[] {
  let open = quantity
  function isCheaper({ left, worth }: Traded) {
    const some = Math.min(quantity, left)
    return Math.floor((amount * some) / quantity) > mostWorth({ amount: worth, quantity: left }, some)
  }
  const claims = traded.flatMap((each) => {
    const pieces = isCheaper(each) ? 0 : Math.min(open, each.left)
    open = addNumbers(open, -pieces)
    return pieces ? { ...each, pieces } : []
  })
  const dearest = Math.max(0, ...traded.filter(isCheaper).map(({ left, worth }) => Math.round(worth / left)))
  const most = claims.length ? `，按这个单价最多能退${plainNumber(addNumbers(quantity, -open))}` : ''
  if (open && dearest) refuse(`“${goods_name}”的退货单价不能高于${price}${yuan(dearest)}${most}`)
  return claims
}

/**
 * How much of a return line is more than its party could give back when it was written: goods from before the company moved in.
 * `claimed` are the base units that count against a sale or purchase; earlier versions did not note them.
 */
export function beyondText(line: { goods_name: string; unit: string; unit_ratio: number; quantity: number }, claimed?: number[]): string {
  const { goods_name, unit, unit_ratio, quantity } = line
  const beyond = claimed ? addNumbers(quantity * unit_ratio, ...claimed.map((pieces) => -pieces)) / unit_ratio : 0
  return beyond ? `${goods_name} ${plainNumber(beyond)}${unit}` : ''
}

export interface Refund {
  /** fen */
  amount: number
  /** the account that pays it back, 0 where it is set off */
  account_id: number
  /** whose goods come back, as far as that is known */
  of: Returned[]
  /** fen that the party still owes for such goods elsewhere: goods of none are set off against it before money is paid back */
  owed?: number
  /** a return bill that is set off bears its credit itself */
  onBill?: boolean
}

/** Money goes back as far as it was paid on the orders, and for goods that are of none. The rest is set off. */
function planOf(records: Records, side: Side, { amount, account_id, of, owed = 0 }: Refund) {
  const shares = of.map(({ worth, ...key }) => {
    const document = findDocument(records, side, key)!
    const { taken, let_off, money } = shareIn(records, side, document, worth)
    return { document, worth, taken, let_off, money: account_id ? money : 0 }
  })
  const ofNone = account_id ? amount - sumOf(of, ({ worth }) => worth) : 0
  const setOff = Math.min(ofNone, owed)
  return { shares, setOff, paid: ofNone - setOff + sumOf(shares, ({ money }) => money), taken: sumOf(shares, ({ taken }) => taken) }
}

/** Sets a return off or pays it back. Returns the credit that a return bill keeps. */
export function bookRefund(call: Booker, bill: Bill, party: Party, refund: Refund): number {
  const { amount, account_id, onBill } = refund
  const { shares, setOff, paid, taken } = planOf(call.records, party.side, refund)
  for (const { document, worth, ...back } of shares) {
    const returned = onBill ? back.taken : worth
    const changes = { returned, credited: worth - returned, amount: -back.money - back.taken, let_off: -back.let_off }
    settle(call, bill, party.side, document, changes)
  }
  bookDebt(call, bill, party, -amount)
  bookPayment(call, bill, party, { money: -paid, discount: -taken, account_id, reason: account_id ? '退还现款' : '收回折扣' })
  return account_id ? setOff : amount - taken
}

export const SET_OFF = '冲抵往来'

/** How a return is settled: set off, or so much paid back from which account. One that is not `booked` says what it would pay now. */
export function refundText(records: Records, side: Side, refund: Refund, booked?: false | Pick<Bill, 'kind' | 'id'>) {
  if (!refund.account_id) return SET_OFF
  const paid = booked ? -sumOf(entriesOf(records, SIDES[side].Ledger, booked), ({ money }) => money) : planOf(records, side, refund).paid
  return paid ? `退还现款 ${money(yuan(paid))}（${accountName(records, refund.account_id)}）` : SET_OFF
}
