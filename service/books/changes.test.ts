// What happens to money when the documents that it was paid for come back, change or go.
import { expect, test } from 'vitest'
import { sumOf, toFen } from '@/contract/money'
import { addCustomer } from '../customers/register'
import { clock } from '../core/clock'
import { PurchaseOrders } from '../purchasing/tables'
import { ask, customer, customerid, detail, records, rows, service, till } from '../sales-orders/fixture'
import { asStored } from '../sales-returns/fixture'
import { buying } from '../purchasing/fixture'
import { openDocuments } from './settlement'
import { customer as customerOf, supplier } from './sides'
import { Customers, Suppliers } from './tables/parties'

function ok<T = { id: number }>(path: string, fields: object) {
  const { status, msg, data } = ask<T>(`/api/${path}`, fields)
  expect(status, msg).toBeGreaterThanOrEqual(0)
  return data
}
const goods = (quantity: number, line: number | '' = '', price = 31) =>
  `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_${price}_0_0_${line}`.replace(/_$/, '')
const order = (quantity = 10) => ok('order/add', { goods_list: goods(quantity), customerid, cash_type: 2, no_audit: 1 }).id
function sell(quantity = 10) {
  const id = order(quantity)
  ok('order/send_order', { id })
  return { id, line: detail(id).goods_info[0]!.id }
}
const collect = (price: number, discount_price = 0) =>
  ok('custom/pay', { customer_id: customerid, pay_name: '现金', price, discount_price, marke: clock.now() })
const open = () => openDocuments(records, customerOf(customerid)).map((each) => each.open)

const [IN_MONEY, SET_OFF] = [1, 2]
function bringBack(line: number | '', pay_type: number, quantity = 10) {
  const goods_list = `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_31_0_个_1_${line}`
  const bill = ok('beginning/beginning_sale_add', { goods_list, customerid, pay_type, back_type: 1, add_time: clock.today() })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  return bill.id
}
function reopenBill(order_id: number) {
  ok('beginning/beginning_order_apply', { order_id })
  ok('finance/confirm_beginning_apply', { id: order_id, audit_status: '1' })
  ok('beginning/beginning_sale_add', asStored(records, order_id))
}

test('a bill settles the sale that it gives back, and only what was paid is left of it', () => {
  const [first, second] = [sell(), sell()]
  bringBack(first.line, SET_OFF)
  expect([open(), detail(first.id).arrears_price]).toEqual([[31_000], '0.00'])
  collect(250, 60)
  const before = till()
  bringBack(second.line, IN_MONEY)
  expect([before - till(), customer().arrears, open()]).toEqual([25_000, 0, []])
})

test('what came back pays the next sale by itself, and is owed again when the return is opened', () => {
  const { line } = sell()
  collect(310)
  const bill = bringBack(line, SET_OFF)
  expect([customer().arrears, open()]).toEqual([-31_000, []])
  sell(20)
  expect(open()).toEqual([31_000])
  reopenBill(bill)
  expect([customer().arrears, open()]).toEqual([62_000, [31_000, 31_000]])
})

test('a supplier who has to pay back is paid less for the next purchase', () => {
  const { ask: buyer, purchase, line, stock_id, goods_id, goods_attr, wid } = buying(service)
  const { suppliers_id } = ok<{ suppliers_id: number }>('suppliers/add_edit', { suppliers_name: '账本供货商' })
  const buy = (quantity: number) => purchase(line(quantity, 17), { suppliers_id, order_type: 3, print_title: String(quantity) }).data.id
  const paying = buy(10)
  ok('suppliers/pay', { suppliers_id, pay_name: '现金', price: 170 })
  const back = buyer('/api/beginning/beginning_purchase_add', {
    goods_list: `${goods_id}_${goods_attr}_10_100___${wid}_17`,
    suppliers_id,
    suppliers_pay_id: '4',
    back_type: '',
    add_time: '',
  }).data.id
  ok('beginning/beginning_purchase_audit', { id: back, status: '1' })
  const { shipping_id } = ok<{ shipping_id: number }[]>('shipping/get_list', { page: 1 })[0]!
  ok('supplier_purchase/beginning_send_order', { id: back, shipping_id, invoice_no: '1' })
  expect([stock_id, records.need(PurchaseOrders, paying).returned]).toEqual([expect.any(Number), 17_000])
  const next = buy(20)
  expect([records.need(PurchaseOrders, next).open, records.need(Suppliers, suppliers_id).arrears]).toEqual([17_000, 17_000])
  expect(openDocuments(records, supplier(suppliers_id))).toHaveLength(1)
})

