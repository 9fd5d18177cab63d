import { beforeEach, expect, test } from 'vitest'
import { ACCOUNT_TYPE } from '@/contract/finance'
import { piecesIn } from '@/contract/purchasing'
import { writeList } from '@/contract/underscore-list'
import { balancesOf, checkBooks } from '../books/check/check-books'
import { PayAccounts } from '../books/tables/money'
import { Suppliers } from '../books/tables/parties'
import { GoodsLots, StockMovements, StockRows, Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Service } from '../core/service'
import { buying } from '../purchasing/fixture'
import { PurchaseLines, PurchaseOrders, PurchaseResets } from '../purchasing/tables'
import { named } from '../testing/people'
import { sampleService } from '../testing/sample-company'

let service: Service
let shop: ReturnType<typeof buying>
beforeEach(() => {
  service = sampleService()
  shop = buying(service)
  return () => {
    checkBooks(service)
    service.close()
  }
})

/** Tells by how much the books have changed since it was last asked. */
function watchBooks() {
  const read = (): Record<string, number> => {
    const info = shop.ask<Record<string, string>>('/api/supplier/get_info' as string).data
    return {
      stock: Number(shop.stock()!.goods_number),
      held: Number(shop.stock()!.reviewed_number),
      payable: shop.payable(),
      till: shop.records.first(PayAccounts, { pay_type: 1 }, ['id'])!.balance / 100,
      y_purchase_money: Number(info.y_purchase_money),
      y_pay_money: Number(info.y_pay_money),
    }
  }
  let before = read()
  return () => {
    const changes = Object.entries(read()).map(([name, now]) => [name, Number((now - before[name]!).toFixed(2))])
    before = read()
    return Object.fromEntries(changes.filter(([, change]) => change))
  }
}

function refused(request: () => { status: number; msg: string }, why: string) {
  const before = balancesOf(shop.records)
  expect(request()).toMatchObject({ status: -1, msg: expect.stringContaining(why) })
  expect(balancesOf(shop.records)).toEqual(before)
}

const back = (id: number, back_list: string) =>
  shop.ask('/api/supplier_purchase/back', { id, back_number: back_list.split('_')[1], back_list, apply_remarke: '' })
const newest = () => shop.ask('/api/finance/purchase_back_list', { page: 1 }).data[0]!
const decide = (status = '1', id = newest().id) => shop.ask('/api/finance/purchase_back_audit', { id, status })
const write = (goods_list: string, more: object = {}) =>
  shop.ask('/api/beginning/beginning_purchase_add', {
    goods_list,
    suppliers_id: shop.suppliers_id,
    arrears_price: '',
    tax_rate: 0,
    add_time: '',
    purchase_note: '',
    ...more,
  })
const audit = (id: number, status = '1') => shop.ask('/api/beginning/beginning_purchase_audit', { id, status })
function ship(id: number) {
  const { shipping_id } = shop.ask('/api/shipping/get_list', { shipping_type: null, shipping_name: '', page: 1 }).data[0]!
  return shop.ask('/api/supplier_purchase/beginning_send_order', { id, shipping_id, invoice_no: '1' })
}
const returnableOrders = () =>
  shop.ask('/api/supplier_purchase/get_list_returned', { page: 1, status: 3, goods_name: shop.goods_name }).data
const bought = () => shop.ask('/api/beginning/search_back_goods', { suppliers_id: shop.suppliers_id, goods_name: shop.goods_name }).data
const lastMove = () => shop.records.find(StockMovements, { limit: 1 })[0]!

