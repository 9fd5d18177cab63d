// An order while it is written: its lines, what it still lacks, and the request that saves it.
import type { Check } from '@/app/controls/form/checks'
import { sameNamed } from '@/app/controls/record/edited-fields'
import { type GoodsLine, LINE_VALUES, lineFromStock, linesCheck } from '@/app/pickers/goods-lines/goods-lines'
import { CHANGE_WISH } from '@/contract/books'
import { specificationText, type StockRow } from '@/contract/goods'
import { money, priceText, toFen } from '@/contract/money'
import {
  CASH_TYPE,
  CASH_WAY,
  linesTotal,
  ORDER_STATE,
  type OrderDetail,
  type OrderGoodsLine,
  writeOrderLines,
} from '@/contract/sales-orders'

/** add writes a new order, edit changes one, plan changes an order that is still a plan. */
export type FormKind = 'add' | 'edit' | 'plan'

export interface OrderLine extends GoodsLine {
  /** what this customer paid for the goods the last time; empty where they never bought them */
  last_price: string
  /** the price that a gift would have cost */
  sold_at?: string
  /** the line's note */
  model: string
  /** "0" for no batch */
  lot_number_id: number | string
  lot_number: string
  isgift: 0 | 1
}

/** The keys of the request, with the names that stand beside them on the screen. */
export const emptyOrder = () => ({
  id: '' as string,
  lines: [] as OrderLine[],
  customerid: '',
  customer_name: '',
  customer_arrears: '',
  customer_advance: '',
  contacts: '',
  mobile_phone: '',
  address: '',
  shipping_id: '' as number | string,
  shipping_kind: '',
  logistics: '',
  cash_type: CASH_TYPE.owed as number | '',
  cash_way: '',
  /** "现金", the number of a money order, or the account of a transfer */
  pay_account: '',
  pay_period: '',
  print_title: '',
  bill_title_marke: '',
  bill_marke: '',
  add_time: '',
  wid: '' as number | string,
  w_name: '',
  shipping_fee: '',
  self_shipping_fee: '',
  advance_price: '',
  tax_rate: '',
  invoice_type: '',
  customer_agent: '',
  buyer_name: '',
  project: '',
  is_plan: 0 as 0 | 1,
  no_audit: 0 as 0 | 1,
  salesmen: [] as { id: number | string; name: string }[],
  contracts: [] as OrderDetail['contracts'],
})
export type Order = ReturnType<typeof emptyOrder>

/** Another customer brings other people and another address along. */
const OF_CUSTOMER = ['customer_name', 'customer_arrears', 'customer_advance', 'contacts', 'mobile_phone', 'address']
export const ORDER_VALUES = [...LINE_VALUES, ['cash_type', 'cash_way', 'pay_account'], ...OF_CUSTOMER.map((name) => ['customerid', name])]

export function whyBack({ order_status_id, audit_note, apply_edit }: OrderDetail) {
  if (order_status_id === ORDER_STATE.refused) return ['订单已被拒绝', audit_note].filter(Boolean).join('：')
  return apply_edit === CHANGE_WISH.granted && '财务已同意修改'
}

export const newLine = (row: StockRow): OrderLine => ({
  ...lineFromStock(row),
  last_price: row.last_sale_price,
  model: '',
  lot_number_id: '0',
  lot_number: '',
  isgift: 0,
})

/** A gift costs nothing. Taken back, it has its former price again; where nobody knows that any more, it wants one. */
export function giveAway(line: OrderLine, isgift: 0 | 1) {
  const { unit_price, sold_at = toFen(unit_price) ? unit_price : '' } = line
  Object.assign(line, { isgift, sold_at: unit_price, unit_price: isgift ? '0' : sold_at })
}

/** Other goods take a line's place. What was typed about the line stays, its batch belonged to the former goods. */
export function replaceGoods(line: OrderLine, row: StockRow) {
  const { piece_number, rate, model, isgift } = line
  Object.assign(line, newLine(row), { piece_number, rate, model })
  if (isgift) giveAway(line, 1)
}

const lineFromOrder = (line: OrderGoodsLine): OrderLine => ({
  id: line.id,
  goods_id: line.goods_id,
  goods_name: line.goods_name,
  goods_thumb: line.goods_thumb,
  goods_attr: line.goods_attr_id,
  attr_value: specificationText(line.goods_attr),
  unit: line.unit,
  wid: line.wid,
  last_price: line.last_price,
  piece_number: String(line.goods_number),
  rate: String(line.zekou),
  came_rate: String(line.zekou),
  unit_price: priceText(String(line.shop_price)),
  model: line.note,
  lot_number_id: line.instorage_log_id || '0',
  lot_number: line.goods_lot_number,
  isgift: line.isgift ?? (line.goods_name.includes('赠品') ? 1 : 0),
  ...line.shelf,
})

