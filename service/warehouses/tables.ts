import { kind } from '../core/store'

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
}
export const Warehouses = kind<Warehouse>('warehouses')({
  id: 'w_id',
  label: '仓库',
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
  /** fen: what was paid the last time, and the cost of what lies there */
  last_price: number
  cost_price: number
}
export const StockRows = kind<StoredStock>('stock')({
  label: '库存记录',
  columns: { wid: 'whole', gid: 'whole', goods_attr: 'whole', goods_number: 'real', cost_price: 'whole' },
  indexes: [
    ['gid', 'wid'],
    ['goods_attr', 'wid', 'goods_number'],
    ['wid', 'gid', 'goods_number'],
    ['goods_number', 'cost_price'],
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
  indexes: [['goods_attr', 'wid']],
})

/** Each change of stock, as the movement log shows it. */
export interface StockMovement {
  id: number
  stock_id: number
  wid: number
  gid: number
  goods_attr: number
  lot_id: number
  /** above 0 came in, below 0 went out */
  quantity: number
  /** what lay there afterwards */
  balance: number
  bill_type: StockBillType
  bill_id: number
  bill_sn: string
  user_name: string
  add_time: string
}

/** Which kind of document moved stock. There is no 6. */
export const STOCK_BILL_TYPES = {
  1: '销售开单退货',
  2: '采购收货',
  3: '线上退货',
  4: '销售单据退货',
  5: '产品入库',
  7: '采购退货开单',
  8: '销售开单',
  9: '线上开单',
  10: '采购退货',
  11: '维修开单',
  12: '领料开单',
  13: '退料入库',
  14: '租赁出库',
  15: '租赁入库',
} as const
export type StockBillType = keyof typeof STOCK_BILL_TYPES

export const StockMovements = kind<StockMovement>('stock_movements')({
  columns: { stock_id: 'whole', wid: 'whole', gid: 'whole', bill_type: 'whole', add_time: 'text' },
  indexes: [['stock_id'], ['gid'], ['bill_type'], ['add_time']],
})
