import { expect, onTestFinished, test } from 'vitest'
import { DECISION, SELLING } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { ONLINE_STATE } from '@/contract/online-orders'
import { clock } from '../core/clock'
import { Accounts } from '../core/session'
import { addCustomer } from '../customers/register'
import { ShippingPoints } from '../delivery/tables'
import { addMember, bindMember } from '../members/register'
import { askAfterSale, moveOrder, placeOrder } from '../online-orders/outside'
import { linesOf } from '../online-orders/road'
import { buying } from '../purchasing/fixture'
import { PurchaseLines } from '../purchasing/tables'
import { LineReturns, SalesLines } from '../sales-orders/tables'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { Counts, StockLines } from '../warehouses/documents/tables'
import { checkBooks } from './check/check-books'
import { GoodsItems, Variants } from './tables/goods'
import { StockRows } from './tables/stock'
import { TradeLines } from './tables/trade'

const SEEDS = Array.from({ length: Number(process.env.SEEDS) || 3 }, (_, at) => at + 1)

/** A shop with new goods that cost 10 to buy, and what it does with them. Figures are yuan. */
function openShop() {
  const service = sampleService()
  onTestFinished(() => {
    // Late in the evening a long test goes on after midnight.
    clock.at(clock.time() + 3 * 3_600_000, () => checkBooks(service))
    service.close()
  })
  const shop = buying(service)
  const { ask, records, goods_id, goods_attr, line, buy } = shop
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
  const rowIn = (wid: number) => records.first(StockRows, { goods_attr, wid })!.id
  const soldAt = (wid: number, quantity: number) => `${goods_id}_${quantity}_100_${goods_attr}_x__${rowIn(wid)}_20_0_0`
  const sold = (quantity: number) => soldAt(shop.wid, quantity)
  /** A passed order; the goods may still be on their way. */
  const sell = (goods_list: string, more = {}) => ok('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1, ...more }).id
  const ship = (id: number) => ok('/api/order/send_order', { id })
  const purchase = (n: number, price: number) => buy(line(n, price))
  /** Beside 100 pieces at 17, ten more were bought at 170 before so many were sold. */
  function mistyped(quantity: number, mend: (wrong: ReturnType<typeof buy>, order: number) => void) {
    purchase(100, 17)
    const wrong = purchase(10, 170)
    const order = sell(sold(quantity))
    ship(order)
    mend(wrong, order)
  }
  /** To the branch, if nothing else is said. */
  const send = (quantity: number, from = shop.wid, to = shop.branch) =>
    ok('/api/warehouse/turn', { id: rowIn(from), to_wid: to, to_number: quantity })
  return { ...shop, service, ok, earned, shelf, send, soldAt, sold, sell, ship, customerid, purchase, mistyped }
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

test('what goes back to a supplier leaves at what it was bought for, and what he pays less for it is lost', () => {
  const shop = openShop()
  const { purchase, shelf, ok, records, goods_attr } = shop
  const cost = () => records.sum(TradeLines, 'cost', { goods_attr, kind: SELLING }) / 100
  purchase(100, 10)
  const [line, bill] = [purchase(50, 100), purchase(50, 100)]
  ok('/api/supplier_purchase/back', { id: line.id, back_list: `${line.line_id}_50_5__`, apply_remarke: '' })
  const [asked] = ok<{ id: number }[]>('/api/finance/purchase_back_list', { page: 1 })
  ok('/api/finance/purchase_back_audit', { id: asked!.id, status: '1' })
  expect([shelf(), cost()]).toEqual([[100 + 50, 1000 + 5000], 0])

  // The supplier takes them at half the price; on the shelf they were worth the whole.
  billBack(shop, bill, 50, { rate: 50 })
  expect([shelf(), cost()]).toEqual([[100, 1000], 2500])

  // Half a fen for each piece is rounding, five are not.
  billBack(shop, purchase(500, 10), 500, { rate: 99.5 })
  expect([shelf(), cost()]).toEqual([[100, 1000], 2525])

  // Nothing of it was sold.
  records.change(GoodsItems, shop.goods_id, { suppliers_id: shop.suppliers_id })
  const listed = ok<{ goods_name: string }[]>('/api/suppliers/sales_details_list', { suppliers_id: shop.suppliers_id })
  expect(listed.filter(({ goods_name }) => goods_name === shop.goods_name)).toEqual([])
})

type Shop = ReturnType<typeof openShop>
type Purchase = ReturnType<Shop['purchase']>

/** Pieces of a purchase go back to the supplier, if they are still there. */
function sendBack({ ask, ok }: Shop, { id, line_id }: Pick<Purchase, 'id' | 'line_id'>, quantity: number) {
  ok('/api/supplier_purchase/back', { id, back_list: `${line_id}_${quantity}_5__`, apply_remarke: '' })
  const [asked] = ok<{ id: number }[]>('/api/finance/purchase_back_list', { page: 1 })
  const decide = (status: string) => ask('/api/finance/purchase_back_audit', { id: asked!.id, status }).status
  return decide('1') > 0 || decide('-1')
}
/** The same by a return bill, from any warehouse. */
function billBack(
  { ok, records, ...shop }: Shop,
  { line_id }: Pick<Purchase, 'line_id'>,
  quantity: number,
  { rate = 100, wid = shop.wid } = {},
) {
  const { price } = records.need(PurchaseLines, line_id)
  const goods_list = [shop.goods_id, shop.goods_attr, quantity, rate, 'x', '', wid, price, line_id].join('_')
  const fields = { goods_list, suppliers_id: shop.suppliers_id, tax_rate: 0, suppliers_pay_id: '4' }
  const { id } = ok('/api/beginning/beginning_purchase_add', fields)
  ok('/api/beginning/beginning_purchase_audit', { id, status: '1' })
  const [point] = ok<{ shipping_id: number }[]>('/api/shipping/get_list', { page: 1 })
  ok('/api/supplier_purchase/beginning_send_order', { id, shipping_id: point!.shipping_id, invoice_no: '1' })
}
const refuseArrival = ({ ask }: Shop, { id }: Pick<Purchase, 'id'>) => ask('/api/finance/instorage_audit', { id, status: '-1' })

/** Some of an order come back from the customer. */
function comeBack({ ok, records, ...shop }: Shop, order_id: number, quantity: number, wid = shop.wid) {
  const [line] = records.find(SalesLines, { where: { order_id } })
  ok('/api/order/back_order', { back_list: `${line!.id}_${quantity}_20_5_${wid}_` })
  ok('/api/order/confirm_back', { id: line!.id, status: '2' })
}

/** The goods' card names no purchase price, or one of long ago. */
function forgetPrice({ records, goods_id, goods_attr }: Shop, in_price = 0) {
  records.change(GoodsItems, goods_id, { in_price })
  records.change(Variants, goods_attr, { in_price, cost_price: in_price })
}

/** A count finds more than the books say. */
function findMore({ ok, records, goods_attr, wid, shelf }: Shop, quantity: number, place = wid) {
  const { id } = records.first(StockRows, { goods_attr, wid: place })!
  ok('/api/warehouse/add_stock', { goods_list: `${id}_${shelf(place)[0]! + quantity}__` })
  ok('/api/warehouse/examine_stock', { order_sn: records.first(Counts)!.order_sn, audit_status: '1' })
}

test.each<[string, (shop: Shop) => void, [shelf: number[], profit: number]]>([
  ['all the others were sold', (shop) => shop.mistyped(100, (wrong) => sendBack(shop, wrong, 10)), [[0, 0], 100 * 3]],
  ['some were sold', (shop) => shop.mistyped(50, (wrong) => sendBack(shop, wrong, 10)), [[50, 850], 50 * 3]],
  ['in two parts', (shop) => shop.mistyped(50, (wrong) => [4, 6].map((some) => sendBack(shop, wrong, some))), [[50, 850], 50 * 3]],
  [
    'all were sold, and then some were found',
    (shop) => {
      shop.mistyped(100, (wrong) => sendBack(shop, wrong, 10))
      findMore(shop, 4)
    },
    [[4, 68], 100 * 3],
  ],
  ['its arrival is refused', (shop) => shop.mistyped(50, (wrong) => refuseArrival(shop, wrong)), [[50, 850], 50 * 3]],
  [
    'customers bring some back before and after',
    (shop) =>
      shop.mistyped(50, (wrong, order) => {
        comeBack(shop, order, 20)
        sendBack(shop, wrong, 10)
        comeBack(shop, order, 20)
      }),
    [[90, 1530], 10 * 3],
  ],
])('a mistyped price spoils no figure once its goods are back: %s', (_, steps, figures) => {
  const shop = openShop()
  steps(shop)
  expect([shop.shelf(), shop.earned()]).toEqual(figures)
})

/** Quantity and worth in the main warehouse and in the branch, and the profit. */
type Figures = [main: number[], branch: number[], profit: number]

test.each<[string, (shop: Shop) => void, Figures]>([
  ['they lie there', () => {}, [[40, 680], [60, 1020], 0]],
  ['some were sold there', (shop) => shop.ship(shop.sell(shop.soldAt(shop.branch, 20))), [[40, 680], [40, 680], 20 * 3]],
  [
    'some came back, and were sold',
    (shop) => {
      shop.send(25, shop.branch, shop.wid)
      shop.ship(shop.sell(shop.sold(30)))
    },
    [[35, 595], [35, 595], 30 * 3],
  ],
])('a mistyped price leaves with its goods, wherever the others went: %s', (_, steps, figures) => {
  const shop = openShop()
  shop.purchase(100, 17)
  const wrong = shop.purchase(10, 170)
  shop.send(60)
  steps(shop)
  sendBack(shop, wrong, 10)
  expect([shop.shelf(), shop.shelf(shop.branch), shop.earned()]).toEqual(figures)
})

/** 40 pieces at 27 that are bought for another warehouse than the main one. */
const buyFor = (shop: Shop, wid: number) => shop.buy(shop.line(40, 27).replace(`_${shop.wid}_`, `_${wid}_`))

test.each<[string, (shop: Shop, yard: number) => () => void, shelf: number[]]>([
  [
    'finance refuses the purchase',
    (shop, yard) => {
      const dearer = buyFor(shop, yard)
      return () => refuseArrival(shop, dearer)
    },
    [100, 1700],
  ],
  [
    'some go back to the supplier',
    (shop, yard) => {
      const dearer = buyFor(shop, yard)
      return () => billBack(shop, dearer, 10)
    },
    [130, 1700 + 30 * 27],
  ],
  [
    'the price of first stock is corrected',
    ({ ok, records, goods_id, goods_attr }, yard) => {
      ok('/api/warehouse/direct_add', { goods_list: `${yard}_${goods_id}_${goods_attr}_40_x___个_27_` })
      const { id } = records.first(StockLines, { kind: 'warehousing' })!
      ok('/api/warehouse/direct_audit', { id, audit_status: '1' })
      return () => ok('/api/warehouse/direct_price', { id, price: '17' })
    },
    [140, 140 * 17],
  ],
])('goods came into a warehouse that has been closed since, and %s: the others keep their price', (_, come, figures) => {
  const shop = openShop()
  const { ok, purchase, send, shelf, records, goods_attr, wid } = shop
  purchase(100, 17)
  const { w_id: yard } = ok<{ w_id: number }>('/api/warehouse/add_edit', { w_name: '临时仓', ismain: 0 })
  const mend = come(shop, yard)
  send(40, yard, wid)
  ok('/api/warehouse/remove', { w_id: yard })
  mend()
  expect([shelf(), records.sum(TradeLines, 'cost', { goods_attr, kind: SELLING })]).toEqual([figures, 0])
})

test('goods go back from the warehouse that they had gone on to, after fewer dearer ones came: no price leaves what was paid', () => {
  const shop = openShop()
  const first = shop.purchase(100, 17)
  shop.send(100)
  shop.purchase(40, 27)
  billBack(shop, first, 60, { wid: shop.branch })
  for (const [quantity, value] of [shop.shelf(), shop.shelf(shop.branch)]) {
    expect(value! / quantity!).toBeGreaterThanOrEqual(17)
    expect(value! / quantity!).toBeLessThanOrEqual(27)
  }
})

test('goods go back from the warehouse that they had gone on to, after sales there: the others cost what they would have cost without them', () => {
  const shop = openShop()
  const first = shop.purchase(100, 17)
  shop.send(30)
  buyFor(shop, shop.branch)
  shop.send(70)
  shop.ship(shop.sell(shop.soldAt(shop.branch, 60)))
  for (const some of [20, 40]) billBack(shop, first, some, { wid: shop.branch })
  // Of 40 at 17 and 40 at 27.
  expect(shop.shelf(shop.branch)).toEqual([20, 20 * 22])
})

test.each<[string, (shop: Shop) => void]>([
  [
    'these went at the second try',
    (shop) => {
      const { order_sn } = shop.ok<{ order_sn: string }>('/api/warehouse/allot_add', {
        goods_list: `${shop.stock_id}__60_${shop.branch}__`,
      })
      shop.ok('/api/warehouse/allot_audit', { id: shop.records.first(StockLines, { kind: 'transfer' })!.id })
      shop.ok('/api/warehouse/allot_rollback', { order_sn })
      buyFor(shop, shop.branch)
    },
  ],
  [
    'the others had come there from a third one',
    (shop) => {
      const { w_id: yard } = shop.ok<{ w_id: number }>('/api/warehouse/add_edit', { w_name: '临时仓', ismain: 0 })
      buyFor(shop, yard)
      shop.send(40, yard, shop.branch)
    },
  ],
])('goods go back from the warehouse that they had gone on to, and the others keep their prices: %s', (_, bringOthers) => {
  const shop = openShop()
  const first = shop.purchase(100, 17)
  bringOthers(shop)
  shop.send(60)
  billBack(shop, first, 60, { wid: shop.branch })
  expect([shop.shelf(), shop.shelf(shop.branch)]).toEqual([
    [40, 40 * 17],
    [40, 40 * 27],
  ])
})

test('first stock whose warehouse has been closed since bears its corrected price in the one that it had gone on to', () => {
  const { ok, purchase, send, shelf, records, branch, goods_id, goods_attr } = openShop()
  purchase(100, 12)
  const { w_id: yard } = ok<{ w_id: number }>('/api/warehouse/add_edit', { w_name: '临时仓', ismain: 0 })
  ok('/api/warehouse/direct_add', { goods_list: `${yard}_${goods_id}_${goods_attr}_40_x___个_27_` })
  const { id } = records.first(StockLines, { kind: 'warehousing' })!
  ok('/api/warehouse/direct_audit', { id, audit_status: '1' })
  send(40, yard, branch)
  ok('/api/warehouse/remove', { w_id: yard })
  ok('/api/warehouse/direct_price', { id, price: '17' })
  expect([shelf(), shelf(branch)]).toEqual([
    [100, 1200],
    [40, 680],
  ])
})

test('a transfer that is rolled back brings the corrected price, and leaves other goods theirs', () => {
  const shop = openShop()
  const { ok, purchase, shelf, branch, wid, stock_id } = shop
  purchase(100, 20)
  shop.send(100)
  purchase(100, 17)
  const wrong = purchase(10, 170)
  const { order_sn } = ok<{ order_sn: string }>('/api/warehouse/allot_add', { goods_list: `${stock_id}__60_${branch}__` })
  ok('/api/warehouse/allot_audit', { id: shop.records.first(StockLines, { kind: 'transfer' })!.id })
  sendBack(shop, wrong, 10)
  expect([shelf(wid), shelf(branch)]).toEqual([
    [40, 680],
    [160, 3020],
  ])
  ok('/api/warehouse/allot_rollback', { order_sn })
  expect([shelf(wid), shelf(branch)]).toEqual([
    [100, 1700],
    [100, 2000],
  ])
})

test('a mistyped price leaves the sale whose goods were exchanged meanwhile', () => {
  const shop = openShop()
  const { ok, records, purchase, stock_id, customerid, service } = shop
  const call = owner(service)
  purchase(100, 17)
  const { user_id } = addMember(records, { user_name: '老梁', mobile_phone: '13511112222' })
  bindMember(records, customerid, user_id)
  const { order_id } = placeOrder(call, { user_id, lines: [{ stock_id, quantity: 10, price: 2000 }] })
  for (const state of [ONLINE_STATE.paid, ONLINE_STATE.confirmed]) moveOrder(call, order_id, state)
  const { shipping_id } = records.first(ShippingPoints)!
  ok('/api/order/to_shipping', { order_id, shipping_id, invoice_no: 'SF1' })

  const wrong = purchase(10, 170)
  const { id: back_id } = askAfterSale(call, { line_id: linesOf(records, order_id)[0]!.id, quantity: 5, kind: 'exchange', reason: '坏了' })
  ok('/api/after_sale/agree_refuse', { back_id, status_back: '5' })
  ok('/api/supplier/shipping_order', { order_id: back_id, shipping_id, invoice_no: 'SF2' })
  sendBack(shop, wrong, 10)
  expect([shop.shelf(), shop.earned()]).toEqual([[90, 1530], 10 * 3])
})

test('what staff took, or a count missed or found, was in no profit: a mistyped price that went back leaves none', () => {
  const shop = openShop()
  const { ok, records, stock_id, goods_id, shelf, purchase } = shop
  const cost = () => records.sum(TradeLines, 'cost', { goods_id, kind: SELLING })
  purchase(100, 17)
  const wrong = purchase(10, 170)
  ok('/api/warehouse/picking_add', { picking_id: records.first(Accounts)!.user_id, goods_list: `${stock_id}_50__` })
  ok('/api/warehouse/add_stock', { goods_list: `${stock_id}_50__` })
  ok('/api/warehouse/examine_stock', { order_sn: records.first(Counts)!.order_sn, audit_status: '1' })
  for (const some of [4, 6]) sendBack(shop, wrong, some)
  expect([shelf(), cost()]).toEqual([[40, 680], 0])
  ok('/api/warehouse/picking_back', { id: records.first(StockLines, { kind: 'picking' })!.id })
  expect([shelf(), cost()]).toEqual([[90, 1530], 0])

  const another = purchase(10, 170)
  findMore(shop, 20)
  sendBack(shop, another, 10)
  expect([shelf(), cost()]).toEqual([[110, 1870], 0])
})

test('what a count missed is in no profit either when goods go back whose price was right', () => {
  const shop = openShop()
  const { ok, records, stock_id, goods_id, shelf, purchase } = shop
  purchase(100, 10)
  const dearer = purchase(100, 15)
  ok('/api/warehouse/add_stock', { goods_list: `${stock_id}_150__` })
  ok('/api/warehouse/examine_stock', { order_sn: records.first(Counts)!.order_sn, audit_status: '1' })
  sendBack(shop, dearer, 100)
  expect([shelf(), records.sum(TradeLines, 'cost', { goods_id, kind: SELLING })]).toEqual([[50, 500], 0])
})

test('what stays on the shelf keeps its price when dearer goods go back', () => {
  const shop = openShop()
  shop.purchase(10, 7)
  const dearer = shop.purchase(60, 17)
  shop.ship(shop.sell(shop.sold(5)))
  sendBack(shop, dearer, 60)
  // 17 was a right price, so the sale goes on costing the average.
  expect([shop.shelf(), shop.earned()]).toEqual([[5, 35], 22.14])
})

test.each<[string, (shop: Shop) => void]>([
  [
    'a customer had brought back',
    (shop) => {
      const order = shop.sell(shop.sold(50))
      shop.ship(order)
      comeBack(shop, order, 30)
    },
  ],
  [
    'the branch had sent back',
    (shop) => {
      shop.send(50)
      shop.send(30, shop.branch, shop.wid)
    },
  ],
])('goods go back to the supplier, some of which %s: the others keep their price', (_, lend) => {
  const shop = openShop()
  const dear = shop.purchase(100, 100)
  lend(shop)
  shop.purchase(10, 10)
  sendBack(shop, dear, 80)
  expect(shop.shelf()).toEqual([10, 100])
})

test('a right purchase that goes back after months leaves the profits of the past alone', () => {
  const shop = openShop()
  const first = shop.purchase(100, 10)
  shop.purchase(100, 12)
  shop.send(50)
  const order = shop.sell(shop.sold(50), { add_time: '2026-01-05' })
  shop.ship(order)
  const { goods_attr, records, earned } = shop
  sendBack(shop, first, 80)
  expect([earned(), shop.shelf()[0]]).toEqual([50 * (20 - 11), 20])
  // Goods that cost more by now went back at 10.
  const [shelves, cost] = [shop.shelf()[1]! + shop.shelf(shop.branch)[1]!, records.sum(TradeLines, 'cost', { goods_attr, kind: SELLING })]
  expect(shelves + cost / 100).toBeCloseTo(20 * 10 + 100 * 12)
})

test.each<[string, (shop: Shop) => Purchase, profit: number]>([
  ['a promotion at a third of the price', (shop) => (shop.purchase(100, 12), shop.purchase(100, 4)), 50 * (20 - 8)],
  ['free samples', (shop) => (shop.purchase(100, 12), shop.purchase(100, 0)), 50 * (20 - 6)],
  ['goods beside free samples', (shop) => (shop.purchase(150, 0), shop.purchase(50, 12)), 50 * (20 - 3)],
  ['fruit that doubled', (shop) => (shop.purchase(100, 10), shop.purchase(100, 20)), 50 * (20 - 15)],
  ['fruit that doubled, and then a promotion', (shop) => (shop.purchase(100, 18), shop.purchase(100, 3)), 50 * (20 - 10.5)],
  ['goods whose card names a price of long ago', (shop) => (forgetPrice(shop, 200), shop.purchase(100, 17)), 50 * (20 - 17)],
  ['goods whose card knows no price', (shop) => (forgetPrice(shop), shop.purchase(100, 17)), 50 * (20 - 17)],
])('no right price changes the profit of January when its goods go back later: %s', (_, buy, profit) => {
  const shop = openShop()
  const back = buy(shop)
  shop.ship(shop.sell(shop.sold(50), { add_time: '2026-01-05' }))
  shop.purchase(100, 18)
  sendBack(shop, back, shop.records.need(PurchaseLines, back.line_id).quantity)
  expect(shop.earned('2026-01', '2026-02')).toBe(profit)
})

test('a mistyped price changes no sale that was made before its goods had come', () => {
  const shop = openShop()
  const first = shop.purchase(100, 10)
  shop.purchase(100, 12)
  shop.ship(shop.sell(shop.sold(50), { add_time: '2026-01-05' }))
  const wrong = shop.purchase(10, 170)
  sendBack(shop, first, 80)
  sendBack(shop, wrong, 10)
  expect(shop.earned('2026-01', '2026-02')).toBe(50 * (20 - 11))
})

test('free goods cost nothing, whatever their card says, and come back at that', () => {
  const shop = openShop()
  const { purchase, stock, shelf, sell, sold, ship } = shop
  expect(stock()).toMatchObject({ cost_price: '10.00' })
  purchase(100, 0)
  expect(stock()).toMatchObject({ cost_price: '0.00' })

  const wrong = purchase(10, 170)
  const order = sell(sold(50))
  ship(order)
  purchase(10, 17)
  sendBack(shop, wrong, 10)
  comeBack(shop, order, 50)
  expect(shelf()).toEqual([110, 170])
})

test('where all that was there was mistyped, the sales cost what was bought next, whatever came free', () => {
  const shop = openShop()
  forgetPrice(shop)
  const wrong = shop.purchase(100, 170)
  shop.ship(shop.sell(shop.sold(30).replace('_20_0_0', '_31_0_0'), { add_time: '2026-01-05' }))
  shop.purchase(10, 0)
  shop.purchase(100, 17)
  sendBack(shop, wrong, 100)
  expect([shop.earned('2026-01', '2026-02'), shop.earned('2026-02'), shop.shelf()]).toEqual([420, 0, [80, 1360]])
})

function dice(seed: number) {
  let state = seed * 7919
  return <T>(...choices: T[]): T => choices[Math.floor(((state = (state * 48_271) % 2_147_483_647) / 2_147_483_647) * choices.length)]!
}

test.each(SEEDS)('every fen that was paid for goods lies on the shelf or is a cost (seed %i)', (seed) => {
  const shop = openShop()
  const { records, goods_attr, purchase, sell, sold, ship, shelf, ok } = shop
  const pick = dice(seed)
  const bought = () =>
    records.find(PurchaseLines, { where: { goods_attr } }).filter((line) => line.arrived.length && line.returned < line.quantity)
  const steps = [
    () => purchase(pick(10, 3, 20), pick(10, 17, 11.37, 170, 1.7)),
    () => shelf()[0]! >= 5 && ship(sell(sold(pick(1, 2.5, 5)))),
    () => {
      const line = pick(...records.find(SalesLines, { where: { goods_attr } }).filter((each) => each.returned < each.quantity))
      if (line) comeBack(shop, line.order_id, addNumbers(line.quantity, -line.returned) / pick(1, 2))
    },
    () => {
      const back = pick(...records.find(LineReturns, { where: { status: DECISION.passed, customer_id: shop.customerid } }))
      if (!back || shelf()[0]! < back.quantity) return
      ok('/api/order/offline_order_apply', { id: back.id })
      ok('/api/finance/confirm_back_apply', { id: back.id, audit_status: '0' })
    },
    () => {
      const line = pick(...bought())
      if (line) sendBack(shop, { id: line.order_id, line_id: line.id }, addNumbers(line.quantity, -line.returned) / pick(1, 2))
    },
    () => void refuseArrival(shop, { id: pick(...bought())?.order_id ?? 0 }),
  ]
  for (let step = 0; step < 60; step++) {
    pick(...steps)()
    const paid = bought().reduce((sum, line) => sum + (line.amount * (line.quantity - line.returned)) / line.quantity, 0)
    const cost = records.sum(TradeLines, 'cost', { goods_attr, kind: SELLING })
    // Returns are rounded one by one.
    expect(Math.abs(shelf()[1]! * 100 + cost - paid)).toBeLessThan(3)
  }
})

test.each(SEEDS)('what went back leaves the books of a shop as those of its twin, to which it never came (seed %i)', (seed) => {
  const pick = dice(seed)
  const [shop, twin] = [openShop(), openShop()]
  const both = <T>(step: (each: Shop) => T) => [shop, twin].map(step)
  const places = ['wid', 'branch'] as const
  const lies = (place: (typeof places)[number], quantity: number) => twin.shelf(twin[place])[0]! >= quantity
  const orders: number[][] = []
  const steps = [
    () => {
      const [quantity, price] = [pick(10, 30, 60), pick(15, 16, 18, 20)]
      both((each) => each.purchase(quantity, price))
    },
    () => {
      const [place, quantity] = [pick(...places), pick(5, 10, 20)]
      if (!lies(place, quantity)) return
      orders.push(both((each) => each.sell(each.soldAt(each[place], quantity))))
      both((each) => each.ship(orders.at(-1)![each === shop ? 0 : 1]!))
    },
    () => {
      const [from, to] = pick([...places], [...places].reverse())
      const quantity = pick(5, 20, 40)
      if (lies(from!, quantity)) both((each) => each.send(quantity, each[from!], each[to!]))
    },
    () => {
      const [order, place] = [pick(...orders), pick(...places)]
      const [line] = order ? twin.records.find(SalesLines, { where: { order_id: order[1] } }) : []
      if (line && line.quantity - line.returned > 2) both((each) => comeBack(each, order![each === shop ? 0 : 1]!, 2, each[place]))
    },
    () => {
      const place = pick(...places)
      both((each) => findMore(each, 4, each[place]))
    },
  ]
  // Two requests that are alike count as one, if they come within a minute.
  let now = clock.time()
  const goOn = (times: number) => Array.from({ length: times }, () => clock.at((now += 61_000), pick(...steps)))

  both((each) => each.purchase(100, 17))
  both((each) => each.send(50))
  const wrong = [pick(1700, 170, 1.7), pick(1700, 170, 1.7)].map((price) => {
    goOn(6)
    return shop.purchase(20, price)
  })
  goOn(6)
  for (const each of pick(wrong, [...wrong].reverse())) {
    if (pick(true, false)) for (const some of [3, 17]) sendBack(shop, each, some)
    else if (lies('branch', 20)) {
      // They had gone on, and others are left in their place.
      billBack(shop, each, 20, { wid: shop.branch })
      twin.send(20, twin.branch, twin.wid)
    } else sendBack(shop, each, 20)
    goOn(2)
  }

  const figures = both((each) => [
    ...places.flatMap((place) => each.shelf(each[place])),
    ...orders.map(
      (order) => each.records.sum(TradeLines, 'cost', { bill_kind: 'salesOrder', bill_id: order[each === shop ? 0 : 1] }) / 100,
    ),
  ])
  // What is hardly worth a line stays as it was.
  figures[0]!.forEach((figure, at) =>
    expect(Math.abs(figure - figures[1]![at]!), `${figures.join('\n')}`).toBeLessThan(0.5 + figure * 0.03),
  )
})
