// What customers and suppliers would say of their account: what is paid is not asked for again, and nobody gets back more than they
// gave.
import { expect, test } from 'vitest'
import { BEARER } from '@/contract/expenses'
import { ONLINE_STATE } from '@/contract/online-orders'
import type { SalesReviewRow } from '@/contract/sales-orders'
import type { SalesReturnBill } from '@/contract/sales-returns'
import { clock } from '../core/clock'
import { ShippingPoints } from '../delivery/tables'
import { ExpenseCategories } from '../finance/tables'
import { addMember, bindMember } from '../members/register'
import { carryOver } from '../older-data/carry-over'
import { moveOrder, placeOrder } from '../online-orders/outside'
import { buying } from '../purchasing/fixture'
import { PurchaseOrders } from '../purchasing/tables'
import { ask, call, customer, customerid, detail, records, rows, service, till } from '../sales-orders/fixture'
import { SalesLines, SalesOrders } from '../sales-orders/tables'
import { asStored } from '../sales-returns/fixture'
import { BillLines, ReturnBills } from '../sales-returns/tables'
import { owner } from '../testing/people'
import { entriesOf } from './bills'
import { openDocuments } from './settlement'
import { customer as customerOf, supplier } from './sides'
import { CustomerLedger } from './tables/debts'
import { Customers, Suppliers } from './tables/parties'
import { ReceiptForms, Settlements } from './tables/settlement'

function ok<T = { id: number }>(path: string, fields: object) {
  const { status, msg, data } = ask<T>(`/api/${path}`, fields)
  expect(status, msg).toBeGreaterThanOrEqual(0)
  return data
}

const goods = (quantity: number) => `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_20`
const order = (quantity: number) =>
  ok('order/add', { goods_list: `${goods(quantity)}_0_0`, customerid, cash_type: 2, note: clock.now() }).id
const pass = (id: number) => ok('finance/offline_audit', { id, status: '2' })
const collect = (price: number) => ok('custom/pay', { customer_id: customerid, pay_name: '现金', price })
const open = () => openDocuments(records, customerOf(customerid)).map((each) => each.open)

test('a customer who pays before the order is passed owes it no more', () => {
  const id = order(10)
  collect(250)
  pass(id)
  expect([customer().arrears, open()]).toEqual([-5000, []])

  // Changed before it ships, the order gives back what it does not need.
  ok('order/apply_edit', { id })
  const [wish] = ok<{ id: number }[]>('finance/order_audit', { type: '3' })
  ok('finance/apply_edit', { id: wish!.id, audit_status: '1' })
  ok('order/edit', { id, no_audit: 1, goods_list: `${goods(5)}_0_0_${detail(id).goods_info[0]!.id}` })
  const second = order(20)
  pass(second)
  expect([customer().arrears, open()]).toEqual([25_000, [25_000]])
})

test('what comes back settles what is open, before any payment does', () => {
  pass(order(10))
  const bill = ok('beginning/beginning_sale_add', { goods_list: `${goods(3)}_`, customerid, pay_type: 2, add_time: clock.today() })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  expect(open()).toEqual([14_000])
  collect(40)
  expect(open()).toEqual([10_000])
  collect(100)
  expect([customer().arrears, open()]).toEqual([0, []])
})

test('what is let off of a payment that was reversed after its goods had been paid back stays let off', () => {
  const id = order(10)
  pass(id)
  ok('order/send_order', { id })
  const { id: form } = ok('order/add_edit_cash_form', { pay_list: `${id}_200`, pay_type: 'cash', pay_name: '现金', no_audit: 1 })
  const bill = ok('beginning/beginning_sale_add', { goods_list: `${goods(10)}_`, customerid, pay_type: 1, back_type: 1 })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  ok('order/rollback_cash_form', { id: form })
  ok('custom/pay', { customer_id: customerid, pay_name: '现金', price: 190, discount_price: 10 })
  expect([customer().arrears, open()]).toEqual([0, []])
})

test('what a supplier has got, or bears, is not paid again when the goods arrive', () => {
  const { purchase, line } = buying(service)
  const { suppliers_id } = ok<{ suppliers_id: number }>('suppliers/add_edit', { suppliers_name: '账本供货商' })
  const party = supplier(suppliers_id)
  const pay = (price: number) => ask('/api/suppliers/pay', { suppliers_id, pay_name: '现金', price })
  const { id } = purchase(line(100), { suppliers_id }).data
  ok('finance/purchase_audit', { id, status: '1' })
  pay(900)
  ok('finance/expenses_add', {
    add_time: clock.today(),
    pay_type: '0',
    info_list: `${records.first(ExpenseCategories)!.id}__80_`,
    undertaker_type: BEARER.supplier,
    undertaker_id: suppliers_id,
  })
  const arrive = () => ok('supplier_purchase/instorage', { id, goods_list: '' })
  const openNow = () => openDocuments(records, party).map((each) => each.open)
  arrive()
  expect(openNow()).toEqual([2000])
  expect(ask('/api/supplier_purchase/confirm_pay', { id, pay_name: '现金', cash_price: '1000', advance_price: 0 }).status).toBe(-1)

  // Refused, the arrival gives the money back to the next one.
  ok('finance/instorage_audit', { id, status: '-1' })
  expect([records.need(Suppliers, suppliers_id).arrears, records.need(PurchaseOrders, id).settled]).toEqual([-98_000, 0])
  arrive()
  expect(openNow()).toEqual([2000])
})

