// A return bill while it is written, and what sets its three forms apart.
import type { Check } from '@/app/controls/form/checks'
import { amountOf, type Figures, type GoodsLine, LINE_VALUES, lineFromStock, linesCheck } from '@/app/pickers/goods-lines/goods-lines'
import { specificationText, type StockRow } from '@/contract/goods'
import { readNumber, sumOf, yuan } from '@/contract/money'
import { CASH_WAY } from '@/contract/sales-orders'
import { BILL_REFUND, type BillGoods, type LineFormat, refundOf, type SalesReturnBill, writeBillLines } from '@/contract/sales-returns'
import { dateText, timeText } from '@/contract/time'

/** The daily form, and those of the opening balances. */
export type FormKind = 'bill' | 'opening' | 'openingReturn'

export interface BillLine extends GoodsLine {
  /** the line's note */
  model: string
  lot_number_id: string | number
  lot_number: string
  product_ratio: string
  /** the sold line that comes back, and the number of its order */
  oog_id: number | ''
  sale_sn: string
  /** how many of that line can still come back */
  most?: number
  /** its id in the stored bill */
  open_id: number | ''
  last_price: string
}

export const figuresOf = (kind: FormKind): Figures =>
  kind === 'bill'
    ? { unit_price: '单价', rate: '折扣', piece_number: '数量' }
    : { unit_price: '价格', rate: '折扣', piece_number: '实退数量' }

export const priceFor = (kind: FormKind) => (kind === 'bill' ? 'last_sale_price' : 'shop_price')

const PLAIN = {
  model: '',
  lot_number_id: '0',
  lot_number: '',
  product_ratio: '',
  oog_id: '',
  sale_sn: '',
  open_id: '',
  last_price: '',
} as const

/** A line starts with one piece: what lies in stock says nothing of what a customer brings back. */
export const newLine = (row: StockRow, kind: FormKind): BillLine => ({
  ...lineFromStock(row, priceFor(kind)),
  ...PLAIN,
  last_price: row.last_sale_price,
})

/** What the lines of a sale and of a stored bill have in common. */
type KnownGoods = Pick<
  BillGoods,
  'id' | 'goods_id' | 'goods_attr' | 'goods_attr_id' | 'unit' | 'product_ratio' | 'shop_price' | 'wid' | 'w_id' | 'instorage_log_id'
> &
  Partial<Pick<BillGoods, 'goods_name' | 'goods_thumb' | 'goods_lot_number'>> &
  Record<'goods_number' | 'zekou', string | number>

const lineOf = (goods: KnownGoods): BillLine => ({
  ...PLAIN,
  id: goods.wid,
  wid: goods.w_id,
  goods_id: goods.goods_id,
  goods_name: goods.goods_name ?? '',
  goods_thumb: goods.goods_thumb ?? '',
  goods_attr: goods.goods_attr_id,
  attr_value: specificationText(goods.goods_attr),
  unit: goods.unit,
  product_ratio: goods.product_ratio,
  piece_number: String(goods.goods_number),
  unit_price: goods.shop_price,
  rate: String(goods.zekou),
  came_rate: String(goods.zekou),
  lot_number_id: goods.instorage_log_id,
  lot_number: goods.goods_lot_number ?? '',
})

export const soldLine = (sold: KnownGoods & { order_sn: string }): BillLine => ({
  ...lineOf(sold),
  oog_id: sold.id,
  sale_sn: sold.order_sn,
  most: Number(sold.goods_number),
})

function storedLine(goods: BillGoods): BillLine {
  const { id: open_id, note: model, oog_id, sale_sn, last_price, w_name } = goods
  return { ...lineOf(goods), open_id, model, oog_id, sale_sn, last_price, w_name }
}

export type Bill = ReturnType<typeof emptyBill>

