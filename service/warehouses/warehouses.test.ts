// Goods come in, move, are picked and counted. Every test ends with the check of the books.
import { afterEach, beforeEach, expect, test } from 'vitest'
import { SELLING } from '@/contract/books'
import { sumOf } from '@/contract/money'
import { balancesOf, checkBooks } from '../books/check/check-books'
import { Customers, Suppliers } from '../books/tables/parties'
import { StockMovements, StockRows } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import type { Service } from '../core/service'
import { Accounts } from '../core/session'
import { lackOf } from '../core/rights'
import { openCompany } from '../sign-in/companies'
import { colleague, owner, person } from '../testing/people'
import { sampleService } from '../testing/sample-company'

// oxlint-disable-next-line no-explicit-any
type Reply = { status: number; msg: string; data: any }

let service: Service
let me: ReturnType<typeof owner>
let G: number, A: number, R: number, W1: number, W2: number
const goods_name = '账本甲'

const ask = (path: string, fields: object = {}, who = me) =>
  service.handle(`/api/${path}`, { app_token: who.app_token, ...fields }) as Reply
function ok(path: string, fields: object = {}) {
  const { status, msg, data } = ask(path, fields)
  expect(status, `${path}: ${msg}`).toBeGreaterThanOrEqual(0)
  return data
}
/** Refused with a message, and nothing has changed. */
function refused(path: string, fields: object, msg = '') {
  const before = balancesOf(me.records)
  expect(ask(path, fields), JSON.stringify(fields)).toMatchObject({ status: -1, msg: expect.stringMatching(msg || /./) })
  expect(balancesOf(me.records)).toEqual(before)
}

const row = (select_wid = W1) => ok('order/search_swg_goods', { goods_name, select_wid, page: 1 })[0]
const stock = (wid = W1) => row(wid)?.goods_number
const batches = (w_id = W1) =>
  ok('order/search_goods_lot', { w_id, goods_id: G, goods_attr: A }).map(
    (lot: Reply['data']) => `${lot.goods_lot_number} ${lot.surplus_number}`,
  )
const figure = (name: string) => Number(ok('supplier/get_info')[name])
const lastKind = (list: 'search_list' | 'search_out_list') => ok(`warehouse/${list}`, { swg_id: R, page: 1 })[0].type
const transfers = (zt_type: string) => ok('warehouse/allot_list', { page: '1', zt_type, goods_name })
const pickings = () => ok('warehouse/picking_list', { page: 1, goods_name })
const counts = (audit_status: string) => ok('warehouse/stock_list', { page: 1, wid: W1, audit_status, goods_name })
const pick = (goods_list: string) => ({ goods_list, note: '', depart_id: ok('admin/depart_list')[0].id, picking_id: me.user_id })

function bringIn(goods_list: string, audit_status = '1') {
  ok('warehouse/direct_add', { goods_list })
  const [{ audit_id_list: id }] = ok('warehouse/direct_list', { page: '1', audit_status: '2', goods_name })
  ok('warehouse/direct_audit', { id, audit_status })
  return id
}
const pieces = (number: number, price: number, batch: string) => `${W1}_${G}_${A}_${number}_${goods_name}___个_${price}_${batch}`

function addGoods() {
  G = ok('goods/add_edit_goods', { goods_name, unit: '个', shop_price: '20', in_price: '10', is_on_sale: 1 }).goods_id
  ok('goods/set_ratio', { goods_id: G, ratio: '箱_12_240' })
  ;[{ id: R, goods_attr: A, wid: W1 }] = ok('order/search_swg_goods', { goods_name, page: 1 })
}

beforeEach(() => {
  service = sampleService()
  me = owner(service)
  addGoods()
  W2 = ok('warehouse/warehouse_list').find(({ ismain, w_id }: Reply['data']) => ismain === 0 && w_id > 0).w_id
})
afterEach(() => {
  checkBooks(service)
  service.close()
})

