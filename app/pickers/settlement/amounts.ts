// What is paid for the chosen documents. Whoever fills in the form says some of the amounts, and the others follow from these and
// from what is settled. So nothing but a typing hand changes money, whatever becomes of the documents meanwhile.
import { lineAmount, plainNumber, readNumber, toFen, yuan } from '@/contract/money'

/** What somebody has said, as it was typed. The money of a stored form has moved, so that form has said all of it. */
export interface Said {
  money?: string
  /** one of the two */
  discount?: string
  percent?: string
  /** taken from what was paid in advance */
  advance?: string
  /** fen: the advance meets what the money leaves, up to so much */
  funds?: number
  /** beyond what is settled; the money says the same */
  surplus?: string
}

/** In fen: what is settled now, and what the chosen documents have open in all. */
export interface Sums {
  sum: number
  arrears: number
}

export interface Amounts {
  total_pay_price: string
  /** beyond what is settled: it pays other debts, or waits for the next ones */
  pre_pay_money: string
  /** percent, 100 for none */
  zekou: string
  zekou_price: string
  /** taken from what was paid in advance */
  advance_price: string
  /** fen that did not come, and nobody has said why: until then they count as a discount */
  unsaid: number
}

export const ALL_FUNDS = Number.MAX_SAFE_INTEGER

export const plain = (fen: number) => plainNumber(yuan(fen))
const above0 = (fen: number) => Math.max(0, fen)
/** A figure stays as it was typed while it holds. */
const asTyped = (typed: string | undefined, fen: number) => (typed !== undefined && toFen(typed) === fen ? typed : plain(fen))

function discountOf({ discount, percent }: Said, sum: number) {
  if (percent === undefined) return toFen(discount)
  return readNumber(percent) === undefined ? 0 : sum - lineAmount(1, yuan(sum), percent)
}

export function amountsOf(said: Said, sum: number): Amounts {
  const { money, percent, funds = 0 } = said
  const discount = discountOf(said, sum)
  const due = sum - discount
  const advance = said.advance === undefined ? Math.min(funds, above0(due - toFen(money))) : toFen(said.advance)
  const paid = money === undefined ? due - advance : toFen(money)
  // Nothing is let off that the money covers.
  const left = above0(sum - paid - advance)
  const agreed = Math.min(discount, left)
  const unsaid = money === undefined || readNumber(money) !== undefined ? left - above0(agreed) : 0
  const letOff = said.discount === undefined && percent === undefined ? unsaid : agreed
  return {
    total_pay_price: money ?? plain(paid),
    pre_pay_money: asTyped(said.surplus, above0(paid + advance - sum)),
    zekou: percent !== undefined && agreed === discount ? percent : sum ? plainNumber((((sum - letOff) / sum) * 100).toFixed(2)) : '100',
    zekou_price: asTyped(said.discount, letOff),
    advance_price: asTyped(said.advance, advance),
    unsaid,
  }
}

/** What is typed beside the money takes its part of it where both would be more than is settled. */
function beside(said: Said, sum: number): Said {
  const isTooMuch = toFen(said.money) + discountOf(said, sum) + toFen(said.advance) > sum
  return isTooMuch ? { ...said, money: undefined, surplus: undefined } : said
}

/** What each amount says that is typed. */
export const typed = {
  /** Where an advance is used, it meets the rest, as far as there is so much. */
  money: (said: Said, money: string, _sum: number, funds = said.funds || ALL_FUNDS): Said => {
    const draws = said.funds || (toFen(money) && toFen(said.advance))
    return { ...said, money, surplus: undefined, ...(draws && { advance: undefined, funds }) }
  },
  percent: (said: Said, percent: string, sum: number) => beside({ ...said, percent, discount: undefined }, sum),
  discount: (said: Said, discount: string, sum: number) => beside({ ...said, discount, percent: undefined }, sum),
  advance: (said: Said, advance: string, sum: number) => beside({ ...said, advance, funds: undefined }, sum),
  surplus: (said: Said, surplus: string, sum: number): Said => ({
    ...said,
    surplus,
    money: plain(sum - toFen(said.advance) + toFen(surplus)),
  }),
}

/** The advance comes first, and money meets the rest; or none is used any more. */
export function drawing({ advance: _, funds: _before, ...said }: Said, sum: number, funds?: number): Said {
  if (!funds) return said
  return toFen(said.money) < sum - discountOf(said, sum) ? { ...said, funds } : { ...said, funds, money: undefined, surplus: undefined }
}
