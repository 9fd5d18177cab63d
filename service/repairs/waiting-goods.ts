import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { StockInLines, StockIns } from './tables'

export default ((records, w_id) =>
  records.first(StockInLines, { w_id, order_id: among(StockIns, 'id', { audit_status: DECISION.waits }) })) satisfies WaitingGoods