test('goods go back by the line, on a bill that names their purchase, and from stock', () => {
  const { ask, records, goods_id: G, goods_attr: A, wid: W1, stock_id: R } = shop
  const { id: PO, line_id: PL } = shop.buy(shop.line(), { tax_rate: 10 })
  const changes = watchBooks()
  expect(returnableOrders()).toMatchObject([{ id: PO }])

  refused(() => back(PL, `${PL}_21_5__`), '最多还能退20')
  expect([back(PL, `${PL}_4_5__`).status, back(PL, `${PL}_4_5__`).status, changes()]).toEqual([1, 1, {}])
  const asked = newest()
  expect(asked.back_number).toBe(4)
  decide()
  expect([changes(), lastMove().bill_type]).toEqual([{ stock: -4, payable: -44, y_purchase_money: -44 }, 10])
  refused(() => decide('1', asked.id), '已经处理')
  expect(returnableOrders()[0]!.goods_info[0]!.back_number).toBe(4)
  expect(ask('/api/supplier_purchase/back_list_send', { page: '1' }).data[0]!.id).toBe(PO)

  expect(bought()).toMatchObject([{ is_back_number: 16, purchase_id: PL }])
  const terms = { tax_rate: 10, suppliers_pay_id: 4, back_type: 1, pay_name: '' }
  const other = records.find(Suppliers).find(({ suppliers_id }) => suppliers_id !== shop.suppliers_id)!.suppliers_id
  refused(() => write(`${G}_${A}_17_100___${W1}_10_${PL}`, terms), '最多还能退16')
  refused(() => write(`${G}_${A}_3_100___${W1}_10_${PL}`, { ...terms, suppliers_id: other }), '不是向这个供应商')
  const { status, data } = write(`${G}_${A}_3_100___${W1}_10_${PL}`, terms)
  const { id } = data
  expect(status).toBe(0)
  expect(ask('/api/beginning/beginning_purchase_list', { status: '0', page: '1' }).data).toContainEqual(
    expect.objectContaining({ id, status: '待审核' }),
  )
  expect(ask('/api/finance/purchase_all_audit', { type: '2' }).data).toContainEqual(expect.objectContaining({ id, order_amount: '33.00' }))
  refused(() => ship(id), '不能发货')
  audit(id)
  expect(changes()).toEqual({ held: 3 })
  refused(() => audit(id), '不能审核')

  expect(ship(id).status).toBe(1)
  expect([changes(), lastMove().bill_type]).toEqual([{ stock: -3, held: -3, payable: -33, y_purchase_money: -33 }, 7])
  expect(ask('/api/beginning/beginning_purchase_info', { order_id: id }).data.state).toBe(2)
  refused(() => ship(id), '不能发货')

  // Nothing was paid for them.
  const unpaid = write(`${G}_${A}_1_100___${W1}_10`, { suppliers_pay_id: 1, back_type: 1 }).data.id
  audit(unpaid)
  ship(unpaid)
  expect(changes()).toEqual({ stock: -1, payable: -10, y_purchase_money: -10 })

  // What went back before the company moved in, however much, is no longer on the shelf.
  const opening = write(`${G}_${A}_500_100___${R}`, { contract: { name: '现场.mp4', content: Buffer.from('film') } }).data.id
  audit(opening)
  expect(changes()).toEqual({ payable: -5000 })
  refused(() => ship(opening), '不能发货')
  expect(ask('/api/beginning/beginning_purchase_info', { order_id: opening }).data.contract).toMatch(/\.mp4$/)
})

test.each([1, 4])('a return bears no more tax than its purchase, paid back or set off (%i)', (suppliers_pay_id) => {
  const { goods_id: G, goods_attr: A, wid } = shop
  shop.buy(shop.line(), { tax_rate: 9 })
  const bill = (tax_rate: number) => write(`${G}_${A}_3_100___${wid}_10`, { suppliers_pay_id, back_type: 1, tax_rate })
  refused(() => bill(13), '的税率是9%，退货单的税率不能更高')
  expect(audit(bill(9).data.id).status).toBe(1)
})

test.each([
  ['paid back', 1, 11.36],
  ['set off', 4, 0],
])('bills that were rounded one by one bring no fen more than their purchase, %s', (_, suppliers_pay_id, till) => {
  const { line_id } = shop.buy(shop.line(3, 3.35), { tax_rate: 13, ...(till && { pay_type: 1, pay_way: 1 }) })
  const changes = watchBooks()
  const goods = `${shop.goods_id}_${shop.goods_attr}_1_100____3.35_${line_id}`
  for (const purchase_note of ['一', '二', '三']) {
    const { id } = write(goods, { suppliers_pay_id, back_type: 1, tax_rate: 13, purchase_note }).data
    expect(audit(id).status).toBe(1)
    ship(id)
  }
  const { till: paidBack = 0, payable = 0 } = changes()
  expect([paidBack, payable]).toEqual([till, till - 11.36])
})

