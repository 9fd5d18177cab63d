import { expect, onTestFinished, test } from 'vitest'
import { SELLING } from '@/contract/books'
import { addCustomer } from '../customers/register'
import { buying } from '../purchasing/fixture'
import { sampleService } from '../testing/sample-company'
import { checkBooks } from './check/check-books'
import { StockRows } from './tables/stock'
import { TradeLines } from './tables/trade'

/** A shop with new goods that cost 10 to buy, and what it does with them. Figures are yuan. */
function openShop() {
  const service = sampleService()
  onTestFinished(() => {
    checkBooks(service)
    service.close()
  })
  const shop = buying(service)
  const { ask, records, goods_id, goods_attr, stock_id, line, buy } = shop
  const { customer_id: customerid } = addCustomer(records, { name: '账本客户' })
  const ok = <T = { id: number }>(path: string, fields: object) => {
    const { status, msg, data } = ask<T>(path as string, fields)
    if (status < 0) throw new Error(msg)
    return data
  }
  const earned = (from = '', to = '9') => {
    const where = { party_id: customerid, kind: SELLING, date: { from, to } }
    return (records.sum(TradeLines, 'amount', where) - records.sum(TradeLines, 'cost', where)) / 100
  }
  /** Quantity and worth in a warehouse. */
  const shelf = (wid = shop.wid) => {
    const { goods_number, value } = records.first(StockRows, { goods_attr, wid })!
    return [goods_number, value / 100]
  }
  const sold = (quantity: number) => `${goods_id}_${quantity}_100_${goods_attr}_x__${stock_id}_20_0_0`
  /** A passed order; the goods may still be on their way. */
  const sell = (goods_list: string, more = {}) => ok('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1, ...more }).id
  const ship = (id: number) => ok('/api/order/send_order', { id })
  return { ...shop, ok, earned, shelf, sold, sell, ship, customerid, purchase: (n: number, price: number) => buy(line(n, price)) }
}

test.each([
  ['goods that had never been there', [], [100, 15], 2000 - 1500],
  ['one old piece and newer, dearer ones', [1, 10], [99, 19], 2000 - 10 - 99 * 19],
  ['goods that became cheaper meanwhile', [100, 15], [100, 5], 2000 - 1000],
])('a sale costs what left the shelf: %s', (_, before, after, profit) => {
  const { purchase, sell, sold, ship, earned, shelf, ok, records } = openShop()
  if (before.length) purchase(before[0]!, before[1]!)
  // Two lines of the same goods, dated last month: the cost counts there too.
  const order = sell(`${sold(60)},${sold(40)}`, { add_time: '2026-01-05' })
  purchase(after[0]!, after[1]!)
  const worth = shelf()[1]!
  ship(order)
  expect([earned(), earned('2026-01', '2026-02')]).toEqual([profit, profit])

  const lines = ok<{ goods_info: { id: number }[] }>('/api/order/order_detail', { order_id: order }).goods_info
  ok('/api/order/back_order', { back_list: lines.map(({ id }) => `${id}_100_20`).join() })
  for (const { id } of lines) ok('/api/order/confirm_back', { id, status: '2' })
  expect([earned(), shelf()[1]]).toEqual([0, worth])
  expect(records.count(TradeLines, { date: { below: '2026-01-05' }, bill_id: order, bill_kind: 'salesOrder' })).toBe(0)
})

test('goods come back at what they cost, also where none have ever been, and never before their sale', () => {
  const { purchase, sell, sold, ship, ok, earned, shelf, branch, customerid } = openShop()
  const bringBack = (quantity: number) => {
    const { id } = ok('/api/beginning/beginning_sale_add', { goods_list: sold(quantity).replace('_0_0', '_'), customerid, pay_type: 2 })
    ok('/api/beginning/beginning_sale_audit', { id, status: '1' })
  }
  // From before the company moved in: all that is known is their purchase price.
  bringBack(2)
  expect([shelf(), earned()]).toEqual([[2, 20], -20])

  purchase(18, 20)
  const order = sell(sold(20), { add_time: '2099-01-01' })
  ship(order)
  const [line] = ok<{ goods_info: { id: number }[] }>('/api/order/order_detail', { order_id: order }).goods_info
  ok('/api/order/back_order', { back_list: `${line!.id}_5_20_5_${branch}_` })
  ok('/api/order/confirm_back', { id: line!.id, status: '2' })
  expect([shelf(branch), earned('', '2099'), earned('2099')]).toEqual([[5, 95], -20, 15 * (20 - 19)])

  // A bill that names no sale means the newest.
  purchase(10, 5)
  bringBack(1)
  expect(shelf()).toEqual([11, 50 + 19])
})

test('what goes back to a supplier leaves at what it was bought for', () => {
  const { purchase, shelf, ok, suppliers_id, goods_id, goods_attr } = openShop()
  purchase(100, 10)
  const [line, bill] = [purchase(50, 100), purchase(50, 100)]
  ok('/api/supplier_purchase/back', { id: line.id, back_list: `${line.line_id}_50_5__`, apply_remarke: '' })
  const [asked] = ok<{ id: number }[]>('/api/finance/purchase_back_list', { page: 1 })
  ok('/api/finance/purchase_back_audit', { id: asked!.id, status: '1' })
  expect(shelf()).toEqual([100 + 50, 1000 + 5000])

  // The supplier takes them at half the price; on the shelf they were worth the whole.
  const goods_list = `${goods_id}_${goods_attr}_50_50_x___100_${bill.line_id}`
  const { id } = ok('/api/beginning/beginning_purchase_add', { goods_list, suppliers_id, tax_rate: 0, suppliers_pay_id: '4' })
  ok('/api/beginning/beginning_purchase_audit', { id, status: '1' })
  const [point] = ok<{ shipping_id: number }[]>('/api/shipping/get_list', { page: 1 })
  ok('/api/supplier_purchase/beginning_send_order', { id, shipping_id: point!.shipping_id, invoice_no: '1' })
  expect(shelf()).toEqual([100, 1000])
})