test('goods come in, are transferred and picked, and all of it is taken back', () => {
  const [worth, bought] = [figure('goods_total_price'), figure('y_purchase_money')]
  const gained = () => Math.round(figure('goods_total_price') - worth)
  ok('warehouse/direct_add', { goods_list: `${W1}_${G}_${A}_2_账本甲___箱_120_B1` })
  expect(stock()).toBe(0)
  const [entry] = ok('warehouse/direct_list', { page: '1', audit_status: '2', goods_name })
  expect(entry.goods_list).toMatchObject([{ unit: '箱', goods_number: 2, shop_price: '120.00', total_price: '240.00' }])
  ok('warehouse/direct_audit', { id: entry.audit_id_list, audit_status: '1' })
  refused('warehouse/direct_audit', { id: entry.audit_id_list, audit_status: '1' })
  expect([stock(), lastKind('search_list'), row().cost_price, gained(), figure('y_purchase_money')]).toEqual([24, 5, '10.00', 240, bought])

  const texts = { new_note: '', bill_title_marke: '', bill_marke: '' }
  ok('warehouse/allot_add', { goods_list: `${R}_10_5_${W2}_B1_`, ...texts })
  expect(row().reviewed_number).toBe(5)
  refused('warehouse/allot_add', { goods_list: `${R}_10_5_${W1}_B1_`, ...texts })
  const [{ order_sn, add_time, goods_list }] = transfers('1')
  const { id } = goods_list[0]
  ok('warehouse/allot_audit', { id })
  refused('warehouse/allot_audit', { id })
  expect([stock(), stock(W2), batches(W2), row().reviewed_number, gained()]).toEqual([19, 5, ['B1 5'], 0, 240])
  expect([transfers('1').length, transfers('2').length]).toEqual([0, 1])

  ok('warehouse/allot_rollback', { order_sn, add_time })
  refused('warehouse/allot_rollback', { order_sn, add_time })
  expect([stock(), stock(W2), row().reviewed_number, transfers('3').length]).toEqual([24, 0, 0, 1])
  ok('warehouse/allot_del', { id })
  expect([row().reviewed_number, transfers('3')]).toEqual([0, []])

  ok('warehouse/picking_add', pick(`${R}_4_10_`))
  expect([stock(), lastKind('search_out_list'), gained()]).toEqual([20, 12, 200])
  refused('warehouse/picking_add', pick(`${R}_99_10_`))
  refused('warehouse/picking_add', pick('___'))
  const line = pickings()[0].goods_list[0].id
  ok('warehouse/picking_back', { id: line })
  refused('warehouse/picking_back', { id: line })
  expect([stock(), lastKind('search_list'), gained(), batches()]).toEqual([24, 13, 240, ['B1 24']])
  ok('warehouse/picking_del', { id: line })
  expect([stock(), pickings()]).toEqual([24, []])
})

test('a count books its difference, whatever has moved since', () => {
  const n = 30
  bringIn(pieces(n, 10, 'B1'))
  const { region } = ok('warehouse/warehouse_list').find(({ w_id }: Reply['data']) => w_id === W1)
  const W3 = ok('warehouse/add_edit', { w_name: '账本仓', region_address: '', ismain: 0, w_id: '', is_synchro: '', region }).w_id
  const count = { goods_list: `${R}_${n - 3}_少了_10` }
  ok('warehouse/add_stock', count)
  refused('warehouse/add_stock', count, '“库存盘点”里修改')
  const [{ id, order_sn, ...entered }] = counts('2')
  expect(entered).toMatchObject({ goods_number: n, stock_number: n - 3, difference: -3, difference_price: '-30.00' })
  ok('warehouse/edit_stock', { id, check_number: n - 4, check_remark: '复盘' })
  expect(ok('warehouse/stock_info', { id })).toMatchObject({ check_number: n - 4, check_remark: '复盘' })

  const totals = () => [figure('goods_w_total'), figure('goods_total_price')]
  const before = totals()
  ok('warehouse/turn', { id: R, to_wid: W3, to_number: '2' })
  expect([stock(), totals()]).toEqual([n - 2, before])
  expect(ok('warehouse/w_goods_list', { wid: W3, page: 1 })).toMatchObject([{ goods_name, goods_number: 2 }])
  for (const wrong of [{ to_wid: 0 }, { to_wid: W1 }, { to_number: '29' }, { to_number: 0 }, { id: '' }])
    refused('warehouse/turn', { id: R, to_wid: W3, to_number: '1', ...wrong })
  refused('warehouse/remove', { w_id: W3 }, '该仓库下还有商品库存')

  expect(ask('warehouse/examine_stock', { order_sn, audit_status: '1 ' }).status).toBe(0)
  expect([stock(), figure('goods_w_total'), counts('3').length]).toEqual([n - 6, before[0]! - 4, 1])
  refused('warehouse/examine_stock', { order_sn, audit_status: '1' })
  refused('warehouse/del_stock', { order_sn })
  refused('warehouse/edit_stock', { id, check_number: 1 })

  ok('warehouse/add_booking', { goods_id: G, goods_number: 5, dispose_note: '急' })
  const [{ rec_id, ...lacking }] = ok('warehouse/booking_list', { page: 1 })
  expect(lacking).toMatchObject({ goods_name, goods_number: 5, dispose_note: '急', user_id: 'admin' })
  expect(ask('warehouse/remove_booking', { rec_id }).status).toBe(0)
})

