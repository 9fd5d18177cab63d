// What was sold comes back once, by whichever road: over the counter on a return bill, by the web shop, or on its own order.
import { expect, test } from 'vitest'
import { ONLINE_STATE } from '@/contract/online-orders'
import { clock } from '../core/clock'
import { ShippingPoints } from '../delivery/tables'
import { addMember, bindMember } from '../members/register'
import { askAfterSale, askRefund, moveOrder, placeOrder } from '../online-orders/outside'
import { linesOf } from '../online-orders/road'
import { buying } from '../purchasing/fixture'
import { ask, customer, customerid, detail, records, rows, service, stock, till } from '../sales-orders/fixture'
import { asStored } from '../sales-returns/fixture'
import { owner } from '../testing/people'
import { BalanceLog } from './tables/money'
import { GoodsLots } from './tables/stock'

function ok<T = { id: number }>(path: string, fields: object) {
  const { status, msg, data } = ask<T>(`/api/${path}`, fields)
  expect(status, msg).toBeGreaterThanOrEqual(0)
  return data
}
const [PAID_BACK, SET_OFF] = [1, 2] as const
const goods = (quantity: number, price: number) => `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_${price}`
function write(quantity: number, { price = 19, pay_type = PAID_BACK as 1 | 2, order_id = 0 } = {}) {
  const terms = { order_id, customerid, pay_type, back_type: 1, add_time: clock.today(), note: String(++written) }
  return ok('beginning/beginning_sale_add', { goods_list: `${goods(quantity, price)}_`, ...terms }).id
}
let written = 0
const pass = (id: number) => ask('/api/beginning/beginning_sale_audit', { id, status: '1' })
const reopen = (order_id: number) => {
  ok('beginning/beginning_order_apply', { order_id })
  ok('finance/confirm_beginning_apply', { id: order_id, audit_status: '1' })
  ok('beginning/beginning_sale_add', asStored(records, order_id))
}

const beyond = (order_id: number) =>
  ok<{ order_goods: { beyond: string }[] }>('beginning/beginning_order_info', { order_id }).order_goods[0]!.beyond

/** What the customer has got from the till and the platform, or as a credit, in yuan. */
function gains() {
  const now = () => till() + records.sum(BalanceLog, 'amount') + customer().arrears
  const before = now()
  return () => (before - now()) / 100
}

/** Ten bottles at 20 from the web shop, less 10 yuan, and 5 for the freight: 195. */
function webOrder({ money_paid = 19_500, bindsLater = false } = {}) {
  const shop = owner(service)
  const { user_id } = addMember(records, { user_name: '老梁', mobile_phone: '13511112222' })
  if (!bindsLater) bindMember(records, customerid, user_id)
  const lines = [{ stock_id: rows[0].id, quantity: 10, price: 2000 }]
  const { order_id } = placeOrder(shop, { user_id, lines, shipping_fee: 500, discount: 1000 })
  for (const state of [ONLINE_STATE.paid, ONLINE_STATE.confirmed]) moveOrder(shop, order_id, state, { money_paid })
  ok('order/to_shipping', { order_id, shipping_type: 1 })
  if (bindsLater) bindMember(records, customerid, user_id)
  const line_id = linesOf(records, order_id)[0]!.id
  return {
    asks: (quantity: number, kind?: 'exchange') => askAfterSale(shop, { line_id, quantity, kind, reason: '坏了' }).id,
    agree: (back_id: number) => ask('/api/after_sale/agree_refuse', { back_id, status_back: '5' }),
    asksRefund: () => askRefund(shop, order_id, '不要了'),
    refund: () => ask('/api/supplier/audit_refund', { order_id, audit_status: '1' }),
  }
}

test.each([{}, { bindsLater: true }, { money_paid: 4000 }, { money_paid: 0 }])('a web order comes back once: %o', (terms) => {
  const got = gains()
  const { asks, agree, asksRefund, refund } = webOrder(terms)
  const shelf = stock().goods_number
  const request = asks(10)
  const bill = write(6)
  expect(() => asks(1)).toThrow('退货数量不正确')
  expect(agree(request).msg).toContain('最多还能退4')
  expect(pass(bill).status).toBe(1)
  expect(agree(request).msg).toContain('最多还能退4')
  ok('after_sale/agree_refuse', { back_id: request, status_back: '6' })
  expect(agree(asks(3)).status).toBe(1)

  asksRefund()
  const last = write(1)
  expect(refund().msg).toContain('请先审核退货单')
  ok('beginning/beginning_order_del', { order_id: last })
  expect(refund().msg).toContain('此前已退的¥171.00除外')
  expect([stock().goods_number - shelf, got()]).toEqual([10, 0])
})

