// What is paid for the chosen documents. Whoever fills in the form says some of the amounts, and the others follow from these and
// from what is settled. So nothing but a typing hand changes money, whatever becomes of the documents meanwhile.
import { lineAmount, plainNumber, readNumber, toFen, yuan } from '@/contract/money'

/** What somebody has said, as it was typed. The money of a stored form has moved, so that form has said all of it. */
export interface Said {
  money?: string
  /**
   * Something beside the money was said later: as long as that leaves no room for all of it, money meets the rest. An advance that comes first
   * takes a fen at least.
   */
  yields?: 0 | 1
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
  const { percent, funds = 0 } = said
  const discount = discountOf(said, sum)
  const due = sum - discount
  const beside = discount + toFen(said.advance) + (said.yields ?? 0)
  // The first digit of 100 may leave no room, and the whole of it does.
  const money = said.yields !== undefined && beside && toFen(said.money) + beside > sum ? undefined : said.money
  // Money that meets the rest is never below 0.
  const most = money === undefined ? above0(due) : ALL_FUNDS
  const advance = said.advance === undefined ? Math.min(funds, above0(due - toFen(money))) : Math.min(toFen(said.advance), most)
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

/** What each amount says that is typed. */
export const typed = {
  /** Where an advance is used, it meets the rest, as far as there is so much. */
  money: (said: Said, money: string, _sum: number, funds = said.funds || ALL_FUNDS): Said => {
    const draws = said.funds || (toFen(money) && toFen(said.advance))
    return { ...said, money, yields: undefined, surplus: undefined, ...(draws && { advance: undefined, funds }) }
  },
  percent: (said: Said, percent: string): Said => ({ ...said, percent, discount: undefined, yields: said.yields ?? 0 }),
  discount: (said: Said, discount: string): Said => ({ ...said, discount, percent: undefined, yields: said.yields ?? 0 }),
  advance: (said: Said, advance: string): Said => ({ ...said, advance, funds: undefined, yields: 0 }),
  /** 0 where there is none changes nothing. */
  surplus: (said: Said, surplus: string, sum: number): Said =>
    toFen(surplus) || toFen(amountsOf(said, sum).pre_pay_money)
      ? { ...said, surplus, money: plain(sum - toFen(said.advance) + toFen(surplus)), yields: undefined }
      : said,
}

/** The advance comes first, and money meets the rest; or none is used any more. */
export const drawing = ({ advance: _, ...said }: Said, funds?: number): Said => ({ ...said, funds, yields: funds ? 1 : 0 })