test('a count stands beside the stock that the keeper saw, so he hears of what has moved since', () => {
  bringIn([pieces(60, 10, 'B1'), pieces(40, 10, 'B2')].join())
  const seen = row().moved
  const count = (quantity: number, moved: number, lot = '') => ({ goods_list: `${R}_${quantity}___${lot}_${moved}_0` })
  ok('warehouse/picking_add', pick(`${R}_10_10_`))
  ok('warehouse/picking_back', { id: pickings()[0].goods_list[0].id })
  refused('warehouse/add_stock', count(98, seen), '刚刚有变动')
  ok('warehouse/picking_add', pick(`${R}_10_10_`))
  const { data } = ask('warehouse/add_stock', count(98, seen))
  expect(data).toMatchObject([{ at: 0, id: R, goods_number: 90, reviewed_number: 0, moved: row().moved, awaited: '' }])

  // The missing ones may be on their way to another warehouse.
  ok('warehouse/allot_add', { goods_list: `${R}_10_2_${W2}__` })
  refused('warehouse/add_stock', count(88, data[0].moved), '刚刚有变动')
  ok('warehouse/allot_del', { id: transfers('1')[0].id })

  ok('warehouse/add_stock', count(88, data[0].moved))
  const [{ id, order_sn }] = counts('2')
  ok('warehouse/edit_stock', { id, check_number: 87, check_remark: '' })
  ok('warehouse/picking_add', pick(`${R}_5_10_`))
  refused('warehouse/edit_stock', { id, check_number: 88, check_remark: '' }, '重新盘点')
  ok('warehouse/edit_stock', { id, check_number: 87, check_remark: '复盘' })
  ok('warehouse/examine_stock', { order_sn, audit_status: '1' })
  expect([stock(), batches()]).toEqual([82, ['B1 42', 'B2 40']])

  ok('warehouse/add_stock', count(0, row().moved))
  ok('warehouse/picking_add', pick(`${R}_1_10_`))
  refused('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' }, '重新盘点')
})

test('a count that names a batch has counted that one alone', () => {
  bringIn([pieces(300, 10, 'W1'), pieces(20, 10, 'W1'), pieces(240, 10, 'W2')].join())
  const count = (...lines: [quantity: number, lot: string, on_books?: number][]) => ({
    goods_list: lines.map(([quantity, lot, on_books = '']) => `${R}_${quantity}___${lot}_${row().moved}_0__${on_books}`).join(),
  })
  refused('warehouse/add_stock', count([318, 'W1'], [558, '']), '各自选择批次号')
  refused('warehouse/add_stock', count([318, 'W1', 560], [243, 'W2', 240]), '“账本甲 W1”的库存刚刚有变动')
  ok('warehouse/add_stock', count([318, 'W1', 320], [243, 'W2', 240], [5, 'W3', 0]))
  refused('warehouse/add_stock', count([318, 'W1']), '已有未审核的盘点')
  refused('warehouse/add_stock', count([560, '']), '已有未审核的盘点')
  const entered = counts('2')
  expect(entered.map((each: Reply['data']) => [each.lot_number, each.goods_number, each.difference])).toEqual([
    ['W3', 0, 5],
    ['W2', 240, 3],
    ['W1', 320, -2],
  ])
  for (const { order_sn } of entered) ok('warehouse/examine_stock', { order_sn, audit_status: '1' })
  expect([stock(), batches()]).toEqual([566, ['W1 318', 'W2 243', 'W3 5']])

  // An app that was opened before an upgrade may say nothing of the books. It has counted all batches, whichever it names.
  ok('warehouse/add_stock', count([560, 'W1']))
  expect(counts('2')).toMatchObject([{ goods_number: 566, difference: -6 }])
  ok('warehouse/del_stock', { order_sn: counts('2')[0].order_sn })

  // What is missing of a batch is not taken from another one.
  ok('warehouse/add_stock', count([1, 'W3', 5]))
  ok('warehouse/picking_add', pick(`${R}_3_10_W3`))
  refused('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' }, '重新盘点')
})

test('what a count of all batches has found is not found once more by whoever counts each of them', () => {
  bringIn([pieces(100, 10, 'M1'), pieces(100, 10, 'K9')].join())
  for (const line of ['197', '200', '100___M1____97', '103___K9____100']) {
    ok('warehouse/add_stock', { goods_list: `${R}_${line}` })
    ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })
  }
  expect([stock(), batches()]).toEqual([203, ['M1 100', 'K9 103']])
  expect(counts('3').map(({ difference }: Reply['data']) => difference)).toEqual([3, 0, 3, -3])
})

test('goods without a batch are of the one that is counted: the reviewer reads what is booked, whatever has left meanwhile', () => {
  bringIn([pieces(100, 10, 'M1'), pieces(100, 10, 'K9')].join())
  ok('warehouse/add_stock', { goods_list: `${R}_203` })
  ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })

  ok('warehouse/add_stock', { goods_list: [`${R}_101___M1____100`, `${R}_103___K9____100`].join() })
  ok('warehouse/edit_stock', { id: counts('2')[1].id, check_number: '102', check_remark: '' })
  ok('warehouse/picking_add', pick(`${R}_2_10_`))
  ok('warehouse/edit_stock', { id: counts('2')[1].id, check_number: '102', check_remark: '第二排' })
  const told = (state: string) =>
    counts(state)
      .slice(0, 2)
      .map(({ lot_number, difference, unbatched, difference_price }: Reply['data']) => [
        lot_number,
        difference,
        unbatched,
        difference_price,
      ])
  const before = told('2')
  expect(before).toEqual([
    ['K9', 1, 2, '10.00'],
    ['M1', 1, 1, '10.00'],
  ])
  for (const { order_sn } of counts('2')) ok('warehouse/examine_stock', { order_sn, audit_status: '1' })
  expect([told('3'), stock(), batches()]).toEqual([before, 203, ['M1 101', 'K9 101']])
})

