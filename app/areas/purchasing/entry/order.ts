// A purchase order while it is written, in any of its forms: how it is read, what it comes to, and how it travels.
import { type Choice, nameIn } from '@/app/controls/form/choices'
import { askOfPrices, type BasePrices, usualPrices } from '@/app/pickers/goods-lines/far-prices'
import { firstPrice, type GoodsLine, LINE_VALUES, lineFromStock } from '@/app/pickers/goods-lines/goods-lines'
import { askService } from '@/app/shell/request'
import type { StockRow } from '@/contract/goods'
import { netPrice, plainNumber, toFen, yuan } from '@/contract/money'
import {
  ARRIVES,
  PURCHASE_LINE_FIELDS,
  purchaseAmounts,
  type PurchaseDraft,
  purchaseLineAmount,
  type PurchaseOrderLine,
} from '@/contract/purchasing'
import { writeList } from '@/contract/underscore-list'
import { leftOver, type WarehouseSplitRow } from '../arrival/split'

/** The classic form: for a new order, for a stored one, and for a stored one with its lines spread over warehouses. */
export type ClassicKind = 'add' | 'edit' | 'split'

export interface OrderLine extends GoodsLine, BasePrices {
  give: number
  /** so many of the base unit are one of the line's */
  unit_ratio: string
  base_unit: string
  note: string
  lot_number: string
  q_number: string
  cost_price: string
  /** where there are any, each is stored as a line of its own */
  rows: WarehouseSplitRow[]
}

export const plainLine = () => ({ give: 0, unit_ratio: '1', note: '', lot_number: '', q_number: '', rows: [] })

export const newLine = (row: StockRow): OrderLine => ({
  ...lineFromStock(row, 'in_price'),
  ...plainLine(),
  base_unit: row.unit,
  cost_price: row.cost_price,
  in_price: firstPrice(row.in_price, row.last_price),
  retail: row.shop_price,
  came_at: row.came_at,
})

/** What was told of the stock is true of the former warehouse. */
export const goTo = (line: OrderLine, wid: OrderLine['wid'], places: readonly Choice[]) =>
  Object.assign(line, { wid, w_name: nameIn(places, wid), goods_number: undefined, reviewed_number: undefined })

/** A gift needs no price. Taken back, it wants one that is more than nothing. */
export const giveAway = (line: OrderLine, give: number) =>
  Object.assign(line, { give, unit_price: give ? line.unit_price || '0' : firstPrice(line.unit_price) })

export const emptyOrder = () => ({
  suppliers_id: '' as string | number,
  suppliers_name: '',
  buyer_id: '' as string | number,
  buyer: '',
  order_type: ARRIVES.later as number | '',
  tax_rate: '0',
  shipping_fee: '',
  invoice_type: '' as number | '',
  pay_type: '' as number | '',
  pay_way: '',
  pay_account: '',
  suppliers_pay_id: '',
  suppliers_pay_name: '',
  pay_period: '',
  add_time: '',
  purchase_note: '',
  bill_marke: '',
  print_title: '',
  contract_sn: '',
  contract: '',
  lot_number: '',
  arrears_price: '',
  scm_order_id: '',
  shipping_id: '' as string | number,
  is_plan: '0',
  /** where the goods of new lines go */
  wid: '' as string | number,
  lines: [] as OrderLine[],
})
export type Order = ReturnType<typeof emptyOrder>

export const ORDER_VALUES = [
  ...LINE_VALUES,
  ['piece_number', 'rows'],
  ['suppliers_id', 'suppliers_name'],
  ['pay_type', 'pay_way', 'pay_account'],
  ['suppliers_pay_id', 'suppliers_pay_name'],
]

export const askDraft = (order_id: string) => askService('/api/supplier_purchase/one_detail', { order_id })

/** What does not come under the same name. */
export const orderFromDraft = (draft: PurchaseDraft): Partial<Order> => ({
  suppliers_name: draft.users?.suppliers_name ?? '',
  buyer_id: draft.buyer_id || '',
  shipping_id: draft.shipping_id || '',
  invoice_type: draft.invoice_type || '',
  pay_type: draft.pay_type,
  shipping_fee: plainNumber(draft.shipping_fee),
  wid: draft.goods_info[0]?.wid ?? '',
  lines: draft.goods_info.map((line) => ({
    id: `line ${line.id}`,
    goods_id: line.goods_id,
    goods_name: line.goods_name,
    goods_sn: line.goods_sn,
    goods_thumb: line.goods_thumb,
    goods_attr: line.goods_attr,
    attr_value: line.goods_attr_value,
    product_id: line.product_id,
    wid: line.wid,
    w_name: line.warehouse_name,
    piece_number: String(line.number),
    unit_price: line.shop_price,
    rate: line.zekou_price,
    came_rate: line.zekou_price,
    unit: line.unit,
    unit_ratio: String(line.unit_ratio),
    base_unit: line.base_unit,
    give: line.is_gift,
    note: line.note,
    lot_number: line.goods_lot_number,
    q_number: line.quality_control,
    cost_price: line.cost_price,
    in_price: line.in_price,
    retail: line.retail,
    came_at: line.came_at,
    rows: [],
  })),
})

function wireLines(line: OrderLine): PurchaseOrderLine[] {
  const { goods_id: gid, rate: discount, unit_price: s_price, rows, wid, piece_number } = line
  return (rows.length ? rows : [{ id: wid, piece_number }]).map((row) => ({
    ...line,
    gid,
    discount,
    s_price,
    wid: row.id,
    number: row.piece_number,
  }))
}

/** What a line comes to, as `say` words that amount of yuan. */
export const lineTotal = ({ give, piece_number, unit_price, rate }: OrderLine, say: (amount: string) => string) =>
  give ? '赠品不计费' : say(yuan(purchaseLineAmount({ number: piece_number, s_price: unit_price, discount: rate, give })))

/** For `LinesTotal`. Lines count as they are stored, unless their rows are still being filled in. */
export function totalsOf({ lines, tax_rate, shipping_fee }: Order) {
  const priced = lines.flatMap((line) => wireLines(leftOver(line.piece_number, line.rows) ? { ...line, rows: [] } : line))
  const { tax, order_amount } = purchaseAmounts(priced, tax_rate, toFen(shipping_fee))
  return { lines, amount: order_amount, including: { 税: tax, 运费: toFen(shipping_fee) } }
}

/** About what one comes in at, beside what it usually does. A gift has no price. */
export const askOfLines = ({ lines }: Order) =>
  askOfPrices(
    lines
      .filter(({ give }) => !give)
      .map((line) => ({ ...line, price: netPrice(line.unit_price, line.rate), ...usualPrices(line, line.unit_ratio) })),
  )

/** A form sends the terms of payment in its own keys; all else that it does not show goes back as it came. */
export function sendOrder(order: Order, purchase_id: string, classic = false) {
  const { lines, wid: _, suppliers_name: _supplier, buyer: _buyer, ...rest } = order
  const { pay_type, pay_way, pay_account, suppliers_pay_id, suppliers_pay_name, ...terms } = rest
  return askService('/api/supplier_purchase/add_edit', {
    ...terms,
    ...(classic ? { suppliers_pay_id, suppliers_pay_name } : { pay_type, pay_way, pay_account }),
    goods_list: writeList(lines.flatMap(wireLines).map((line) => PURCHASE_LINE_FIELDS.map((field) => line[field]))),
    is_add: purchase_id ? '' : '1',
    purchase_id,
  })
}