test('what has come back by the web shop is beyond what a bill can claim, and a bill that is taken back frees its goods', () => {
  const got = gains()
  const { asks, agree, asksRefund, refund } = webOrder({ bindsLater: true })
  agree(asks(8))
  const bill = write(10)
  expect(beyond(bill)).toContain(' 8')
  ok('beginning/beginning_sale_audit', { id: bill, status: '-1' })

  const own = write(2, { pay_type: SET_OFF })
  pass(own)
  expect([customer().arrears, got()]).toEqual([-3800, -5])
  asksRefund()
  reopen(own)
  expect([customer().arrears, got(), refund().status]).toEqual([0, -43, -1])
  pass(own)
  // Only the freight is left.
  expect([refund().msg, got()]).toEqual(['已同意退款，此前已退的¥190.00除外', 0])
})

test('goods that are exchanged are not the counter’s to take back before the new ones have left, and the other way round', () => {
  const { asks, agree } = webOrder()
  const [first, second] = [asks(8, 'exchange'), asks(2, 'exchange')]
  agree(first)
  const bill = write(3)
  expect(beyond(bill)).toContain(' 1')
  expect(agree(second).msg).toContain('最多还能退0')
  ok('supplier/shipping_order', { order_id: first, shipping_id: records.first(ShippingPoints)!.shipping_id, invoice_no: 'SF1' })
  expect(pass(bill).status).toBe(1)
  expect(beyond(bill)).toBe('')
})

test('parts of a repair come back once, each at its own price, and the work stays to be paid', () => {
  const got = gains()
  const { shipping_id } = records.first(ShippingPoints, {})!
  const goods_list = [goods(5, 20), goods(2, 0)].map((part) => `${part}_`).join()
  const { id } = ok('after_sale/repair_insert_edit', { goods_list, customerid, shipping_id, cash_type: 1, cash_way: 1, repair_cost: 50 })
  ok('finance/offline_repair_audit', { id, status: '2' })
  ok('after_sale/offline_repair_send', { id, shipping_id })
  expect(got()).toBe(-150)
  pass(write(2, { price: 0 }))
  const bill = write(5, { price: 20 })
  pass(bill)
  expect(got()).toBe(-50)
  reopen(bill)
  expect(got()).toBe(-150)
  pass(bill)
  expect(beyond(write(1, { price: 20 }))).toContain(' 1')
})

test('who gives old goods back, and buys new ones before the bill is passed, has his money and keeps the new ones', () => {
  const got = gains()
  const bill = write(5, { price: 20 })
  clock.at(Date.now() + 60_000, () => {
    ok('order/send_order', ok('order/add', { goods_list: `${goods(5, 20)}_0_0`, customerid, cash_type: 2, no_audit: 1 }))
    write(5, { price: 20, order_id: bill })
    expect(pass(bill).msg).toContain('退还现款 ¥100.00')
  })
  expect([beyond(bill), customer().arrears, got()]).toEqual([expect.stringContaining(' 5'), 10_000, 0])
})

test('parts of two batches go back into both of them', () => {
  const { buy, line, goods_id, goods_attr, stock_id } = buying(service)
  for (const quantity of [5, 2]) buy(line(quantity))
  const batches = () => records.find(GoodsLots, { where: { goods_attr }, order: ['id'] })
  const part = (quantity: number, lot = '') => `${goods_id}_${quantity}_100_${goods_attr}___${stock_id}_20_${lot}`
  const goods_list = batches().map(({ id, surplus_number }) => part(surplus_number, String(id)))
  const { shipping_id } = records.first(ShippingPoints)!
  const { id } = ok('after_sale/repair_insert_edit', { goods_list: goods_list.join(), customerid, shipping_id, cash_type: 2 })
  ok('finance/offline_repair_audit', { id, status: '2' })
  ok('after_sale/offline_repair_send', { id, shipping_id })
  pass(ok('beginning/beginning_sale_add', { goods_list: part(7), customerid, pay_type: SET_OFF, add_time: clock.today() }).id)
  expect(batches().map(({ surplus_number }) => surplus_number)).toEqual([5, 2])
})

test('a bill beyond what was sold waits for returns of the same goods, and takes what these let go of', () => {
  const { id } = ok('order/add', { goods_list: `${goods(5, 20)}_0_0`, customerid, cash_type: 1, cash_way: 1, no_audit: 1 })
  ok('order/send_order', { id })
  const line = detail(id).goods_info[0]!.id
  const got = gains()
  ok('order/back_order', { back_list: `${line}_5_20_1_${rows[0].wid}_1_` })
  const bill = write(5, { price: 20 })
  expect(pass(bill).msg).toContain('还有别的退货在等待审核')
  ok('order/confirm_back', { id: line, status: '-1' })
  expect([pass(bill).status, got()]).toEqual([1, 100])
  expect(ask('/api/order/back_order', { back_list: `${line}_1_20_1_${rows[0].wid}_1_` }).msg).toContain('最多还能退0')
})
