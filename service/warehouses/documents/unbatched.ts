import { DECISION } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import type { Records } from '@/service/core/store'
import { leftUnbatched, unnamedIn } from '../../books/batches'
import type { StoredStock } from '../../books/tables/stock'
import { type Count, Counts } from './tables'

const othersOf = (records: Records, { id, stock_id }: Count) =>
  records.find(Counts, { where: { stock_id, status: DECISION.waits, id: { not: id } } })

/** Deliveries that may be of the batch that was counted. One that is counted by itself is not. */
export const unnamedFor = (records: Records, row: StoredStock, count: Count) =>
  unnamedIn(records, row, count.lot_number ?? '').filter(
    (lot) => !othersOf(records, count).some(({ lot_number }) => lot_number === lot.goods_lot_number),
  )

/**
 * Who has counted more of a batch finds first what lies there without one, as far as no other count that waits has done so. Where goods have
 * moved since that one, some of what it found may have left, and is no surplus of this batch.
 */
export function findUnbatched(records: Records, row: StoredStock, count: Count) {
  const taken = othersOf(records, count).map(({ unbatched = 0, moved }) => (moved === row.moved ? -unbatched : 0))
  const free = addNumbers(leftUnbatched(records, row, unnamedFor(records, row, count)), ...taken)
  const more = addNumbers(count.stock_number, -count.goods_number)
  records.change(Counts, count.id, { unbatched: Math.max(0, Math.min(more, free)) })
}