test('goods are proposed at what was paid for them, and whoever decides reads where a bill asks for less', () => {
  const { goods_id: G, goods_attr: A, wid, suppliers_id, ask } = shop
  const { order_sn } = shop.buy(shop.line(20, 17), { tax_rate: 13 })
  const changes = watchBooks()
  const proposed = () => ask('/api/beginning/bought_prices', { suppliers_id, goods_attr: String(A) }).data
  expect([proposed(), bought()]).toMatchObject([[{ price: '17.00', tax_rate: '13' }], [{ shop_price: '17.00', tax_rate: '13' }]])

  const bill = (tax_rate: number, number = 20) =>
    write(`${G}_${A}_${number}_100___${wid}_17`, { suppliers_pay_id: 4, back_type: 1, tax_rate })
  const { id } = bill(0).data
  const [waiting] = ask('/api/finance/purchase_all_audit', { type: '2', suppliers_id }).data
  expect([waiting!.refund_name, proposed()]).toEqual(['冲抵往来，比采购价少 ¥44.20', []])
  audit(id, '-1')
  const whole = bill(13).data.id
  expect(ask('/api/beginning/beginning_purchase_info', { order_id: whole }).data.refund_name).toBe('冲抵往来')
  audit(whole)
  ship(whole)
  expect(changes()).toEqual({ stock: -20, payable: -384.2, y_purchase_money: -384.2 })

  const two = [shop.buy(shop.line(2, 17), { tax_rate: 13 }), shop.buy(shop.line(2, 17), { tax_rate: 9 })]
  refused(() => bill(9, 3), `${two[1]!.order_sn}的税率是9%，${two[0]!.order_sn}的税率是13%，请分成两张退货单`)
  expect([order_sn, bill(9, 2).status, bill(13, 2).status]).toEqual([order_sn, 0, 0])
})

test('a return that waits for another one says that this has to be shipped', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  shop.buy()
  const bill = (number: number) => write(`${G}_${A}_${number}_100___${wid}_10`, { suppliers_pay_id: 4, back_type: 1 }).data.id
  const [passed, waits] = [bill(20), bill(5)]
  audit(passed)
  refused(() => audit(waits), '请先审核或发货')
})

test('goods that nobody is known to have bought wait until other returns of theirs are decided', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  const { id, line_id } = shop.buy()
  shop.ask('/api/supplier_purchase/back', { id, back_list: `${line_id}_20___` })
  const old = write(`${G}_${A}_5_100___${wid}_10`, { suppliers_pay_id: 4, back_type: 1 }).data.id
  refused(() => audit(old), '还有别的退货没有办完')
  decide('-1')
  expect(audit(old).status).toBe(1)
})

test('a bill that names no purchase counts against the newest ones of its supplier', () => {
  const { goods_id: G, goods_attr: A, wid: W1 } = shop
  const box = shop.buy(`${G}_${A}_1_100___${W1}_P1_120_0_箱_12__`)
  const { line_id } = shop.buy(shop.line(20, 8))
  shop.buy(shop.line(5, 0))
  shop.ask('/api/supplier_purchase/confirm_pay', { id: box.id, pay_name: '现金', cash_price: '120', discount_price: '', advance_price: 0 })
  const changes = watchBooks()
  const bill = (number: number, price: number) => write(`${G}_${A}_${number}_100___${W1}_${price}`, { suppliers_pay_id: 1, back_type: 1 })
  refused(() => bill(13, 10), '不能高于采购价8.00，按这个单价最多能退12')

  // Whoever expects the money is told before the bill is stored that it will not come.
  const { msg, data } = write(`${G}_${A}_20_100___${W1}_8`, { suppliers_pay_id: 1, back_type: 1, cash_back: '' })
  expect([msg, data]).toEqual(['退货的¥160.00全部冲抵往来，不退现款。仍要提交吗？', { cash_back: '0.00' }])

  // The eight at 10 yuan are of the box that was paid, the others were bought for 8 and are still owed.
  const [dear, cheap] = [bill(8, 10), bill(20, 8)].map(({ data }) => data.id) as [number, number]
  refused(() => back(line_id, `${line_id}_1___`), '最多还能退0')
  const waiting = shop.ask('/api/finance/purchase_all_audit', { type: '2', suppliers_id: shop.suppliers_id }).data
  expect(waiting.slice(0, 2).map((row) => row.refund_name)).toEqual(['冲抵往来', '退还现款 ¥80.00（现金）'])
  for (const id of [dear, cheap]) {
    audit(id)
    expect(ship(id).status).toBe(1)
  }
  expect(changes()).toEqual({ stock: -28, till: 80, payable: -160, y_purchase_money: -240, y_pay_money: -80 })
  back(box.id, `${box.line_id}_0.333333___`)
  decide()
  expect(returnableOrders().map((order) => order.id)).not.toContain(box.id)
})

