import type { Decision } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { kind } from '@/service/core/store'

export type StockDocumentKind = 'warehousing' | 'transfer' | 'picking'

/** The head of a product warehousing entry, a transfer or a picking. Whatever is decided, is decided on its lines. */
export interface StockDocument {
  id: number
  kind: StockDocumentKind
  order_sn: string
  /** who wrote it */
  user_id: number
  user_name: string
  add_time: string
  note: string
  /** what a transfer prints above and under its lines */
  bill_title_marke?: string
  bill_marke?: string
  /** who took the goods of a picking, and for which department */
  picking_id?: number
  picking_name?: string
  depart_id?: number
  depart_name?: string
}
export const StockDocuments = kind<StockDocument>('stock_documents')({
  label: '单据',
  columns: { kind: 'text', order_sn: 'text', user_id: 'whole', picking_id: 'whole', add_time: 'text' },
  indexes: [['kind'], ['order_sn']],
})

export interface StockLine {
  id: number
  kind: StockDocumentKind
  document_id: number
  /** a picking has no review: its lines are passed from the start */
  status: Decision
  /** the row that the goods leave; 0 for goods that come in */
  stock_id: number
  wid: number
  gid: number
  goods_attr: number
  /** where a transfer takes them */
  to_wid?: number
  /** base units */
  quantity: number
  /** fen: of one, and of all */
  price: number
  amount: number
  /** product warehousing as it was written; `price` is then that of this unit */
  written?: { unit: string; number: number; attr_value: string }
  /** its batch, and the first of the row's that bear that number */
  lot_number: string
  lot_id: number
  note: string
  /** picked goods that were brought back */
  is_back?: 1
}
export const StockLines = kind<StockLine>('stock_lines')({
  namesGoods: true,
  reviewed: true,
  columns: { kind: 'text', document_id: 'whole', status: 'whole', wid: 'whole', to_wid: 'whole', gid: 'whole', goods_attr: 'whole' },
  indexes: [['document_id'], ['kind', 'status', 'document_id', 'wid', 'gid'], ['goods_attr', 'kind', 'status']],
})

/** What was counted of one stock row, or of one batch there. */
export interface Count {
  id: number
  order_sn: string
  status: Decision
  stock_id: number
  wid: number
  gid: number
  goods_attr: number
  /** base units: on the books when the count was entered, and counted */
  goods_number: number
  stock_number: number
  /** the stock row's then: what was held of it, and its last movement */
  reviewed_number?: number
  moved?: number
  /** the batch that was counted; without one, all of the row */
  lot_number?: string
  /** how many of that batch lay there on the books without one: they are no surplus */
  unbatched?: number
  /** yuan for one, with the fractions that the price of a box leaves; 0 for the row's average */
  price: number
  /** fen: what passing it booked */
  value?: number
  note: string
  user_name: string
  add_time: string
  audit_time: string
}
export const Counts = kind<Count>('stock_counts')({
  namesGoods: true,
  reviewed: true,
  label: '盘点记录',
  columns: { order_sn: 'text', status: 'whole', stock_id: 'whole', wid: 'whole', gid: 'whole', goods_attr: 'whole', add_time: 'text' },
  indexes: [['order_sn'], ['status', 'wid'], ['stock_id', 'status'], ['goods_attr']],
})

/** Below 0 where goods are missing. */
export const surplusOf = ({ stock_number, goods_number, unbatched = 0 }: Count) => addNumbers(stock_number, -goods_number, -unbatched)
