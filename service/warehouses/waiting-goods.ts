import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { Counts, StockDocuments, StockLines } from './documents/tables'

const status = DECISION.waits
const NAMES = { warehousing: '产品入库单', transfer: '调拨单', picking: '领料单' }

export default [
  (records, wid, coming) => {
    const there = [{ wid, kind: coming ? ('warehousing' as const) : undefined }, { to_wid: wid }]
    const line = records.first(StockLines, { status, goods_attr: coming, any: there })
    return line && `${NAMES[line.kind]}${records.need(StockDocuments, line.document_id).order_sn}`
  },
  (records, wid, coming) => {
    const count = !coming && records.first(Counts, { status, wid })
    return count ? `盘点${count.order_sn}` : undefined
  },
] satisfies WaitingGoods[]