test('a supplier pays back no more than the buyer was told, whatever he gets before the goods are shipped', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  const { id } = shop.buy(shop.line(20, 8))
  const { data } = write(`${G}_${A}_20_100___${wid}_8`, { suppliers_pay_id: 1, back_type: 1, cash_back: '0.00' })
  shop.ask('/api/supplier_purchase/confirm_pay', { id, pay_name: '现金', cash_price: '160', discount_price: '', advance_price: 0 })
  const changes = watchBooks()
  audit(data.id)
  ship(data.id)
  expect(changes()).toEqual({ stock: -20, payable: -160, y_purchase_money: -160 })
})

test('part of a box goes back in whole pieces, and the last ones end it', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  const { id, line_id } = shop.buy(`${G}_${A}_3_100___${wid}_P1_120_0_箱_12__10`)
  const row = () => returnableOrders()[0]?.goods_info[0]
  refused(() => write(`${G}_${A}_0.4_100___${wid}_120_${line_id}`, { suppliers_pay_id: 4 }), '不足一箱的，请点“库存”选择，按个退货')
  for (const [pieces, left] of [
    [5, 31],
    [7, 24],
    [1, 23],
  ] as const) {
    back(line_id, `${line_id}_${(pieces / 12).toFixed(6)}_5__`)
    expect(newest()).toMatchObject({ back_number: pieces, unit: '个' })
    decide()
    expect([Number(shop.stock()!.goods_number), piecesIn(row()!.is_back_number, 12)]).toEqual([left, left])
  }
  back(line_id, `${line_id}_${row()!.is_back_number}_5__`)
  decide()
  expect([Number(shop.stock()!.goods_number), shop.records.need(PurchaseOrders, id)]).toMatchObject([0, { all_returned: 1, open: 0 }])
})

test('returns of a whole order add up to what was paid for it, tax included, and empty its own batch', () => {
  shop.buy()
  const { id, line_id } = shop.buy(shop.line(3, '3.335'), { tax_rate: 13, pay_type: 1, pay_way: 1 })
  const changes = watchBooks()
  for (const quantity of [1, 0.5, 1.5]) {
    back(id, `${line_id}_${quantity}_1_1_`)
    expect(decide().status).toBe(1)
  }
  expect(changes()).toEqual({ stock: -3, till: 11.31, y_purchase_money: -11.31, y_pay_money: -11.31 })
  expect(shop.records.need(PurchaseOrders, id)).toMatchObject({ open: 0, settled: 0 })
  expect(shop.records.find(GoodsLots, { where: { goods_attr: shop.goods_attr } }).map((lot) => lot.surplus_number)).toEqual([0, 20])
  expect(returnableOrders().map((order) => order.id)).not.toContain(id)
})

