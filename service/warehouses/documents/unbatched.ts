import { DECISION } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import type { Records } from '@/service/core/store'
import { leftUnbatched } from '../../books/batches'
import type { StoredStock } from '../../books/tables/stock'
import { type Count, Counts } from './tables'

/** Who has counted more of a batch finds first what lies there without one, as far as no other count that waits has done so. */
export function findUnbatched(records: Records, row: StoredStock, { id, stock_id, stock_number, goods_number }: Count) {
  const others = records.find(Counts, { where: { stock_id, status: DECISION.waits, id: { not: id } } })
  const free = addNumbers(leftUnbatched(records, row), ...others.map(({ unbatched = 0 }) => -unbatched))
  records.change(Counts, id, { unbatched: Math.max(0, Math.min(addNumbers(stock_number, -goods_number), free)) })
}
