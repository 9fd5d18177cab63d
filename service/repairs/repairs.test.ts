/*
 * Plays repair work through the API against opened books and checks what it leaves in stock,
 * debts, tills and sales. Most tests start from `workshop`, which prepares a customer, a
 * well-stocked part and short helpers. The steps within a test build on each other, so their order
 * matters. Requests speak in yuan and the books in fen, hence 72.5 in one place and 7250 in
 * another.
 */
import { expect, test } from 'vitest'
import { toFen } from '@/contract/money'
import { balancesOf, openBooks } from '../books/check/check-books'
import { moveStock, receiveStock } from '../books/stock'
import { Variants } from '../books/tables/goods'
import { MoneyLedger, PayAccounts } from '../books/tables/money'
import { Customers } from '../books/tables/parties'
import { GoodsLots, StockRows, Warehouses } from '../books/tables/stock'
import { addCustomer } from '../customers/register'
import { ShippingPoints } from '../delivery/tables'
import { Brands } from '../goods/tables'
import { colleague, named } from '../testing/people'
import { finishRepair } from './outside'

/**
 * A refusal has to give a reason: the pattern wants at least one character.
 */
const refused = { status: -1, msg: expect.stringMatching(/./) }

/**
 * Its helpers read the records anew at each call, so a test can compare the state before and after
 * a step.
 */
function workshop() {
  const admin = openBooks()
  const { ask, records } = admin
  // More than 50 pieces, so that the small orders of these tests do not run short by accident.
  const row = records.first(StockRows, { goods_number: { above: 50 } }, ['id'])!
  const { attr_value } = records.need(Variants, row.goods_attr)
  const { customer_id: customerid } = addCustomer(records, { name: '好又多' })
  const { shipping_id } = records.first(ShippingPoints, {})!
  // A goods line as the form sends it, with fields parted by underscores: goods, quantity, rate
  // 90, variant, specification, an empty field, stock row, price 12.5, and a batch, left empty
  // here. Two pieces come to 2 × 12.50 × 90% = 22.50.
  const parts = (quantity: number) => `${row.gid}_${quantity}_90_${row.goods_attr}_${attr_value}__${row.id}_12.5_`
  // By default an order on credit over 72.50: 22.50 for parts and 50 for the repair. `more`
  // overrides single fields, and with an `id` in it the call changes that order.
  const write = (more = {}) =>
    ask('/api/after_sale/repair_insert_edit', {
      goods_list: parts(2),
      shipping_id,
      cash_type: 2,
      customerid,
      salesman_id: admin.user_id,
      repair_address_id: ask('/api/after_sale/repair_point_list', { page: 1 }).data[0]!.id,
      repair_cost: 50,
      shipping_fee: 0,
      self_shipping_fee: 0,
      whether: 0,
      print_title: '维修单',
      ...more,
    })
  // Stock-ins of repairs go to a warehouse of this kind; a later test sees one with `ismain` 1
  // refused.
  const { w_id } = records.first(Warehouses, { ismain: -1 })!
  return {
    ...admin,
    customerid,
    parts,
    write,
    decide: (id: number, status = 2) => ask('/api/finance/offline_repair_audit', { id, status }),
    send: (id: number) => ask('/api/after_sale/offline_repair_send', { id, shipping_id }),
    debt: () => records.need(Customers, customerid).arrears,
    stock: () => records.need(StockRows, row.id),
    line: { goods_id: row.gid, goods_attr: row.goods_attr, goods_number: 2, product_ratio: 6, shop_price: '1', w_id },
    // `undefined` until goods of this variant have first come into that warehouse.
    brought: () => records.first(StockRows, { goods_attr: row.goods_attr, wid: w_id }),
  }
}