test('the very batch that goes back stays until then, whoever takes some of the goods without naming one', () => {
  const { ask, buy, line, goods_id, goods_attr, wid, branch, stock_id } = shop
  const { line_id } = buy(line().replace('_P1_', '__'), { lot_number: 'A1' })
  buy(line().replace('_P1_', '_B2_'))
  const { id } = write(`${goods_id}_${goods_attr}_15_100___${wid}_10_${line_id}`).data
  audit(id)
  const batches = () =>
    ask('/api/order/search_goods_lot', { w_id: wid, goods_id, goods_attr }).data.map((lot) => [lot.surplus_number, lot.reviewed_number])
  expect(batches()).toEqual([
    [20, 15],
    [20, 0],
  ])
  ask('/api/warehouse/turn', { id: stock_id, to_wid: branch, to_number: '20' })
  expect(batches().map(([left]) => left)).toEqual([15, 5])
  ship(id)
  expect(batches().map(([left]) => left)).toEqual([5, 0])
})

test('goods that had gone on to another warehouse leave it as the batch that their bill names', () => {
  const { ask, buy, line, goods_id, goods_attr, branch, stock_id } = shop
  const { line_id } = ['A1', 'B2'].map((lot_number) => {
    const order = buy(line().replace('_P1_', `_${lot_number}_`))
    ask('/api/warehouse/turn', { id: stock_id, to_wid: branch, to_number: '10', lot_number })
    return order
  })[1]!
  const { id } = write(`${goods_id}_${goods_attr}_5_100___${branch}_10_${line_id}`).data
  audit(id)
  ship(id)
  const left = ask('/api/order/search_goods_lot', { w_id: branch, goods_id, goods_attr }).data
  expect(left.map((lot) => [lot.goods_lot_number, lot.surplus_number])).toEqual([
    ['A1', 10],
    ['B2', 5],
  ])
})

test('what goes back piece by piece is worth no more than all of it had cost, though a gift stays', () => {
  // 2.13 yuan with the tax, though one piece alone counts 1.07
  const { id, line_id } = shop.buy([shop.line(2, 1), shop.line(1, 0).replace('_0_0_', '_0_1_')].join(), { tax_rate: 6.5 })
  for (const piece of [1, 2]) {
    const bill = write(`${shop.goods_id}_${shop.goods_attr}_1_100____1_${line_id}`, { tax_rate: 6.5, purchase_note: `第${piece}个` }).data
      .id
    audit(bill)
    expect(ship(bill).status).toBe(1)
  }
  expect(shop.records.need(PurchaseOrders, id)).toMatchObject({ returned: 213, settled: 0, open: 0 })
})

test('money comes back to an account whose name a list text cannot hold', () => {
  const { id, line_id } = shop.buy(shop.line(), { pay_type: 1, pay_way: 1 })
  const bank = shop.records.change(PayAccounts, shop.records.first(PayAccounts, { pay_type: ACCOUNT_TYPE.bank })!.id, {
    pay_name: '对公_1,2',
  })!
  back(id, writeList([[line_id, 1, 1, 3, bank.pay_name]]))
  decide()
  expect(shop.records.need(PayAccounts, bank.id).balance - bank.balance).toBe(1000)
})

test('boxes that went to two warehouses come out of both', () => {
  const { ask, goods_id: G, goods_attr: A, wid, branch } = shop
  const { id } = shop.purchase(`${G}_${A}_3_100___${wid}__100_0_箱_12__`).data
  const line_id = ask('/api/supplier_purchase/order_detail', { order_id: id }).data.goods_info[0]!.id
  ask('/api/finance/purchase_audit', { id, status: '1' })
  refused(() => back(id, `${line_id}_1___`), '还没有入库')
  refused(() => write(`${G}_${A}_1_100___${wid}_100_${line_id}`), '还没有入库')
  ask('/api/supplier_purchase/instorage', { id, goods_list: `${line_id}_${branch}_2,${line_id}_${wid}_1` })

  const bill = write(`${G}_${A}_0.5_100____100_${line_id}`).data.id
  audit(bill)
  ship(bill)
  expect(Number(shop.stock(branch)!.goods_number)).toBe(18)
  back(id, `${line_id}_2___`)
  decide()
  expect([branch, wid].map((each) => Number(shop.stock(each)!.goods_number))).toEqual([0, 6])
})