test('goods that left between two counts are no surplus of the second, where nobody had named their batches', () => {
  bringIn([pieces(60, 10, ''), pieces(40, 10, '')].join())
  ok('warehouse/add_stock', { goods_list: `${R}_60___M1____0` })
  ok('warehouse/picking_add', pick(`${R}_10_10_`))
  ok('warehouse/add_stock', { goods_list: `${R}_40___K9____0` })
  const unnamed = batches()[0].split(' ')[0]
  refused('warehouse/add_stock', { goods_list: `${R}_50___${unnamed}____50` }, '算作.+审核后再盘点')
  for (const { order_sn } of counts('2')) ok('warehouse/examine_stock', { order_sn, audit_status: '1' })
  expect(stock()).toBe(90)
})

test('what has left while a count waited is no surplus of the next one, nor is what came back meanwhile missing', () => {
  bringIn([pieces(60, 10, ''), pieces(40, 10, '')].join())
  const enter = (quantity: number, lot: string, on_books: number, moved = row().moved) =>
    ask('warehouse/add_stock', { goods_list: `${R}_${quantity}___${lot}_${moved}_0__${on_books}` })
  const pass = () => ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })
  enter(60, 'M1', 0)
  ok('warehouse/picking_add', pick(`${R}_10_10_`))
  pass()
  enter(40, 'K9', 0)
  pass()
  expect([stock(), batches().slice(0, 2)]).toEqual([90, ['M1 50', 'K9 40']])

  const seen = row().moved
  ok('warehouse/picking_add', pick(`${R}_20_10_M1`))
  ok('warehouse/picking_back', { id: pickings()[0].goods_list[0].id })
  expect(enter(30, 'M1', 50, seen)).toMatchObject({ status: -1, data: [{ goods_number: 50 }] })
})

test('goods that last moved under an earlier version are of the batch that is counted, whatever had left before', () => {
  bringIn(pieces(100, 10, ''))
  ok('warehouse/picking_add', pick(`${R}_60_10_`))
  me.records.change(StockRows, R, { moved: undefined })
  ok('warehouse/add_stock', { goods_list: `${R}_40___M1____0` })
  ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })
  expect([stock(), batches()[0]]).toEqual([40, 'M1 40'])
})

test('stock rows of the sample company name their last movement, so that a count there finds what each batch holds', () => {
  for (const { id: stock_id, moved = 0 } of me.records.find(StockRows)) {
    const since = me.records.find(StockMovements, { where: { stock_id, id: { above: moved } } })
    expect(since.filter(({ quantity }) => quantity)).toEqual([])
  }
})

test('a warehouse stays while documents of other areas wait to move goods there', () => {
  ok('warehouse/direct_add', { goods_list: `${W1}_${G}_${A}_5_____10_` })
  ok('warehouse/direct_audit', { id: ok('warehouse/direct_list', { goods_name })[0].audit_id_list, audit_status: '1' })
  const { w_id } = ok('warehouse/add_edit', { w_name: '退货仓', ismain: 0, is_synchro: '1' })
  const customerid = ok('custom/add_edit', { name: '账本客户' }).customer_id
  const { id } = ok('order/add', { goods_list: `${G}_5_100_${A}___${R}_20_0_0`, customerid, cash_type: 2, no_audit: 1 })
  ok('order/send_order', { id })
  const sold = ok('order/order_detail', { order_id: id }).goods_info[0].id

  ok('order/back_order', { back_list: `${sold}_1_20_5_${w_id}_1` })
  refused('warehouse/remove', { w_id }, '没处理完的订单.+的退货')
  ok('order/confirm_back', { id: sold, status: '0' })

  const bill = ok('beginning/beginning_sale_add', { goods_list: `${G}_1_100_${A}___${row(w_id).id}_20_`, customerid })
  refused('warehouse/remove', { w_id }, '没处理完的销售退货单')
  ok('beginning/beginning_order_del', { order_id: bill.id })
  const there = row(w_id).id
  ok('warehouse/remove', { w_id })

  // Whoever had chosen it before reads why it is no more.
  bringIn(pieces(1, 10, 'B1'))
  refused('warehouse/allot_add', { goods_list: `${R}__1_${w_id}__` }, '没有找到仓库，可能已被同事删除')
  refused('warehouse/add_stock', { goods_list: `${there}_1__` }, '仓库已被同事删除，请移除')
})

