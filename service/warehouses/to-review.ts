import { DECISION } from '@/contract/books'
import type { ToReview } from '../home/assistant/reviews'
import { Counts, StockLines } from './documents/tables'

const status = DECISION.waits

export default [
  ['产品入库', 'stock.review', (records) => records.count(StockLines, { kind: 'warehousing', status })],
  ['调拨', 'stock.review', (records) => records.count(StockLines, { kind: 'transfer', status })],
  ['盘点', 'stock.review', (records) => records.count(Counts, { status })],
] satisfies ToReview