export const emptyBill = (kind: FormKind) => ({
  customerid: '' as string | number,
  /** the customer's name, and their debt when they were chosen */
  contacts: '',
  customer_arrears: '',
  customer_advance: '',
  order_contacts: '',
  mobile_phone: '',
  address: '',
  salesman_id: '' as string | number,
  salesman_name: '',
  add_time: kind === 'opening' ? timeText() : dateText(),
  refund: BILL_REFUND.setOff as string,
  back_type: '',
  pay_name: '',
  tax_rate: '0',
  note: '',
  bill_title_marke: '',
  lines: [] as BillLine[],
})

const OF_CUSTOMER = ['contacts', 'customer_arrears', 'customer_advance', 'order_contacts', 'mobile_phone', 'address']
export const BILL_VALUES = [...LINE_VALUES, ['refund', 'back_type', 'pay_name'], ...OF_CUSTOMER.map((name) => ['customerid', name])]

export const billFrom = (stored: SalesReturnBill, kind: FormKind): Partial<Bill> => ({
  refund: refundOf(stored)?.value ?? '',
  // The service keeps the hour of a bill whose form knows the day alone.
  add_time: kind === 'opening' ? stored.add_time : stored.add_time.slice(0, 10),
  lines: stored.order_goods.map(storedLine),
})

/** The daily form writes short lines, unless the stored bill names sales or units, which those have no field for. */
export function formatOf(kind: FormKind, stored?: SalesReturnBill): LineFormat {
  if (kind === 'bill' && !stored?.order_goods.some(({ oog_id, product_ratio }) => oog_id || Number(product_ratio || 1) !== 1))
    return 'short'
  return stored ? 'stored' : 'long'
}

/** In fen. */
export const totalOf = ({ lines }: Bill) => sumOf(lines, amountOf)

/** What becomes of the money that a bill has paid back: the customer still has it, also where the changed bill pays nothing any more. */
export const afterChange = ({ refund }: Bill) =>
  refund === BILL_REFUND.paidBack ? '审核通过后按新的金额重新退款，与客户多退少补' : '改为冲抵往来后不再退现款，请向客户收回这笔钱'

/**
 * In the daily form a discount above 100 is none, and one that was left empty. That shows while it is typed, and not only once the bill is
 * sent. Whatever else is wrong is refused, and never replaced.
 */
export function correct(line: BillLine, left = false) {
  if ((readNumber(line.rate) ?? 0) > 100 || (left && !line.rate)) line.rate = '100'
}

export function checksOf(bill: Bill, kind: FormKind): Check[] {
  const lacking = (message: string) => (kind === 'bill' ? '请完成必填项' : message)
  const transfers = bill.refund === BILL_REFUND.paidBack && bill.back_type === CASH_WAY.transfer
  return [
    ['客户', bill.customerid, lacking('客户不能为空')],
    ['退货日期', bill.add_time, lacking('请选择退货日期')],
    ['', bill.lines, lacking('请添加商品')],
    linesCheck(bill.lines, figuresOf(kind), (line) => line.most),
    ['付款账号', !transfers || bill.pay_name, '请选择付款账号'],
  ]
}

export function requestOf(bill: Bill, kind: FormKind, stored?: SalesReturnBill) {
  const opening = kind === 'opening'
  return {
    goods_list: writeBillLines(bill.lines, formatOf(kind, stored)),
    customerid: bill.customerid,
    pay_type: bill.refund,
    note: bill.note,
    arrears_price: opening && bill.refund !== BILL_REFUND.setOff ? 0 : yuan(totalOf(bill)),
    address: bill.address,
    add_time: bill.add_time,
    order_contacts: bill.order_contacts,
    ...(opening ? { contacts_phone: bill.mobile_phone } : { mobile_phone: bill.mobile_phone }),
    tax_rate: bill.tax_rate,
    salesman_id: bill.salesman_id,
    back_type: bill.back_type,
    pay_name: bill.pay_name,
    bill_title_marke: bill.bill_title_marke,
    order_id: stored?.id ?? '',
    ...(opening && { is_plan: 0, no_audit: 0 }),
  }
}
