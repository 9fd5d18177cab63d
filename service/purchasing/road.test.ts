/*
 * Drives purchase orders through the service's own requests and checks status, stock, debt and
 * money on the way. Each test starts from a new sample company with the goods and the supplier
 * that buying sets up, so those goods begin without stock. Small helpers send the usual requests,
 * and watchBooks tells which figures have moved. After each test checkBooks goes over the books,
 * so a test can fail there although its own expectations held.
 */
import { beforeEach, expect, test } from 'vitest'
import { sumOf } from '@/contract/money'
import { dateText } from '@/contract/time'
import { checkBooks } from '../books/check/check-books'
import { GoodsItems } from '../books/tables/goods'
import { PayAccounts } from '../books/tables/money'
import { Customers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import type { Service } from '../core/service'
import { lackOf } from '../core/rights'
import { colleague, named } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { SalesOrders } from '../sales-orders/tables'
import { buying } from './fixture'
import { PurchaseOrders, PurchaseResets } from './tables'

let service: Service
let shop: ReturnType<typeof buying>
beforeEach(() => {
  service = sampleService()
  shop = buying(service)
  // Vitest runs the function that beforeEach returns after the test. The books are checked first,
  // while the service is still open.
  return () => {
    checkBooks(service)
    service.close()
  }
})

/**
 * -5 asks for orders of any status. With several orders of the test goods this is whichever the
 * list puts first.
 */
const row = () => shop.ask('/api/supplier_purchase/get_list', { status: '-5', page: '1', goods_name: shop.goods_name }).data[0]!
const draft = (order_id: number) => shop.ask('/api/supplier_purchase/one_detail', { order_id }).data
/**
 * Without goods_list the whole order is taken in, each line into its own warehouse.
 */
const arrive = (id: number, goods_list?: string) => shop.ask('/api/supplier_purchase/instorage', { id, goods_list }).status
/**
 * A decision that goes through answers 0, whereas an arrival answers 1; in both, -1 is a refusal.
 */
const pass = (id: number, status = '1') => shop.ask('/api/finance/purchase_audit', { id, status, more: '' }).status
/**
 * The first account of that kind, in yuan. Balances are kept in fen.
 */
const balance = (pay_type: number) => shop.records.first(PayAccounts, { pay_type }, ['id'])!.balance / 100

const FIGURES = ['goods_total_price', 'y_purchase_money', 'suppliers_arrears_money_add', 'y_pay_money']
/** Tells by how much the books have changed since it was called. */
function watchBooks() {
  const read = () => {
    const info = shop.ask<Record<string, string>>('/api/supplier/get_info' as string).data
    const figures = Object.fromEntries(FIGURES.map((name) => [name, Number(info[name])]))
    return { ...figures, payable: shop.payable(), till: balance(1), alipay: balance(4) } as Record<string, number>
  }
  const before = read()
  // Figures that stand still are left out, so {} means that nothing was booked. toFixed clears the
  // remains of binary fractions: 0.3 - 0.1 would otherwise not be 0.2.
  return () =>
    Object.fromEntries(
      Object.entries(read()).flatMap(([name, now]) => (now === before[name] ? [] : [[name, Number((now - before[name]!).toFixed(2))]])),
    )
}

// Follows one order through its whole life. The steps build on each other, so an expectation
// further down counts on the status that the lines above it have left.
test('an order is written, passed, reset, taken in, taken back and taken into two warehouses', () => {
  const { ask, purchase, stock, goods_name, suppliers_id, goods_id: G, goods_attr: A, wid: W1, branch: W2 } = shop
  const changes = watchBooks()
  // Two boxes at 120 less a tenth are 216; the three single pieces are a gift. With 13% tax,
  // 28.08, and 5.92 for shipping the order comes to 250.00.
  const lines = `${G}_${A}_2_90___${W1}_P1_120_0_箱_12__10,${G}_${A}_3_100___${W1}__10_1_个_1__10`
  expect(purchase(lines, { tax_rate: 13, shipping_fee: '5.92', lot_number: 'Z9' }).status).toBe(1)
  expect(row()).toMatchObject({ status: 1, step: '未审核', totalAmount: '250.00', total_num: 5 })
  // This line has one field too few.
  expect(purchase(`${G}_${A}_2_90___${W1}_P1_120_0_箱_12_`).status).toBe(-1)
  const { id, goods_info } = row()
  // Whoever takes them in reads what stands on the boxes; the form has a field of its own for the batch of the whole order.
  expect([row(), draft(id)].map((order) => order.goods_info.map((line) => line.goods_lot_number))).toEqual([
    ['P1', 'Z9'],
    ['P1', ''],
  ])
  const lists = (path: string, fields: object) => ask<{ id: number }[]>(path, { page: 1, ...fields }).data.some((each) => each.id === id)

  expect(arrive(id)).toBe(-1)
  expect(lists('/api/finance/purchase_all_audit', { limit: 10, type: '1', suppliers_id })).toBe(true)
  expect(lists('/api/finance/get_list', {})).toBe(true)

  // The second try is refused because the order has been decided on. Passing books nothing yet:
  // goods and debt move at arrival.
  expect([pass(id), pass(id)]).toEqual([0, -1])
  expect(row()).toMatchObject({ status: 3, step: '待收货', refuse_able: 1 })
  expect(changes()).toEqual({})
  expect(lists('/api/warehouse/search_list', { goods_name: '' })).toBe(true)
  expect(ask('/api/supplier_purchase/del', { id }).status).toBe(-1)
  // A warning level of 10 puts the goods, of which none are in stock, on the list of what is
  // lacking. On order are 2 boxes of 12 and 3 pieces, so 27.
  shop.records.change(GoodsItems, G, { warn_number: 10 })
  expect(ask('/api/goods/goods_lack', { page: 1, goods_name }).data).toMatchObject([{ purchase_number: '27' }])
  expect(ask('/api/goods/add_edit_goods', { goods_id: G, goods_name, unit: '箱' }).msg).toContain('不能更换基础单位')

  expect(ask('/api/supplier_purchase/confirm_refuse', { id, refuse_note: '改价' }).status).toBe(1)
  // While the request waits, the goods cannot be taken in and no second request can be made.
  expect([arrive(id), row().refuse_able]).toEqual([-1, 0])
  const wish = ask('/api/finance/purchase_all_audit', { page: 1, type: '3', goods_info: goods_name }).data[0]!
  const agree = () => ask('/api/finance/purchase_confirm_refuse', { id: wish.id, status: '1', audit_remarke: '下不为例' }).status
  // The array runs from left to right. The second consent is refused, and the order keeps status 3
  // but can be neither passed nor taken in until the buyer saves it again.
  expect([wish.note, agree(), agree(), row().status, pass(id), arrive(id)]).toEqual(['改价', 1, -1, 3, -1, -1])
  expect(row().reset_reason).toBe('admin：改价')
  // Saving puts the order back to status 1, so finance has to pass it once more.
  expect([purchase(lines, { purchase_id: id, tax_rate: 13, shipping_fee: '5.92' }).status, row().status, pass(id)]).toEqual([1, 1, 0])
  expect(ask('/api/supplier_purchase/order_detail', { order_id: id }).data.reset_answer).toBe('已同意：下不为例')

  expect([arrive(id), arrive(id), arrive(id)]).toEqual([1, -1, -1])
  expect([row().status, ask('/api/supplier_purchase/order_detail', { order_id: id }).data.step]).toEqual([4, 4])
  // The gift makes each piece cheaper: 216 for 27 pieces is 8.00.
  expect([Number(stock()!.goods_number), stock()!.cost_price]).toEqual([27, '8.00'])
  // Tax and shipping are owed to the supplier but are no part of the stock's value, hence 216
  // against 250.
  expect(changes()).toEqual({ goods_total_price: 216, payable: 250, y_purchase_money: 250, suppliers_arrears_money_add: 250 })
  const batches = ask('/api/order/search_goods_lot', { w_id: W1, goods_id: G, goods_attr: A }).data
  // Batches count in pieces, so two boxes show as 24.
  expect(Number(batches.find(({ goods_lot_number }) => goods_lot_number === 'P1')!.surplus_number)).toBe(24)
  expect(ask('/api/warehouse/all_log', { in_out: '1', type: '2', goods_name }).data).toHaveLength(2)

  const arrival = ask('/api/finance/get_instorge_list', { page: 1 }).data.find((each) => each.id === id)!
  expect(arrival.goods_info[0]!.in_number).toEqual([{ w_name: '南山总仓', inStorage_number: 2 }])
  const takeBack = () => ask('/api/finance/instorage_audit', { id, status: '-1', note: '' }).status
  // Taking back undoes all that the arrival booked, and the order can be received again.
  expect([takeBack(), takeBack(), row().status, Number(stock()!.goods_number), changes()]).toEqual([1, -1, 3, 0, {}])

  const [PL, PL2] = goods_info.map((line) => line.id)
  // Parts must make up the whole order. The first try brings too little; in the second, 3 and -1
  // do add up to 2 boxes, but a negative part is refused.
  expect([arrive(id, `${PL}_${W1}_1`), arrive(id, `${PL}_${W1}_3,${PL}_${W2}_-1,${PL2}_${W1}_3`)]).toEqual([-1, -1])
  // One box goes to each warehouse, and the 3 pieces to the main one: 15 and 12.
  expect(arrive(id, `${PL}_${W1}_1,${PL}_${W2}_1,${PL2}_${W1}_3`)).toBe(1)
  expect([W1, W2].map((wid) => Number(stock(wid)!.goods_number))).toEqual([15, 12])
})

test('goods on order are named to whoever counts too many, not to whoever misses some', () => {
  const { ask, buy, purchase, line, stock } = shop
  // Ten pieces are in stock and twenty more are ordered. Finding 12 may mean that ordered goods
  // are already on the shelf, so the count is refused with a hint; finding 8 has nothing to do
  // with the order.
  buy(line(10))
  purchase(line(20))
  const { id, moved } = stock()!
  const count = (found: number) => ask('/api/warehouse/add_stock', { goods_list: `${id}_${found}____${moved}_0_` })
  expect(count(12).msg).toContain('有单据还没入库')
  expect(count(8).status).toBe(0)
})

test('an arrival is taken back from wherever its goods lie; goods that were only moved come back first', () => {
  const { ask, buy, stock, line, wid, branch, goods_id, goods_attr } = shop
  const refuse = (id: number) => ask('/api/finance/instorage_audit', { id, status: '-1', note: '单价错了' })
  const { w_id } = ask('/api/warehouse/add_edit', { w_name: '冷库', ismain: 0 }).data
  const { id } = buy(`${goods_id}_${goods_attr}_20_100___${w_id}_P1_10_0_个_1__10`)
  // All 20 pieces move to the main warehouse and their first one is removed. The refusal still
  // finds them, and leaves no stock.
  expect(ask('/api/warehouse/turn', { id: stock(w_id)!.id, to_wid: wid, to_number: 20 }).status).toBe(0)
  expect(ask('/api/warehouse/remove', { w_id }).status).toBe(0)
  expect([refuse(id).status, Number(stock()!.goods_number)]).toEqual([1, 0])
  expect(row()).toMatchObject({ taken_back: 1, refused_arrival: '单价错了', more: '入库未通过：单价错了' })

  const { id: moved } = buy(line(5))
  const turn = (id: number, to_wid: number) => ask('/api/warehouse/turn', { id, to_wid, to_number: 2 })
  turn(stock()!.id, branch)
  // Two of the five pieces lie in the branch, so the main warehouse has 3, and the message asks
  // for them to be moved back. Once they are, the same refusal goes through.
  expect(refuse(moved).msg).toMatch(/只有3.*请先调拨回来再拒绝$/)
  turn(stock(branch)!.id, wid)
  expect([refuse(moved).status, Number(stock()!.goods_number)]).toEqual([1, 0])
})

test.each([
  [100, 'paid'],
  [100, 'owed'],
  [1, 'paid'],
  [1, 'owed'],
])('goods at %i for 10, %s and sold: the way that the refusal names ends right for supplier, shelf and profit', (price, way) => {
  const { ask, records, buy, line, goods_id, goods_attr, suppliers_id, stock, payable } = shop
  const owed = payable()
  const { id, line_id } = buy(line(20, price), { shipping_fee: '30' })
  // A paid case settles the whole debt, the older part included, so paid is added again when the
  // debts are compared below.
  const paid = way === 'paid' ? payable() : 0
  if (paid) ask('/api/suppliers/pay', { suppliers_id, price: paid, pay_name: '现金' })
  const goods_list = `${goods_id}_12_100_${goods_attr}_x__${stock()!.id}_20_0_0`
  const { customer_id: customerid } = records.first(Customers)!
  const sold = ask('/api/order/add', { customerid, goods_list, cash_type: 2, no_audit: 1 }).data
  expect(ask('/api/order/send_order', { id: sold.id }).status).toBe(1)

  // Twelve pieces are sold, so the arrival cannot be taken back. The steps below do what this
  // message says: buy again at the right price without shipping, then return the first order
  // whole.
  expect(ask('/api/finance/instorage_audit', { id, status: '-1' }).msg).toMatch(
    /重新开单入库，不再填运费，再到“可退货的采购”里把这张单整单退款/,
  )
  expect(ask('/api/finance/instorage_audit', { id, status: '1' }).status).toBe(1)
  buy(line(20, 10))
  ask('/api/supplier_purchase/back', { id, back_number: '20', back_list: `${line_id}_20_5__`, apply_remarke: '单价错了' })
  ask('/api/finance/purchase_back_audit', { id: ask('/api/finance/purchase_back_list', { page: 1 }).data[0]!.id, status: '1' })
  const sale = records.find(TradeLines).filter((each) => each.goods_attr === goods_attr && each.bill_kind === 'salesOrder')
  // The supplier is owed 200 for the second order and the 30 for shipping, whatever the wrong
  // price was. Eight pieces at 10 stay on the shelf, 8000 fen, and the twelve sold cost 12000.
  expect([
    payable() + paid - owed,
    records.first(StockRows, { goods_attr, goods_number: 8 })?.value,
    sumOf(sale, ({ cost }) => cost),
  ]).toEqual([230, 8000, 12_000])
})

test('goods run short once less is free than their warning level, or than nothing', () => {
  const { ask, buy, line, goods_name, goods_id, goods_attr, stock_id, branch, records } = shop
  const lacking = () => ask('/api/goods/goods_lack', { page: 1, goods_name }).data
  const sell = (quantity: number) =>
    ask('/api/order/add', {
      goods_list: `${goods_id}_${quantity}_100_${goods_attr}___${stock_id}_20_0_0`,
      customerid: records.first(Customers)!.customer_id,
      cash_type: 2,
    })
  buy(line(20))
  // Selling all 20 leaves 0 free, which is not below a warning level of 0. Three more make it
  // short.
  sell(20)
  expect(lacking()).toEqual([])
  sell(3)
  // What waits to go to another warehouse stays in the house.
  ask('/api/warehouse/allot_add', { goods_list: `${stock_id}__5_${branch}__` })
  // Sales have claimed 23 of the 20 pieces. The 5 that wait for the other warehouse aren't
  // counted, or it would be 28.
  expect(lacking()).toMatchObject([{ goods_number: '20', reviewed_number: '23', warn_number: '0' }])
  ask('/api/order/del', { id: records.first(SalesOrders)!.id })
  expect(lacking()).toEqual([])
})

test('an order without review that is paid in cash books everything at once', () => {
  const changes = watchBooks()
  // Order type 3 passes and arrives with the saving, so a single request ends in status 4 and pays
  // 10 from the till. The debt doesn't move.
  shop.purchase(shop.line(1), { order_type: 3, pay_type: 1, pay_way: 1 })
  expect(row().status).toBe(4)
  expect(changes()).toEqual({ goods_total_price: 10, y_purchase_money: 10, y_pay_money: 10, till: -10 })
})

test('what a supplier was paid ahead pays the arrival before the till does, and waits for the next one when that is taken back', () => {
  const { ask, suppliers_id, purchase, line, payable } = shop
  // Clears the older debt first, so that the 150 paid below is money ahead and not a payment for
  // something else.
  ask('/api/suppliers/pay', { suppliers_id, price: payable(), pay_name: '现金' })
  const { id } = purchase(line(), { pay_type: 1, pay_way: 1 }).data
  const changes = watchBooks()
  ask('/api/suppliers/pay', { suppliers_id, price: '150', pay_name: '现金' })
  pass(id)
  // 200 was due before the 150 were paid ahead. Whoever still sends that figure is refused and
  // told that the order has changed; the present figure is 50.
  expect(ask('/api/supplier_purchase/instorage', { id, pays: '¥200.00（现金）' })).toMatchObject({ status: -1, editedSince: true })
  expect([row().pays, arrive(id)]).toEqual(['¥50.00（现金）', 1])
  // The till has given 150 ahead and 50 at arrival. The debt is back where it was.
  expect([row().arrears_price, changes()]).toEqual(['0.00', expect.objectContaining({ till: -200 })])
  expect(changes()).not.toHaveProperty('payable')
  ask('/api/finance/instorage_audit', { id, status: '-1', note: '' })
  // The 50 return to the till, while the 150 stay with the supplier as money ahead for the next
  // order.
  expect(changes()).toMatchObject({ till: -150, payable: -150 })
})

test.each([
  ['2', '支付宝', { y_pay_money: 30, alipay: -30 }],
  ['4', '欠钱', { payable: 30, suppliers_arrears_money_add: 30 }],
])('a classic form pays with kind %s', (suppliers_pay_id, suppliers_pay_name, money) => {
  // The classic form names the way of paying by suppliers_pay_id and its name, and sends no
  // pay_type. Three pieces at 10 make the 30 that either leave the account or are owed.
  const { ask, suppliers_id, goods_id, goods_attr, wid } = shop
  const changes = watchBooks()
  const { id } = ask('/api/supplier_purchase/add_edit', {
    suppliers_id,
    goods_list: `${goods_id}_${goods_attr}_3_100___${wid}_K1_10_0_个_1__`,
    is_add: '1',
    purchase_id: '',
    bill_marke: '旧',
    add_time: dateText(),
    pay_period: dateText(),
    suppliers_pay_id,
    suppliers_pay_name,
  }).data
  expect(draft(id)).toMatchObject({
    suppliers_pay_id: Number(suppliers_pay_id),
    goods_info: [{ total_price: '30.00', goods_lot_number: 'K1', wid }],
  })
  expect([pass(id), arrive(id), Number(shop.stock()!.goods_number)]).toEqual([0, 1, 3])
  expect(changes()).toEqual({ goods_total_price: 30, y_purchase_money: 30, ...money })
})

test('a plan waits for nobody; an order may be changed until finance decides, and of type 2 arrives then', () => {
  const { purchase, line } = shop
  const { id } = purchase(line(2.5), { is_plan: '1', order_type: 3 }).data
  // Type 3 would arrive at once, but a plan stays at status 0, and finance cannot pass it.
  expect([row().status, pass(id), draft(id).suppliers_pay_id]).toEqual([0, -1, null])
  const edit = (number: number) => purchase(line(number), { purchase_id: id, is_add: '', order_type: 2 }).status
  // The edit drops is_plan and turns the plan into an order of 4 pieces, 40.00. Passing it takes
  // the goods in at once, so the last edit comes too late.
  expect([edit(4), row().totalAmount, pass(id), row().status, edit(5)]).toEqual([1, '40.00', 0, 4, -1])
})

test('a line in thirds keeps its amount, and an arrival that was checked stays', () => {
  const { ask, purchase, line, wid, branch } = shop
  const { id } = purchase(line(3, '3.335')).data
  const PL = row().goods_info[0]!.id
  pass(id)
  // Three pieces at 3.335 cost 10.005, which doesn't split evenly. checkBooks at the end shows
  // whether the parts still add up to the line; one warehouse is named twice on purpose.
  expect(arrive(id, `${PL}_${wid}_1,${PL}_${branch}_1,${PL}_${wid}_1`)).toBe(1)
  const decide = (status: string) => ask('/api/finance/instorage_audit', { id, status }).msg
  expect([decide('1'), decide('-1')]).toEqual(['审核通过', '这次入库已经审核过'])
})

test('what is wrong in an order is refused, and nothing of it is stored', () => {
  const { purchase, line, records } = shop
  const before = records.count(PurchaseOrders)
  // Each of these requests differs from a good one in one respect, so a refusal points to that.
  const wrong = [
    purchase(''),
    purchase(line(0)),
    purchase(line(1, -1)),
    purchase(line(1, '')),
    purchase(line(999999, 999999999)),
    purchase(line(), { suppliers_id: 99999 }),
    purchase(line(), { tax_rate: -1 }),
    purchase(line(), { pay_type: 1, pay_way: 3, pay_account: '没有的账户' }),
  ]
  expect(wrong.map(({ status }) => status)).toEqual(wrong.map(() => -1))
  expect(records.count(PurchaseOrders)).toBe(before)
})

test('a buyer cannot skip the review, and a salesman does not see what is on its way', () => {
  // Type 3 would skip finance, which needs the right to review. A buyer without it is refused in
  // the words of lackOf.
  const order = { suppliers_id: shop.suppliers_id, goods_list: shop.line(), order_type: 3 }
  expect(named(service, '何文斌').ask('/api/supplier_purchase/add_edit', order).msg).toBe(lackOf('purchasing.review'))
  expect(colleague(service, 'stock.read').ask('/api/warehouse/search_list', { page: 1 }).status).toBe(-1)
})

test('the keeper who finds too few asks for the reset, and whoever changes the order reads how many came', () => {
  const { id } = shop.purchase(shop.line()).data
  pass(id)
  // A right to write stock is enough to ask for a reset. The reason is later shown with the name
  // of whoever asked.
  expect(named(service, '吴磊').ask('/api/supplier_purchase/confirm_refuse', { id, refuse_note: '少到2个' }).status).toBe(1)
  shop.ask('/api/finance/purchase_confirm_refuse', { id: shop.records.first(PurchaseResets)!.id, status: '1', audit_remarke: '' })
  expect(row()).toMatchObject({ given_back: 1, reset_reason: '吴磊：少到2个' })
})

test('finance is asked about an arrival by what the goods came in at before it, not by its own price', () => {
  // The latest arrival stands first in this list, so each call reads the order bought just before
  // it.
  const asked = () => shop.ask('/api/finance/get_instorge_list', { page: 1 }).data[0]!.far_prices
  shop.buy(shop.line(20, 4))
  expect(asked()).toMatch('¥4.00，平时进货价 ¥10.00')
  // 4.50 is close to the 4.00 of the arrival before, so nothing is asked, although the goods once
  // cost 10. A price of 0.45 is far off again.
  shop.buy(shop.line(20, 4.5))
  expect(asked()).toBe('')
  shop.buy(shop.line(20, 0.45))
  expect(asked()).toMatch('¥0.45，平时进货价')
})