/** 50 pieces at 20 that have arrived, paid with 800 and a discount of 200, or as `receipt` says. */
function sold(receipt: object = { total_pay_price: '800', zekou_price: '200' }) {
  const id = order(50)
  pass(id)
  ok('order/send_order', { id })
  ok('order/add_edit_cash_form', { pay_list: `${id}_1000`, pay_type: 'cash', no_audit: 1, ...receipt })
  return { id, line: detail(id).goods_info[0]!.id }
}
const [PAID_BACK, SET_OFF] = [1, 5]
function backOnOrder(line: number, quantity: number, refund: number) {
  ok('order/back_order', { back_list: `${line}_${quantity}_20_${refund}_${rows[0].wid}_1_` })
  ok('order/confirm_back', { id: line, status: '2' })
}
const writeBill = (goods_list: string, refund: number) =>
  ask<{ id: number }>('/api/beginning/beginning_sale_add', {
    goods_list,
    customerid,
    pay_type: refund === PAID_BACK ? 1 : 2,
    back_type: 1,
    add_time: clock.today(),
  })
const backByBill = (line: number | '', quantity: number, refund: number) =>
  ok('beginning/beginning_sale_audit', { id: writeBill(`${goods(quantity)}_${line && `0_个_1_${line}`}`, refund).data.id, status: '1' })

test.each<[string, (line: number) => void, paidBack: number, credit: number]>([
  ['on its order, paid back', (line) => backOnOrder(line, 50, PAID_BACK), 800, 0],
  ['on its order, set off', (line) => backOnOrder(line, 50, SET_OFF), 0, 800],
  ['by a bill that names it, paid back', (line) => backByBill(line, 50, PAID_BACK), 800, 0],
  ['by a bill that names it, set off', (line) => backByBill(line, 50, SET_OFF), 0, 800],
  ['by a bill that names no sale', () => backByBill('', 50, PAID_BACK), 800, 0],
  ['in two ways', (line) => (backOnOrder(line, 25, PAID_BACK), backOnOrder(line, 25, SET_OFF)), 500, 300],
  ['by a bill, then on its order', (line) => (backByBill(line, 30, SET_OFF), backOnOrder(line, 20, PAID_BACK)), 200, 600],
])('a discount is no money: a whole sale that comes back %s', (_, back, paidBack, credit) => {
  const { line } = sold()
  const cash = till()
  back(line)
  expect([cash - till(), customer().arrears]).toEqual([paidBack * 100, credit && -credit * 100])
})

test('what comes back of one order pays none that a waiting receipt has collected', () => {
  const { line } = sold({})
  const [collected, other] = [order(10), order(9)]
  pass(collected)
  pass(other)
  ok('order/add_edit_cash_form', { pay_list: `${collected}_200`, pay_type: 'cash' })
  backOnOrder(line, 1, SET_OFF)
  expect(open()).toEqual([20_000, 16_000])
})

test('a plain payment lets off no more than it leaves owed, and that is no money either', () => {
  const id = order(50)
  pass(id)
  ok('order/send_order', { id })
  const pay = (discount_price: number) => ask('/api/custom/pay', { customer_id: customerid, pay_name: '现金', price: 800, discount_price })
  expect([pay(2000).msg, pay(200).status]).toEqual([expect.stringContaining('只欠200.00'), 1])
  const cash = till()
  backOnOrder(detail(id).goods_info[0]!.id, 50, PAID_BACK)
  expect([cash - till(), customer().arrears]).toEqual([80_000, 0])
})

test('a receipt that is reversed after everything came back leaves nothing, and no discount either', () => {
  const { line } = sold()
  const form = records.first(ReceiptForms)!.id
  backOnOrder(line, 50, SET_OFF)
  ok('order/rollback_cash_form', { id: form })
  expect([customer().arrears, open()]).toEqual([0, []])
})

/** Opens the books as a former version left them. */
function carryOverFormer() {
  for (const { id } of records.find(Settlements)) records.change(Settlements, id, { let_off: undefined })
  carryOver(call)
}

