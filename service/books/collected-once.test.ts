// Two people do not collect or pay one debt, and what was free comes back free.
import { expect, test } from 'vitest'
import { BEARER } from '@/contract/expenses'
import { clock } from '../core/clock'
import { ExpenseCategories } from '../finance/tables'
import { ask, customer, customerid, detail, records, rows, till } from '../sales-orders/fixture'
import { openDocuments } from './settlement'
import { customer as customerOf } from './sides'
import { ReceiptForms } from './tables/settlement'

function ok<T = { id: number }>(path: string, fields: object) {
  const { status, msg, data } = ask<T>(`/api/${path}`, fields)
  expect(status, msg).toBeGreaterThanOrEqual(0)
  return data
}
const goods = (quantity: number, price: number, isgift = 0) =>
  `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_${price}_0_${isgift}`
function sell(...lines: string[]) {
  const { id } = ok('order/add', { goods_list: lines.join(), customerid, cash_type: 2, no_audit: 1, note: clock.now() })
  ok('order/send_order', { id })
  return id
}
let payments = 0
const pay = (price: number, seen: object = {}) =>
  ask('/api/custom/pay', { customer_id: customerid, pay_name: '现金', price, marke: String(++payments), ...seen })
const collecting = (id: number, amount: number) => ok('order/add_edit_cash_form', { pay_list: `${id}_${amount}`, pay_type: 'cash' })
const open = () => openDocuments(records, customerOf(customerid)).map((each) => each.open)

test('whoever pays is asked again where the debt has changed, or forms wait', () => {
  const [first] = [sell(goods(10, 31)), sell(goods(10, 31))]
  expect(pay(100, { arrears_price: '620.00' }).status).toBe(1)
  const changed = pay(100, { arrears_price: '620.00' })
  expect(changed).toMatchObject({ status: -1, msg: expect.stringContaining('520.00'), data: { arrears_price: '520.00' } })
  expect(pay(100, changed.data as object).status).toBe(1)

  collecting(first, 110)
  const seen = { arrears_price: '420.00' }
  // The very sum of an order that nobody has filed is clear.
  expect([pay(100, seen).status, pay(310, seen).status, open()]).toEqual([-1, 1, [11_000]])
  const covered = pay(110, { arrears_price: '110.00' })
  expect([covered, customer().arrears]).toMatchObject([{ status: -1, data: { waiting_price: '110.00' } }, 11_000])
  expect([pay(110, covered.data as object).status, customer().arrears]).toEqual([1, 0])

  // The form has collected what is no longer owed: whoever passes it hears so, and all of it is booked.
  const { id } = records.first(ReceiptForms)!
  const decide = (seen: object) => ask('/api/order/cash_form_audit', { id, status: '1', ...seen })
  const surplus = decide({ surplus_price: '0.00' })
  expect([surplus, customer().arrears]).toMatchObject([{ status: -1, msg: expect.stringContaining('多收的¥110.00记为客户的余款') }, 0])
  expect([decide(surplus.data as object).status, customer().arrears, open()]).toEqual([1, -11_000, []])
  // A colleague who is slower hears that, and is not asked first.
  expect(decide({ surplus_price: '0.00' }).msg).toContain('已经审核')
  sell(goods(10, 31))
  expect([customer().arrears, open()]).toEqual([20_000, [20_000]])
})

test('whoever collects the very sum that a colleague has filed is asked first, whatever else is owed', () => {
  const [, second] = [sell(goods(10, 31)), sell(goods(10, 31))]
  ok('order/add_edit_cash_form', { pay_list: `${second}_310`, pay_type: 'cash', total_pay_price: 300, zekou_price: 10 })
  const question = pay(300, { arrears_price: '620.00' })
  expect([question, customer().arrears]).toMatchObject([
    { status: -1, msg: expect.stringContaining('¥310.00已有收款单待处理，有一笔正好是¥300.00') },
    62_000,
  ])
  // It pays what was filed, so whoever passes that is asked too.
  expect([pay(300, question.data as object).status, open()]).toEqual([1, [31_000, 1000]])
})

test('the very sum of two orders pays the one that is on no form', () => {
  const [first] = [sell(goods(10, 33)), sell(goods(10, 33))]
  ok('order/add_edit_cash_form', { pay_list: `${first}_330`, pay_type: 'cash', total_pay_price: 320, zekou_price: 10 })
  pay(330)
  expect(openDocuments(records, customerOf(customerid)).filter(({ order_amount }) => order_amount === 33_000)).toMatchObject([
    { id: first },
  ])
})

test('of two equal orders a further payment pays the one that no receipt has collected', () => {
  const [, second] = [sell(goods(10, 33)), sell(goods(10, 33))]
  const { id } = collecting(second, 330)
  pay(330)
  expect([ask('/api/order/cash_form_audit', { id, status: '1', surplus_price: '0.00' }).status, open()]).toEqual([1, []])
})

