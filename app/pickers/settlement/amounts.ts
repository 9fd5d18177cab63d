// What is paid for the chosen documents. Whoever fills in the form says some of the amounts, and the others follow from these and
// from what is settled. So nothing but a typing hand changes money, whatever becomes of the documents meanwhile.
import { lineAmount, plainNumber, readNumber, toFen, yuan } from '@/contract/money'

/**
 * What somebody has said, as it was typed: the keys stand in the order in which it was said. The money of a stored form has moved, so that form
 * has said all of it.
 */
export interface Said {
  money?: string
  /** one of the two */
  discount?: string
  percent?: string
  /** taken from what was paid in advance, as far as it is needed */
  advance?: string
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

/** Where nobody knows how much there is: more than any form needs, and still an amount. */
export const ALL_FUNDS = 10 ** 13

export const plain = (fen: number) => plainNumber(yuan(fen))
/** A figure stays as it was typed while it holds. */
const asTyped = (typed: string | undefined, fen: number) => (typed !== undefined && toFen(typed) === fen ? typed : plain(fen))

function fenOf(what: string, text: string, sum: number) {
  if (what === 'surplus') return 0
  if (what !== 'percent') return toFen(text)
  return readNumber(text) === undefined ? 0 : sum - lineAmount(1, yuan(sum), text)
}

export function amountsOf(said: Said, sum: number): Amounts {
  const part = { money: 0, discount: 0, percent: 0, advance: 0, surplus: 0 }
  let { money } = said
  let open = sum
  // What was said last is met first, and the others have what it leaves.
  for (const [what, text] of Object.entries(said).reverse() as [keyof Said, string][]) {
    const fen = fenOf(what, text, sum)
    const isFirst = open === sum
    // Where that is less than the money that was typed, money is whatever is left to pay.
    if (what === 'money' && !isFirst && fen > open) money = undefined
    else {
      // Too much money is a surplus. A discount that is too much is refused, and not made to fit.
      part[what] = isFirst && what !== 'advance' ? fen : Math.min(fen, Math.max(0, open))
      open -= Math.max(0, part[what])
    }
  }
  const { percent } = said
  const paid = money === undefined ? open : part.money
  const unsaid = readNumber(money) === undefined ? 0 : Math.max(0, open)
  const letOff = said.discount === undefined && percent === undefined ? unsaid : part.discount + part.percent
  const isWhole = percent !== undefined && part.percent === fenOf('percent', percent, sum)
  return {
    total_pay_price: money ?? plain(paid),
    pre_pay_money: asTyped(said.surplus, Math.max(0, paid - sum)),
    zekou: isWhole ? percent : sum ? plainNumber((((sum - letOff) / sum) * 100).toFixed(2)) : '100',
    zekou_price: asTyped(said.discount, letOff),
    advance_price: asTyped(said.advance, part.advance),
    unsaid,
  }
}

/**
 * Money that was said last and pays for more than is settled leaves nothing to let off, nor to take from an advance: typed then, either would
 * change it. What was typed after the money can still be corrected.
 */
export const leavesNothing = (said: Said, sum: number) =>
  toFen(amountsOf(said, sum).pre_pay_money) > 0 && ['money', 'surplus'].includes(Object.keys(said).at(-1) ?? '')

/** What each amount says that is typed. `funds` is what was paid in advance, in fen, if that is known. */
export const typed = {
  /** Where an advance is used, it meets what the money leaves. */
  money: ({ money: _, advance, ...others }: Said, money: string, { funds = ALL_FUNDS }: { funds?: number }): Said => ({
    ...(toFen(advance) && { advance: plain(funds) }),
    ...others,
    money,
  }),
  percent: ({ percent: _, discount: _amount, ...others }: Said, percent: string): Said => ({ ...others, percent }),
  discount: ({ discount: _, percent: _percent, ...others }: Said, discount: string): Said => ({ ...others, discount }),
  advance: ({ advance: _, ...others }: Said, advance: string): Said => ({ ...others, advance }),
  /** 0 where there is none changes no money. */
  surplus: (said: Said, surplus: string, { sum, funds }: { sum: number; funds?: number }): Said => {
    const isNone = !toFen(surplus) && !toFen(amountsOf(said, sum).pre_pay_money)
    return isNone ? { ...said, surplus } : { ...typed.money(said, plain(sum + toFen(surplus)), { funds }), surplus }
  },
}

/**
 * The advance comes first, and money meets the rest; or none is used any more. Money that was said to be a part keeps it, and a discount is not
 * touched.
 */
export function drawing({ advance: _, ...others }: Said, sum: number, funds = 0): Said {
  if (!funds) return others
  const { money, ...rest } = others
  const advance = plain(funds)
  return amountsOf(others, sum).unsaid ? { advance, ...others } : { money, advance, ...rest }
}
