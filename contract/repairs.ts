// Repair orders that staff write, requests that members place, the catalogue, the repair points and the repair warehouse.
import type { UsualPrices } from './far-prices'
import { DECISION } from './books'
import type { Reviewed } from './envelope'
import type { Shelf, UnitRow } from './goods'
import { CASH_TYPE, type OrderState } from './sales-orders'
import type { States } from './states'

/** In a list's request: what finance has not passed, with the refused ones on top. */
export const UNPASSED_REPAIRS = '-1,1'

/** A repair order goes the road of a sales order, with the codes of `ORDER_STATE`. These are the steps that its list takes. */
export const REPAIR_STEP = { complete: '3', remove: '4' } as const

export const REPAIR_CASH_TYPES = [
  { value: CASH_TYPE.paid, name: '现款' },
  { value: CASH_TYPE.owed, name: '未付款' },
] as const

/** Where a machine is used. An order names any of them, joined by ",". */
export const ENVIRONMENTS = ['野外', '工厂', '化工']

/** The fields of a goods line on the wire: `model` is its note, `id` its stock row. */
export const REPAIR_LINE_FIELDS = [
  'goods_id',
  'piece_number',
  'rate',
  'goods_attr',
  'attr_value',
  'model',
  'id',
  'unit_price',
  'lot_number_id',
] as const

/** What a repair order keeps as it was typed, with the captions. */
export const REPAIR_TEXTS = {
  pay_account: '收款账号',
  order_contacts: '联系人',
  mobile_phone: '手机号',
  address: '地址',
  type_model: '机器型号',
  model_number: '编号',
  repair_end_time: '保修截止时间',
  tax_rate: '税率',
  print_title: '单据抬头',
  bill_title_marke: '头部备注',
  bill_marke: '底部备注',
  input_voltage: '输入电压',
  output_voltage: '输出电压',
  environment: '使用环境',
  appearance_note: '故障现象',
  analyse_note: '故障分析',
  attention_note: '注意事项',
}
export type RepairTexts = Record<keyof typeof REPAIR_TEXTS, string>

export interface RepairOrderLine {
  goods_id: number
  goods_name: string
  goods_thumb: string
  /** specification, and its text */
  goods_attr_id: number
  goods_attr: string
  unit: string
  goods_number: number
  shop_price: string
  /** percent, 100 for no discount */
  zekou: string
  note: string
  /** the batch, empty for none, and its number */
  instorage_log_id: number | ''
  goods_lot_number: string
  /** how many of them are no longer there of that batch, while the order has not been shipped */
  lot_lacks: number
  /** the stock row, and its warehouse */
  wid: number
  ws_id: number
  w_name: string
  /** in the order's form */
  shelf?: Shelf
}

/** A repair order in a list. Amounts are yuan texts; `order_amount` is lines, fee and freight. */
export interface RepairOrderRow extends Reviewed {
  id: number
  order_sn: string
  order_status: OrderState
  /** why finance refused it */
  audit_note: string
  /** the customer's name */
  contacts: string
  add_time: string
  type_model: string
  cash_type: number
  repair_cost: string
  order_amount: string
  /** still to be collected */
  arrears_price: string
  /** what the pass collects at once, and on which account; empty where it is paid later */
  pays: string
  /** the shipping point with its kind; empty where it is gone */
  shipping_name: string
  order_goods: RepairOrderLine[]
}

export interface OfflineRepairOrder extends RepairOrderRow, RepairTexts {
  customerid: number
  shipping_id: number
  invoice_no: string
  cash_way: string
  salesman_id: number | ''
  salesman_name: string
  repair_address_id: number | ''
  repair_address_name: string
  shipping_fee: string
  self_shipping_fee: string
  /** 1 where the machine is serviced regularly */
  whether: number
}

export const REPAIR_REQUEST_STATE = { asked: -1, quoted: 10, done: 13, closed: 14 } as const
export type RepairRequestState = (typeof REPAIR_REQUEST_STATE)[keyof typeof REPAIR_REQUEST_STATE]
/** In a list's request: every state. */
export const ALL_REQUESTS = 0
export const REPAIR_REQUEST_TAGS: States = {
  [REPAIR_REQUEST_STATE.asked]: { name: '申请维修', tone: 'wait' },
  [REPAIR_REQUEST_STATE.quoted]: { name: '已报价' },
  [REPAIR_REQUEST_STATE.done]: { name: '已完成', tone: 'good' },
  [REPAIR_REQUEST_STATE.closed]: { name: '已关闭', tone: 'off' },
}