test('what a waiting form has collected beyond its documents is about to pay other debts', () => {
  const [, second] = [sell(goods(10, 31)), sell(goods(10, 31))]
  ok('order/add_edit_cash_form', { pay_list: `${second}_310`, pay_type: 'cash', total_pay_price: 620 })
  expect(pay(310, { arrears_price: '620.00' })).toMatchObject({ status: -1, data: { waiting_price: '620.00' } })
})

test('whoever brings all that nobody has filed is not asked, unless as much was filed', () => {
  const first = sell(goods(10, 31))
  sell(goods(10, 20))
  sell(goods(10, 15))
  collecting(first, 310)
  expect([pay(350, { arrears_price: '660.00' }).status, open()]).toEqual([1, [31_000]])
  sell(goods(10, 20))
  sell(goods(10, 11))
  expect(pay(310, { arrears_price: '620.00' }).status).toBe(-1)
})

test('whoever passes a receipt whose order was paid otherwise is asked, also where it was corrected since', () => {
  const first = sell(goods(10, 31))
  const sent = { pay_type: 'cash', total_pay_price: 310 }
  const { id } = ok('order/add_edit_cash_form', { ...sent, pay_list: `${first}_310` })
  pay(310)
  const corrected = { ...sent, id, pay_list: `${first}_0`, note: '微信转来的' }
  for (const bill_type of ['预收款', '应收款']) ok('order/add_edit_cash_form', { ...corrected, bill_type })
  const questions = [
    ask('/api/order/cash_form_audit', { id, status: '1', surplus_price: '' }),
    ask('/api/order/add_edit_cash_form', { ...corrected, no_audit: 1, surplus_price: '' }),
  ]
  for (const { msg } of questions) expect(msg).toContain('多收的¥310.00记为客户的余款')
  // Its details show the sum of the orders that stand below it.
  expect(ok('order/cash_form_info', { id })).toMatchObject({ total_price: '0.00' })
  expect(customer().arrears).toBe(0)
  expect(ok('order/add_edit_cash_form', { ...corrected, no_audit: 1, ...(questions[1]!.data as object) })).toEqual({ id })
})

test('a receipt whose writer took an order off it says what it settles, and its money pays the other one unasked', () => {
  const [first, second] = [sell(goods(10, 31)), sell(goods(10, 20))]
  const sent = { pay_type: 'cash', total_pay_price: 510 }
  const { id } = ok('order/add_edit_cash_form', { ...sent, pay_list: `${first}_310,${second}_200` })
  ok('order/add_edit_cash_form', { ...sent, id, pay_list: `${first}_310` })
  expect(ok('order/cash_form_info', { id })).toMatchObject({ total_price: '310.00', total_pay_price: '510.00' })
  expect([ask('/api/order/cash_form_audit', { id, status: '1', surplus_price: '0.00' }).status, open()]).toEqual([1, []])
})

test('whoever passes a receipt of 预收款 whose order was paid otherwise reads that its money waits to be used', () => {
  const ahead = { pay_list: `${sell(goods(10, 31))}_310`, pay_type: 'cash', bill_type: '预收款' }
  const { id } = ok('order/add_edit_cash_form', ahead)
  pay(310)
  const question = ask('/api/order/cash_form_audit', { id, status: '1', surplus_price: '0.00' })
  expect(question.msg).toContain('多收的¥310.00记为客户的预收款。')
  ok('order/cash_form_audit', { id, status: '1', ...Object(question.data) })
  expect(customer()).toMatchObject({ arrears: 0, advance: 31_000 })
})

test('a payment of more than is owed is asked about first, since nothing takes it back', () => {
  sell(goods(10, 31))
  const typed = pay(3100, { arrears_price: '310.00' })
  expect([typed, customer().arrears]).toMatchObject([{ status: -1, msg: expect.stringContaining('多收的¥2,790.00记为余款') }, 31_000])
  expect([pay(3100, typed.data as object).status, customer().arrears]).toEqual([1, -279_000])
})

const payBack = (price: number, seen: object = {}) =>
  ask('/api/finance/expenses_add', {
    add_time: clock.today(),
    pay_type: '0',
    info_list: `${records.first(ExpenseCategories)!.id}__${price}_`,
    undertaker_type: BEARER.customer,
    undertaker_id: customerid,
    marke: String(++payments),
    ...seen,
  })

