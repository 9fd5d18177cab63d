// What a customer or a supplier would say of their account: what is paid is not asked for again.
import { expect, test } from 'vitest'
import { BEARER } from '@/contract/expenses'
import { clock } from '../core/clock'
import { buying } from '../purchasing/fixture'
import { PurchaseOrders } from '../purchasing/tables'
import { ask, customer, customerid, detail, records, rows, service } from '../sales-orders/fixture'
import { Suppliers } from '../suppliers/tables'
import { openDocuments } from './settlement'
import { customer as customerOf, supplier } from './sides'
import { ExpenseCategories } from './tables'

/**
 * A refused step fails the test with its message, so later figures are not checked against a
 * half-made case.
 */
function ok<T = { id: number }>(path: string, fields: object) {
  const { status, msg, data } = ask<T>(`/api/${path}`, fields)
  expect(status, msg).toBeGreaterThanOrEqual(0)
  return data
}

const goods = (quantity: number) => `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_20`
const order = (quantity: number) =>
  ok('order/add', { goods_list: `${goods(quantity)}_0_0`, customerid, cash_type: 2, note: clock.now() }).id
const pass = (id: number) => ok('finance/offline_audit', { id, status: '2' })
/**
 * Prices are sent in yuan, while arrears and open amounts are read in fen: 250 here counts as
 * 25000 there.
 */
const collect = (price: number) => ok('custom/pay', { customer_id: customerid, pay_name: '现金', price })
/**
 * What is open on each document; a credit, such as a return bill, stands below 0.
 */
const open = () => openDocuments(records, customerOf(customerid)).map((each) => each.open)

test('a customer who pays before the order is passed owes it no more', () => {
  const id = order(10)
  collect(250)
  pass(id)
  // The order comes to 10 × 20 = 200 yuan and 250 were paid, so 50 are left to the customer's
  // credit and no document is open.
  expect([customer().arrears, open()]).toEqual([-5000, []])

  // Changed before it ships, the order gives back what it does not need.
  ok('order/apply_edit', { id })
  // The change request is taken from the queue of finance, and its own id is what finance answers.
  const [wish] = ok<{ id: number }[]>('finance/order_audit', { type: '3' })
  ok('finance/apply_edit', { id: wish!.id, audit_status: '1' })
  ok('order/edit', { id, no_audit: 1, goods_list: `${goods(5)}_0_0_${detail(id).goods_info[0]!.id}` })
  const second = order(20)
  pass(second)
  // Cut to 5, the first order needs 100 of the 250 yuan and frees 150. The second comes to 400, so
  // 250 remain, as debt and as the one open amount.
  expect([customer().arrears, open()]).toEqual([25_000, [25_000]])
})

test('a payment first uses the credits that a customer has', () => {
  pass(order(10))
  const bill = ok('beginning/beginning_sale_add', { goods_list: `${goods(3)}_`, customerid, pay_type: 2, add_time: clock.today() })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  // The order stands open with 200 yuan and the return of 3 × 20 as a credit of 60.
  expect(open()).toEqual([20_000, -6000])
  collect(40)
  // The 40 paid and the credit of 60 together settle 100 of the 200 yuan. Without the credit 160
  // would stay open.
  expect(open()).toEqual([10_000])
  collect(100)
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
  // A cost that the supplier bears counts towards what they are owed just as a payment does.
  ok('finance/expenses_add', {
    add_time: clock.today(),
    pay_type: '0',
    info_list: `${records.first(ExpenseCategories)!.id}__80_`,
    undertaker_type: BEARER.supplier,
    undertaker_id: suppliers_id,
  })
  // A function, because the goods arrive twice: once before the refusal and once after it.
  const arrive = () => ok('supplier_purchase/instorage', { id, goods_list: '' })
  const openNow = () => openDocuments(records, party).map((each) => each.open)
  arrive()
  // The goods come to 1000 yuan. With 900 paid and 80 borne by the supplier, 20 are open.
  expect(openNow()).toEqual([2000])
  // Paying the full 1000 again is refused, as most of it has been settled already.
  expect(ask('/api/supplier_purchase/confirm_pay', { id, pay_name: '现金', cash_price: '1000', advance_price: 0 }).status).toBe(-1)

  // Refused, the arrival gives the money back to the next one.
  ok('finance/instorage_audit', { id, status: '-1' })
  // Nothing is settled on the purchase any more, and the 900 and 80 yuan stand as a credit of
  // 98000 fen.
  expect([records.need(Suppliers, suppliers_id).arrears, records.need(PurchaseOrders, id).settled]).toEqual([-98_000, 0])
  arrive()
  // The same 20 yuan as at the first arrival: the credit was neither lost nor used twice.
  expect(openNow()).toEqual([2000])
})
