/*
 * Declares the records that repairs keep and how the store holds them: repair orders, members'
 * requests, the price catalogue, repair points and stock-in documents. Each interface gives the
 * shape of a record, and the `kind` beside it names the table, its label, and the columns and
 * indexes for searching. Repair orders carry their parts inside them, while stock-in documents
 * have their lines in a table of their own, joined by `order_id`.
 */
import type { UsualPrices } from '@/contract/far-prices'
import type { Decision } from '@/contract/books'
import type {
  RepairCatalogueEntry,
  RepairInStorageLine,
  RepairPoint,
  RepairQuote,
  RepairRequestState,
  RepairTexts,
  RepairWish,
} from '@/contract/repairs'
import type { Settling } from '../books/settlement'
import { Customers } from '../books/tables/parties'
import { kind } from '../core/store'
import type { NewLine } from '../sales-orders/lines'
import type { SalesOrder } from '../sales-orders/tables'

/** What a repair order keeps just as a sales order does. */
type AsSold = Pick<
  SalesOrder,
  | 'id'
  | 'order_sn'
  | 'order_status'
  | 'customer_id'
  | 'customer_name'
  | 'user_name'
  | 'seller_id'
  | 'add_time'
  | 'shipping_id'
  | 'invoice_no'
  | 'cash_type'
  | 'cash_way'
  | 'account_id'
  | 'paid_at_once'
  | 'shipping_fee'
  | 'self_shipping_fee'
>

/** Amounts are fen; `order_amount` is lines, `repair_cost` and freight. */
export interface RepairOrder extends AsSold, RepairTexts, Settling {
  /** who does the repair, and where; 0 for nobody and nowhere */
  salesman_id: number
  repair_address_id: number
  /**
   * In fen, and already part of `order_amount`, so it has to be subtracted to get the value of the
   * parts.
   */
  repair_cost: number
  whether: number
  /** why finance refused it */
  audit_note?: string
  /** when its parts left */
  send_time?: string
  /** the parts; each counts what comes back of it by return bills */
  lines: NewLine[]
}
/**
 * The parts in `lines` have no column, so a search for goods has to load the orders and look
 * inside. The index on customer serves such searches.
 */
export const RepairOrders = kind<RepairOrder>('repair_orders')({
  reviewed: true,
  label: '维修单',
  columns: {
    order_sn: 'text',
    order_status: 'whole',
    customer_id: 'whole',
    customer_name: 'text',
    order_amount: 'whole',
    returned: 'whole',
    open: 'whole',
    salesman_id: 'whole',
    add_time: 'text',
  },
  called: { customer_id: [Customers, 'customer_name'] },
  indexes: [
    ['order_status', 'add_time'],
    ['customer_id', 'add_time', 'id', 'open'],
    ['salesman_id', 'add_time', 'open'],
  ],
})

export interface RepairRequest extends RepairWish, RepairQuote {
  back_id: number
  member_id: number
  /**
   * Decides whether a request may still change: `changeOpenRequest` refuses it once done or
   * closed.
   */
  status_back: RepairRequestState
  add_time: string
  note: string
}
/**
 * The key is `back_id`, not the usual `id`, so the store has to be told.
 */
export const RepairRequests = kind<RepairRequest>('repair_requests')({
  id: 'back_id',
  label: '维修申请',
  columns: { status_back: 'whole' },
  indexes: [['status_back']],
})

export const RepairCatalogue = kind<RepairCatalogueEntry>('repair_catalogue')({
  label: '维修项目',
  long: ['sm_date'],
  named: 'repair_name',
  columns: { repair_name: 'text' },
})

/**
 * The region is held as three separate ids, which lets points be searched by province, city or
 * district.
 */
export const RepairPoints = kind<RepairPoint>('repair_points')({
  label: '维修点',
  named: 'shop_name',
  columns: { shop_name: 'text', province_id: 'whole', city_id: 'whole', district_id: 'whole' },
})

/** Goods that go into repair warehouses. */
export interface StockIn {
  id: number
  /**
   * Drawn from the `WR` series when the document is first saved; the endpoints find the document
   * by it.
   */
  order_sn: string
  /**
   * Starts as waiting and becomes passed when the goods are received; lines can be changed only
   * while it waits.
   */
  audit_status: Decision
  /**
   * Who first saved the document; a later change by somebody else leaves it as it is.
   */
  user_id: number
  user_name: string
  add_time: string
}
/**
 * The indexes follow the searches: by number for a single document, by status for waiting goods,
 * by day for the list.
 */
export const StockIns = kind<StockIn>('repair_stock_ins')({
  reviewed: true,
  label: '维修入库单',
  columns: { order_sn: 'text', audit_status: 'whole', user_id: 'whole', add_time: 'text' },
  indexes: [['order_sn'], ['audit_status'], ['add_time']],
})

/**
 * The omitted fields are worked out when a document is shown. `audit_status` belongs to the
 * document, so lines cannot disagree with it.
 */
export interface StockInLine extends Omit<
  RepairInStorageLine,
  'total_price' | 'w_name' | 'audit_status' | 'unit_list' | keyof UsualPrices
> {
  /**
   * The `id` of the document in `StockIns`, not its number.
   */
  order_id: number
}
/**
 * Indexed by document to read its lines, and by variant and warehouse to find goods that are still
 * to come.
 */
export const StockInLines = kind<StockInLine>('repair_stock_in_lines')({
  namesGoods: true,
  columns: { order_id: 'whole', goods_name: 'text', goods_attr: 'whole', goods_attr_value: 'text', w_id: 'whole' },
  indexes: [['order_id'], ['goods_attr'], ['w_id']],
})