export const QUOTE_TYPE = { first: '1', revised: '2' } as const
export const QUOTE_LINE_FIELDS = ['parts_name', 'number', 'price'] as const
export type RepairQuoteLine = Record<(typeof QUOTE_LINE_FIELDS)[number], string>

/** A quote books nothing, so all of it stays as it was typed. */
export interface RepairQuote {
  repair_desc: string
  total_price: string
  discount: string
  maintenance_user: string
  maintenance_tel: string
  usedtime: string
  repair_info: RepairQuoteLine[]
}

export interface GoodsToRepair {
  goods_thumb: string
  goods_name: string
  goods_attr: string
  back_goods_price: string
  back_goods_number: number
}

/** What a member says when asking for a repair. */
export interface RepairWish {
  consignee: string
  mobile: string
  /** where the repaired goods go back to */
  address: string
  back_way: string
  /** the name of the repair point */
  repair_point_id: string
  /** one picture of the fault */
  imgs: string
  goods_info: GoodsToRepair[]
}

export interface OnlineRepairOrder extends RepairWish, RepairQuote {
  back_id: number
  users?: { user_name: string }
  status_back: RepairRequestState
  repair_status: string
  add_time: string
  total_num: number
  /** why it was closed */
  note: string
}

export const FEE_FIELDS = ['type_name', 'parts', 'price', 'price_end'] as const
export type RepairCatalogueRow = Record<(typeof FEE_FIELDS)[number], string>

export interface RepairCatalogueEntry {
  id: number
  repair_name: string
  /** how the fees come about, as rich text */
  sm_date: string
  repair_goods: RepairCatalogueRow[]
}

export const POINT_SCOPE = { all: 0, brands: 1, categories: 2 } as const
export const POINT_SCOPES = [
  { value: POINT_SCOPE.all, name: '全部' },
  { value: POINT_SCOPE.brands, name: '品牌' },
  { value: POINT_SCOPE.categories, name: '店内分类' },
]
export const POINT_CYCLES = [
  { value: 5, name: '周一至周五' },
  { value: 6, name: '周一至周六' },
  { value: 7, name: '周一至周日' },
]

export interface RepairPoint {
  id: number
  shop_name: string
  province_id: number
  city_id: number
  /** 0 in a city without districts */
  district_id: number
  address: string
  /** opens and closes, as "08:00" */
  start_date: string
  end_date: string
  contact: string
  phone: string
  /** a code of `POINT_SCOPE`, and the ids that it covers, joined by "," */
  type: number
  cat_id: string
  brand_id: string
  /** a code of `POINT_CYCLES` */
  cycle_date: number
}

/** In a list the cycle has its name. */
export type RepairPointRow = Omit<RepairPoint, 'cycle_date'> & { cycle_date: string; region_name: string }

export const STOCK_IN_TAGS: States = {
  [DECISION.waits]: { name: '未审核', tone: 'wait' },
  [DECISION.passed]: { name: '已审核', tone: 'good' },
}
/** The list's filter has codes of its own. */
export const STOCK_IN_FILTER = { waits: '-1', passed: '1' } as const

/** Quantity and both prices count in the line's unit, which holds `product_ratio` base units. */
export interface RepairInStorageLine extends UsualPrices {
  id: number
  goods_id: number
  goods_name: string
  goods_sn: string
  goods_thumb: string
  /** specification, and its text */
  goods_attr: number
  goods_attr_value: string
  unit: string
  product_ratio: number
  goods_number: number
  shop_price: string
  /** empty: the goods enter at the average of what lies there */
  cost_price: string
  total_price: string
  w_id: number
  w_name: string
  goods_lot_number: string
  note: string
  audit_status: number
  /** the units to choose from; lists leave them out */
  unit_list?: UnitRow[]
}

export interface RepairInStorageDocument extends Reviewed {
  order_sn: string
  add_time: string
  user_name: string
  all_total_price: string
  goods_list: RepairInStorageLine[]
}
