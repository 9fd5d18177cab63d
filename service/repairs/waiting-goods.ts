/*
 * Tells stock whether a variant is still expected in a warehouse, by looking for a line of a
 * waiting repair stock-in document.
 */
import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { StockInLines, StockIns } from './tables'

export default ((records, w_id, coming) => {
  const line = records.first(StockInLines, { w_id, goods_attr: coming, order_id: among(StockIns, 'id', { audit_status: DECISION.waits }) })
  // Names the document of the first match; without a match the result is undefined.
  return line && `维修入库单${records.need(StockIns, line.order_id).order_sn}`
}) satisfies WaitingGoods
