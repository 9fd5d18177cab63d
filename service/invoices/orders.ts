// The orders that invoices are written for: those that finance has passed, until their invoices reach their amount.
import {
  INVOICE_SIDE,
  INVOICED,
  type InvoiceEntry,
  type InvoicedLine,
  invoiceKind,
  type InvoiceOrder,
  type InvoiceSide,
} from '@/contract/invoices'
import { addNumbers, yuan } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { isShipped, OFFLINE_ORDER_STATUS, ORDER_STATE } from '@/contract/sales-orders'
import { MAIN_WAREHOUSE } from '@/contract/warehouses'
import type { Settling } from '../books/settlement'
import { debtsOf } from '../books/standing'
import { customerNow, Customers, supplierNow, Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { FIRST_LINES, firstLines, type Slice } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { aboveSum, among, anyHas, type Kind, notAmong, type Records } from '../core/store'
import { PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { type RepairOrder, RepairOrders } from '../repairs/tables'
import { orderRows } from '../sales-orders/rows'
import { type SalesOrder, SalesOrders } from '../sales-orders/tables'
import { Invoices } from './tables'

export const SOLD = { order_status: { from: ORDER_STATE.passed } }
export const BOUGHT = { status: { from: PURCHASE_STATE.passed } }

/** Naming the dates leads SQLite to their index, which has the rest too; it would else sort all passed orders. */
const DATED = { add_time: { from: '0', to: '9999' } }
const NEWEST = ['-add_time', '-id'] as const

/** Which field of an invoice names what it is for. */
type Named = 'order_id' | 'repair_id'
const aboveInvoices = (side: InvoiceSide, by: Named = 'order_id') => aboveSum(Invoices, 'order_amount', by, { side }, 'returned')

/** What an order is to be invoiced for, in fen: nobody wants an invoice for goods that came back. */
export const dueOf = ({ order_amount, returned }: Pick<Settling, 'order_amount' | 'returned'>) => order_amount - returned

const someYuan = (fen: number) => (fen > 0 ? yuan(fen) : '')

/** What the invoices of these orders come to, in fen. */
export function invoicedOf(records: Records, side: InvoiceSide, orders: readonly { id: number }[], by: Named = 'order_id') {
  const where = { side, [by]: orders.map(({ id }) => id) }
  const sums = new Map(
    records.totals(Invoices, { where, by: [by], sums: { invoiced: 'order_amount' } }).map((each) => [each[by], each.invoiced]),
  )
  return ({ id }: { id: number }) => sums.get(id) ?? 0
}

/** How far an order has its invoices, and what is still to be invoiced. */
function invoicing(order: Settling, invoiced: number) {
  return { back_price: yuan(order.returned), invoiced: yuan(invoiced), rest: yuan(dueOf(order) - invoiced) }
}

function saleRows(records: Records, orders: SalesOrder[]) {
  const invoiced = invoicedOf(records, INVOICE_SIDE.issued, orders)
  return orderRows(records, orders).map(({ customers, ...row }, at) => {
    const { customer_id, contacts, user_name } = orders[at]!
    return {
      ...row,
      repair: 0,
      // all that the customer owes, not what is open on this order
      arrears_price: customers?.arrears_price ?? yuan(0),
      salesman_name: user_name,
      customers: { customer_id, name: customerNow(records, orders[at]!), contacts },
      ...invoicing(orders[at]!, invoiced(row)),
    }
  })
}

function repairRows(records: Records, orders: RepairOrder[]) {
  const invoiced = invoicedOf(records, INVOICE_SIDE.issued, orders, 'repair_id')
  const owed = debtsOf(records, 'customer')
  return orders.map((order) => {
    const { id, order_sn, add_time, customer_id, order_contacts: contacts, user_name, lines, order_amount } = order
    const { name, arrears } = records.need(Customers, customer_id)
    return {
      id,
      revision: revisionOf(RepairOrders, order),
      repair: 1,
      order_sn,
      add_time,
      order_status: OFFLINE_ORDER_STATUS[order.order_status],
      confirm_pay: order.open > 0 ? 0 : 1,
      arrears_price: yuan(owed(customer_id, arrears)),
      salesman_name: user_name,
      customers: { customer_id, name, contacts },
      goods_count: lines.length,
      goods_info: lines.slice(0, FIRST_LINES).map(({ goods_name, goods_thumb, attr_value, price, quantity }): InvoicedLine => ({
        goods_name,
        goods_thumb,
        goods_attr: attr_value,
        shop_price: price,
        goods_number: quantity,
      })),
      total_num: addNumbers(...lines.map(({ quantity }) => quantity)),
      order_amount: yuan(order_amount),
      ...invoicing(order, invoiced(order)),
    }
  })
}

const isNewer = (one: Dated, other: Dated) => other.add_time.localeCompare(one.add_time) || other.id - one.id
type Dated = { id: number; add_time: string }

/** Sales and repairs, the newest first. */
export function salesToInvoice(records: Records, key: string, { offset, limit }: Slice) {
  const any = anyHas(key, 'order_sn', 'customer_name')
  const wanted = (by: Named) => ({ ...DATED, ...SOLD, order_amount: aboveInvoices(INVOICE_SIDE.issued, by), any })
  const upTo = { order: NEWEST, limit: offset + limit }
  const sales = records.find(SalesOrders, { where: wanted('order_id'), ...upTo })
  const repairs = records.find(RepairOrders, { where: wanted('repair_id'), ...upTo })
  const page = new Set([...sales, ...repairs].sort(isNewer).slice(offset, offset + limit))
  const shown = <T>(orders: T[]) => orders.filter((order) => page.has(order as never))
  return [...saleRows(records, shown(sales)), ...repairRows(records, shown(repairs))].sort(isNewer)
}

export function purchasesToInvoice(records: Records, key: string, page: Slice) {
  const any = anyHas(key, 'order_sn', 'suppliers_name')
  const orders = records.find(PurchaseOrders, {
    where: { ...DATED, ...BOUGHT, order_amount: aboveInvoices(INVOICE_SIDE.received), any },
    order: NEWEST,
    ...page,
  })
  const goods = firstLines(records, PurchaseLines, orders)
  const warehouses = records.find(Warehouses)
  const warehouseOf = (wid: number) => warehouses.find(({ w_id, ismain }) => (wid ? w_id === wid : ismain === MAIN_WAREHOUSE))
  const invoiced = invoicedOf(records, INVOICE_SIDE.received, orders)
  return orders.map((order, at) => {
    const { id, order_sn, add_time, suppliers_id, total_num, order_amount } = order
    const { contact = '', phone = '' } = records.get(Suppliers, suppliers_id) ?? {}
    const { lines, count: goods_count } = goods[at]!
    const goods_info = lines.map(({ goods_name, goods_thumb, wid, attr_value, price, quantity }) => ({
      goods_name,
      goods_thumb,
      warehouse_name: warehouseOf(wid)?.w_name ?? '',
      goods_attr_value: attr_value,
      shop_price: price,
      number: quantity,
    }))
    const users = { suppliers_id, suppliers_name: supplierNow(records, order), contact, phone }
    const head = { id, order_sn, add_time, total_num, revision: revisionOf(PurchaseOrders, order) }
    return { ...head, users, goods_count, goods_info, totalAmount: yuan(order_amount), ...invoicing(order, invoiced(order)) }
  })
}

/** Sales orders by the kind of their invoice or, while they have none, by the kind that was asked for when they were written. */
export function ordersByKind(records: Records, kinds: readonly { value: string; name: string }[], page: Slice): InvoiceOrder[] {
  const side = INVOICE_SIDE.issued
  const any = [
    { id: among(Invoices, 'order_id', { side, type: kinds.map(({ value }) => value) }) },
    {
      ...SOLD,
      order_amount: aboveInvoices(side),
      id: notAmong(Invoices, 'order_id', { side }),
      invoice_type: kinds.flatMap(({ value, name }) => [value, name]),
    },
  ]
  const orders = records.find(SalesOrders, { where: { ...DATED, any }, order: NEWEST, ...page })
  const invoices = records.find(Invoices, { where: { side, order_id: orders.map(({ id }) => id) } })
  const invoiced = invoicedOf(records, side, orders)
  return orderRows(records, orders).map(
    ({ id, order_sn, pay_type, order_amount, shipping_fee, goods_count, goods_info, total_num, ...row }, at) => {
      const order = orders[at]!
      const invoice = invoices.find(({ order_id }) => order_id === id)
      const beyond = invoiced(order) - dueOf(order)
      return {
        pay_name: pay_type,
        order_amount,
        shipping_fee,
        order_status: order.order_status,
        shipping_status: isShipped(order.order_status) ? 1 : 0,
        order_id: id,
        order_sn,
        user_id: order.customer_id,
        inv_status: !invoice ? INVOICED.no : beyond > 0 ? INVOICED.beyond : beyond ? INVOICED.partly : INVOICED.wholly,
        beyond: someYuan(beyond),
        inv_type: invoiceKind(invoice?.type ?? order.invoice_type)?.inv_type ?? '',
        goods_count,
        goods_info,
        total_num,
        status_desc: row.order_status,
        users: { user_name: customerNow(records, order) },
      }
    },
  )
}

/** Invoices as the list shows them, each with what the invoices of its order are too much. */
export function invoiceRows(records: Records, side: InvoiceSide, page: Slice): InvoiceEntry[] {
  const invoices = records.find(Invoices, { where: { side }, ...page })
  function excessBy(by: Named, table: Kind<Settling & { id: number }>) {
    const orders = records.find(table, { where: { id: invoices.flatMap((invoice) => invoice[by] || []) } })
    const invoiced = invoicedOf(records, side, orders, by)
    return new Map(orders.map((order) => [order.id, invoiced(order) - dueOf(order)]))
  }
  const ofOrders = excessBy('order_id', side === INVOICE_SIDE.issued ? SalesOrders : PurchaseOrders)
  const ofRepairs = excessBy('repair_id', RepairOrders)
  return invoices.map((invoice) => {
    const { repair_id, order_id, order_amount } = invoice
    const beyond = (repair_id ? ofRepairs.get(repair_id) : ofOrders.get(order_id)) ?? order_amount
    return { ...invoice, order_amount: yuan(order_amount), beyond: someYuan(beyond) }
  })
}
