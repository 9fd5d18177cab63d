import { plainNumber, readNumber, toFen, yuan } from '@/contract/money'

/** What was received for an amount due, and the discount that makes up the rest. */
export interface Received {
  total_pay_price: string
  /** percent, 100 for none */
  zekou: string
  zekou_price: string
  /** received beyond what is due, in fen */
  more: number
}

const plain = (fen: number) => plainNumber(yuan(fen))
const percent = (part: number, due: number) => plainNumber(due ? (part / due) * 100 : 100)

export const inFull = (due: number): Received => ({ total_pay_price: plain(due), zekou: '100', zekou_price: '0', more: 0 })

/** Less than what is due leaves a discount, more of it is an advance. Nothing typed yet says nothing. */
export function receivedTotal(due: number, total_pay_price: string): Received {
  const total = readNumber(total_pay_price) === undefined ? due : toFen(total_pay_price)
  return {
    total_pay_price,
    zekou: total < due ? percent(total, due) : '100',
    zekou_price: plain(Math.max(0, due - total)),
    more: Math.max(0, total - due),
  }
}

export function receivedLess(due: number, zekou_price: string): Received {
  const left = due - toFen(zekou_price)
  return { total_pay_price: plain(left), zekou: percent(left, due), zekou_price, more: 0 }
}
