import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { Counts, StockDocuments, StockLines } from './documents/tables'

const status = DECISION.waits
const NAMES = { warehousing: '产品入库单', transfer: '调拨单', picking: '领料单' }

export default [
  (records, wid) => {
    const line = records.first(StockLines, { status, any: [{ wid }, { to_wid: wid }] })
    return line && `${NAMES[line.kind]}${records.need(StockDocuments, line.document_id).order_sn}`
  },
  (records, wid) => {
    const count = records.first(Counts, { status, wid })
    return count && `盘点${count.order_sn}`
  },
] satisfies WaitingGoods[]