test('money on an order that waits for finance after a change is no balance of its customer, in any text', () => {
  const id = order()
  collect(310)
  changed(id, { no_audit: 0 })
  expect([customer().arrears, detail(id).order_status_id]).toEqual([-31_000, 1])

  const owed = () => ok<Record<string, string>>('custom/get_user_info', { customer_id: customerid }).arrears_price
  const row = () => ok<Record<string, string>[]>('custom/get_customer_list', { keyword: '好又多', page: 1 })[0]!.arrears_price
  const listed = () => ok<Record<string, string>[]>('report/customer_arrears_list', { page: 1, limit: 500 })
  const total = () => toFen(ok<Record<string, string>>('supplier/get_info', {}).customer_arrears_money)
  const say = () => ok<{ content: string }>('index/ai_reply', { content: '好又多欠多少' }).content
  const before = total()
  expect([owed(), row(), detail(id).customers!.arrears_price, say()]).toEqual(['0.00', '0.00', '0.00', '好又多不欠我们钱。'])

  order(20)
  expect([customer().arrears, owed(), row(), say()]).toEqual([31_000, '620.00', '620.00', expect.stringContaining('620.00')])
  expect(listed().find(({ name }) => name === '好又多')?.arrears_price).toBe('620.00')
  expect([total() - before, sumOf(listed(), ({ arrears_price }) => toFen(arrears_price))]).toEqual([62_000, total()])
  // All of it can be paid without a question.
  expect(ok('custom/pay', { customer_id: customerid, pay_name: '现金', price: 620, arrears_price: '620.00' }))
  ok('finance/offline_audit', { id, status: '2' })
  expect([customer().arrears, owed()]).toEqual([0, '0.00'])
})

function changed(id: number, fields: object = {}, quantity = 10) {
  ok('order/apply_edit', { id })
  const [wish] = ok<{ id: number }[]>('finance/order_audit', { type: '3' })
  ok('finance/apply_edit', { id: wish!.id, audit_status: '1' })
  ok('order/edit', { id, no_audit: 1, goods_list: goods(quantity, detail(id).goods_info[0]!.id), ...fields })
}

test('money that was paid for an order follows the customer when the order gets smaller, goes to another or is cancelled', () => {
  const id = order()
  collect(310)
  changed(id, {}, 6)
  expect([customer().arrears, open()]).toEqual([-12_400, []])
  const other = addCustomer(records, { name: '隔壁' }).customer_id
  changed(id, { customerid: other }, 6)
  expect([customer().arrears, records.need(Customers, other).arrears]).toEqual([-31_000, 18_600])
  const second = order(5)
  changed(second, { no_audit: 0 }, 5)
  ok('order/del', { id: second })
  order(20)
  expect([customer().arrears, open()]).toEqual([31_000, [31_000]])
})

test('a discount stays with its order while that is changed, and goes with it', () => {
  const id = order()
  collect(250, 60)
  changed(id)
  expect([customer().arrears, open()]).toEqual([0, []])
  changed(id, {}, 1)
  expect([customer().arrears, open()]).toEqual([-25_000, []])
  changed(id, { no_audit: 0 }, 10)
  expect(customer().arrears).toBe(-25_000)
  ok('order/del', { id })
  expect(customer().arrears).toBe(-25_000)
})

test('an order that is given to another customer, or deleted, is on no form any more, and the form can be corrected', () => {
  const [given, deleted] = [order(), order(5)]
  const sent = { customer_id: customerid, pay_type: 'cash', total_pay_price: 465 }
  const form = ok('order/add_edit_cash_form', { ...sent, pay_list: `${given}_310,${deleted}_155` })
  const other = addCustomer(records, { name: '隔壁' }).customer_id
  changed(given, { customerid: other })
  changed(deleted, { no_audit: 0 }, 5)
  ok('order/del', { id: deleted })

  ok('order/add_edit_cash_form', { pay_list: `${given}_310`, pay_type: 'cash', no_audit: 1 })
  ok('order/add_edit_cash_form', { ...sent, id: form.id, note: '错了', pay_list: '' })
  ok('order/cash_form_audit', { id: form.id, status: '1' })
  expect([customer().arrears, records.need(Customers, other).arrears]).toEqual([-46_500, 0])
})

test('an advance whose payment is reversed after its use does not come back with that use', () => {
  const collectOn = (id: number, more: object) =>
    ok('order/add_edit_cash_form', { pay_list: `${id}_310`, pay_type: 'cash', no_audit: 1, ...more })
  const ahead = collectOn(order(), { total_pay_price: 410, bill_type: '预收款' })
  const using = collectOn(order(11), { total_pay_price: 210, advance_price: 100 })
  for (const { id } of [ahead, using]) ok('order/rollback_cash_form', { id })
  expect(customer()).toMatchObject({ arrears: 65_100, advance: 0, loose: 0 })
})
