import { expect, test } from 'vitest'
import type { OpenDocument } from '@/contract/sales-orders'
import { moveStock } from '../books/stock'
import { StockRows } from '../books/tables/stock'
import { addCustomer } from '../customers/register'
import { addGoods } from '../goods/new-goods'
import { addSpecification } from '../goods/specifications'
import { ask, call, customer, customerid, detail, records, rows, stock, till } from './fixture'

/** An order that has arrived at the customer: 10 pieces at 20 yuan less 10 percent. */
function delivered(fields: object = {}) {
  const goods_list = `${rows[0].gid}_10_90_${rows[0].goods_attr}_x__${rows[0].id}_20_0_0`
  const { id } = ask<{ id: number }>('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1, ...fields }).data
  for (const step of ['send_order', 'confirm_order']) expect(ask(`/api/order/${step}`, { id }).status).toBe(1)
  return id
}

const collect = (fields: object) =>
  ask<{ id: number }>('/api/order/add_edit_cash_form', { pay_type: 'cash', bill_type: '应收款', ...fields })
const decide = (id: number, status = '1') => ask('/api/order/cash_form_audit', { id, status })

test('a receipt is booked once finance passes it, and can be taken back once', () => {
  const order = delivered()
  const cash = till()
  const { data } = collect({ pay_list: `${order}_100`, total_pay_price: '90', zekou_price: '10' })
  expect(collect({ pay_list: `${order}_10` })).toMatchObject({ status: -1, msg: expect.stringContaining('已有待审核的收款单') })
  expect([customer().arrears, ask<OpenDocument[]>('/api/order/get_pay_list', { customer_id: customerid }).data]).toEqual([
    18000,
    [expect.objectContaining({ id: order, arrears_price: '180.00', two_pay: 1 })],
  ])
  const books = () => [customer().arrears, till() - cash, detail(order).arrears_price]
  for (const status of [1, -1]) {
    expect(decide(data.id).status).toBe(status)
    expect(books()).toEqual([8000, 9000, '80.00'])
    expect(detail(order)).toMatchObject({ cash_price: '90.00', discount_price: '10.00' })
  }
  for (const status of [1, -1]) {
    expect(ask('/api/order/rollback_cash_form', { id: data.id }).status).toBe(status)
    expect(books()).toEqual([18000, 0, '180.00'])
  }
})

test('money that is filed as paid ahead waits for a form that uses it', () => {
  const first = delivered()
  decide(collect({ pay_list: `${first}_180`, total_pay_price: '200', bill_type: '预收款' }).data.id)
  expect([customer().arrears, customer().advance, detail(first).confirm_pay]).toEqual([0, 2000, 1])
  const next = delivered({ address: '二店' })
  const advance = { pay_list: `${next}_20.00`, bill_type: '预收冲应收', total_pay_price: '20' }
  expect(collect({ ...advance, pay_list: `${next}_30`, total_pay_price: '30' }).msg).toBe('客户的预收余额只有20.00')
  const cash = till()
  // A form that tells money and advance apart moves both as it says, and no other one uses the same advance while it waits.
  const { data: waiting } = collect({ ...advance, total_pay_price: '15', advance_price: '5' })
  const third = { ...advance, pay_list: `${delivered({ address: '三店' })}_20` }
  expect(collect(third).msg).toBe('客户的预收余额只有15.00，待审核的收款单已经用了5.00')
  decide(waiting.id)
  expect([customer().arrears, customer().advance, till() - cash]).toEqual([34000, 1500, 1500])
  decide(collect({ ...advance, pay_list: `${next}_15`, total_pay_price: '15' }).data.id)
  expect([customer().arrears, customer().advance, till() - cash]).toEqual([32500, 0, 1500])
})

test.each([
  ['nothing chosen', () => '', {}, '请选择要收款的单据，并填写本次结算金额'],
  ['more than is open', (id: number) => `${id}_180.01`, {}, '只差180.00没有结算'],
  ['one order twice', (id: number) => `${id}_1,${id}_1`, {}, '重复了'],
  ['less money than it settles', (id: number) => `${id}_100`, { total_pay_price: 60 }, '收款金额少于结算的100.00'],
  ['a discount above what it settles', (id: number) => `${id}_1`, { total_pay_price: 0, zekou_price: 100 }, '折扣不能超过结算金额'],
  ['no account for a transfer', (id: number) => `${id}_100`, { pay_type: 'transfer' }, '请选择收款账号'],
])('a receipt with %s is refused', (_, list, fields, msg) => {
  expect(collect({ pay_list: list(delivered()), ...fields })).toMatchObject({ status: -1, msg: expect.stringContaining(msg) })
})

test('money that is sent twice is booked once, also when other money came in between', () => {
  const order = delivered()
  const receive = (amount: number) => collect({ pay_list: `${order}_${amount}`, no_audit: 1 }).status
  const pay = (price: number) => ask('/api/custom/pay', { customer_id: customerid, pay_name: '现金', price }).status
  expect([receive(50), receive(20), receive(50), pay(10), pay(5), pay(10)]).toEqual([1, 1, -1, 1, 1, -1])
  expect(customer().arrears).toBe(9500)
})

test('an order that is changed after a part was collected keeps that, up to what it costs', () => {
  const line = (quantity: number, id: number) => `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}_x__${id}_10_0_0`
  const { id } = ask<{ id: number }>('/api/order/add', { goods_list: line(5, rows[0].id), customerid, cash_type: 2, no_audit: 1 }).data
  const { data: receipt } = collect({ pay_list: `${id}_30` })
  const change = (quantity: number, no_audit = 1, fields = {}) => {
    ask('/api/order/apply_edit', { id })
    const [wish] = ask<{ id: number }[]>('/api/finance/order_audit', { type: '3' }).data
    if (wish) ask('/api/finance/apply_edit', { id: wish.id, audit_status: '1' })
    return ask('/api/order/edit', { id, no_audit, goods_list: `${line(quantity, 0)}_${detail(id).goods_info[0]!.id}`, ...fields })
  }
  const books = () => [customer().arrears, detail(id).cash_price, detail(id).arrears_price]
  // Paid at once, it would take again what the form has collected.
  expect(change(5, 1, { cash_type: 1, cash_way: '1' }).msg).toContain('已有待审核的收款单')
  decide(receipt.id)
  change(2)
  expect(books()).toEqual([-1000, '20.00', '0.00'])
  change(2, 0, { cash_type: 1, cash_way: '1' })
  expect(ask<{ pays: string }[]>('/api/finance/order_audit', { type: '1' }).data[0]!.pays).toBe('已收款')
  change(8, 1, { cash_type: 2 })
  expect(books()).toEqual([5000, '30.00', '50.00'])
  // Paid at once, it takes only what is missing.
  const cash = till()
  change(8, 1, { cash_type: 1, cash_way: '1' })
  expect([...books(), till() - cash]).toEqual([0, '80.00', '0.00', 5000])
  change(8, 1, { cash_type: 2 })
  // In other hands it owes all, and the money stays with whoever paid it.
  const other = addCustomer(records, { name: '隔壁' }).customer_id
  change(8, 1, { customerid: other })
  expect(books()).toEqual([-3000, '0.00', '80.00'])
  change(8, 1, { customerid })
  // Under review it owes nothing, even if the money is taken back meanwhile.
  change(9, 0)
  ask('/api/order/rollback_cash_form', { id: receipt.id })
  expect(books()).toEqual([0, '0.00', '0.00'])
  ask('/api/finance/offline_audit', { id, status: '2' })
  expect(books()).toEqual([9000, '0.00', '90.00'])
  // A receipt that is passed during the review is for this order: nothing of it is too much. Where the order is refused, only money is left.
  const seen = { status: '1', surplus_price: '0.00' }
  for (const [status, owed, paid, open] of [
    ['2', 5000, '25.00', '50.00'],
    ['-1', -2500, '0.00', '0.00'],
  ] as const) {
    const receipt = { pay_list: `${id}_30`, total_pay_price: '25', zekou_price: '5' }
    const { data: next } = collect(receipt)
    change(8, 0)
    expect(ask('/api/order/cash_form_info', { id: next.id }).data).toMatchObject({ order_info: [{ arrears_price: '80.00' }] })
    expect(collect({ ...receipt, id: next.id, note: '改备注' }).status).toBe(1)
    expect(ask('/api/order/cash_form_audit', { id: next.id, ...seen }).status).toBe(1)
    ask('/api/finance/offline_audit', { id, status })
    expect(books()).toEqual([owed, paid, open])
    if (status === '2') ask('/api/order/rollback_cash_form', { id: next.id })
  }
})

test('a receipt that is taken back leaves an order alone that was paid by another one', () => {
  const first = delivered()
  const { id } = collect({ pay_list: `${first}_180`, total_pay_price: '360', no_audit: 1 }).data
  const [ofPot, own] = [delivered({ address: '二店' }), delivered({ address: '三店' })]
  collect({ pay_list: `${own}_180`, no_audit: 1 })
  const open = () => [first, ofPot, own].map((order) => detail(order).arrears_price)
  expect(open()).toEqual(['0.00', '0.00', '0.00'])
  ask('/api/order/rollback_cash_form', { id })
  expect(open()).toEqual(['180.00', '180.00', '0.00'])
})

test('a discount was never money, and nothing is let off that money covers', () => {
  const order = delivered()
  const { id } = collect({ pay_list: `${order}_180`, total_pay_price: '170', zekou_price: '10' }).data
  const pass = () => ask<{ surplus_price: string }>('/api/order/cash_form_audit', { id, status: '1', surplus_price: '0.00' })
  const pay = (price: number) => ask('/api/custom/pay', { customer_id: customerid, pay_name: '现金', price })
  pay(180)
  expect(pass()).toMatchObject({ status: -1, data: { surplus_price: '170.00' } })
  // Corrected, it settles nothing, and so lets nothing off.
  expect(collect({ id, pay_list: `${order}_0`, total_pay_price: '170', zekou_price: '10' }).status).toBe(1)
  expect(ask('/api/order/cash_form_info', { id }).data).toMatchObject({ total_pay_price: '170.00', zekou_price: '0.00' })
  // Half of the discount is needed no more: the money is neither too much nor too little.
  const next = delivered({ address: '二店' })
  const { data } = collect({ pay_list: `${next}_180`, total_pay_price: '170', zekou_price: '10' })
  pay(5)
  expect(ask('/api/order/cash_form_audit', { id: data.id, status: '1', surplus_price: '0.00' }).status).toBe(1)
  expect([customer().arrears, detail(next).discount_price]).toEqual([0, '5.00'])

  // A changed order gets its discount back with the pass.
  const goods_list = `${rows[0].gid}_5_100_${rows[0].goods_attr}_x__${rows[0].id}_10_0_0`
  const { data: sold } = ask<{ id: number }>('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1 })
  collect({ pay_list: `${sold.id}_50`, total_pay_price: '45', zekou_price: '5', no_audit: 1 })
  ask('/api/order/apply_edit', { id: sold.id })
  const [wish] = ask<{ id: number }[]>('/api/finance/order_audit', { type: '3' }).data
  ask('/api/finance/apply_edit', { id: wish!.id, audit_status: '1' })
  const line = `${goods_list}_${detail(sold.id).goods_info[0]!.id}`
  expect(ask('/api/order/edit', { id: sold.id, goods_list: line, no_audit: 0, cash_type: 1, cash_way: '1' }).status).toBe(1)
  expect(ask<{ pays: string }[]>('/api/finance/order_audit', { type: '1' }).data[0]!.pays).toBe('已收款')
})

test('parts of a line come back for what the customer paid, to the fen', () => {
  // 0.945 yuan each: 9.45 in all, though one alone counts 0.95
  const order = delivered({ goods_list: `${rows[0].gid}_10_90_${rows[0].goods_attr}_x__${rows[0].id}_1.05_0_0` })
  const [line] = detail(order).goods_info
  for (const [quantity, owed] of [
    [1, 850],
    [8, 94],
    [1, 0],
  ]) {
    expect(ask('/api/order/back_order', { back_list: `${line!.id}_${quantity}_0.95_5_${line!.wid}__` }).status).toBe(1)
    ask('/api/order/confirm_back', { id: line!.id, status: '2' })
    expect(customer().arrears).toBe(owed)
  }
})

test('one receipt is for one customer', () => {
  const other = addCustomer(records, { name: '隔壁' }).customer_id
  expect(collect({ pay_list: `${delivered()}_1,${delivered({ customerid: other })}_1` }).msg).toBe('不能同时收不同客户的款')
})

test('a return brings the goods back and lowers the debt once it is agreed to', () => {
  const order = delivered()
  const [line] = detail(order).goods_info
  const left = stock().goods_number
  const back = (rest: string) => ask('/api/order/back_order', { back_list: `${line!.id}_${rest}_${line!.wid}__`, apply_remarke: '破损' })
  for (const [rest, msg] of [
    ['11_18_5', '最多还能退10'],
    ['0_18_5', '请输入'],
    ['1_20_5', '不能高于成交价18.00'],
    ['1__5', '的退货单价'],
    ['1_18_', '请选择退款类型'],
    ['1_18_1', '冲抵往来'],
  ])
    expect(back(rest!)).toMatchObject({ status: -1, msg: expect.stringContaining(msg!) })

  expect([back('2_18_5').status, back('2_18_5').status]).toEqual([1, -1])
  expect([stock().goods_number - left, customer().arrears, detail(order).goods_info[0]!.is_back]).toEqual([0, 18000, 0])
  for (const status of [1, -1]) {
    expect(ask('/api/order/confirm_back', { id: line!.id, status: '2' }).status).toBe(status)
    expect([stock().goods_number - left, customer().arrears, detail(order).arrears_price]).toEqual([2, 14400, '144.00'])
  }
  // the whole order: what is left of it
  ask('/api/order/back_order', { back_list: `${line!.id}_10_20` })
  expect(ask('/api/order/back_order', { apply_remarke: '再退', back_list: `${line!.id}_10_20` }).msg).toBe('没有可以退的商品')
  ask('/api/order/confirm_back', { id: line!.id, status: '2' })
  expect([stock().goods_number - left, customer().arrears, detail(order).arrears_price]).toEqual([10, 0, '0.00'])
})

test('money that was paid is paid back, and a refused return changes nothing', () => {
  const order = delivered({ cash_type: 1, cash_way: '1', pay_account: '现金' })
  const [line] = detail(order).goods_info
  const [left, cash] = [stock().goods_number, till()]
  const file = () => ask('/api/order/back_order', { back_list: `${line!.id}_5_18_1_${line!.wid}_1_` })
  file()
  ask('/api/order/confirm_back', { id: line!.id, status: '0' })
  expect([stock().goods_number - left, till() - cash, detail(order).goods_info[0]]).toEqual([
    0,
    0,
    expect.objectContaining({ is_back: -1, back_number: 0 }),
  ])
  file()
  expect(ask('/api/order/confirm_back', { id: line!.id, status: '2' }).msg).toBe('已同意退货，退还现款 ¥90.00（现金）')
  expect([stock().goods_number - left, till() - cash, customer().arrears, detail(order).arrears_price]).toEqual([5, -9000, 0, '0.00'])
})

test('what sold out has a place to come back to', () => {
  const { goods_id } = addGoods(records, { goods_name: '月饼' })
  for (const size of ['大盒', '小盒']) addSpecification(records, goods_id, size)
  const { id, goods_attr } = records.first(StockRows, { gid: goods_id }, ['id'])!
  moveStock(call, { kind: 'warehousing', id: 0, sn: 'CP1' }, { stock_id: id, quantity: 3 })
  const order = delivered({ goods_list: `${goods_id}_3_100_${goods_attr}_x__${id}_1_0_0` })
  expect(ask('/api/goods/goods_attr_remove', { id: goods_attr }).msg).toBe('规格大盒已经开过单，不能删除，可以下架')

  const bin = () => ask<{ goods_id: number }[]>('/api/goods/goods_trash', { goods_name: '月饼' }).data.length
  ask('/api/goods/update_goods', { goods_id, is_delete: '1' })
  ask('/api/goods/drop_goods', { goods_id })
  expect(bin()).toBe(0)
  const [line] = detail(order).goods_info
  ask('/api/order/back_order', { back_list: `${line!.id}_2_1_5_${line!.wid}__` })
  ask('/api/order/confirm_back', { id: line!.id, status: '2' })
  expect(bin()).toBe(1)
})