test('goods of a warehouse that was closed since go back from the main one', () => {
  const { goods_id: G, goods_attr: A, wid, ask, records } = shop
  ask('/api/warehouse/add_edit', { w_name: '临时仓', ismain: 0 })
  const { w_id } = records.first(Warehouses)!
  const { id, line_id } = shop.buy(`${G}_${A}_20_100___${w_id}_P1_10_0_个_1__`)
  ask('/api/warehouse/turn', { id: records.first(StockRows, { wid: w_id, goods_attr: A })!.id, to_wid: wid, to_number: 20 })
  expect(ask('/api/warehouse/remove', { w_id }).status).toBe(0)
  const changes = watchBooks()
  back(id, `${line_id}_20___`)
  decide()
  expect(changes()).toMatchObject({ stock: -20, payable: -200 })
})

test('waiting returns of both kinds share what is left of a line, and a refusal frees it', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  const { id, line_id } = shop.buy()
  refused(() => back(id, `${line_id}_1_1_1_`), '只付了0.00')
  refused(() => back(id, `${line_id}_0___`), '没有可以退的商品')
  refused(() => back(id, `${line_id}_-1___`), '退货数量')
  refused(() => back(id, `${line_id}_15___,${line_id}_15___`), '最多还能退5')
  back(id, `${line_id}_12___`)
  const bill = write(`${G}_${A}_8_100___${wid}_10_${line_id}`).data.id
  expect([bought(), returnableOrders()]).toEqual([[], []])
  refused(() => shop.ask('/api/finance/instorage_audit', { id, status: '-1' }), '已有退货')
  decide('-1')
  audit(bill, '-1')
  expect(bought()).toMatchObject([{ is_back_number: 20 }])
})

test('what was refused can still be read once its purchase was deleted', () => {
  const { ask, buy, line, goods_id: G, goods_attr: A, wid } = shop
  const { id, line_id } = buy(line(), { pay_type: 1, pay_way: 1 })
  back(id, `${line_id}_12___`)
  decide('-1')
  const bill = write(`${G}_${A}_8_100___${wid}_10_${line_id}`, { suppliers_pay_id: 1, back_type: 1 }).data.id
  audit(bill, '-1')
  const listed = () => [
    ask('/api/supplier_purchase/back_list_send', { page: 1 }).data.filter((row) => row.order_id === id).length,
    ask('/api/beginning/beginning_purchase_list', { status: '-1', page: 1 }).data[0]!.id,
  ]
  expect(listed()).toEqual([1, bill])
  ask('/api/finance/instorage_audit', { id, status: '-1' })
  ask('/api/supplier_purchase/confirm_refuse', { id, refuse_note: '' })
  ask('/api/finance/purchase_confirm_refuse', { id: shop.records.first(PurchaseResets)!.id, status: '1' })
  expect(ask('/api/supplier_purchase/del', { id }).status).toBeGreaterThan(-1)
  expect(listed()).toEqual([0, bill])
})

test('a bill that found nothing left takes what a refused return lets go of, and brings no money that was never paid', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  const { id, line_id } = shop.buy()
  back(id, `${line_id}_20___`)
  const bill = write(`${G}_${A}_20_100___${wid}_10`, { suppliers_pay_id: '1', back_type: '1' }).data.id
  decide('-1')
  const changes = watchBooks()
  audit(bill)
  ship(bill)
  expect(changes()).toMatchObject({ stock: -20, payable: -200 })
  expect(bought()).toEqual([])
})

test('what is bought after a bill was written is not what goes back on it', () => {
  const { goods_id: G, goods_attr: A, wid, records, suppliers_id } = shop
  const other = records.find(Suppliers).find((each) => !each.is_scm && each.suppliers_id !== suppliers_id)!
  shop.buy(shop.line(5), { suppliers_id: other.suppliers_id })
  const bill = write(`${G}_${A}_5_100___${wid}_10`, { suppliers_pay_id: '1', back_type: '1' }).data.id
  clock.at(Date.now() + 60_000, () => {
    const { line_id } = shop.buy(shop.line(5))
    const changes = watchBooks()
    audit(bill)
    ship(bill)
    expect(changes()).toMatchObject({ stock: -5, till: 50 })
    expect(bought().map(({ id }) => id)).toEqual([line_id])
  })
})