test('goods that a document has yet to book are not counted too: the keeper hears which one waits', () => {
  bringIn(pieces(20, 10, 'B1'))
  // What he was asked about has come in meanwhile.
  ok('warehouse/direct_add', { goods_list: pieces(10, 10, 'B2'), awaited: '“账本甲”有采购单还没入库' })
  const count = (awaited = '', found = 30) => ({ goods_list: `${R}_${found}____${row().moved}_0_${awaited}` })
  for (const found of [30, 18]) refused('warehouse/add_stock', count('', found), '“账本甲”有单据还没入库')
  const [{ awaited }] = ask('warehouse/add_stock', count()).data
  expect(awaited).toMatch(/^产品入库单CP\d+-\d+$/)
  ok('warehouse/add_stock', count(awaited))
  const [{ id }] = counts('2')
  ok('warehouse/edit_stock', { id, check_number: 20, check_remark: '' })
  refused('warehouse/edit_stock', { id, check_number: 31, check_remark: '' }, '还没入库')

  // Nor are they entered twice.
  const entry = { goods_list: [pieces(5, 10, 'B2'), pieces(5, 10, 'B3')].join(), awaited: '' }
  refused('warehouse/direct_add', entry, '^“账本甲”[^“]*会入库两次')
  ok('warehouse/direct_add', { ...entry, ...ask('warehouse/direct_add', entry).data })
})

test('goods and specifications that are gone get no stock that nobody would see', () => {
  ok('goods/add_edit_goods', { goods_id: G, goods_name, goods_type: 8 })
  for (const attr_value of ['大', '小']) ok('goods/add_goods_attr', { goods_id: G, attr_value })
  const [, small] = ok('goods/product_list', { goods_id: G })
  const { id } = ok('order/search_swg_goods', { goods_name, page: 1 }).find((each: Reply['data']) => each.attr_value === '小')
  ok('goods/goods_attr_remove', { id: small.goods_attr_id })
  refused('warehouse/add_stock', { goods_list: `${id}_5__` }, '规格已被同事删除')

  ok('warehouse/direct_add', { goods_list: pieces(10, 10, 'B1') })
  ok('goods/update_goods', { goods_id: G, is_delete: 1 })
  refused('goods/drop_goods', { goods_id: G }, '有产品入库单CP.+还没入库')
})

test('however many goods wait to come in, whoever was asked about them can enter more', () => {
  const goods = ok('order/search_swg_goods', { select_wid: W1, page: 1 }).slice(0, 20)
  const goods_list = goods.map((each: Reply['data']) => `${W1}_${each.gid}_${each.goods_attr}_1_____10_`).join()
  ok('warehouse/direct_add', { goods_list })
  const { msg, data } = ask('warehouse/direct_add', { goods_list, note: '', awaited: '' })
  expect(msg).toMatch(/^“[^”]+”等\d+种商品有产品入库单CP[\d-]+还没入库/)
  ok('warehouse/direct_add', { goods_list, awaited: data.awaited })
})

test('a count may find more, nothing at all, or just what the books say; a refused one books nothing', () => {
  // Without a price, what was never bought is worth the purchase price.
  ok('warehouse/add_stock', { goods_list: `${R}_2__` })
  ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })
  expect(row()).toMatchObject({ goods_number: 2, cost_price: '10.00' })
  ok('warehouse/picking_add', pick(`${R}_2__`))

  bringIn(pieces(10, 10, 'B1'))
  for (const [line, audit_status, left] of [
    ['12.5__20', '1', 12.5],
    ['3__10', '-1 ', 12.5],
    ['12.5__10', '1', 12.5],
    ['0__10', '1', 0],
  ] as const) {
    ok('warehouse/add_stock', { goods_list: `${R}_${line}` })
    ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status })
    expect([stock(), row().cost_price]).toEqual([left, '12.00'])
  }
  const refusedCount = counts('0').find(({ difference }: { difference: number }) => difference === -9.5)
  expect(refusedCount, 'still says what was missing').toMatchObject({ price: '12.00', difference_price: '-114.00' })
  expect([counts('0').length, ask('warehouse/del_stock', { order_sn: counts('1')[0].order_sn }).status]).toEqual([5, 0])
})

test('lines that make no sense are refused with the whole document', () => {
  bringIn(pieces(10, 10, 'B1'))
  refused('warehouse/direct_audit', { id: bringIn(pieces(7, 10, 'B2'), '-1'), audit_status: '1' })
  for (const goods_list of ['', pieces(0, 10, ''), pieces(1, -1, ''), pieces(1, 1, '').replace('个', '桶'), `${W1}_${G}_1_1_____1_`])
    refused('warehouse/direct_add', { goods_list })
  refused('warehouse/allot_add', { goods_list: `${R}_10_6_${W2}__,${R}_10_6_${W2}__` }, '不够出库')
  refused('warehouse/allot_add', { goods_list: `${R}_10_1_${W2}_B9_` }, '批号B9只剩')
  refused('warehouse/allot_add', { goods_list: `${R}_10_1___` })
  for (const goods_list of [`${R}___10`, `${R}_-1__10`]) refused('warehouse/add_stock', { goods_list })
  refused('warehouse/add_stock', { goods_list: `${R}_1__10,${R}_2__10` }, '第2个商品：这次盘点里已有同样的商品')
  expect([stock(), counts('0')]).toEqual([10, []])
})

