// What the forms ask before an order is sent.
import type { Check } from '@/app/controls/form/checks'
import { isSpokenRate, linesCheck, SPOKEN_RATE } from '@/app/pickers/goods-lines/goods-lines'
import { readNumber } from '@/contract/money'
import { PURCHASE_PAY } from '@/contract/purchasing'
import { CASH_WAY } from '@/contract/sales-orders'
import { splitChecks } from '../arrival/split'
import type { Order, OrderLine } from './order'

export const FIGURES = { unit_price: '单价', rate: '折扣率', piece_number: '数量' }
/** In the older forms the price is that of the goods. */
export const OLDER_FIGURES = { rate: '折扣', piece_number: '数量' }

const figure = (typed: string) => readNumber(typed) ?? -1

function faultOf(line: OrderLine) {
  const { unit_price, piece_number, unit, rate } = line
  if (figure(unit_price) < 0) return '商品价格不得为空'
  if (figure(piece_number) <= 0) return '请填写数量'
  if (!unit) return '请选择单位'
  if (figure(rate) < 0) return '请设定折扣率'
  if (isSpokenRate(line)) return `折扣率${SPOKEN_RATE}`
}

/** The first thing that is wrong with the goods. */
export const goodsFault = (lines: OrderLine[]) =>
  lines.map((line, at) => faultOf(line) && `位于#${at + 1}的选项，${faultOf(line)}`).find(Boolean)

export const supplierCheck = ({ suppliers_id }: Order): Check => ['供应商', suppliers_id, '未选中供应商']

export const payChecks = ({ pay_type, pay_way, pay_account }: Order): Check[] => [
  ['付款方式', pay_type !== PURCHASE_PAY.atArrival || pay_way, '请选择付款方式'],
  ['汇票号', pay_way !== CASH_WAY.draft || pay_account, '请填写汇票单号'],
  ['收款账号', pay_way !== CASH_WAY.transfer || pay_account, '请填写收款账号'],
]

export const formChecks = (order: Order): Check[] => [
  supplierCheck(order),
  ['运费', order.shipping_fee, '未填写运费'],
  ['发票类型', order.invoice_type, '请选择发票类型'],
  ['付款类型', order.pay_type, '请选择付款类型'],
  ['付款截止', order.pay_period, '请设定付款截止时间'],
  ...payChecks(order),
]

export const olderGoodsChecks = ({ lines }: Order): Check[] => [
  ['', lines, '未配置商品'],
  linesCheck(lines, { unit_price: '单价', ...OLDER_FIGURES }),
  ...lines.flatMap((line) => (line.rows.length ? splitChecks(line.goods_name, line.piece_number, line.rows) : [])),
]