test('goods that are no longer there cannot go back', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  const { id, line_id } = shop.buy()
  const { suppliers_id } = shop.records.find(Suppliers).find((each) => each.suppliers_id !== shop.suppliers_id)!
  const [first, second] = [15, 6].map((quantity) => write(`${G}_${A}_${quantity}_100___${wid}_10`, { suppliers_id }).data.id) as [
    number,
    number,
  ]
  for (const bill of [first, second]) audit(bill)
  ship(first)
  refused(() => ship(second), '只有5')
  back(id, `${line_id}_6___`)
  refused(decide, '只有5')
})

test('a wish to change a bill stops its shipment; granted, the bill is closed', () => {
  const { goods_id: G, goods_attr: A, wid } = shop
  shop.buy()
  const changes = watchBooks()
  const { id } = named(service, '何文斌').ask('/api/beginning/beginning_purchase_add', {
    goods_list: `${G}_${A}_3_100___${wid}_10`,
    suppliers_id: shop.suppliers_id,
  }).data
  refused(() => named(service, '何文斌').ask('/api/beginning/beginning_purchase_audit', { id, status: '1' }), '权限')
  const wish = () => named(service, '何文斌').ask('/api/beginning/beginning_purchase_apply', { id, apply_note: '数量不对' })
  refused(wish, '不能申请修改')
  audit(id)
  wish()
  refused(wish, '已经提交过')
  expect(shop.ask('/api/finance/purchase_all_audit', { type: '4' }).data).toContainEqual(expect.objectContaining({ id, note: '数量不对' }))
  refused(() => ship(id), '正在申请修改')
  const grant = () => shop.ask('/api/finance/purchase_beginning_apply', { audit_status: '1', id, audit_remarke: '' })
  grant()
  refused(grant, '没有待处理')
  const closed = shop.ask('/api/beginning/beginning_purchase_info', { order_id: id }).data
  expect([changes(), closed.state, closed.audit_remarke]).toEqual([{}, -1, expect.stringMatching(/已作废.*数量不对/)])
})

test.each([
  ['on its order', (_: number, line: number) => (back(line, `${line}_20_1_1_现金`), decide())],
  [
    'by a bill that names it',
    (_: number, line: number) => {
      const { id } = write(`${shop.goods_id}_${shop.goods_attr}_20_100____10_${line}`, { suppliers_pay_id: '1', back_type: '1' }).data
      audit(id)
      ship(id)
    },
  ],
])('a discount is no money: a whole purchase that goes back %s brings what was paid for it', (_, sendBack) => {
  const { id, line_id } = shop.buy()
  const changes = watchBooks()
  shop.ask('/api/supplier_purchase/confirm_pay', { id, pay_name: '现金', cash_price: '160', discount_price: '40', advance_price: 0 })
  expect(changes()).toMatchObject({ payable: -200, till: -160 })
  sendBack(id, line_id)
  const { payable = 0, till } = changes()
  expect([payable, till]).toEqual([0, 160])
})

test('what can go back is found by name and specification together, however much was bought since', () => {
  // Their books are not to be checked: nothing brought these purchases.
  const { records, ...shop } = buying(sampleService())
  const { id, line_id } = shop.buy(shop.line())
  const [order, line] = [records.get(PurchaseOrders, id)!, records.get(PurchaseLines, line_id)!]
  records.change(PurchaseLines, line_id, { goods_name: '香菇', attr_value: '5kg/袋' })
  for (let at = 0; at < 250; at++) records.add(PurchaseLines, { ...line, order_id: records.add(PurchaseOrders, order).id })
  const found = (fields: object) => shop.ask('/api/beginning/search_back_goods', { suppliers_id: shop.suppliers_id, ...fields }).data
  for (const goods_name of ['香菇 5kg', '香菇5kg']) expect(found({ goods_name })).toMatchObject([{ id: line_id }])
  expect(found({ goods_name: '香菇', goods_attr: '10kg' })).toEqual([])
  expect([{}, { page: 1 }, { page: 2 }].map((page) => found(page).length)).toEqual([200, 20, 20])
})