test('a batch that came in several deliveries is one, and a batch entered later books the line anew', () => {
  bringIn([pieces(4, 10, 'A'), pieces(3, 10, 'B'), pieces(5, 10, 'B')].join())
  ok('warehouse/picking_add', pick(`${R}_4_10_`))
  const { id } = pickings()[0].goods_list[0]
  ok('warehouse/picking_lot_add', { id, log_list: 'B_3' })
  refused('warehouse/picking_lot_add', { id, log_list: 'A_3' })
  expect(batches()).toEqual(['A 4', 'B 4'])
  ok('warehouse/picking_del', { id })
  expect(batches()).toEqual(['A 4', 'B 8'])

  ok('warehouse/allot_add', { goods_list: `${R}_10_2_${W2}__,${R}_10_4_${W2}__` })
  const [waiting] = transfers('1')
  ok('warehouse/allot_lot_add', { id: waiting.goods_list[1].id, log_list: 'A_3' })
  ok('warehouse/allot_audit', { id: waiting.id })
  expect(batches(W2)).toEqual(['A 4', 'B 2'])

  ok('warehouse/picking_add', pick(`${row(W2).id}_1_10_`))
  refused('warehouse/allot_del', { id: waiting.id }, '只剩.*请另开一张调拨单调回')
  ok('warehouse/picking_back', { id: pickings()[0].id })
  ok('warehouse/allot_del', { id: waiting.id })
  expect([stock(), stock(W2), row().reviewed_number]).toEqual([12, 0, 0])
})

test('goods whose batch nobody names leave the oldest one, and last of all what a document promises by its number', () => {
  bringIn([pieces(100, 10, 'W1'), pieces(60, 10, 'W3')].join())
  ok('warehouse/allot_add', { goods_list: `${R}_10_90_${W2}_W1_` })
  ok('warehouse/picking_add', pick(`${R}_50_10_`))
  expect(batches()).toEqual(['W1 90', 'W3 20'])
  refused('warehouse/turn', { id: R, to_wid: W2, to_number: '21', lot_number: 'W3' }, '批号W3只剩20')
  ok('warehouse/turn', { id: R, to_wid: W2, to_number: '5', lot_number: 'W1' })
  ok('warehouse/turn', { id: R, to_wid: W2, to_number: '30' })
  expect([batches(), batches(W2)]).toEqual([
    ['W1 75', 'W3 0'],
    ['W1 15', 'W3 20'],
  ])
})

test('what was picked in a warehouse that has since been deleted comes back to the main one', () => {
  bringIn(pieces(3, 10, 'B1'))
  const { w_id } = ok('warehouse/add_edit', { w_name: '临时仓', ismain: 0 })
  ok('warehouse/turn', { id: R, to_wid: w_id, to_number: '2' })
  ok('warehouse/picking_add', pick(`${row(w_id).id}_2_10_B1`))
  ok('warehouse/remove', { w_id })
  const worth = figure('goods_total_price')
  ok('warehouse/picking_back', { id: pickings()[0].id })
  expect(stock()).toBe(3)
  expect(figure('goods_total_price') - worth).toBeCloseTo(20)
})

test('a transfer is taken back after one of its warehouses has been deleted', () => {
  bringIn(pieces(5, 10, 'B1'))
  const { w_id } = ok('warehouse/add_edit', { w_name: '临时仓', ismain: 0 })
  const transfer = (from: number, to: number) => {
    ok('warehouse/allot_add', { goods_list: `${from}_10_2_${to}__` })
    ok('warehouse/allot_audit', { id: transfers('1')[0].goods_list[0].id })
    return transfers('2')[0]
  }
  const there = transfer(R, w_id)
  const back = transfer(row(w_id).id, W2)
  ok('warehouse/remove', { w_id })
  ok('warehouse/allot_rollback', { order_sn: back.order_sn })
  expect([stock(), stock(W2)]).toEqual([5, 0])
  ok('warehouse/allot_del', { id: there.goods_list[0].id })
  expect([stock(), stock(W2), row().reviewed_number]).toEqual([5, 0, 0])
})

