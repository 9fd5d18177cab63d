// Orders as lists, details and forms get them: amounts as yuan texts.
import { answerText, DECISION } from '@/contract/books'
import { PAY_WAYS } from '@/contract/customers'
import { SHIPPED_ORDER } from '@/contract/delivery'
import { wayOfCode } from '@/contract/finance'
import { addNumbers, money, sumOf, yuan } from '@/contract/money'
import {
  CASH_TYPE,
  holdsGoods,
  isShipped,
  isSold,
  OFFLINE_ORDER_STATUS,
  type OfflineOrderRow,
  ORDER_STATE,
  type OrderDetail,
  type OrderGoodsLine,
} from '@/contract/sales-orders'
import { lackInBatches, leftOfBatches } from '../books/batches'
import { saleWarning } from '../books/followers'
import { accountName } from '../books/money'
import { entriesOn, orderKey, undoneForm } from '../books/settlement'
import { debtsOf } from '../books/standing'
import { placeOf, shelfUnder } from '../books/stock'
import { PayAccounts } from '../books/tables/money'
import { customerNow, Customers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { Contracts } from '../contracts/tables'
import { chosenTime } from '../core/order-time'
import { type DocumentLines, firstLines } from '../core/paging'
import { idsIn } from '../core/references'
import { revisionOf } from '../core/revisions'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { isAllBack, shipmentOf } from '../delivery/shipments'
import { SHIPPING_KINDS, ShippingPoints } from '../delivery/tables'
import { refusedChanges, wishText } from '../finance/review'
import { linesOf } from './lines'
import { ChangeRequests, type SalesLine, SalesLines, type SalesOrder, SalesOrders } from './tables'

/** How an order is paid, in a word. Forms recognise the way of a stored order by it. */
function payText(records: Records, { cash_type, cash_way, account_id, pay_account }: SalesOrder): string {
  if (cash_type !== CASH_TYPE.paid) return cash_type ? '赊账' : '未付款'
  const way = wayOfCode(cash_way)
  if (way !== 'transfer') return way === 'draft' ? '汇票' : '现金'
  // A plan has only the name so far.
  const account = records.first(PayAccounts, account_id ? { id: account_id } : { pay_name: pay_account })
  return PAY_WAYS.find(({ value }) => value === account?.pay_type)?.name ?? '转账'
}

type Lacking = ReturnType<typeof lackInBatches>

function lineRow(records: Records, line: SalesLine, order: SalesOrder, lacking: Lacking): OrderGoodsLine {
  const wid = placeOf(records, line.wid)
  // The batches of a deleted warehouse went with it; of what has shipped, their numbers stay.
  const hasBatch = wid === line.wid || isShipped(order.order_status)
  const lot_number = hasBatch ? line.lot_number : ''
  return {
    id: line.id,
    goods_id: line.goods_id,
    goods_name: line.goods_name,
    goods_attr: line.attr_value,
    goods_attr_id: line.goods_attr,
    goods_number: line.quantity,
    shop_price: line.price,
    zekou: line.rate,
    note: line.note,
    wid,
    w_name: (line.wid !== order.wid && records.get(Warehouses, line.wid)?.w_name) || '',
    is_back: line.is_back,
    back_number: addNumbers(line.returned, line.returning),
    returning: line.returning,
    is_warranty: line.is_warranty,
    goods_thumb: line.goods_thumb,
    old_unit_price: line.last_price,
    unit: line.unit,
    isgift: line.isgift,
    instorage_log_id: hasBatch ? line.lot_id : 0,
    goods_lot_number: lot_number,
    lot_lacks: holdsGoods(order.order_status) ? lacking({ ...line, lot_number }) : 0,
    last_price: line.last_price,
    revision: revisionOf(SalesLines, line),
  }
}

/** Orders in a list, each with its first lines unless others are given. */
export function orderRows(
  records: Records,
  orders: SalesOrder[],
  goods: DocumentLines<SalesLine>[] = firstLines(records, SalesLines, orders),
): OfflineOrderRow[] {
  const customers = new Map(
    records.find(Customers, { where: { customer_id: orders.map((order) => order.customer_id) } }).map((each) => [each.customer_id, each]),
  )
  const passed = orders.filter((order) => order.order_status === ORDER_STATE.passed)
  const wishes = records.find(ChangeRequests, { where: { order_id: passed.map(({ id }) => id) }, order: ['id'] })
  const refusedChange = refusedChanges(wishes)
  const lastWish = new Map(wishes.map((wish) => [wish.order_id, wish]))
  const owed = debtsOf(records, 'customer')
  const leftOf = leftOfBatches(records)
  return orders.map((order, at) => {
    const customer = customers.get(order.customer_id)
    const { lines, count } = goods[at]!
    const wish = order.apply_edit ? lastWish.get(order.id) : undefined
    const lacking = lackInBatches(records, leftOf)
    return {
      id: order.id,
      order_sn: order.order_sn,
      order_status: OFFLINE_ORDER_STATUS[order.order_status],
      order_status_id: order.order_status,
      add_time: order.add_time,
      order_amount: yuan(order.order_amount),
      pay_type: payText(records, order),
      payment_method_content: order.cash_type === CASH_TYPE.paid && order.cash_way !== '1' ? order.pay_account : '',
      shipping_fee: yuan(order.shipping_fee),
      user_id: order.user_name,
      apply_edit: order.apply_edit,
      audit_note: order.audit_note,
      warning: holdsGoods(order.order_status) ? saleWarning(records, order.id) : '',
      change_reason: wishText(wish?.user_name, wish?.apply_remarke),
      refused_change: refusedChange(order),
      back_count: order.back_count,
      came_back:
        isShipped(order.order_status) && isAllBack(lines) && (lines.length === count || isAllBack(linesOf(records, order.id))) ? 1 : 0,
      note: order.note,
      total_num: order.total_num,
      customers: customer && {
        customer_id: customer.customer_id,
        name: customer.name,
        mobile_phone: customer.mobile_phone,
        address: customer.address,
        arrears_price: yuan(owed(customer.customer_id, customer.arrears)),
        advance_price: yuan(customer.advance ?? 0),
      },
      confirm_pay: isSold(order.order_status) && order.open <= 0 ? 1 : 0,
      arrears_price: yuan(order.open),
      cash_price: yuan(order.settled),
      paid_at_once: order.paid_at_once ? `${money(yuan(order.paid_at_once))}（${accountName(records, order.account_id)}）` : '',
      back_price: yuan(order.returned),
      two_pay: order.form_id ? 1 : 0,
      undone_form: undoneForm(records, 'customer', order),
      revision: revisionOf(SalesOrders, order),
      goods_count: count,
      goods_info: lines.map((line) => lineRow(records, line, order, lacking)),
    }
  })
}

export function orderDetail(records: Records, order: SalesOrder): OrderDetail {
  const wid = order.wid && !isShipped(order.order_status) ? placeOf(records, order.wid) : order.wid
  // A same-city order may have been given to another driver since it was shipped.
  const point = records.get(ShippingPoints, shipmentOf(records, SHIPPED_ORDER.sales, order.id)?.shipping_id || order.shipping_id)
  const people = new Map(records.find(Accounts, { where: { id: idsIn(order.salesman_id) } }).map((each) => [each.user_id, each.user_name]))
  const salesmen = idsIn(order.salesman_id).map((id) => ({ id, name: people.get(id) ?? '' }))
  const lines = linesOf(records, order.id)
  const row = orderRows(records, [order], [{ lines, count: lines.length }])[0]!
  const isHeld = holdsGoods(order.order_status)
  // What was let off is settled, but it was never money.
  const letOff = sumOf(entriesOn(records, 'customer', orderKey(order)), ({ let_off }) => let_off)
  return {
    ...row,
    goods_info: row.goods_info.map((line) => ({ ...line, shelf: shelfUnder(records, records.need(SalesLines, line.id), isHeld) })),
    cash_price: yuan(order.settled - letOff),
    discount_price: yuan(letOff),
    customerid: order.customer_id || '',
    customer_name: customerNow(records, order),
    contacts: order.contacts,
    mobile_phone: order.mobile_phone,
    address: order.address,
    shipping_id: order.shipping_id || '',
    logistics: point?.shipping_name ?? '',
    shipping_kind: point ? (SHIPPING_KINDS[point.shipping_type - 1] ?? '') : '',
    invoice_no: order.invoice_no,
    send_time: order.send_time,
    wid: wid || '',
    w_name: records.get(Warehouses, wid)?.w_name ?? '',
    cash_type: order.cash_type,
    cash_way: order.cash_way,
    pay_account: order.pay_account,
    pay_period: order.pay_period,
    tax_rate: order.tax_rate,
    print_title: order.print_title,
    bill_title_marke: order.bill_title_marke,
    bill_marke: order.bill_marke,
    invoice_type: order.invoice_type,
    customer_agent: order.customer_agent,
    buyer_name: order.buyer_name,
    project: order.project,
    contract_sn: order.contract_sn,
    contracts: records.find(Contracts, { where: { id: idsIn(order.contract_sn) }, order: ['id'] }),
    self_shipping_fee: yuan(order.self_shipping_fee),
    advance_price: yuan(order.advance_price),
    is_plan: order.order_status === ORDER_STATE.plan ? 1 : 0,
    chosen_time: chosenTime(order),
    no_audit: order.no_audit,
    salesman_id: order.salesman_id,
    salesman_name: salesmen.map(({ name }) => name).join('、') || (records.get(Accounts, order.seller_id)?.user_name ?? ''),
    salesmen,
    change_answer: answerText(records.first(ChangeRequests, { order_id: order.id, status: { not: DECISION.waits } }, ['-id'])),
  }
}
