// The money side of goods that come back. First they end what is open on their order; then they give back what was really paid on it,
// in money or as what pays the next debt. docs/books.md has worked examples.
import type { Side } from '@/contract/books'
import { addNumbers, money, plainNumber, sumOf, yuan } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import { agreedTo, askFirst, refuse, text } from '../core/fields'
import type { Records } from '../core/store'
import { type Bill, entriesOf } from './bills'
import { bookDebt, bookPayment } from './debts'
import { discountOn } from './discounts'
import { fitDocument } from './fitting'
import { accountName } from './money'
import { type DocumentKey, findDocument, settle, type SettledDocument } from './settlement'
import { type Party, SIDES } from './sides'

/** So much of a document's worth comes back. Where no line names it, what is open there is ended before money is paid back. */
export type Returned = DocumentKey & { worth: number; isUnnamed?: boolean }

/** Whoever names what comes back cannot be paid back more than was paid on it. */
export function refuseMoreThanPaid(records: Records, side: Side, of: Returned[]) {
  for (const { worth, ...key } of of) {
    const document = findDocument(records, side, key)!
    const { wanted, paid } = moneyIn(records, document, worth)
    if (wanted > paid) refuse(`${document.order_sn}只${SIDES[side].words.paid}了${yuan(paid)}，不能退还更多现款，退款类型请选“冲抵往来”`)
  }
}

/** Of goods that are worth so much: the discount that they take back, the money that is wanted for the rest, and what was paid at all. */
function moneyIn(records: Records, document: SettledDocument, worth: number) {
  const { takenBack, paid } = discountOn(records, document, worth)
  return { discountTakenBack: takenBack, wanted: worth - takenBack, paid }
}

/** Base units, and fen for all of them. */
export interface Priced {
  quantity: number
  amount: number
}

/** The most that so much of a traded line is worth: all of it was rounded once, so a part may come to a fen more. */
const mostWorth = ({ amount, quantity }: Priced, part: number) => Math.ceil((amount * part) / quantity)

const priceOf = ({ amount, quantity }: Priced) => Math.round(amount / quantity)

/** Whether goods are to come back at more than they were sold or bought for. The rounded price of one piece is no more. */
export const isDearer = (back: Priced, traded: Priced) => back.amount > mostWorth(traded, back.quantity) && priceOf(back) > priceOf(traded)

/** What people may mean who ask for more than the newest goods had cost. */
const OLD_GOODS = { 成交价: '启用系统前卖出的，请开“期初销售退货”', 采购价: '启用系统前买的，请点开商品，打开“以前买的”' }

/**
 * A return that names no sale or purchase means the newest ones, those at its very price first, and nobody gets more for the goods than
 * they cost there: what was free comes back free. `left` are the pieces that can still come back, and `worth` is what was asked for them.
 * More than all of them is of none.
 */
export function claimNewest<Traded extends { left: number; worth: number }>(
  { goods_name, ...back }: { goods_name: string } & Priced,
  traded: Traded[],
  price: '成交价' | '采购价',
): (Traded & { pieces: number })[] {
  const { quantity, amount } = back
  const priced = ({ left, worth }: Traded): Priced => ({ quantity: left, amount: worth })
  const part = (each: Traded) => Math.min(quantity, each.left)
  const partOf = (each: Traded): Priced => ({ quantity: part(each), amount: Math.floor((amount * part(each)) / quantity) })
  const fits = traded.filter((each) => !isDearer(partOf(each), priced(each)))
  const isExact = (each: Traded) =>
    priceOf(partOf(each)) === priceOf(priced(each)) || Math.abs(partOf(each).amount - (each.worth * part(each)) / each.left) <= 1
  let open = quantity
  const claims = [...fits.filter(isExact), ...fits.filter((each) => !isExact(each))].flatMap((each) => {
    const pieces = Math.min(open, each.left)
    open = addNumbers(open, -pieces)
    return pieces ? { ...each, pieces } : []
  })
  const cheaper = traded.filter((each) => !fits.includes(each))
  if (!open || !cheaper.length) return claims
  const most = claims.length ? `，按这个单价最多能退${plainNumber(addNumbers(quantity, -open))}` : ''
  const dearest = Math.max(...cheaper.map((each) => priceOf(priced(each))))
  return refuse(
    `“${goods_name}”${dearest ? `的退货单价不能高于${price}${yuan(dearest)}` : '的赠品只能按单价0退回'}${most}；${OLD_GOODS[price]}`,
  )
}

/** A line of a return, and what it counts against: a sale or purchase that it names, or the newest ones. */
interface ReturnedLine extends Priced {
  isNamed: boolean
  claims: { order: DocumentKey; pieces: number; traded: Priced }[]
}

/** Fen that come of rounding the price of one piece, and each return. */
export const slackOf = (traded: Priced) => 4 + Math.abs(traded.amount - priceOf(traded) * traded.quantity)

