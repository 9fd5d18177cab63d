import { DECISION } from '@/contract/books'
import type { PromisedBatches } from '@/service/books/batches'
import { StockLines } from './tables'

export default ((records, { wid, goods_attr }) =>
  records
    .find(StockLines, { where: { kind: 'transfer', status: DECISION.waits, goods_attr, wid } })
    .filter(({ lot_number }) => lot_number)) satisfies PromisedBatches
