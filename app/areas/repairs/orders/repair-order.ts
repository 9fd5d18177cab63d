// A repair order while it is written: its lines, what it still lacks, and the request that saves it.
import type { Check } from '@/app/controls/form/checks'
import { type GoodsLine, LINE_VALUES, lineFromStock, linesCheck } from '@/app/pickers/goods-lines/goods-lines'
import type { StockRow } from '@/contract/goods'
import { type OfflineRepairOrder, REPAIR_LINE_FIELDS, REPAIR_TEXTS, type RepairTexts } from '@/contract/repairs'
import { CASH_WAY } from '@/contract/sales-orders'
import { writeList } from '@/contract/underscore-list'
import { blankRow } from '../rows'

export interface Part extends GoodsLine {
  /** the line's note */
  model: string
  lot_number_id: number | string
  lot_number: string
}

/** The keys of the request, with the names that stand beside them on the screen. */
export const emptyOrder = () => ({
  id: '',
  lines: [] as Part[],
  shipping_id: '' as string | number,
  shipping_name: '',
  cash_type: '' as string | number,
  cash_way: '',
  customerid: '',
  contacts: '',
  salesman_id: '',
  salesman_name: '',
  add_time: '',
  repair_address_id: '' as string | number,
  repair_address_name: '',
  repair_cost: '',
  shipping_fee: '',
  self_shipping_fee: '',
  whether: 0,
  ...blankRow(Object.keys(REPAIR_TEXTS) as (keyof RepairTexts)[]),
})
export type RepairOrder = ReturnType<typeof emptyOrder>

const OF_CUSTOMER = ['contacts', 'order_contacts', 'mobile_phone']
export const ORDER_VALUES = [...LINE_VALUES, ['cash_type', 'cash_way', 'pay_account'], ...OF_CUSTOMER.map((name) => ['customerid', name])]

export const newPart = (row: StockRow): Part => ({ ...lineFromStock(row), model: '', lot_number_id: '', lot_number: '' })

/** What the form holds otherwise than the stored order does. */
export const fromStored = ({ add_time, cash_type, order_goods }: OfflineRepairOrder): Partial<RepairOrder> => ({
  // The day alone; unchanged, the order keeps its hour.
  add_time: add_time.slice(0, 10),
  cash_type,
  lines: order_goods.map(({ goods_id, goods_name, goods_thumb, unit, ...line }) => ({
    goods_id,
    goods_name,
    goods_thumb,
    unit,
    id: line.wid,
    wid: line.ws_id,
    goods_attr: line.goods_attr_id,
    attr_value: line.goods_attr,
    piece_number: String(line.goods_number),
    unit_price: line.shop_price,
    rate: line.zekou,
    came_rate: line.zekou,
    model: line.note,
    lot_number_id: line.instorage_log_id,
    lot_number: line.goods_lot_number,
    ...line.shelf,
  })),
})

export const checksOf = (order: RepairOrder): Check[] => [
  ['', order.lines, '还没选择商品呢~'],
  ['配送方式', order.shipping_id, '还没选配送方式呢~'],
  ['收款类型', order.cash_type, '还没选收款类型呢~'],
  ['汇票号', order.cash_way !== CASH_WAY.draft || order.pay_account, '还没填汇票号码呢~'],
  ['客户', order.customerid, '还没选客户呢~'],
  linesCheck(order.lines),
]

export function requestOf(order: RepairOrder) {
  const { lines, shipping_name: _way, contacts: _customer, salesman_name: _person, repair_address_name: _point, ...fields } = order
  const sent = lines.map((line) => ({ ...line, lot_number_id: Number(line.lot_number_id) || '' }))
  return {
    ...fields,
    goods_list: writeList(sent.map((line) => REPAIR_LINE_FIELDS.map((field) => line[field]))),
    repair_cost: order.repair_cost || 0,
    shipping_fee: order.shipping_fee || 0,
    self_shipping_fee: order.self_shipping_fee || 0,
  }
}
