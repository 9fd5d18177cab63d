// A return bill while it is written, and as the service wants to hear it.
import { type GoodsLine, lineFromStock } from '@/app/pickers/goods-lines/goods-lines'
import { toast } from '@/app/platform/dialogs'
import type { RowOf } from '@/app/shell/request'
import type { StockRow } from '@/contract/goods'
import { lineAmount, money, plainNumber, readNumber, sumOf, yuan } from '@/contract/money'
import type { SupplierRefund } from '@/contract/purchase-returns'
import { taxOn } from '@/contract/purchasing'
import { writeList } from '@/contract/underscore-list'

export interface BillLine extends GoodsLine {
  note: string
  /** on a line from an earlier purchase: that purchase's line, its number, and the most that may still go back */
  purchase_id?: number
  purchase_sn?: string
  lot_number?: string
  /** from stock: the company had it when it moved in, so it is of no purchase */
  old?: boolean
  max_return_num?: number
  /** what the supplier was paid for one, with how much tax; unknown for goods that he is not known to have brought */
  paid?: { price: string; rate: string; tax_rate: string }
  /** what the goods cost the last time, whoever had brought them */
  recent_price?: string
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

/** The opening form takes the goods' own purchase price, the daily one what they cost the last time. */
export const stockLine = (row: StockRow, price: 'in_price' | 'last_price' = 'in_price'): BillLine => ({
  ...lineFromStock(row, price),
  note: '',
  old: false,
  recent_price: row[price],
})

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
  w_name: row.w_name,
  piece_number: plainNumber(Math.min(Number(row.number), Number(row.is_back_number))),
  unit_price: row.shop_price!,
  rate: plainNumber(row.zekou_price),
  came_rate: plainNumber(row.zekou_price),
  note: row.note ?? '',
  purchase_id: row.purchase_id,
  purchase_sn: row.order_sn,
  lot_number: row.lot_number,
  max_return_num: Number(row.is_back_number),
  paid: { price: row.shop_price!, rate: plainNumber(row.zekou_price), tax_rate: plainNumber(row.tax_rate) },
})

/** No more can go back than came. */
export const mostOf = ({ max_return_num }: BillLine) => max_return_num

export function keepBelowMost(line: BillLine) {
  const { max_return_num = Infinity } = line
  if ((readNumber(line.piece_number) ?? 0) <= max_return_num) return
  toast(`该商品最大退货数为${max_return_num}`)
  line.piece_number = String(max_return_num)
}

const rateOf = (bill: Bill, line: BillLine) => (bill.use_all_discount ? bill.all_discount || '100' : line.rate)

/** In fen, as are the totals. */
export const amountOf = (bill: Bill, line: BillLine) => lineAmount(line.piece_number, line.unit_price, rateOf(bill, line))

const withTax = (fen: number, tax_rate: string) => fen + taxOn(fen, tax_rate)

export function totalsOf(bill: Bill) {
  const sub = sumOf(bill.lines, (line) => amountOf(bill, line))
  const tax = taxOn(sub, bill.tax_rate)
  return { sub, tax, all_sub: sub + tax }
}

/** The tax rates that the goods were bought with. What was free bore no tax. */
export const taxRatesOf = ({ lines }: Bill) => [
  ...new Set(lines.flatMap(({ paid }) => (paid && lineAmount(1, paid.price, paid.rate) ? paid.tax_rate : []))),
]

export function taxFault(bill: Bill) {
  const rates = taxRatesOf(bill)
  return rates.length > 1 ? `商品采购时的税率不同（${rates.map((rate) => `${rate}%`).join('、')}），请分成两张退货单` : ''
}

/** How much less the bill asks for its goods than was paid for them, tax included. */
export function lessThanPaid(bill: Bill) {
  const known = bill.lines.filter(({ paid }) => paid)
  const paid = sumOf(known, ({ piece_number, paid }) => lineAmount(piece_number, paid!.price, paid!.rate))
  const asked = sumOf(known, (line) => amountOf(bill, line))
  const less = withTax(paid, taxRatesOf(bill)[0] ?? '0') - withTax(asked, bill.tax_rate)
  return less > 0 ? `比采购价少 ${money(yuan(less))}` : ''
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
  goods_list: goodsList(bill, ({ wid, unit_price, purchase_id, old }) => [
    wid,
    unit_price,
    ...(purchase_id || old ? [purchase_id ?? 0] : []),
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