/** A stored order as the form holds it: saved without a change, it is sent back as it came. */
export function orderFromDetail(detail: OrderDetail): Order {
  return {
    ...emptyOrder(),
    ...sameNamed(emptyOrder(), detail),
    customerid: String(detail.customerid || ''),
    customer_arrears: detail.customers?.arrears_price ?? '',
    customer_advance: detail.customers?.advance_price ?? '',
    // The day alone; unchanged, the order keeps its hour. A plan has none before it is an order, unless one was chosen.
    add_time: (detail.is_plan ? detail.chosen_time : detail.add_time).slice(0, 10),
    cash_type: detail.cash_type || '',
    lines: detail.goods_info.map(lineFromOrder),
  }
}

export const isCredit = ({ cash_type }: Pick<Order, 'cash_type'>) => Number(cash_type) === CASH_TYPE.owed

/** What a changed order does with the money that was taken on it, where that does not simply stay. */
export function moneyMoved(order: Order, stored: OrderDetail): string {
  const { paid_at_once, cash_price, two_pay, customerid, customer_name } = stored
  if (paid_at_once)
    return `已收的 ${paid_at_once}会先退出账户，${
      order.is_plan || isCredit(order)
        ? '改后的订单不再收这笔钱。钱没有退给客户的，请在审核通过后另做收款'
        : '审核通过后按新的金额重新入账，与客户多退少补'
    }`
  if ((!toFen(cash_price) && !two_pay) || Number(order.customerid) === Number(customerid)) return ''
  const left = [toFen(cash_price) && `已收的 ${money(cash_price)} `, two_pay && '待审核的收款单'].filter(Boolean).join('和')
  return `${left}留给原来的客户“${customer_name}”。如果是新客户付的，请财务拒绝或冲红收款单（直接收款的用“费用开单”退还），订单审核通过后重新收款`
}

/** What the form shows at its foot. Amounts are fen. */
export function totals({ lines, shipping_fee }: Pick<Order, 'lines' | 'shipping_fee'>) {
  const freight = toFen(shipping_fee)
  return { freight, amount: linesTotal(lines) + freight }
}

/** What an order needs, in the order in which it is asked for. A plan may be saved with gaps. */
export function checksOf(order: Order, kind: FormKind): Check[] {
  if (kind === 'plan' && order.is_plan) return [linesCheck(order.lines)]
  return [
    ['', order.lines, '请添加商品'],
    ['客户', order.customerid, '客户不能为空'],
    ['配送方式', order.shipping_id, '配送方式不能为空'],
    ['结算', kind === 'add' || order.cash_type, '收款类型不能为空'],
    ['汇票号', isCredit(order) || order.cash_way !== CASH_WAY.draft || order.pay_account, '请填写汇票单号'],
    ['单据抬头', order.print_title, '单据抬头不能为空'],
    ['仓库', order.wid, '仓库不能为空'],
    linesCheck(order.lines),
  ]
}

const ids = (records: { id: number | string }[]) => records.map(({ id }) => id).join(',')

/** The request of "/api/order/add" and "/api/order/edit". */
export function requestOf(order: Order, kind: FormKind) {
  const paidNow = kind === 'plan' ? '0.00' : ''
  const request = {
    id: order.id,
    // The seventh field names the place that the goods leave from: a stock row, or in a plan the warehouse.
    goods_list: writeOrderLines(
      order.lines.map((line) => ({ ...line, place: kind === 'plan' ? line.wid : line.id })),
      kind !== 'add',
    ),
    customerid: order.customerid,
    shipping_fee: order.shipping_fee,
    pay_account: order.pay_account,
    shipping_id: order.shipping_id,
    arrears_price: isCredit(order) ? linesTotal(order.lines) / 100 : paidNow,
    cash_type: order.cash_type,
    // One blank is how a plan says that it is owed.
    cash_way: kind === 'plan' && isCredit(order) ? ' ' : order.cash_way,
    address: order.address,
    add_time: order.add_time,
    contacts: order.contacts,
    tax_rate: order.tax_rate,
    print_title: order.print_title,
    salesman_id: ids(order.salesmen),
    bill_title_marke: order.bill_title_marke,
    bill_marke: order.bill_marke,
    pay_period: order.pay_period,
    mobile_phone: order.mobile_phone,
    is_plan: order.is_plan,
    wid: order.wid,
    self_shipping_fee: order.self_shipping_fee,
  }
  // The plan form does not show the rest, and the service keeps what is not sent.
  if (kind === 'plan') return request
  return {
    ...request,
    no_audit: order.no_audit,
    invoice_type: order.invoice_type,
    customer_agent: order.customer_agent,
    buyer_name: order.buyer_name,
    contract_sn: ids(order.contracts),
    advance_price: order.advance_price,
    project: order.project,
  }
}
