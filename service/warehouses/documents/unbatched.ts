// Whoever counts a batch may have found goods that lie there without one. A count that waits keeps how many (`unbatched`), so that no other
// takes them too.
import { DECISION } from '@/contract/books'
import { lacksBatch } from '@/contract/goods'
import { addNumbers } from '@/contract/money'
import type { Records } from '@/service/core/store'
import { leftUnbatched, unnamedIn } from '../../books/batches'
import { GoodsLots, StockMovements, type StoredStock } from '../../books/tables/stock'
import { type Count, Counts } from './tables'

const othersOf = (records: Records, { id, stock_id }: Count) =>
  records.find(Counts, { where: { stock_id, status: DECISION.waits, id: { not: id } } })

/** Deliveries that may be of the batch that was counted. One that is counted by itself is not. */
export const unnamedFor = (records: Records, row: StoredStock, count: Count) =>
  unnamedIn(records, row, count.lot_number ?? '').filter(
    (lot) => !othersOf(records, count).some(({ lot_number }) => lot_number === lot.goods_lot_number),
  )

/** How many of those that a count has found without a batch are still there for sure: any that left since may have been of them. */
export function unbatchedStill(records: Records, { stock_id, moved, unbatched = 0, add_time }: Count) {
  if (!unbatched) return 0
  const isNamed = (lot_id: number) => !lacksBatch(records.get(GoodsLots, lot_id)?.goods_lot_number ?? '')
  // Goods that last moved under an earlier version name no movement: there the time tells.
  const since = moved ? { id: { above: moved } } : { add_time: { above: add_time } }
  const left = records.find(StockMovements, { where: { stock_id, ...since } }).filter(({ quantity }) => quantity < 0)
  const named = left.flatMap(({ batches }) => batches).filter(({ lot_id }) => isNamed(lot_id))
  return Math.max(0, addNumbers(unbatched, ...left.map(({ quantity }) => quantity), ...named.map(({ quantity }) => -quantity)))
}

/** Who has counted more of a batch finds first what lies there without one, as far as no other count that waits has done so. */
export function findUnbatched(records: Records, row: StoredStock, count: Count) {
  const taken = othersOf(records, count).map((other) => -unbatchedStill(records, other))
  const free = addNumbers(leftUnbatched(records, row, unnamedFor(records, row, count)), ...taken)
  const more = addNumbers(count.stock_number, -count.goods_number)
  records.change(Counts, count.id, { unbatched: Math.max(0, Math.min(more, free)) })
}
