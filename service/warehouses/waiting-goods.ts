import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { Counts, StockLines } from './documents/tables'

const status = DECISION.waits

export default [
  (records, wid) => records.first(StockLines, { status, any: [{ wid }, { to_wid: wid }] }),
  (records, wid) => records.first(Counts, { status, wid }),
] satisfies WaitingGoods[]
