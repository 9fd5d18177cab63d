// Warehouses, what lies in them, and every movement.
import type { StockBillType } from '@/contract/warehouses'
import { kind } from '../../core/store'
import { LOG_COLUMNS, type LogEntry } from '../bills'

export interface Warehouse {
  w_id: number
  w_name: string
  /** a code of `WAREHOUSE_KINDS` */
  ismain: number
  /** province, city and district ids, joined by "," */
  region: string
  region_name: string
  region_address: string
  contact: string
  phone: string
  /** 1 where it was opened with the whole catalogue in its list */
  synchro_status?: number
}
export const Warehouses = kind<Warehouse>('warehouses')({
  id: 'w_id',
  label: '仓库',
  named: 'w_name',
  columns: { w_name: 'text', ismain: 'whole' },
  indexes: [['ismain']],
})

/** The stock of one specification in one warehouse. Document lines carry its id. */
export interface StoredStock {
  id: number
  /** warehouse */
  wid: number
  /** goods */
  gid: number
  /** specification */
  goods_attr: number
  goods_number: number
  /** held by documents that wait for review or shipping */
  reviewed_number: number
  /** the last movement that brought or took goods */
  moved?: number
  /** fen: what all of it cost, the average of that for one, and what was paid for one the last time */
  value: number
  cost_price: number
  last_price: number
}
export const StockRows = kind<StoredStock>('stock')({
  label: '库存记录',
  columns: {
    wid: 'whole',
    gid: 'whole',
    goods_attr: 'whole',
    goods_number: 'real',
    reviewed_number: 'real',
    cost_price: 'whole',
    value: 'whole',
  },
  indexes: [
    ['gid', 'wid'],
    ['goods_attr', 'wid', 'goods_number', 'reviewed_number'],
    ['wid', 'gid', 'goods_number'],
    ['goods_number', 'value', 'gid'],
  ],
})

/** A batch: what one stock-in brought, and what is left of it. */
export interface GoodsLot {
  id: number
  wid: number
  gid: number
  goods_attr: number
  goods_lot_number: string
  surplus_number: number
  add_time: string
}
export const GoodsLots = kind<GoodsLot>('goods_lots')({
  columns: { wid: 'whole', goods_attr: 'whole', surplus_number: 'real' },
  indexes: [['goods_attr', 'wid', 'surplus_number']],
})

export interface BatchChange {
  lot_id: number
  quantity: number
  /** it had left this batch, or one of the same number, with a sale */
  back?: 1
}

/** Each change of stock, as the movement log shows it. */
export interface StockMovement extends LogEntry {
  bill_type: StockBillType
  line_id: number
  stock_id: number
  wid: number
  gid: number
  goods_attr: number
  batches: BatchChange[]
  /** above 0 came in, below 0 went out, 0 moved value alone; and what lay there afterwards */
  quantity: number
  balance: number
  /** of goods that go back to where they came from: the movements that had brought them, or taken them away; none where they entered at the average */
  of?: number[]
  /** of goods whose price was corrected: the first movement that had brought them, in whose place this one counts */
  instead?: number
  /** fen: how the row's value changed, and the price of one on the document */
  value: number
  price: number
}
export const StockMovements = kind<StockMovement>('stock_movements')({
  columns: {
    ...LOG_COLUMNS,
    bill_type: 'whole',
    stock_id: 'whole',
    wid: 'whole',
    gid: 'whole',
    goods_attr: 'whole',
    quantity: 'real',
    value: 'whole',
  },
  indexes: [
    ['stock_id'],
    // the log of some goods reads what came or went from these alone
    ['gid', 'add_time', 'quantity'],
    ['goods_attr', 'add_time', 'quantity'],
    ['bill_type', 'add_time'],
    ['add_time', 'id', 'bill_type', 'quantity', 'value'],
    ['bill_kind', 'bill_id'],
  ],
})
