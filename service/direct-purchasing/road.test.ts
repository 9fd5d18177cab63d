import { expect, test } from 'vitest'
import { BUYING, type ScmOrder, type ScmRequest } from '@/contract/direct-purchasing'
import { addNumbers } from '@/contract/money'
import type { OrderDetail } from '@/contract/sales-orders'
import { balancesOf, openBooks } from '../books/check/check-books'
import { GoodsItems } from '../books/tables/goods'
import { Customers, Suppliers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import { furnishCompanies } from '../core/furnishing'
import { Companies } from '../core/session'
import { addCustomer } from '../customers/register'
import { buying } from '../purchasing/fixture'
import { named } from '../testing/people'
import { DirectApplications, DirectParts } from './tables'

/** The sample company, its linked supplier, and the first goods that the supplier offers. */
function twoCompanies() {
  const buyer = openBooks()
  const seller = named(buyer.service, '金穗粮油')
  const { suppliers_id } = buyer.records.find(Suppliers).find(({ is_scm }) => is_scm === 2)!
  const goods = buyer.ask('/api/suppliers/search_scm_goods', { suppliers_id, page: 1 }).data[0]!
  const line = (number: unknown = 3, price: unknown = 10) =>
    `${goods.goods_id}_${goods.goods_name}_${goods.unit}_${number}_${price}_${goods.goods_attr_id}_${goods.attr_value}`
  const order = (goods_list = line(), more: object = {}) =>
    buyer.ask('/api/suppliers/insert_scm_order', {
      suppliers_id,
      purchase_note: '',
      order_total_price: 1,
      goods_list,
      scm_order_id: '',
      ...more,
    })
  const bought = (id: number) =>
    buyer.ask<ScmOrder[]>('/api/suppliers/scm_order_list', { page: 1, limit: 10 }).data.find((row) => row.id === id)
  const sold = (id: number, status = '1') =>
    seller.ask<ScmRequest[]>('/api/custom/get_scm_order_list', { status, page: 1 }).data.find((row) => row.id === id)
  const answer = (id: number, status = '1') => seller.ask('/api/custom/confirm_scm_order', { id, status })
  function sellAll(lines: [goods_name: string, number: number, price: number][], scm_order_id?: number, warned?: string) {
    const goods_list = lines.map(([goods_name, number, price]) => {
      const { gid, goods_attr, id } = seller.ask('/api/order/search_swg_goods', { goods_name, page: 1 }).data[0]!
      return `${gid}_${number}_100_${goods_attr}___${id}_${price}_0_0`
    })
    const customerid = seller.records.first(Customers, { name: '永顺食品批发' })!.customer_id
    return seller.ask('/api/order/add', { goods_list: goods_list.join(), customerid, cash_type: 2, print_title: 't', scm_order_id, warned })
      .data.id
  }
  const sell = (number = 3, price = 10, scm_order_id?: number) => sellAll([[goods.goods_name, number, price]], scm_order_id)
  function ship(number: number, price?: number) {
    const id = sell(number, price)
    seller.ask('/api/finance/offline_audit', { id, status: '2' })
    seller.ask('/api/order/send_order', { id })
    return id
  }
  function back(sale: number, number: number) {
    const { id } = seller.ask<OrderDetail>('/api/order/order_detail', { order_id: sale }).data.goods_info[0]!
    seller.ask('/api/order/back_order', { back_list: `${id}_${number}_10_5_${seller.records.first(StockRows)!.wid}__` })
    expect(seller.ask('/api/order/confirm_back', { id, status: '1' }).status).toBe(1)
  }
  return { buyer, seller, suppliers_id, goods, line, order, bought, sold, answer, sell, sellAll, ship, back }
}

/** The buyer takes in "账本甲" what the seller calls "金穗特供面". */
function callingOtherwise() {
  const two = twoCompanies()
  two.goods.goods_name = '金穗特供面'
  two.seller.records.change(GoodsItems, two.goods.goods_id, { goods_name: two.goods.goods_name })
  const shop = buying(two.buyer.service)
  const take = (number: number) => shop.buy(shop.line(number), { suppliers_id: two.suppliers_id })
  return { ...two, shop, take }
}

test('an order is placed, agreed to, billed, shipped and taken into stock', () => {
  const { buyer, seller, suppliers_id, goods, line, order, bought, sold, answer, sell } = twoCompanies()
  const figures = () => [balancesOf(buyer.records), balancesOf(seller.records)]
  const before = figures()
  const {
    status,
    data: { id },
  } = order()
  expect(status).toBe(0)
  expect(bought(id)).toMatchObject({ status: 0, all_total_price: '30.00' })
  expect(sold(id, '')).toMatchObject({ status: '未审核', users: { suppliers_name: '永顺食品批发' } })

  expect(buyer.ask('/api/custom/confirm_scm_order', { id, status: '1' }).status).toBe(-1)
  expect(answer(id).status).toBe(1)
  expect(sold(id)).toMatchObject({ is_open: 1 })
  for (const reply of [answer(id, '-1'), order(line(4), { scm_order_id: id })]) expect(reply.status).toBe(-1)
  expect(figures()).toEqual(before)

  const sale = sell()
  expect(sold(id)).toMatchObject({ is_open: 2, scm_order_id: sale })
  seller.ask('/api/finance/offline_audit', { id: sale, status: '2' })
  expect(bought(id)!.is_open).toBe(0)
  seller.ask('/api/order/send_order', { id: sale })
  expect(bought(id)!.is_open).toBe(1)

  const shop = buying(buyer.service)
  shop.buy(shop.line(3), { suppliers_id })
  expect(bought(id)!.is_open).toBe(1)
  buyer.records.change(GoodsItems, shop.goods_id, { goods_name: goods.goods_name })
  const { order_sn } = shop.purchase(shop.line(), { suppliers_id }).data
  expect(bought(id)).toMatchObject({ is_open: 1, purchase_sn: order_sn, lacks_purchase: false })
  const purchase = shop.buy(undefined, { suppliers_id })
  expect(bought(id)!.is_open).toBe(2)
  expect(buyer.ask('/api/finance/instorage_audit', { id: purchase.id, status: '-1' }).status).not.toBe(-1)
  expect(bought(id)!.is_open).toBe(1)
})

test('a sale bills what its quantities cover, the oldest orders first', () => {
  const { seller, line, order, sold, answer, sell } = twoCompanies()
  const ids = [3, 7, 5].map((number) => order(line(number)).data.id)
  const early = sell(2)
  ids.forEach((id) => answer(id))
  const billedBy = () => ids.map((id) => sold(id)!.scm_order_id)
  const left = () => ids.map((id) => sold(id)!.all_goods[0]!.billing.match(/开单按 (\d+)/)?.[1] ?? '')
  expect([billedBy(), left()]).toEqual([
    [0, 0, 0],
    ['1', '', ''],
  ])
  const both = sell(9)
  expect([billedBy(), left()]).toEqual([
    [both, both, 0],
    ['', '', '4'],
  ])
  // One piece too much stands in for the two of a sale that goes.
  sell(5)
  seller.ask('/api/order/del', { id: early })
  expect(left()).toEqual(['1', '', ''])
  seller.ask('/api/finance/offline_audit', { id: both, status: '-1' })
  expect([billedBy(), left()]).toEqual([
    [0, 0, 0],
    ['2', '', '1'],
  ])
})

test('a sale bills the order that it names, also once it was changed', () => {
  const { seller, line, order, sold, answer, sell } = twoCompanies()
  const ids = [20, 17].map((price) => order(line(24, price)).data.id)
  ids.forEach((id) => answer(id))
  const sale = sell(24, 17, ids[1])
  const billedBy = () => ids.map((id) => sold(id)!.scm_order_id)
  expect(billedBy()).toEqual([0, sale])
  const { goods_info } = seller.ask<OrderDetail>('/api/order/order_detail', { order_id: sale }).data
  const { id, goods_id, goods_attr_id } = goods_info[0]!
  const goods_list = `${goods_id}_24_100_${goods_attr_id}___${id}_16_0_0_${id}`
  expect([seller.ask('/api/order/edit', { id: sale, goods_list }).status, ...billedBy()]).toEqual([1, 0, sale])
})

test('whoever bills an order that is billed or withdrawn by then is asked first, and nobody ships the sale unwarned', () => {
  const { buyer, seller, goods, order, sold, answer, sell, sellAll } = twoCompanies()
  const { id } = order().data
  answer(id)
  const detail = (order_id: number) => seller.ask<OrderDetail>('/api/order/order_detail', { order_id }).data
  const first = sell(3, 10, id)
  const late = (warned?: string) => sellAll([[goods.goods_name, 3, 11]], id, warned)
  expect(late('')).toBeUndefined()
  const second = late()
  expect([sold(id)!.scm_order_id, detail(first).warning, detail(second).warning]).toEqual([
    first,
    '',
    expect.stringContaining(detail(first).order_sn),
  ])
  // It serves once the first is gone.
  seller.ask('/api/order/del', { id: first })
  expect(detail(second).warning).toBe('')
  seller.ask('/api/order/del', { id: second })
  buyer.ask('/api/suppliers/scm_order_del', { id })
  expect(detail(sell(3, 12, id)).warning).toContain('客户已撤回')
})

test('units are turned into what the forms count in, on both sides', () => {
  const { buyer, seller, suppliers_id, goods, line, order, bought, sold, answer, sell } = twoCompanies()
  seller.ask('/api/goods/set_ratio', { goods_id: goods.goods_id, ratio: '托_50_500' })
  const { id } = order(line(2).replace(`_${goods.unit}_`, '_托_')).data
  answer(id)
  expect(sold(id)!.all_goods[0]!.billing).toBe(`开单按 100${goods.unit}，单价 ¥0.2`)
  const sale = sell(100)
  seller.ask('/api/finance/offline_audit', { id: sale, status: '2' })
  seller.ask('/api/order/send_order', { id: sale })
  const shop = buying(buyer.service)
  buyer.records.change(GoodsItems, shop.goods_id, { goods_name: goods.goods_name })
  const states = [40, 60].map((number) => {
    shop.buy(shop.line(number), { suppliers_id })
    return bought(id)!.is_open
  })
  expect(states).toEqual([BUYING.shipped, BUYING.received])
})

test('the buyer takes an order back until something has left, and the seller sees it', () => {
  const { buyer, seller, order, bought, sold, answer, sell } = twoCompanies()
  const place = (purchase_note: string) => {
    const { id } = order(undefined, { purchase_note }).data
    answer(id)
    return id
  }
  const withdraw = (id: number) => buyer.ask('/api/suppliers/scm_order_del', { id }).status
  const [first, second] = [place('一'), place('二')]
  const sale = sell()
  expect([withdraw(first), withdraw(first)]).toEqual([0, -1])
  expect(bought(first)).toMatchObject({ withdrawn: 1, may_withdraw: false })
  // Its sale stands in for the next order, and is named once it serves none.
  expect([sold(first, '-1')!.scm_order_id, sold(second)!.scm_order_id]).toEqual([0, sale])
  withdraw(second)
  expect(sold(second, '-1')).toMatchObject({ withdrawn: 1, scm_order_id: sale })
  // The seller finds it first of all, and whoever ships the sale reads it.
  const { order_sn } = sold(second, '-1')!
  expect(seller.ask<ScmRequest[]>('/api/custom/get_scm_order_list', { status: '', page: 1 }).data[0]).toMatchObject({ id: second })
  expect(seller.ask<OrderDetail>('/api/order/order_detail', { order_id: sale }).data.warning).toContain(order_sn)

  // By then nobody takes the first sale for that of the new order.
  const [third, its] = clock.at(Date.now() + 86_400_000, () => [place('三'), sell()] as const)
  seller.ask('/api/finance/offline_audit', { id: its, status: '2' })
  seller.ask('/api/order/send_order', { id: its })
  expect([bought(third)!.may_withdraw, withdraw(third)]).toEqual([false, -1])
})

test('whoever ships a sale for two orders reads that one of them was withdrawn', () => {
  const { buyer, seller, line, order, sold, answer, sell } = twoCompanies()
  const [one, other] = [4, 2].map((number) => order(line(number)).data.id) as [number, number]
  for (const id of [one, other]) answer(id)
  const sale = sell(6)
  const warning = () => seller.ask<OrderDetail>('/api/order/order_detail', { order_id: sale }).data.warning
  const withdraw = (id: number) => buyer.ask('/api/suppliers/scm_order_del', { id })
  expect(warning()).toBe('')
  withdraw(one)
  expect([sold(one, '-1')!.scm_order_id, sold(other)!.scm_order_id, warning()]).toEqual([sale, sale, expect.stringContaining('已撤回')])
  withdraw(other)
  expect(warning()).toContain('已撤回')
})

test('whoever ships either sale of a withdrawn order reads so, though one of them stands in for another order', () => {
  const { buyer, seller, line, order, answer, sell } = twoCompanies()
  const [one, other] = [8, 2].map((number) => order(line(number)).data.id) as [number, number]
  for (const id of [one, other]) answer(id)
  const sales = [5, 3].map((number) => sell(number, 10, one))
  buyer.ask('/api/suppliers/scm_order_del', { id: one })
  const warnings = sales.map((order_id) => seller.ask<OrderDetail>('/api/order/order_detail', { order_id }).data.warning)
  expect(warnings).toEqual(sales.map(() => expect.stringContaining('已撤回')))
})

test('a present beside the goods of an order is not taken for those of a withdrawn one', () => {
  const { buyer, seller, goods, line, order, answer, sellAll } = twoCompanies()
  const [former, corrected] = [10, 9].map((price) => order(line(10, price)).data.id) as [number, number]
  for (const id of [former, corrected]) answer(id)
  buyer.ask('/api/suppliers/scm_order_del', { id: former })
  const present = [goods.goods_name, 1, 0] as [string, number, number]
  const order_id = sellAll([[goods.goods_name, 10, 9], present], former)
  expect(seller.ask<OrderDetail>('/api/order/order_detail', { order_id }).data.warning).toBe('')
})

test('whoever bills an order a second time is asked, though some of it stands in for another order', () => {
  const { seller, line, order, answer, sell } = twoCompanies()
  const [one, other] = [5, 1].map((number) => order(line(number)).data.id) as [number, number]
  for (const id of [one, other]) answer(id)
  const sales = [5, 5].map((number, at) => sell(number, 10 + at, one))
  const warnings = sales.map((order_id) => seller.ask<OrderDetail>('/api/order/order_detail', { order_id }).data.warning)
  expect(warnings).toEqual(['', expect.stringContaining('重复的商品')])
})

test('what a short delivery lacks neither takes the next order’s goods nor waits for ever', () => {
  const { buyer, line, order, bought, sold, answer, ship } = twoCompanies()
  const [short, next] = [25, 30].map((number) => order(line(number)).data.id) as [number, number]
  for (const id of [short, next]) answer(id)
  const [first, second] = [ship(20), ship(30)]
  expect([sold(next)!.scm_order_id, sold(short)!.all_goods[0]!.billing]).toEqual([second, expect.stringContaining('开单按 5')])

  const withdraw = () => buyer.ask('/api/suppliers/scm_order_del', { id: short }).status
  expect([bought(short)!.may_withdraw, withdraw(), withdraw(), bought(short)!.may_withdraw]).toEqual([true, 0, -1, false])
  expect(sold(short)).toMatchObject({ scm_order_id: first, total_price: '200.00' })
  expect(bought(short)).toMatchObject({ status: 1, is_open: BUYING.shipped })
})

test('goods that come back at the door are due again; what is free or replaces them bills no other order', () => {
  const { buyer, seller, suppliers_id, goods, line, order, bought, sold, answer, ship, back } = twoCompanies()
  const [first, next] = [30, 20].map((number) => order(line(number)).data.id) as [number, number]
  answer(first)
  const sale = ship(30)
  answer(next)
  back(sale, 2)
  const { unit } = goods
  const { order_sn } = seller.ask<OrderDetail>('/api/order/order_detail', { order_id: sale }).data
  expect([sold(first)!.is_open, sold(first)!.all_goods[0]!.billing]).toEqual([1, `已开 28${unit}（${order_sn}），开单按 2${unit}`])
  expect(bought(first)!.may_withdraw).toBe(true)
  back(sale, 28)
  const anew = ship(30)
  ship(2, 0)
  expect([sold(first)!.scm_order_id, sold(next)!.scm_order_id, sold(next)!.all_goods[0]!.billing]).toEqual([anew, 0, ''])

  const shop = buying(buyer.service)
  buyer.records.change(GoodsItems, shop.goods_id, { goods_name: goods.goods_name })
  shop.buy(shop.line(30), { suppliers_id })
  expect([bought(first)!.is_open, bought(next)!.is_open]).toEqual([BUYING.received, BUYING.unshipped])
  // What he gives back later makes nothing due again.
  back(anew, 5)
  expect([sold(first)!.scm_order_id, bought(first)!.is_open]).toEqual([anew, BUYING.received])
  // Nor does it while he still waits for the rest.
  buyer.ask('/api/suppliers/scm_order_del', { id: next })
  const { id } = order(line(9)).data
  answer(id)
  const part = ship(6)
  shop.buy(shop.line(6), { suppliers_id })
  back(part, 2)
  const rest = ship(3)
  expect(sold(id)!.scm_order_id).toBe(rest)
})

test('an order of which the buyer calls some goods otherwise ends once all have come', () => {
  const { buyer, seller, suppliers_id, order, bought, answer, sellAll } = twoCompanies()
  const offered = buyer.ask('/api/suppliers/search_scm_goods', { suppliers_id, page: 1 }).data.slice(0, 2)
  const lines = offered.map(
    (each, at) => `${each.goods_id}_${each.goods_name}_${each.unit}_${at + 3}_10_${each.goods_attr_id}_${each.attr_value}`,
  )
  const { id } = order(lines.join()).data
  answer(id)
  const sale = sellAll(offered.map(({ goods_name }, at) => [goods_name, at + 3, 10]))
  seller.ask('/api/finance/offline_audit', { id: sale, status: '2' })
  seller.ask('/api/order/send_order', { id: sale })
  const [shop, other] = [buying(buyer.service), buying(buyer.service)]
  for (const { goods_id, goods_name } of buyer.records.find(GoodsItems, { where: { goods_name: offered.map((each) => each.goods_name) } }))
    buyer.records.change(GoodsItems, goods_id, { goods_name: `我的${goods_name}` })
  buyer.records.change(GoodsItems, shop.goods_id, { goods_name: offered[0]!.goods_name })
  expect(bought(id)!.is_open).toBe(BUYING.goodsLack)
  shop.buy(`${shop.line(3)},${other.line(4)}`, { suppliers_id })
  expect(bought(id)!.is_open).toBe(BUYING.received)
})

test.each([
  ['one by one', [2, 1], [4, 2, 1]],
  ['together', [2, 3, 1], [5, 1]],
  ['in parts', [3], [2, 1]],
  // The sample also waits for 15 of dearer goods that the buyer lacks.
  ['in halves', [30], [15, 15]],
])('goods that the buyer calls otherwise are known by their number, where loads come %s', (_, loads, arrivals) => {
  const { line, order, bought, answer, ship, take } = callingOtherwise()
  const { id } = order(line(addNumbers(...loads))).data
  answer(id)
  loads.forEach((number) => ship(number))
  const states = arrivals.map((number) => {
    take(number)
    return bought(id)!.is_open
  })
  expect(states).toEqual([...arrivals.slice(1).map(() => BUYING.goodsLack), BUYING.received])
})

test('goods that the buyer calls otherwise may come before they are billed, or fewer than were', () => {
  const { buyer, line, order, bought, answer, ship, back, take } = callingOtherwise()
  const [early, short] = [5, 10].map((number) => order(line(number)).data.id) as [number, number]
  for (const id of [early, short]) answer(id)
  take(5)
  expect(bought(early)!.is_open).toBe(BUYING.unshipped)
  ship(5)
  expect(bought(early)!.is_open).toBe(BUYING.received)

  const sale = ship(10)
  take(9)
  expect(bought(short)!.is_open).toBe(BUYING.goodsLack)
  back(sale, 1)
  buyer.ask('/api/suppliers/scm_order_del', { id: short })
  expect(bought(short)!.is_open).toBe(BUYING.received)
})

test.each(['账本甲', '金穗特供面'])('a purchase of %s ends no order before that was shipped', (goods_name) => {
  const { seller, line, order, bought, answer, sell, shop, take } = callingOtherwise()
  shop.records.change(GoodsItems, shop.goods_id, { goods_name })
  const { id } = order(line(5)).data
  answer(id)
  take(5)
  expect(bought(id)).toMatchObject({ is_open: BUYING.unshipped, may_withdraw: true })
  const sale = sell(5)
  seller.ask('/api/finance/offline_audit', { id: sale, status: '2' })
  expect(bought(id)).toMatchObject({ is_open: BUYING.unshipped, may_withdraw: true })
  seller.ask('/api/order/send_order', { id: sale })
  expect(bought(id)!.is_open).toBe(BUYING.received)
})

test('a purchase of just what one shipped order wants takes that in, though an older one waits', () => {
  const { goods, line, order, bought, answer, ship, shop, take } = callingOtherwise()
  shop.records.change(GoodsItems, shop.goods_id, { goods_name: goods.goods_name })
  const [old, meant, unshipped] = [30, 20, 7].map((number) => order(line(number)).data.id) as [number, number, number]
  for (const id of [old, meant, unshipped]) answer(id)
  for (const number of [30, 20]) ship(number)
  take(20)
  take(7)
  expect([old, meant, unshipped].map((id) => bought(id)!.is_open)).toEqual([BUYING.shipped, BUYING.received, BUYING.unshipped])
})

test('what the buyer calls otherwise and took in under the version before comes for no second order', () => {
  const { buyer, goods, line, order, bought, answer, ship, take } = callingOtherwise()
  const [first, second] = [5, 5].map((number, at) => order(line(number), { purchase_note: `${at}` }).data.id) as [number, number]
  for (const id of [first, second]) answer(id)
  ship(5)
  take(5)
  const { shared, company } = buyer.records
  shared.change(DirectParts, shared.first(DirectParts, { party: company!, road: 'arrival' })!.id, { goods: goods.goods_name })
  shared.change(Companies, company!, { carried_over: 3 })
  furnishCompanies(buyer.service.store)
  ship(5)
  expect([first, second].map((id) => bought(id)!.is_open)).toEqual([BUYING.received, BUYING.goodsLack])
})

test('goods that the buyer calls otherwise may come for several orders at once', () => {
  const { line, order, bought, answer, ship, take } = callingOtherwise()
  const ids = [6, 11].map((number) => order(line(number)).data.id)
  ids.forEach((id) => answer(id))
  ship(17)
  take(17)
  expect(ids.map((id) => bought(id)!.is_open)).toEqual([BUYING.received, BUYING.received])
})

test.each(['账本甲', '金穗特供面'])('only the order that a purchase of %s will take in names it', (goods_name) => {
  const { suppliers_id, line, order, bought, answer, ship, shop } = callingOtherwise()
  shop.records.change(GoodsItems, shop.goods_id, { goods_name })
  const write = (price: number): string => shop.purchase(shop.line(10, price), { suppliers_id }).data.order_sn
  clock.at(Date.now() - 86_400_000, () => write(9))
  const ids = [10, 11].map((price) => order(line(10, price)).data.id)
  ids.forEach((id) => answer(id))
  const named = () => ids.map((id) => [bought(id)!.purchase_sn, bought(id)!.lacks_purchase])
  const first = write(10)
  expect(named()).toEqual([
    ['', false],
    ['', false],
  ])
  for (const price of [10, 11]) ship(10, price)
  expect(named()).toEqual([
    [first, false],
    ['', true],
  ])
  const second = write(11)
  expect(named()).toEqual([
    [first, false],
    [second, false],
  ])
})

test.each(['账本甲', '金穗特供面'])('where a part of %s has come, the purchase of the rest is named', (goods_name) => {
  const { suppliers_id, line, order, bought, answer, ship, shop, take } = callingOtherwise()
  shop.records.change(GoodsItems, shop.goods_id, { goods_name })
  const { id } = order(line(10)).data
  answer(id)
  ship(10)
  take(4)
  const { order_sn } = shop.purchase(shop.line(6), { suppliers_id }).data
  expect(bought(id)).toMatchObject({ purchase_sn: order_sn, lacks_purchase: false })
})

test('a sale of something else bills no order', () => {
  const { buyer, seller, suppliers_id, order, sold, answer, sell } = twoCompanies()
  const offered = buyer.ask('/api/suppliers/search_scm_goods', { suppliers_id, page: 1 }).data.slice(0, 2)
  const lines = offered.map((each) => `${each.goods_id}_${each.goods_name}_${each.unit}_3_10_${each.goods_attr_id}_${each.attr_value}`)
  const { id } = order(lines.join()).data
  answer(id)
  const sale = sell()
  expect(sold(id)!.all_goods.map(({ billing }) => billing)).toEqual([expect.stringContaining('已开单（XS'), ''])
  expect([sold(id)!.is_open, seller.ask('/api/order/del', { id: sale }).status]).toEqual([1, 1])
})

test('lines are read against the catalogue of the seller', () => {
  const { buyer, seller, goods, line, order, bought } = twoCompanies()
  seller.records.change(GoodsItems, goods.goods_id, { goods_name: '粉丝_细,长' })
  const { id } = order([line(1.5, 2.5), line('', 9), line('三', 9)].join()).data
  expect(bought(id)).toMatchObject({ total_price: '3.75', goods_list: [{ goods_name: '粉丝_细,长' }, { number: 0 }, { number: 0 }] })
  const own = buying(buyer.service)
  for (const wrong of [
    '',
    line(1, -1),
    line(-1, 1),
    line().replace(`_${goods.unit}_`, '_吨_'),
    `${own.goods_id}_账本甲_个_1_1_${own.goods_attr}_`,
  ])
    expect(order(wrong).status).toBe(-1)
  expect(order(line(), { suppliers_id: own.suppliers_id }).status).toBe(-1)
})

test('a third company neither sees nor touches what is between two others', () => {
  const { buyer, suppliers_id, line, order, bought } = twoCompanies()
  const { id } = order().data
  const application = buyer.ask('/api/custom/get_scm_list', { page: 1 }).data.find(({ status }) => !status)!
  const third = named(buyer.service, 'admin城东')
  for (const path of ['suppliers/scm_order_list', 'suppliers/get_scm_order_list', 'custom/get_scm_order_list', 'custom/get_scm_list'])
    expect(third.ask(`/api/${path}`, { suppliers_id, page: 1 }).data).toEqual([])
  // This one has an agreed supplier of its own.
  const neighbour = named(buyer.service, '湾区调味品')
  const theirs = neighbour.records.first(Suppliers)!.suppliers_id
  for (const reply of [
    third.ask('/api/suppliers/search_scm_goods', { suppliers_id, page: 1 }),
    third.ask('/api/suppliers/scm_order_del', { id }),
    third.ask('/api/custom/confirm_scm_order', { id, status: '1' }),
    third.ask('/api/custom/confirm_scm', { id: application.id, status: '1' }),
    neighbour.ask('/api/suppliers/insert_scm_order', { suppliers_id: theirs, goods_list: line(), scm_order_id: id }),
  ])
    expect(reply.status).toBe(-1)
  expect(bought(id)!.status).toBe(0)
})

test.each([
  ['1', 2, 1],
  ['-1', -1, 0],
])('an application answered with %s', (status, is_scm, newCustomers) => {
  const { ask, service } = openBooks()
  const known = { suppliers_name: '永顺食品城东店', phone: '13800138000' }
  const { suppliers_id } = ask('/api/suppliers/add_edit', known).data
  const state = () => ask('/api/suppliers/detail', { suppliers_id }).data.is_scm
  ask('/api/suppliers/add_scm', { suppliers_id, to_supplier_id: ask('/api/suppliers/search_scm', known).data[0]!.supplier_id })
  expect(state()).toBe(1)
  const twin = ask('/api/suppliers/add_edit', { ...known, suppliers_name: '永顺食品城东店 2' }).data.suppliers_id
  expect(ask('/api/suppliers/add_scm', { suppliers_id: twin, to_supplier_id: named(service, 'admin城东').records.company }).msg).toContain(
    '等对方答复',
  )

  const shop = named(service, 'admin城东')
  const customers = shop.records.count(Customers)
  const found = (keyword: string) => shop.ask('/api/custom/get_scm_list', { keyword, page: 1 }).data
  expect([found('1380013').length, found('永顺').length, found('金穗').length]).toEqual([1, 1, 0])
  const { id } = found('')[0]!
  expect([1, 2].map(() => shop.ask('/api/custom/confirm_scm', { id, status }).status)).toEqual([1, -1])
  expect([state(), shop.records.count(Customers) - customers]).toEqual([is_scm, newCustomers])
})

test.each([
  ['he', true],
  ['another', false],
])('an applicant with the name of a customer is %s, as the seller says', (_, isHe) => {
  const { ask, service, records } = openBooks()
  const shop = named(service, 'admin城东')
  const { customer_id } = addCustomer(shop.records, { name: '永顺食品批发', mobile_phone: '13800138000' })
  const { suppliers_id } = ask('/api/suppliers/add_edit', { suppliers_name: '永顺食品城东店' }).data
  ask('/api/suppliers/add_scm', { suppliers_id, to_supplier_id: shop.records.company })
  const { id, namesakes } = shop.ask('/api/custom/get_scm_list', { page: 1 }).data[0]!
  expect(namesakes).toMatchObject([{ customer_id }])
  const confirm = (chosen: number | string) => shop.ask('/api/custom/confirm_scm', { id, status: '1', customer_id: chosen }).status
  const stranger = addCustomer(shop.records, { name: '别人' }).customer_id
  expect([confirm(stranger), confirm(isHe ? customer_id : '')]).toEqual([-1, 1])
  const joined = records.shared.need(DirectApplications, id).customer_id
  expect([joined === customer_id, shop.records.need(Customers, joined).name]).toEqual([
    isHe,
    isHe ? '永顺食品批发' : `永顺食品批发（直采${id}）`,
  ])
})

test('the seller may end what it agreed to, and agree again', () => {
  const { buyer, seller, suppliers_id, line, order, bought } = twoCompanies()
  const { id } = order().data
  const application = buyer.records.shared.first(DirectApplications, { suppliers_id, seller: seller.records.company })!
  const reads = () => buyer.ask('/api/suppliers/search_scm_goods', { suppliers_id, page: 1 }).status
  const say = (status: string) => {
    expect(seller.ask('/api/custom/confirm_scm', { id: application.id, status }).status).toBe(1)
    return [reads(), order(line(), { purchase_note: status }).status, bought(id)!.goods_list[0]!.goods_number > 0]
  }
  expect([say('-1'), say('1')]).toEqual([
    [-1, -1, false],
    [1, 0, true],
  ])
  expect(buyer.records.shared.need(DirectApplications, application.id).customer_id).toBe(application.customer_id)
})

test('the sample shows every step of the buyer', () => {
  const { data } = openBooks().ask('/api/suppliers/scm_order_list', { page: 1 })
  expect(new Set(data.filter(({ status }) => status === 1).map(({ is_open }) => is_open))).toEqual(new Set(Object.values(BUYING)))
})

test('the seller of the sample gets a password by a code and signs in', () => {
  const { service } = openBooks()
  const mobile_phone = '13711200101'
  const [{ supplier_id }] = service.handle('/api/index/select_supplier', { mobile_phone }).data as [{ supplier_id: number }]
  service.handle('/api/index/forget_password_code', { mobile_phone })
  const [code] = /\d{6}/.exec(service.outbox.at(-1)!.text)!
  const password = 'jinsui-2026'
  service.handle('/api/index/retrieve_pwd', { user_name: mobile_phone, supplier_id, password, code })
  const { app_token } = service.handle('/api/index/login', { user_name: '金穗粮油', password }).data as { app_token: string }
  expect(service.handle('/api/custom/get_scm_order_list', { app_token, status: '', page: 1 }).status).toBe(1)
})
