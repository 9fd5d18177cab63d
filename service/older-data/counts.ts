import { DECISION } from '@/contract/books'
import { StockRows } from '../books/tables/stock'
import type { Records } from '../core/store'
import { Counts } from '../warehouses/documents/tables'
import { findUnbatched } from '../warehouses/documents/unbatched'

/** Counts of a batch that wait took goods for a surplus that only lacked its number. */
export function compareCounts(records: Records) {
  for (const count of records.find(Counts, { where: { status: DECISION.waits }, order: ['id'] })) {
    const row = records.get(StockRows, count.stock_id)
    if (row && count.lot_number) findUnbatched(records, row, count)
  }
}
