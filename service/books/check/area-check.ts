// What an area's `books-check.ts` is given to check its own documents against the books.
import type { BillKind } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import type { Service } from '../../core/service'
import type { Records } from '../../core/store'

export interface Check {
  records: Records
  service: Service
  /** Says that a waiting document holds so much of a stock row. Whatever is held must be claimed by somebody. */
  holds(stock_id: number, quantity: number): void
  /** What a document has booked on the whole: fen of trade and its cost (below 0 for a return), base units of stock and their value. */
  booked(kind: BillKind, id: number): { trade: number; cost: number; stock: number; value: number }
  equal(what: string, book: number | string, expected: number | string): void
  atMost(what: string, figure: number, limit: number): void
}
export type AreaCheck = (check: Check) => void

export const sum = <T>(list: T[], value: (each: T) => number) => addNumbers(list.reduce((all, each) => all + value(each), 0))

/** Looks a list up by a key, such as the lines of each order. */
export function grouped<T, K>(list: T[], keyOf: (each: T) => K): (key: K) => T[] {
  const groups = new Map<K, T[]>()
  for (const each of list) {
    const group = groups.get(keyOf(each))
    if (group) group.push(each)
    else groups.set(keyOf(each), [each])
  }
  return (key) => groups.get(key) ?? []
}