test('a transfer that was taken back is changed by its keeper, and then waits for the reviewer again', () => {
  bringIn(pieces(10, 10, 'B1'))
  const keeper = colleague(service, 'stock.write')
  ok('warehouse/allot_add', { goods_list: `${R}_10_2_${W2}__,${R}_10_7_${W2}__` })
  const [{ id, order_sn }] = transfers('1')
  ok('warehouse/allot_audit', { id })
  ask('warehouse/allot_rollback', { order_sn }, keeper)
  const [right, wrong] = transfers('3')[0].goods_list
  expect([transfers('1'), stock(), row().reviewed_number]).toEqual([[], 10, 0])
  ask('warehouse/allot_del', { id: wrong.id }, keeper)
  ask('warehouse/allot_lot_add', { id: right.id, log_list: 'B1_1' }, keeper)
  ask('warehouse/allot_audit', { id: right.id }, keeper)
  expect([transfers('3'), transfers('1').length, stock(), row().reviewed_number]).toEqual([[], 1, 10, 2])
  ok('warehouse/allot_audit', { id: right.id })
  expect([stock(), stock(W2), batches(W2), row().reviewed_number]).toEqual([8, 2, ['B1 2'], 0])

  ok('warehouse/allot_rollback', { order_sn })
  ok('warehouse/picking_add', pick(`${R}_9_10_`))
  refused('warehouse/allot_audit', { id: right.id }, '不够出库')
  ok('warehouse/picking_del', { id: pickings()[0].id })
  ok('warehouse/allot_audit', { id: right.id })
  expect([stock(), stock(W2), row().reviewed_number]).toEqual([8, 2, 0])
})

test('there is one main warehouse, and only an empty one that nothing waits for can go', () => {
  bringIn(pieces(1, 10, 'B1'))
  const w_id = ok('warehouse/add_edit', { w_name: '龙岗分仓', ismain: 0, is_synchro: '1', region: '2,52' }).w_id
  expect(stock(w_id)).toBe(0)
  refused('warehouse/add_edit', { w_name: '龙岗分仓', ismain: -1 }, '已存在')
  refused('warehouse/add_edit', { w_id: W1, w_name: '南山总仓', ismain: 0 }, '必须有一个主仓')

  ok('warehouse/allot_add', { goods_list: `${R}_10_0.5_${w_id}__` })
  refused('warehouse/remove', { w_id }, '没处理完的调拨单DB')
  const [{ id }] = transfers('1')
  ok('warehouse/allot_audit', { id })
  refused('warehouse/remove', { w_id }, '还有商品库存')
  ok('warehouse/turn', { id: row(w_id).id, to_wid: W1, to_number: '0.5' })
  ok('warehouse/remove', { w_id })
  expect([row(w_id), transfers('2')[0].goods_list[0].towid_name]).toEqual([undefined, '已删除的仓库'])

  ok('warehouse/add_edit', { w_id: W2, w_name: '宝安总仓', ismain: 1 })
  expect(ok('warehouse/warehouse_list').filter(({ ismain }: Reply['data']) => ismain === 1)).toMatchObject([{ w_id: W2 }])
  expect(stock(W2)).toBe(0)
})

test('a keeper writes and does not pass; a request sent twice books once', () => {
  bringIn(pieces(10, 10, 'B1'))
  const keeper = colleague(service, 'stock.write')
  const sent = pick(`${R}_1_10_`)
  for (const _ of [1, 2]) ask('warehouse/picking_add', sent, keeper)
  ask('warehouse/allot_add', { goods_list: `${R}_10_1_${W2}__` }, keeper)
  expect([ask('warehouse/allot_audit', { id: transfers('1')[0].id }, keeper).msg, stock()]).toEqual([lackOf('stock.review'), 9])
})

test.each([
  ['68', 'W1'],
  ['0.68', ''],
  ['8', 'W1'],
  ['0', 'W1'],
])('first stock at %s for 6.8, partly sold, is as if it had come at the right price once that is corrected', (wrong, batch) => {
  bringIn(pieces(100, Number(wrong), batch))
  const { customer_id: customerid } = me.records.first(Customers)!
  const cost = (where = {}) => me.records.sum(TradeLines, 'cost', { goods_id: G, kind: SELLING, ...where })
  const sale = { customerid, goods_list: `${G}_40_100_${A}_x__${R}_12_0_0`, cash_type: 2, no_audit: 1, add_time: '2026-01-05' }
  const { id } = ok('order/add', sale)
  ok('order/send_order', { id })
  ok('warehouse/turn', { id: R, to_wid: W2, to_number: '30' })
  ok('warehouse/add_stock', { goods_list: `${R}_10__` })
  ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })

  const passed = () => ok('warehouse/direct_list', { page: '1', audit_status: '3', goods_name })
  const [line] = passed()[0].goods_list
  refused('warehouse/direct_price', { id: line.id, price: wrong }, '单价没有变')
  ok('warehouse/direct_price', { id: line.id, price: '6.8' })
  refused('warehouse/direct_price', { id: line.id, price: '6.9' }, '只有已通过的')
  expect(passed().flatMap((entry: Reply['data']) => entry.goods_list.map((each: Reply['data']) => each.shop_price))).toEqual(['6.80'])

  const worth = () => sumOf(me.records.find(StockRows, { where: { gid: G } }), (each) => each.value)
  expect([stock(), stock(W2), worth()]).toEqual([10, 30, 27_200])
  expect([cost({ party_id: customerid, date: { below: '2026-02' } }), cost()]).toEqual([27_200, 27_200])

  const [{ id: sold }] = ok('order/order_detail', { order_id: id }).goods_info
  ok('order/back_order', { back_list: `${sold}_10_12_5_${W1}_` })
  ok('order/confirm_back', { id: sold, status: '2' })
  expect(worth()).toBe(34_000)
})