test('a repair order is written, passed, shipped and completed, each step once', () => {
  const { ask, write, decide, send, debt, stock } = workshop()
  const before = stock()
  const sales = () => toFen(ask('/api/supplier/get_info').data.offline_money)
  // The sales figure may not start at zero, so the test looks at its growth.
  const sold = sales()
  expect(write().status).toBe(0)
  const { id, contacts } = ask('/api/after_sale/offline_repair_list', { page: 1, order_status: 1, limit: 10 }).data[0]!
  expect(contacts).toBe('好又多')
  // Writing an order holds its two pieces, though nothing has left the shelf.
  expect(stock().reviewed_number).toBe(before.reviewed_number + 2)

  // An order that waits for finance cannot be shipped yet.
  expect(send(id)).toMatchObject(refused)
  // The first pass succeeds and the repeats are refused. The next line shows that the customer was
  // charged just once.
  expect([1, 2, 3].map(() => decide(id).status)).toEqual([0, -1, -1])
  expect([debt(), sales() - sold]).toEqual([7250, 7250])
  // After the pass the order is closed to its writer.
  expect(write({ id })).toMatchObject(refused)

  expect([send(id).status, send(id).status]).toEqual([0, -1])
  // Shipping takes the pieces out of stock and lifts the hold on them in the same step.
  expect(stock()).toMatchObject({ goods_number: before.goods_number - 2, reviewed_number: before.reviewed_number })
  // As a step, 4 asks for deletion, which a shipped order refuses, and 3 completes it. The 4 read
  // at the end is the state of the order, which is numbered differently.
  expect(ask('/api/after_sale/offline_repair_confirm', { id, status_back: 4 })).toMatchObject(refused)
  expect(ask('/api/after_sale/offline_repair_confirm', { id, status_back: 3 }).status).toBe(0)
  expect(ask('/api/after_sale/offline_repair_info', { id }).data.order_status).toBe(4)
})

test('a changed, deleted or refused order lets go of its parts, and short parts are not shipped', () => {
  const { ask, records, write, parts, decide, send } = workshop()
  const before = balancesOf(records)
  const { id } = write().data
  // The same request sent again answers with the first order instead of making a second.
  expect(write().data.id).toBe(id)
  // The same part may stand on two lines, and a quantity may be a fraction.
  expect(write({ id, goods_list: `${parts(2.5)},${parts(1)}` }).status).toBe(0)
  expect(ask('/api/after_sale/offline_repair_info', { id }).data.order_goods.map((line) => line.goods_number)).toEqual([2.5, 1])
  expect(ask('/api/after_sale/offline_repair_confirm', { id, status_back: 4 }).status).toBe(0)
  // The other cost sets this request apart from the first one, whose repeat gave back the first
  // id.
  expect(decide(write({ repair_cost: 60 }).data.id, -1).status).toBe(0)
  // In turn: no quantity, a negative cost, payment at once by way 2 without an account number, and
  // a repair point that does not exist.
  for (const wrong of [{ goods_list: parts(0) }, { repair_cost: -1 }, { cash_type: 1, cash_way: 2 }, { repair_address_id: 99_999 }])
    expect(write(wrong)).toMatchObject(refused)
  // Deleted, refused and rejected orders together must leave the balances as they were.
  expect(balancesOf(records)).toEqual(before)

  // Writing and passing accept more than there is in stock; the shortage first stops the order at
  // shipping.
  const greedy = write({ goods_list: parts(100_000) }).data.id
  decide(greedy)
  expect(send(greedy).msg).toContain('不够出库')
})

test('a batch gives what it still has, and the others the rest', () => {
  const admin = workshop()
  const { records, write, decide, send, stock } = admin
  const { id: stock_id, gid, goods_attr, wid } = stock()
  const bill = { kind: 'warehousing', id: 9_000_000, sn: 'CP1' } as const
  // A new batch of ten pieces, added to the stock row that the order will draw on.
  const { lot_id } = receiveStock(admin, bill, { wid, gid, goods_attr, quantity: 10, value: 1000, goods_lot_number: '新批' })
  const parts = (quantity: number) => `${gid}_${quantity}_100_${goods_attr}_x__${stock_id}_5_${lot_id}`
  // Lines of one order that name the same batch are counted together: 6 and 5 make 11, one more
  // than it has.
  expect(write({ goods_list: `${parts(6)},${parts(5)}` })).toMatchObject({
    status: -1,
    msg: expect.stringContaining('批号新批只剩10'),
  })
  const { id } = write({ goods_list: parts(10) }).data
  decide(id)
  // Another document takes 9 pieces out of the batch that the order counts on, which leaves 1.
  moveStock(admin, { ...bill, kind: 'picking' }, { stock_id, lot_id, quantity: -9 })
  const left = stock().goods_number
  // The order still ships its 10 pieces: 1 from the named batch, which is then empty, and 9 from
  // the rest of the stock.
  expect([send(id).status, stock().goods_number, records.need(GoodsLots, lot_id).surplus_number]).toEqual([0, left - 10, 0])
})