/** What the lines of a return ask for the goods of each order, and what these are worth there, in fen. */
export function worthByOrder(lines: ReturnedLine[]) {
  const orders = new Map<string, { order: DocumentKey; asked: number; worth: number; slack: number; isUnnamed: boolean }>()
  for (const { amount, quantity, isNamed, claims } of lines) {
    let before = 0
    for (const { order, pieces, traded } of claims) {
      const upTo = addNumbers(before, pieces)
      const asked = Math.round((amount * upTo) / quantity) - Math.round((amount * before) / quantity)
      before = upTo
      const key = `${order.type} ${order.id}`
      const sum = orders.get(key) ?? { order, asked: 0, worth: 0, slack: 0, isUnnamed: true }
      const worth = Math.min(asked, mostWorth(traded, pieces))
      orders.set(key, {
        order,
        asked: sum.asked + asked,
        worth: sum.worth + worth,
        slack: sum.slack + slackOf(traded),
        isUnnamed: sum.isUnnamed && !isNamed,
      })
    }
  }
  return [...orders.values()]
}

/**
 * What goods that come back are worth: never more than what is left of their order. Where none of them `stays`, nothing is left of their
 * price either, but for more than rounding explains.
 */
export const worthBack = ({ worth, slack }: { worth: number; slack: number }, left: number, stays: boolean) =>
  left - worth <= (stays ? 0 : slack) ? left : worth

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
  /** fen: the most that goes back in money */
  cash_back?: number
}

/** What a return changes on each order, and in all. */
function planOf(records: Records, side: Side, { amount, account_id, of, cash_back = amount }: Refund) {
  let left = account_id ? cash_back : 0
  const payBack = (fen: number) => {
    const paidBack = Math.min(fen, left)
    left -= paidBack
    return paidBack
  }
  const ofNone = amount - sumOf(of, ({ worth }) => worth)
  const paidOfNone = payBack(ofNone)
  const orders = of.map(({ worth, isUnnamed, ...key }) => {
    const document = findDocument(records, side, key)!
    const { discountTakenBack, wanted, paid } = moneyIn(records, document, worth)
    const ended = isUnnamed ? Math.min(wanted, document.open) : 0
    return { document, worth, discountTakenBack, paidBack: payBack(Math.min(wanted - ended, paid)) }
  })
  return {
    orders,
    discountTakenBack: sumOf(orders, (order) => order.discountTakenBack),
    paidBack: paidOfNone + sumOf(orders, (order) => order.paidBack),
    // Nothing else says whose goods these were.
    loose: paidOfNone - ofNone,
  }
}

/** Sets a return off or pays it back. What was paid for the goods and is not paid back stands on no document: it pays the next debt. */
export function bookRefund(call: Booker, bill: Bill, party: Party, refund: Refund) {
  const { amount, account_id } = refund
  const { orders, discountTakenBack, paidBack, loose } = planOf(call.records, party.side, refund)
  for (const { document, worth, ...back } of orders)
    settle(call, bill, document, {
      returned: worth,
      amount: -back.discountTakenBack - back.paidBack,
      let_off: -back.discountTakenBack,
    })
  for (const { document } of orders) fitDocument(call, document, party)
  bookDebt(call, bill, party, -amount, loose)
  bookPayment(call, bill, party, {
    money: -paidBack,
    discount: -discountTakenBack,
    account_id,
    reason: account_id ? '退还现款' : '收回折扣',
  })
}

export const SET_OFF = '冲抵往来'

/** How much money goes back, as whoever saves a return bill has agreed to. A request without this is stored as it comes. */
export const CASH_BACK = { cash_back: agreedTo(text('退还现款')) }

/**
 * Whoever has chosen that money goes back may count it out as soon as the bill is saved. So they are asked first where less of it moves than
 * the goods are worth, or did when the bill was written. Returns what the bill keeps of that: the most that goes back, undefined for all.
 */
export function askOfRefund(records: Records, side: Side, refund: Refund, read?: string) {
  const { paidBack, discountTakenBack } = planOf(records, side, { ...refund, cash_back: undefined })
  const now = yuan(paidBack)
  const setOff = refund.amount - paidBack - discountTakenBack
  const isAll = paidBack >= refund.amount
  if (read === undefined || !refund.account_id || (isAll && refund.cash_back === undefined)) return
  if (read === now) return isAll ? undefined : paidBack
  const ask = (told: string) => askFirst(`退货的${money(yuan(refund.amount))}${told}。仍要提交吗？`, { cash_back: now })
  if (isAll) return ask('现在全部退还现款')
  if (setOff === refund.amount) return ask(`全部${SET_OFF}，不退现款`)
  const rest = [setOff && `${money(yuan(setOff))}${SET_OFF}`, discountTakenBack && `${money(yuan(discountTakenBack))}是当时的折扣`]
  return ask(`中，${rest.filter(Boolean).join('，')}，${paidBack ? `现款只退${money(now)}` : '不退现款'}`)
}

/** How a return is settled: set off, or so much paid back from which account. One that is not `booked` says what it would pay now. */
export function refundText(
  records: Records,
  side: Side,
  { account_id }: Pick<Refund, 'account_id'>,
  plan: () => Refund,
  booked?: false | Pick<Bill, 'kind' | 'id'>,
) {
  if (!account_id) return SET_OFF
  const paid = booked
    ? -sumOf(entriesOf(records, SIDES[side].Ledger, booked), ({ money }) => money)
    : planOf(records, side, plan()).paidBack
  return paid ? `退还现款 ${money(yuan(paid))}（${accountName(records, account_id)}）` : SET_OFF
}