test('what a form brought too much, and what a bill gave back, pays the next order since an earlier version', () => {
  const { line } = sold({ total_pay_price: '1080' })
  const bill = records.need(ReturnBills, (backByBill(line, 10, SET_OFF), records.first(ReturnBills)!.id))
  const form = records.first(ReceiptForms)!
  // That version filed all of it as paid ahead, and left the credit on the bill.
  const [entry] = entriesOf(records, CustomerLedger, { kind: 'receiptForm', id: form.id })
  const later = records.find(CustomerLedger, { where: { party_id: customerid, id: { above: entry!.id } } })
  for (const each of [entry!, ...later]) records.change(CustomerLedger, each.id, { balance: each.balance + 8000, loose: undefined })
  records.change(CustomerLedger, entry!.id, { amount: -100_000, advance: 8000 })
  const [note] = entriesOf(records, Settlements, { kind: 'salesReturnBill', id: bill.id })
  records.change(Settlements, note!.id, { amount: -20_000 })
  records.change(ReturnBills, bill.id, { open: -20_000 })
  records.change(Customers, customerid, { arrears: -20_000, advance: 8000, loose: 0 })

  carryOver(call)
  expect(customer()).toMatchObject({ arrears: -28_000, advance: 0, loose: -28_000 })
  pass(order(50))
  expect(open()).toEqual([72_000])
  ok('beginning/beginning_order_apply', { order_id: bill.id })
  ok('finance/confirm_beginning_apply', { id: bill.id, audit_status: '1' })
  ok('beginning/beginning_sale_add', asStored(records, bill.id))
  expect(customer().arrears).toBe(92_000)
  ok('order/rollback_cash_form', { id: form.id })
  expect([customer().arrears, open()]).toEqual([200_000, [100_000, 100_000]])
})

test('a return bill that waits in an earlier version counts against the newest sale too', () => {
  const { line } = sold({})
  const { id } = writeBill(`${goods(10)}_`, PAID_BACK).data
  records.change(BillLines, records.first(BillLines, { bill_id: id })!.id, { claims: undefined })
  records.change(SalesLines, line, { returning: 0 })
  carryOverFormer()
  expect(records.need(SalesLines, line).returning).toBe(10)
})

const agreedReturn = () => ok<{ id: number }[]>('order/offline_order_apply_list', { page: '1' })[0]!.id

test('a return that an earlier version booked without a note can be changed more than once', () => {
  const { line } = sold()
  backOnOrder(line, 10, PAID_BACK)
  records.removeAll(Settlements, { bill_kind: 'salesLineReturn' })
  records.change(Settlements, records.first(Settlements, {}, ['id'])!.id, { party_id: undefined })
  carryOver(call)
  const agreed = [customer().arrears, till()]
  for (const _ of [1, 2]) {
    const id = agreedReturn()
    ok('order/offline_order_apply', { id })
    ok('finance/confirm_back_apply', { id, audit_status: '0' })
    expect([customer().arrears, till()]).toEqual([0, agreed[1]! + 20_000])
    backOnOrder(line, 10, PAID_BACK)
    expect([customer().arrears, till()]).toEqual(agreed)
  }
})

test('a return bill that an earlier version left open settles the sale that it gives back', () => {
  const id = order(50)
  pass(id)
  ok('order/send_order', { id })
  backByBill(detail(id).goods_info[0]!.id, 10, SET_OFF)
  const bill = records.first(ReturnBills)!
  records.change(SalesOrders, id, { returned: 0, open: 100_000 })
  records.change(ReturnBills, bill.id, { settled: 0, open: -20_000 })
  const [note] = records.find(Settlements, { where: { bill_kind: 'salesReturnBill', bill_id: bill.id } })
  records.change(Settlements, note!.id, { party_id: undefined, returned: 0, amount: 0, credited: 20_000 } as object)
  records.change(Settlements, records.first(Settlements, {}, ['id'])!.id, { party_id: undefined })
  carryOver(call)
  expect([open(), records.need(SalesOrders, id).returned]).toEqual([[80_000], 20_000])
})

test('discounts that earlier versions gave are no money either', () => {
  const { line } = sold()
  carryOverFormer()
  backOnOrder(line, 50, SET_OFF)
  expect(customer().arrears).toBe(-80_000)
})

test('a return that was agreed to is closed with its discount', () => {
  const { line } = sold()
  backOnOrder(line, 50, SET_OFF)
  const [agreed] = ok<{ id: number }[]>('order/offline_order_apply_list', { page: '1' })
  ok('order/offline_order_apply', { id: agreed!.id })
  ok('finance/confirm_back_apply', { id: agreed!.id, audit_status: '0' })
  expect([customer().arrears, open()]).toEqual([0, []])
  backOnOrder(line, 50, SET_OFF)
  expect(customer().arrears).toBe(-80_000)
})