test('an order is paid at once, or collected by a receipt form', () => {
  const { ask, records, write, decide, debt, customerid } = workshop()
  const till = () => records.first(PayAccounts, { pay_type: 1 })!.balance
  const before = till()
  // 22.50 for parts, 50 for the repair and 7.50 for shipping make 80.00, which goes into the till
  // at once and leaves no debt.
  decide(write({ cash_type: 1, cash_way: 1, shipping_fee: 7.5 }).data.id)
  expect([debt(), till() - before]).toEqual([0, 8000])
  expect(records.first(MoneyLedger, {}, ['-id'])!.bill_kind).toBe('repairOrder')

  // The second order is on credit, so its 72.50 stays open until a receipt form collects it.
  const { id } = write().data
  decide(id)
  expect(ask('/api/order/offline_pay_list', { customer_id: customerid, page: 1 }).data).toMatchObject([
    { id, type: 4, arrears_price: '72.50' },
  ])
  // The form names the order and the sum collected for it as `id_amount`.
  ask('/api/order/add_edit_cash_form', {
    customer_id: customerid,
    repair_list: `${id}_72.5`,
    pay_type: 'cash',
    total_pay_price: 72.5,
    no_audit: 1,
  })
  expect(debt()).toBe(0)
})

test('a request is quoted until it is closed or completed', () => {
  const admin = openBooks()
  const { ask } = admin
  const listed = (status_back: number) => ask('/api/after_sale/repair_list', { page: 1, status_back }).data.map((row) => row.back_id)
  // Takes two requests from those at -1: one will be quoted and closed, the other completed
  // without a quote.
  const [back_id, other] = listed(-1)
  const quote = (more = {}) =>
    ask('/api/after_sale/price_insert', { back_id, total_price: '30', repair_list: 'A_1_20,B_2_5', type: '1', ...more })
  const quoted = () => ask('/api/after_sale/repair_info', { back_id }).data.repair_info
  quote()
  expect(listed(10)).toContain(back_id)
  expect(quoted()).toHaveLength(2)
  // A revised quote replaces the earlier lines instead of adding to them. `__` is a row of three
  // empty fields, as an untouched form row sends it, and is dropped.
  quote({ type: '2', repair_list: 'C_1_30,__' })
  expect(quoted()).toEqual([{ parts_name: 'C', number: '1', price: '30' }])
  expect(ask('/api/after_sale/close_repair', { back_id }).status).toBe(0)
  // Once closed, a request takes no more quotes.
  expect(quote()).toMatchObject(refused)
  // The member's part is played by `finishRepair`. A completed request can no longer be closed.
  finishRepair(admin, other!)
  expect(ask('/api/after_sale/close_repair', { back_id: other })).toMatchObject(refused)
})

test('only a pass brings goods into the repair warehouse, once; removing takes them out again', () => {
  const { ask, service, line, brought } = workshop()
  ask('/api/repair/add_repair_instorage', { goods_list: JSON.stringify([line]), audit_status: '0' })
  // Saved but not passed, the goods have not reached the warehouse, so there is no stock row yet.
  expect(brought()).toBeUndefined()
  const { order_sn } = ask('/api/repair/repair_in', { page: 1, limit: 10, status: '-1' }).data[0]!
  // A pass answers with 1 here, not with 0 as the repair orders do. The second try must not bring
  // the goods in again.
  expect([1, 2].map(() => ask('/api/repair/in_storage_audit', { order_sn }).status)).toEqual([1, -1])
  // Two units at a `product_ratio` of 6 are 12 pieces.
  expect(brought()!.goods_number).toBe(12)

  // The right to write repairs is not enough to remove a stock-in that was passed, nor to save one
  // as passed straight away.
  const keeper = colleague(service, 'repairs.write')
  expect(keeper.ask('/api/repair/del_repair_instorage', { order_sn })).toMatchObject(refused)
  expect(keeper.ask('/api/repair/add_repair_instorage', { goods_list: [line], audit_status: '1' })).toMatchObject(refused)
  ask('/api/repair/del_repair_instorage', { order_sn })
  // The stock row outlives the removal, with nothing left in it.
  expect(brought()!.goods_number).toBe(0)
})