test('what a customer gets back is at most his, or is asked about: what he has paid too much first, then his advance', () => {
  const id = sell(goods(10, 31))
  ok('order/add_edit_cash_form', { pay_list: `${id}_310`, pay_type: 'cash', total_pay_price: 810, bill_type: '预收款', no_audit: 1 })
  pay(100)
  const seen = { arrears_price: '-100.00', advance_price: '500.00' }
  const typed = payBack(6000, seen)
  expect([typed, customer()]).toMatchObject([
    { status: -1, msg: expect.stringContaining('多出的¥5,400.00') },
    { arrears: -10_000, advance: 50_000 },
  ])
  expect([payBack(400, seen).status, customer()]).toMatchObject([1, { arrears: 0, advance: 20_000 }])
  expect([payBack(200, seen).status, customer()]).toMatchObject([1, { arrears: 0, advance: 0 }])

  // A colleague has paid it back since the form was opened.
  const again = payBack(200, seen)
  expect([again, customer().arrears]).toMatchObject([{ status: -1, msg: expect.stringContaining('¥0.00') }, 0])
  expect([payBack(200, again.data as object).status, customer().arrears]).toEqual([1, 20_000])
  // He bears a cost, and has nothing that could go back.
  expect(payBack(85, { arrears_price: '200.00', advance_price: '0.00' }).status).toBe(1)
})

test('a deposit that a waiting receipt uses does not go back as well', () => {
  const ahead = { pay_type: 'cash', total_pay_price: 810, bill_type: '预收款', no_audit: 1 }
  ok('order/add_edit_cash_form', { pay_list: `${sell(goods(10, 31))}_310`, ...ahead })
  const use = { pay_list: `${sell(goods(10, 40))}_400`, pay_type: 'cash', total_pay_price: 0, advance_price: 400 }
  const { id } = ok('order/add_edit_cash_form', use)
  const debts = ok<{ name: string }[]>('report/customer_arrears_list', { page: 1, limit: 500 })
  expect(debts.find(({ name }) => name === '好又多')).toMatchObject({ arrears_price: '400.00', ahead_price: '500.00' })
  expect(ok('custom/get_user_info', { customer_id: customerid })).toMatchObject({ advance_price: '500.00', unused_advance: '100.00' })
  // Whoever corrects that receipt can use all of it.
  expect(ok('custom/get_user_info', { customer_id: customerid, form_id: id })).toMatchObject({ unused_advance: '500.00' })
  const question = payBack(500, { arrears_price: '400.00', advance_price: '500.00' })
  expect([question.msg, customer().advance]).toEqual([
    expect.stringMatching(/共¥100\.00，待审核的收款单已经用了400\.00。.*多出的¥400\.00/),
    50_000,
  ])
  expect([payBack(500, question.data as object).status, ask('/api/order/cash_form_audit', { id, status: '1' }).status]).toEqual([1, 1])
  expect([customer(), open()]).toMatchObject([{ arrears: 40_000, advance: 0 }, []])
})

test('money that goes back to the customer who paid too much was not collected', () => {
  const collected = () => Number(ask<Record<string, string>>('/api/supplier/get_info', {}).data.y_cash_money)
  sell(goods(10, 31))
  const before = collected()
  pay(3100)
  expect(payBack(2790).status).toBe(1)
  expect([collected() - before, customer().arrears, open()]).toEqual([expect.closeTo(310), 0, []])
})

test('what a form collects beyond its documents pays an opening debt first', () => {
  const id = sell(goods(10, 31))
  const { id: opening } = ok('beginning/insert_beginning_receivable', { customer_id: customerid, amount: 50 })
  ok('beginning/beginning_receivable_audit', { id: opening, status: '1' })
  const before = { ...customer() }
  ok('order/add_edit_cash_form', { pay_list: `${id}_310`, pay_type: 'cash', total_pay_price: 380, no_audit: 1 })
  expect(customer()).toMatchObject({ arrears: -2000, loose: -2000, advance: 0 })
  ok('order/rollback_cash_form', { id: records.first(ReceiptForms)!.id })
  expect(customer()).toMatchObject({ arrears: before.arrears, loose: before.loose, advance: 0 })
})

const bringBack = (...lines: string[]) =>
  ask<{ id: number }>('/api/beginning/beginning_sale_add', {
    goods_list: lines.map((line) => line.replace(/_0_\d$/, '_')).join(),
    customerid,
    pay_type: 1,
    back_type: 1,
    add_time: clock.today(),
  })

test('gifts come back for nothing, and once', () => {
  sell(goods(10, 31), goods(2, 0, 1))
  pay(310)
  const before = till()
  expect(bringBack(goods(12, 31)).msg).toMatch(/赠品只能按单价0退回，按这个单价最多能退10/)
  ok('beginning/beginning_sale_audit', { id: bringBack(goods(10, 31), goods(2, 0)).data.id, status: '1' })
  expect([before - till(), customer().arrears]).toEqual([31_000, 0])
})

test('a return at the price of an older sale counts against that one, and rounding leaves no fen behind', () => {
  const sales = [6.67, 6.67, 6.67, 9].map((price) => sell(goods(1, price)))
  const { id } = bringBack(`${rows[0].gid}_3_100_${rows[0].goods_attr}___${rows[0].id}_6.6667_0_0`).data
  ok('beginning/beginning_sale_audit', { id, status: '1' })
  expect([open(), customer().arrears, detail(sales[0]!).arrears_price]).toEqual([[900], 900, '0.00'])
})