test('a discount that a later return took back is given again once the first return is closed', () => {
  const { line } = sold()
  backOnOrder(line, 25, SET_OFF)
  const [first] = ok<{ id: number }[]>('order/offline_order_apply_list', { page: '1' })
  backOnOrder(line, 25, SET_OFF)
  expect(customer().arrears).toBe(-80_000)
  ok('order/offline_order_apply', { id: first!.id })
  ok('finance/confirm_back_apply', { id: first!.id, audit_status: '0' })
  // He keeps goods of 500 yuan and the discount of 200 on them, and has paid 800.
  expect(customer().arrears).toBe(-50_000)
})

test('goods come back once, whether or not their bill names the sale', () => {
  const { line } = sold({})
  const bill = writeBill(`${goods(53)}_`, PAID_BACK).data.id
  expect(ask('/api/order/back_order', { back_list: `${line}_1_20_1_${rows[0].wid}_1_` }).msg).toContain('最多还能退0')
  expect(ok<SalesReturnBill>('beginning/beginning_order_info', { order_id: bill }).order_goods[0]!.beyond).toMatch(/ 3\D/)
  ok('beginning/beginning_sale_audit', { id: bill, status: '-1' })
  backOnOrder(line, 50, PAID_BACK)
  expect(customer().arrears).toBe(0)
})

test('a bill that names its sale pays back no more than its price, and nothing that was not paid', () => {
  const id = order(5)
  pass(id)
  ok('order/send_order', { id })
  const named = (price: number) => `${goods(5).replace(/20$/, String(price))}_0_个_1_${detail(id).goods_info[0]!.id}`
  expect(writeBill(named(400), PAID_BACK).msg).toContain('不能高于成交价20.00')
  expect(writeBill(named(20), PAID_BACK).msg).toContain('只收了0.00')
  collect(100)
  ok('beginning/beginning_sale_audit', { ...writeBill(named(20), PAID_BACK).data, status: '1' })
})

test('a bill that names no sale pays back what was paid on the newest, and its reviewer sees how much', () => {
  const id = order(50)
  pass(id)
  ok('order/send_order', { id })
  collect(300)
  expect(writeBill(`${goods(1).replace(/20$/, '21')}_`, PAID_BACK).msg).toContain('不能高于成交价20.00')
  // Three pieces are of no sale: the customer had them before the company moved in.
  const bill = writeBill(`${goods(53)}_`, PAID_BACK).data
  const [waiting] = ok<SalesReviewRow[]>('finance/order_audit', { type: '2', customer_id: customerid })
  expect(waiting).toMatchObject({ order_amount: '1060.00', refund_name: '退还现款 ¥360.00（现金）' })
  const cash = till()
  ok('beginning/beginning_sale_audit', { ...bill, status: '1' })
  expect([cash - till(), customer().arrears, open()]).toEqual([36_000, 0, []])

  ok('beginning/beginning_order_apply', { order_id: bill.id })
  ok('finance/confirm_beginning_apply', { id: bill.id, audit_status: '1' })
  ok('beginning/beginning_sale_add', asStored(records, bill.id))
  expect([cash - till(), customer().arrears, open()]).toEqual([0, 70_000, [70_000]])
})

test('goods that a customer got by a repair or the web shop bring no money while he owes for them', () => {
  const { shipping_id } = records.first(ShippingPoints, {})!
  const repair = { goods_list: `${goods(5)}_`, customerid, shipping_id, cash_type: 2, repair_cost: 50 }
  const { id } = ok('after_sale/repair_insert_edit', repair)
  ok('finance/offline_repair_audit', { id, status: '2' })
  ok('after_sale/offline_repair_send', { id, shipping_id })

  const shop = owner(service)
  const { user_id } = addMember(records, { user_name: '老梁', mobile_phone: '13511112222' })
  bindMember(records, customerid, user_id)
  const { order_id } = placeOrder(shop, { user_id, lines: [{ stock_id: rows[0].id, quantity: 5, price: 2000 }] })
  for (const state of [ONLINE_STATE.paid, ONLINE_STATE.confirmed]) moveOrder(shop, order_id, state, { money_paid: 0 })
  ok('order/to_shipping', { order_id, shipping_id, invoice_no: 'SF1' })
  collect(60)

  const before = till()
  const terms = { customerid, pay_type: 1, back_type: 1, add_time: clock.today() }
  const bill = ok('beginning/beginning_sale_add', { goods_list: `${goods(10)}_`, ...terms })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  // He gave 60 yuan, and keeps a repair of 50.
  expect([before - till(), customer().arrears]).toEqual([1000, 0])
})
