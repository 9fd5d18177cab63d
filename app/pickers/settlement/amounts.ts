// What is paid for the sum of the chosen documents. Typing one amount sets the others.
import { lineAmount, plainNumber, readNumber, toFen, yuan } from '@/contract/money'

export interface Amounts {
  total_pay_price: string
  /** beyond the documents: it pays other debts, or waits for the next ones */
  pre_pay_money: string
  /** percent, 100 for none */
  zekou: string
  zekou_price: string
  /** taken from what was paid in advance */
  advance_price: string
}

/** In fen: what is settled now, and what the chosen documents have open in all. */
export interface Sums {
  sum: number
  arrears: number
}

const plain = (fen: number) => plainNumber(yuan(fen))
const percent = (part: number, sum: number) => (sum ? plainNumber(((part / sum) * 100).toFixed(2)) : '100')
/** Whether the amounts were reckoned from this sum. */
export const meets = ({ sum }: Sums, { total_pay_price, zekou_price, advance_price, pre_pay_money }: Amounts) =>
  toFen(total_pay_price) + toFen(zekou_price) + toFen(advance_price) - toFen(pre_pay_money) === sum

const whole = { pre_pay_money: '0', zekou: '100', zekou_price: '0', advance_price: '0' }

export const inFull = (sum: number): Amounts => ({ ...whole, total_pay_price: plain(sum) })

/** Less than the sum leaves a discount, more than is owed a surplus. */
export function typeTotal(sums: Sums, before: Amounts, total_pay_price: string): Amounts {
  const { sum, arrears } = sums
  const number = readNumber(total_pay_price)
  const total = toFen(total_pay_price)
  if (number === undefined) return { ...before, total_pay_price, zekou: '100', zekou_price: '0' }
  if (total > 0 && toFen(before.advance_price) > 0) return typeMoney(sums, total_pay_price)
  if (total > 0 && Number(before.zekou) === 100 && total > arrears)
    return { ...before, total_pay_price, pre_pay_money: plain(total - arrears) }
  const letOff = Math.max(0, sum - total - toFen(before.advance_price))
  const discount = { zekou: percent(sum - letOff, sum), zekou_price: plain(letOff) }
  return { ...before, total_pay_price, ...discount, pre_pay_money: total > 0 ? '0' : before.pre_pay_money }
}

export function typePercent({ sum }: Sums, zekou: string): Amounts {
  if (readNumber(zekou) === undefined) return { ...whole, zekou, zekou_price: '', total_pay_price: '' }
  const total = lineAmount(1, yuan(sum), zekou)
  return { ...whole, zekou, zekou_price: plain(sum - total), total_pay_price: plain(total) }
}

export function typeDiscount({ sum }: Sums, before: Amounts, zekou_price: string): Amounts {
  if (readNumber(zekou_price) === undefined) return { ...whole, zekou_price, total_pay_price: before.total_pay_price }
  const total = sum - toFen(zekou_price)
  return { ...whole, zekou_price, zekou: percent(total, sum), total_pay_price: plain(total) }
}

export const typeAdvance = ({ sum }: Sums, advance_price: string): Amounts => ({
  ...whole,
  advance_price,
  total_pay_price: plain(sum - toFen(advance_price)),
})

/** What was paid in advance stands for as much of the money as it reaches. */
export function drawAdvance(amounts: Amounts, advance: number): Amounts {
  const due = toFen(amounts.total_pay_price)
  const drawn = Math.max(0, Math.min(advance, due))
  return { ...amounts, total_pay_price: plain(due - drawn), advance_price: plain(drawn) }
}

/** Beside money the rest comes from what was paid in advance. */
export const typeMoney = ({ sum }: Sums, total_pay_price: string): Amounts => ({
  ...whole,
  total_pay_price,
  advance_price: plain(Math.max(0, sum - toFen(total_pay_price))),
})

export const typeSurplus = ({ sum }: Sums, pre_pay_money: string): Amounts => ({
  ...whole,
  pre_pay_money,
  total_pay_price: plain(sum + toFen(pre_pay_money)),
})

/** With the surplus that the books will show: all that goes beyond the sum, even while the documents have more open. */
export function withSurplus(sum: number, amounts: Omit<Amounts, 'pre_pay_money'>): Amounts {
  const met = toFen(amounts.total_pay_price) + toFen(amounts.zekou_price) + toFen(amounts.advance_price)
  return { ...amounts, pre_pay_money: plain(Math.max(0, met - sum)) }
}
