// A warehouse is not deleted while a document waits to move goods there. Each area tells of its own in a file of this name.
import { DECISION } from '@/contract/books'
import type { Records } from '../core/store'
import { Counts, StockLines } from './documents/tables'

/** Whether a document that has not yet moved its goods names the warehouse. Those that hold stock need not tell. */
export type WaitingGoods = (records: Records, wid: number) => unknown

const status = DECISION.waits

export default [
  (records, wid) => records.first(StockLines, { status, any: [{ wid }, { to_wid: wid }] }),
  (records, wid) => records.first(Counts, { status, wid }),
] satisfies WaitingGoods[]
