import type { Decision } from './books'
import type { Reviewed } from './envelope'
import type { UsualPrices } from './far-prices'
import type { StockRow } from './goods'
import type { States } from './states'

/** Kinds of warehouses by their code `ismain`. */
export const WAREHOUSE_KINDS: Record<string, string> = { 1: '主仓', 0: '普通分仓', '-1': '维修仓', '-2': '租赁仓' }
export const MAIN_WAREHOUSE = 1
export const REPAIR_WAREHOUSE = -1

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

export const STILL_STOCKED = '该仓库下还有商品库存，请先转移再进行删除'
export const SAME_WAREHOUSE = '转入转出不能是同一个仓库'
/** What records call a warehouse that is no more. */
export const REMOVED_WAREHOUSE = '已删除的仓库'

/** How the lists of counts and of product warehousing are asked for a state. These codes are not the states themselves. */
export const AUDIT_FILTER = { waits: '2', passed: '3', refused: '1' } as const
/** The same for transfers, `zt_type`. */
export const TRANSFER_FILTER = { waits: '1', passed: '2', takenBack: '3' } as const

export const COUNT_TAGS: States = {
  0: { name: '未审核', tone: 'wait' },
  1: { name: '已通过', tone: 'good' },
  '-1': { name: '未通过', tone: 'bad' },
}

/** What was counted of a stock row, beside what the books said then. Quantities are base units, amounts yuan. */
export interface StockTakingRecord extends Reviewed {
  id: number
  order_sn: string
  goods_name: string
  goods_thumb: string
  goods_attr_name: string
  unit: string
  wid: number
  w_name: string
  /** on the books, counted, and the surplus: below 0 where goods are missing */
  goods_number: number
  stock_number: number
  difference: number
  /** held by documents when it was counted: these goods may have left the shelf already */
  reviewed_number: number
  /** the batch that was counted; empty where all of the goods were */
  lot_number: string
  /** how many of that batch lay there on the books without one: they are no surplus */
  unbatched: number
  price: string
  difference_price: string
  /** the price of goods that were found, if it may be mistyped, in words */
  far_prices: string
  note: string
  user_name: string
  add_time: string
  audit_status: Decision
  audit_time: string
}

/** A line of a product warehousing entry, a transfer or a picking. Quantity and price count in `unit`. */
export interface StockLineRow {
  id: number
  goods_id: number
  goods_name: string
  goods_sn: string
  goods_thumb: string
  /** specification id and text */
  goods_attr: number
  goods_attr_name: string
  unit: string
  goods_number: number
  shop_price: string
  total_price: string
  wid: number
  w_name: string
  /** its batch; both are empty while it has none */
  goods_lot_number: string
  instorage_log_id: number | ''
  note: string
}

export interface StockDocumentRow<Line extends StockLineRow = StockLineRow> extends Reviewed {
  /** what an action on the whole document sends: the ids of its lines, joined by "," */
  id: string
  order_sn: string
  user_name: string
  add_time: string
  note: string
  total_price: string
  goods_list: Line[]
}

export type ProductWarehousingEntry = StockDocumentRow<StockLineRow & UsualPrices & { goods_attr_value: string }> & {
  audit_id_list: string
}

export type TransferListLine = StockLineRow & { goods_price: string; wid_name: string; towid_name: string }
export type TransferOrder = StockDocumentRow<TransferListLine> & { bill_title_marke: string; bill_marke: string }

export type PickingListLine = StockLineRow & { is_back: 0 | 1 }
export type PickingDocument = StockDocumentRow<PickingListLine> & { picking_name: string; depart_name: string }

// The fields of the lines that the forms send as `goods_list`, in their order.
export const ProductWarehousingLine = [
  'wid',
  'goods_id',
  'goods_attr',
  'quantity',
  'goods_name',
  'attr_value',
  'note',
  'unit',
  'price',
  'lot_number',
] as const
export const TransferGoodsLine = ['stock_id', 'price', 'quantity', 'to_wid', 'lot_number', 'note'] as const
export const PickingLine = ['stock_id', 'quantity', 'price', 'lot_number'] as const
/**
 * In base units: what was counted of one batch, or of all that lies there. From `moved` on they are the stock row's as the form showed it: a
 * count stands beside the stock that the keeper saw.
 */
export const StockTakingLine = [
  'stock_id',
  'quantity',
  'note',
  'price',
  'lot_number',
  'moved',
  'held',
  'awaited',
  'on_books',
  'unbatched',
] as const
/** What the form does not know of the goods of a line. The count is refused with these. */
export interface StockSince extends Pick<StockRow, 'id' | 'goods_number' | 'reviewed_number' | 'moved'> {
  /** the place of the line among those that were sent */
  at: number
  /** when they moved, since the keeper saw them: he may have counted long before, or after that */
  moved_at: string
  /** the documents that are yet to book these goods in, which may lie on the shelf already; empty where none are too many */
  awaited: string
  /** how many lie there without a batch, and what lies there of all batches, where one was counted */
  unbatched: number
  whole: Pick<StockRow, 'goods_number' | 'reviewed_number'>
}
