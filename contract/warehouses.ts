/** Kinds of warehouses by their code `ismain`. */
export const WAREHOUSE_KINDS: Record<string, string> = { 1: '主仓', 0: '普通分仓', '-1': '维修仓', '-2': '租赁仓' }
export const MAIN_WAREHOUSE = 1

/** Which kind of document moved stock, as the filter of the movement log offers them. There is no 6. */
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

/** With those that show only under "全部". */
export const MOVEMENT_NAMES = { ...STOCK_BILL_TYPES, 16: '调拨', 17: '盘点', 18: '维修入库' } as const
export type StockBillType = keyof typeof MOVEMENT_NAMES

/** A stock-in or stock-out record. Prices are yuan texts, per base unit; what belongs to the other direction is empty or 0. */
export interface StockMovementRow {
  id: number
  type: StockBillType
  type_name: string
  order_sn: string
  goods_name: string
  goods_sn: string
  /** specification text */
  goods_attr: string
  unit: string
  w_name: string
  add_time: string
  /** what lay there afterwards */
  goods_number: number
  /** who booked it */
  admin_name: string
  /** in: how many, at what price, from whom */
  inStorage_number: number
  shop_price: string
  user_man: string
  /** out: how many, at what price, to whom */
  storage_number: number
  storage_price: string
  user_name: string
}
