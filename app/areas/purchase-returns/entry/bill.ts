// A return bill while it is written, and as the service wants to hear it.
import { type GoodsLine, lineFromStock } from '@/app/pickers/goods-lines/goods-lines'
import { toast } from '@/app/platform/dialogs'
import type { RowOf } from '@/app/shell/request'
import type { StockRow } from '@/contract/goods'
import { lineAmount, plainNumber, readNumber, sumOf } from '@/contract/money'
import type { SupplierRefund } from '@/contract/purchase-returns'
import { taxOn } from '@/contract/purchasing'
import { writeList } from '@/contract/underscore-list'

export interface BillLine extends GoodsLine {
  note: string
  /** on a line from an earlier purchase: that purchase's line, its number, and the most that may still go back */
  purchase_id?: number
  purchase_sn?: string
  max_return_num?: number
}

export const emptyBill = () => ({
  suppliers_id: '' as string | number,
  supplier_name: '',
  arrears_price: '',
  warehouse_id: '' as string | number,
  suppliers_pay_id: '' as SupplierRefund | '',
  back_type: '',
  pay_name: '',
  tax_rate: '0',
  add_time: '',
  purchase_note: '',
  /** while it is on, its rate stands in for those of the lines */
  use_all_discount: false,
  all_discount: '100',
  attached: undefined as File | undefined,
  lines: [] as BillLine[],
})
export type Bill = ReturnType<typeof emptyBill>

export const stockLine = (row: StockRow): BillLine => ({ ...lineFromStock(row, 'in_price'), note: '' })

type Figure = 'number' | 'is_back_number' | 'zekou_price'
type Bought = Partial<Omit<RowOf<'/api/beginning/search_back_goods'>, Figure | 'id'>> & Record<Figure, string | number>

export const boughtLine = (row: Bought): BillLine => ({
  id: `bought ${row.purchase_id}`,
  goods_id: row.goods_id!,
  goods_name: row.goods_name || '商品名',
  goods_thumb: row.goods_thumb ?? '',
  goods_attr: row.goods_attr!,
  attr_value: row.goods_attr_value ?? '',
  unit: row.unit ?? '',
  wid: row.wid!,
  piece_number: plainNumber(Math.min(Number(row.number), Number(row.is_back_number))),
  unit_price: row.shop_price!,
  rate: plainNumber(row.zekou_price),
  note: row.note ?? '',
  purchase_id: row.purchase_id,
  purchase_sn: row.order_sn,
  max_return_num: Number(row.is_back_number),
})

export function keepBelowMost(line: BillLine) {
  const { max_return_num = Infinity } = line
  if ((readNumber(line.piece_number) ?? 0) <= max_return_num) return
  toast(`该商品最大退货数为${max_return_num}`)
  line.piece_number = String(max_return_num)
}

/** Once its field is left: on the way to 0.5 a quantity is 0. */
export function keepAboveNothing(line: BillLine) {
  if ((readNumber(line.piece_number) ?? 1) > 0) return
  toast('退货商品数量至少为一件')
  line.piece_number = String(Math.min(1, line.max_return_num ?? 1))
}

const rateOf = (bill: Bill, line: BillLine) => (bill.use_all_discount ? bill.all_discount || '100' : line.rate)

/** In fen, as are the totals. */
export const amountOf = (bill: Bill, line: BillLine) => lineAmount(line.piece_number, line.unit_price, rateOf(bill, line))

export function totalsOf(bill: Bill) {
  const sub = sumOf(bill.lines, (line) => amountOf(bill, line))
  const tax = taxOn(sub, bill.tax_rate)
  return { sub, tax, all_sub: sub + tax }
}

/** What is asked of each line. The opening form takes the goods' own purchase price. */
export const OPENING_FIGURES = { rate: '折扣', piece_number: '数量' }
export const figuresOf = (bill: Bill) => ({ unit_price: '成本', ...(!bill.use_all_discount && { rate: '折扣率' }), piece_number: '数量' })

/** All lines begin alike; `rest` says where the goods of one lie and what they cost. */
export const goodsList = (bill: Bill, rest: (line: BillLine) => unknown[]) =>
  writeList(
    bill.lines.map((line) => [
      line.goods_id,
      line.goods_attr,
      line.piece_number,
      rateOf(bill, line),
      line.attr_value,
      line.note,
      ...rest(line),
    ]),
  )

export const requestOf = (bill: Bill) => ({
  goods_list: goodsList(bill, ({ wid, unit_price, purchase_id }) => [
    bill.warehouse_id || wid,
    unit_price,
    ...(purchase_id ? [purchase_id] : []),
  ]),
  suppliers_id: Number(bill.suppliers_id),
  arrears_price: bill.arrears_price,
  tax_rate: readNumber(bill.tax_rate) ?? bill.tax_rate,
  add_time: bill.add_time,
  purchase_note: bill.purchase_note,
  suppliers_pay_id: bill.suppliers_pay_id,
  back_type: Number(bill.back_type),
  pay_name: bill.pay_name,
})
