// Writing an order: a new one, a changed one, a plan.
import { CHANGE_WISH } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { isShipped, ORDER_STATE } from '@/contract/sales-orders'
import { saleChanged } from '../books/followers'
import { formOf } from '../books/forms'
import { sellerOf } from '../books/sellers'
import { leaveForm, orderKey, UNSETTLED } from '../books/settlement'
import { Customers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { Contracts } from '../contracts/tables'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { day, type Field, given, id, ids, optional, price, refuse, text, type Values, whole } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { timeOn, timesOfPlan } from '../core/order-time'
import { refuseUnknown } from '../core/references'
import { demand, may } from '../core/rights'
import { Accounts } from '../core/session'
import { chosenPoint } from '../delivery/points'
import { linesOf, readLines, type SalesGoodsLine, storeLines } from './lines'
import { bookSale, holdGoods, leaveMoney, orderOf, unbookSale, whyClosed } from './road'
import { accountOf, amountOf } from './sale'
import { SalesLines, type SalesOrder, SalesOrders } from './tables'
import { updateWarranties } from './warranties'

const codeOf =
  <const C extends string | number>(codes: readonly C[], label: string): Field<C> =>
  (value, name) => {
    const sent = text(label)(value, name)
    return codes.find((code) => String(code) === sent) ?? (sent ? refuse(`${label}不正确`) : codes[0]!)
  }

const flag: Field<0 | 1> = (value, name) => (whole()(value, name) ? 1 : 0)
const idList: Field<string> = (value, name) => ids()(value, name).join(',')

/** What forms send beside the goods lines. A key that a form does not send keeps its stored value. */
export const orderFields = {
  customerid: optional(id('客户')),
  shipping_id: optional(id('配送方式')),
  wid: optional(id('仓库')),
  cash_type: optional(codeOf([0, 1, 2], '收款类型')),
  cash_way: optional(codeOf(['', '1', '2', '3'], '付款方式')),
  pay_account: optional(text('收款账号')),
  add_time: optional(day('下单日期')),
  pay_period: optional(day('付款截止')),
  contacts: optional(text('联系人')),
  mobile_phone: optional(text('联系电话')),
  address: optional(text('地址')),
  tax_rate: optional(text('税率')),
  print_title: optional(text('单据抬头')),
  bill_title_marke: optional(text('页眉备注')),
  bill_marke: optional(text('页脚备注')),
  invoice_type: optional(text('发票类型')),
  customer_agent: optional(text('客户经办人')),
  buyer_name: optional(text('采购员')),
  project: optional(text('项目')),
  salesman_id: optional(idList),
  contract_sn: optional(idList),
  scm_order_id: optional(id('直采单')),
  shipping_fee: optional(price('运费')),
  self_shipping_fee: optional(price('自付运费')),
  advance_price: optional(price('预付金额')),
  is_plan: optional(flag),
  no_audit: optional(flag),
}
export type SentOrder = Values<typeof orderFields>

const blank = {
  customer_id: 0,
  seller_id: 0,
  note: '',
  invoice_no: '',
  send_time: '',
  audit_note: '',
  shipping_id: 0,
  wid: 0,
  cash_type: 0,
  cash_way: '',
  pay_account: '',
  pay_period: '',
  contacts: '',
  mobile_phone: '',
  address: '',
  tax_rate: '',
  print_title: '',
  bill_title_marke: '',
  bill_marke: '',
  invoice_type: '',
  customer_agent: '',
  buyer_name: '',
  project: '',
  salesman_id: '',
  contract_sn: '',
  shipping_fee: 0,
  self_shipping_fee: 0,
  advance_price: 0,
  no_audit: 0,
  ...UNSETTLED,
  account_id: 0,
  paid_at_once: 0,
  apply_edit: CHANGE_WISH.none,
  back_count: 0,
} satisfies Partial<SalesOrder>

/** Stores the fields and lines of an order that is in no book, then sends it on its way: a plan, to review, or past it. */
function write(
  call: Booker,
  stored: SalesOrder,
  { customerid, add_time, is_plan, ...sent }: SentOrder,
  goods: SalesGoodsLine[],
): SalesOrder {
  const { records } = call
  const customer_id = customerid ?? stored.customer_id
  const wasPlan = stored.order_status === ORDER_STATE.plan
  const plan = is_plan ?? (wasPlan ? 1 : 0)
  const customer = customer_id ? records.need(Customers, customer_id) : undefined
  if (sent.no_audit) demand(call, 'sales.review')
  if (!plan && !goods.length) refuse('请添加商品')
  if (!plan && !customer) refuse('客户不能为空')
  chosenPoint(records, sent.shipping_id, stored.shipping_id)
  refuseUnknown(records, Warehouses, '仓库', sent.wid, stored.wid)
  refuseUnknown(records, Accounts, '业务员', sent.salesman_id, stored.salesman_id)
  refuseUnknown(records, Contracts, '合同', sent.contract_sn, stored.contract_sn)

  const linesBefore = linesOf(records, stored.id)
  const lines = readLines(records, goods, customer_id, linesBefore)
  storeLines(records, stored.id, lines)
  // An order that once went past the review does not do so again in the hands of somebody who may not pass it.
  const fields = given({ ...sent, no_audit: may(call, 'sales.review') ? sent.no_audit : (0 as const) })
  const { no_audit, shipping_fee, ...terms } = { ...stored, ...fields }
  const account_id = plan ? 0 : accountOf(records, terms, stored)
  const order_amount = amountOf(lines, shipping_fee)
  if (plan || customer_id !== stored.customer_id) leaveMoney(call, stored)
  if (customer_id !== stored.customer_id) leaveForm(records, 'customer', orderKey(stored))
  // Its money has come in already, and an order that is paid at once would take it again.
  else if (account_id && stored.form_id)
    refuse(`这张订单已有待审核的收款单${formOf(records, 'customer', stored.form_id).cash_sn}，请财务先到“收款单审核”处理，再改为现结`)
  const written = {
    ...fields,
    customer_id,
    customer_name: customer?.name ?? '',
    // A plan is sold to nobody yet.
    seller_id: sellerOf(records, { ...stored, ...fields, customer_id }, stored.user_id, wasPlan ? undefined : stored),
    goods_names: [...new Set(lines.map((line) => line.goods_name))].join(' '),
    ...(wasPlan ? timesOfPlan(stored, !!plan, add_time) : { add_time: timeOn(add_time, stored.add_time) }),
    total_num: addNumbers(...lines.map((line) => line.quantity)),
    order_amount,
    account_id,
    order_status: plan ? ORDER_STATE.plan : no_audit ? ORDER_STATE.passed : ORDER_STATE.waits,
    apply_edit: CHANGE_WISH.none,
    audit_note: '',
  }
  const order = records.edit(SalesOrders, stored.id, written, linesBefore, linesOf(records, stored.id))!
  holdGoods(records, order)
  updateWarranties(records, linesBefore)
  saleChanged(records, order.id)
  return order.order_status === ORDER_STATE.passed ? bookSale(call, order) : order
}

export function addOrder(call: Booker, sent: SentOrder, goods: SalesGoodsLine[]): SalesOrder {
  const { records, account } = call
  const order = records.add(SalesOrders, {
    ...blank,
    // Known once the lines are read.
    customer_name: '',
    goods_names: '',
    total_num: 0,
    order_amount: 0,
    order_sn: nextNumber(records, 'XS'),
    order_status: ORDER_STATE.waits,
    user_id: account.user_id,
    user_name: account.user_name,
    add_time: clock.now(),
    written_at: clock.now(),
  })
  return write(call, order, { ...sent, is_plan: sent.is_plan ?? 0 }, goods)
}

export function editOrder(call: Booker, order_id: number, sent: SentOrder, goods: SalesGoodsLine[]): SalesOrder {
  const order = orderOf(call.records, order_id)
  const closed = whyClosed(order)
  if (closed) refuse(closed)
  holdGoods(call.records, order, -1)
  return write(call, order.order_status === ORDER_STATE.passed ? unbookSale(call, order) : order, sent, goods)
}

/** What finance has not passed is deleted at once; a passed order, like its change, once finance has agreed. */
export function removeOrder(call: Booker, order_id: number): SalesOrder {
  const { records } = call
  const order = orderOf(records, order_id)
  const passed = order.order_status === ORDER_STATE.passed
  if (isShipped(order.order_status)) refuse('订单已经发货，不能删除，请办理退货')
  if (passed && order.apply_edit !== CHANGE_WISH.granted) refuse('订单已经审核，请先申请修改，财务同意后再删除')
  holdGoods(records, order, -1)
  leaveMoney(call, passed ? unbookSale(call, order) : order)
  leaveForm(records, 'customer', orderKey(order))
  const lines = linesOf(records, order_id)
  for (const line of lines) records.remove(SalesLines, line.id)
  records.remove(SalesOrders, order_id)
  updateWarranties(records, lines)
  saleChanged(records, order_id)
  return order
}