test('goods that were bought at another price meanwhile leave a corrected first stock as if it had come at the right one', () => {
  const cost = () => me.records.sum(TradeLines, 'cost', { goods_id: G, kind: SELLING })
  const worth = () => sumOf(me.records.find(StockRows, { where: { gid: G } }), ({ value }) => value)
  const { customer_id: customerid } = me.records.first(Customers)!
  bringIn(pieces(40, 65, 'B1'))
  bringIn(pieces(60, 50, 'B2'))
  const { id } = ok('order/add', { customerid, goods_list: `${G}_30_100_${A}_x__${R}_80_0_0`, cash_type: 2, no_audit: 1 })
  ok('order/send_order', { id })
  // Corrected twice, it is as if only the last price had been typed.
  for (const price of ['5.6', '56']) {
    const lines = ok('warehouse/direct_list', { page: '1', audit_status: '3', goods_name }).flatMap(
      (entry: Reply['data']) => entry.goods_list,
    )
    ok('warehouse/direct_price', { id: lines.find((line: Reply['data']) => line.goods_number === 40).id, price })
  }
  expect([cost(), worth()]).toEqual([30 * 52_40, 70 * 52_40])
  // It is still the oldest batch, which leaves first, and not the last that was bought.
  expect([batches(), row().last_price]).toEqual([['B1 10', 'B2 60'], '50.00'])
})

test('first stock that goes back to a supplier for its right price is no loss, before that is corrected or after', () => {
  const { suppliers_id } = me.records.find(Suppliers, { order: ['id'] }).find(({ is_scm }) => !is_scm)!
  const [{ shipping_id }] = ok('shipping/get_list', { shipping_type: null, shipping_name: '', page: 1 })
  const lost = () => me.records.sum(TradeLines, 'cost', { goods_id: G, kind: SELLING })
  function sendBack(number: number) {
    const goods_list = `${G}_${A}_${number}_100___${W1}_56_0`
    const { id } = ok('beginning/beginning_purchase_add', { suppliers_id, goods_list, suppliers_pay_id: '4' })
    ok('beginning/beginning_purchase_audit', { id, status: '1' })
    ok('supplier_purchase/beginning_send_order', { id, shipping_id, invoice_no: '1' })
  }
  bringIn(pieces(40, 560, 'B1'))
  sendBack(10)
  expect(lost()).toBe(10 * 504_00)
  const [line] = ok('warehouse/direct_list', { page: '1', audit_status: '3', goods_name })[0].goods_list
  ok('warehouse/direct_price', { id: line.id, price: '56' })
  expect([lost(), row().cost_price]).toEqual([0, '56.00'])
  sendBack(5)
  expect([lost(), row().cost_price]).toEqual([0, '56.00'])
})

test('the price of a box is corrected as that of a box', () => {
  bringIn(`${W1}_${G}_${A}_2_账本甲___箱_1200_B1`)
  const [line] = ok('warehouse/direct_list', { page: '1', audit_status: '3', goods_name })[0].goods_list
  ok('warehouse/direct_price', { id: line.id, price: '120' })
  expect([stock(), row().cost_price]).toEqual([24, '10.00'])
})

test('a company that has just opened gets its first stock', () => {
  const founder = { user_name: '新老板', mobile_phone: '13700000001', password: '' }
  me = person(service, service.store.company(openCompany(service.store, '新芽食品商行', founder)).first(Accounts)!.user_id)
  addGoods()
  bringIn(pieces(20, 10, ''))
  expect([stock(), figure('goods_total_price')]).toEqual([20, 200])
})

test('a count that is taken back by the next one leaves the stock worth what it was', () => {
  bringIn(pieces(100, 7, 'B1'))
  const count = (quantity: number, price: number) => {
    ok('warehouse/add_stock', { goods_list: `${R}_${quantity}__${price}` })
    ok('warehouse/examine_stock', { order_sn: counts('2')[0].order_sn, audit_status: '1' })
    const { price: each, difference_price } = counts('3')[0]
    return [figure('goods_total_price'), each, difference_price]
  }
  const worth = figure('goods_total_price')
  // The form begins with the purchase price, 10.
  expect([count(90, 10), count(100, 10), count(101, 12)]).toEqual([
    [worth - 70, '7.00', '-70.00'],
    [worth, '7.00', '70.00'],
    [worth + 12, '12.00', '12.00'],
  ])
})