test('whoever stocks parts that another document is yet to bring in is asked first', () => {
  const { ask, line, brought } = workshop()
  // `awaited` carries the answer to the question whether to go on although another document is
  // still to bring in these parts.
  const enter = (awaited: string) => ask('/api/repair/add_repair_instorage', { goods_list: [line], audit_status: '1', awaited })
  const { order_sn } = ask('/api/repair/add_repair_instorage', { goods_list: [line], audit_status: '0' }).data
  // With no answer given nothing is booked. The reply names the waiting document and hands over
  // the value that confirms it.
  const { msg, data } = enter('')
  expect([msg, brought()]).toEqual([expect.stringContaining(`有维修入库单${order_sn}还没入库`), undefined])
  // Sending that value back lets the same stock-in through.
  enter((data as object as { awaited: string }).awaited)
  expect(brought()!.goods_number).toBe(12)
})

test('a change finds its stock-in by its lines or its number; goods that have left keep it from being removed', () => {
  const { ask, records, line, brought, write, decide, send } = workshop()
  const save = (goods_list: object[], more = {}) => ask('/api/repair/add_repair_instorage', { goods_list, audit_status: '0', ...more })
  const { order_sn } = save([line, line]).data
  const stored = () => ask('/api/repair/repair_instorage_info', { order_sn }).data
  // No number is sent, but the line was read from the stored stock-in and leads back to it. The
  // list replaces both old lines, so one line of 3 remains: 3 × 1.00 = 3.00.
  expect(save([{ ...stored()[1], goods_number: 3 }]).data).toEqual({ order_sn })
  expect(stored()).toMatchObject([{ goods_number: 3, total_price: '3.00' }])
  // In turn: a quantity that is no number, a quantity of zero, and a warehouse of the wrong kind.
  for (const wrong of [{ goods_number: '.' }, { goods_number: 0 }, { w_id: records.first(Warehouses, { ismain: 1 })!.w_id }])
    expect(save([{ ...line, ...wrong }])).toMatchObject(refused)
  // The new line is unknown to the stock-in, so its number tells which one is meant. Two units at
  // 30 are worth 6000 fen, spread over 12 pieces.
  expect(save([{ ...line, cost_price: '30' }], { order_sn, audit_status: '1' }).data).toEqual({ order_sn })
  expect(brought()).toMatchObject({ goods_number: 12, value: 6000 })
  // Once its goods are in stock, the document can no longer be changed.
  expect(save(stored())).toMatchObject(refused)

  // Goods and variant are 0 here, so the stock row alone says which part is meant. One of the 12
  // pieces leaves with this order, and the stock-in can then no longer be taken back whole.
  const { id } = write({ goods_list: `0_1_100_0___${brought()!.id}_5_` }).data
  decide(id)
  send(id)
  expect(ask('/api/repair/del_repair_instorage', { order_sn })).toMatchObject(refused)
})

test('repair points come five a page with the name of their cycle, and belong to their company', () => {
  const { ask, records, service } = openBooks()
  const point = ask('/api/after_sale/repair_point_info', { id: ask('/api/after_sale/repair_point_list', { page: 1 }).data[0]!.id }).data
  const save = (more: object) => ask('/api/after_sale/add_edit_point', { ...point, ...more })
  // Six points, one more than fits on a page, so the second page has a single row.
  for (const at of [1, 2, 3, 4, 5, 6]) expect(save({ id: '', shop_name: `快修${at}`, cycle_date: 6 }).status).toBe(0)
  const pages = [1, 2].map((page) => ask('/api/after_sale/repair_point_list', { page, shop_name: '快修', city_id: point.city_id }).data)
  expect(pages.map((page) => page.length)).toEqual([5, 1])
  expect(pages[1]![0]!.cycle_date).toBe('周一至周六')
  // In turn: an hour that does not exist, a city outside the province, a brand scope without a
  // brand, and an unknown brand.
  for (const wrong of [{ start_date: '25:00' }, { city_id: 52 }, { type: 1, brand_id: '' }, { type: 1, brand_id: '99999' }])
    expect(save(wrong)).toMatchObject(refused)
  expect(save({ type: 1, brand_id: records.first(Brands, {})!.brand_id }).status).toBe(0)
  // The same form, sent by an account of another company, must not reach this point.
  expect(named(service, 'admin城东').ask('/api/after_sale/add_edit_point', point)).toMatchObject(refused)
})
