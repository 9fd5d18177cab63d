/*
 * Tests online orders from payment to return through the endpoints staff use, while the members'
 * side is played by the functions of outside. Most tests start from shop, which places, pays and
 * confirms one order and hands back helpers for shipping, refunding and sending goods back. Its
 * changes helper gives three figures, the customer's debt, the platform's money and the stock, as
 * differences the order has made. The other tests work on the sample company's own orders or build
 * a warehouse of their own.
 */
import { expect, test } from 'vitest'
import { toFen } from '@/contract/money'
import { AFTER_SALE, ONLINE_STATE } from '@/contract/online-orders'
import { balancesOf, openBooks } from '../books/check/check-books'
import { BalanceLog } from '../books/tables/money'
import { Customers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import { addCustomer } from '../customers/register'
import { addMember, bindMember } from '../members/register'
import { colleague, named } from '../testing/people'
import { askAfterSale, askRefund, moveOrder, placeOrder, reviewGoods } from './outside'
import { linesOf } from './road'
import { OnlineLines, OnlineOrders } from './tables'

/** A member's order of ten at 10.00, with 8.00 freight and 5.00 off: 103.00. Who pays less is a customer. */
function shop(money_paid = 10_300) {
  const admin = openBooks()
  const { records, ask } = admin
  const { user_id } = addMember(records, { user_name: '老梁', mobile_phone: '13511112222' })
  const { customer_id } = addCustomer(records, { name: '梁记' })
  // Binding comes before the payment, because that is when the order looks for its customer. A
  // member who pays in full stays unbound and owes nothing.
  if (money_paid < 10_300) bindMember(records, customer_id, user_id)
  const stock_id = records.first(StockRows, { goods_number: { above: 50 } })!.id
  // Taken once the member and the customer exist, so that a later difference can come only from
  // the order.
  const before = balancesOf(records)
  const { order_id } = placeOrder(admin, { user_id, lines: [{ stock_id, quantity: 10, price: 1000 }], shipping_fee: 800, discount: 500 })
  // Measured before the payment, so the money paid shows up in changes. Placing the order has
  // booked nothing yet.
  const platform = records.sum(BalanceLog, 'amount')
  const stock = records.need(StockRows, stock_id).goods_number
  moveOrder(admin, order_id, ONLINE_STATE.paid, { money_paid })
  moveOrder(admin, order_id, ONLINE_STATE.confirmed)
  const line_id = linesOf(records, order_id)[0]!.id
  return {
    ...admin,
    order_id,
    line_id,
    customer_id,
    before,
    ship: (more = {}) => ask('/api/order/to_shipping', { order_id, shipping_type: 1, ...more }),
    refund(audit_status = '1') {
      // The member has to ask first, since staff can decide only on an open request. '1' agrees
      // and '-1' refuses.
      askRefund(admin, order_id, '不要了')
      return ask('/api/supplier/audit_refund', { order_id, audit_status })
    },
    sendBack(quantity: number, kind: 'return' | 'exchange' = 'return') {
      // Asks as the member and passes the request as staff at once. The id is returned because the
      // goods of an exchange are sent under it.
      const { id } = askAfterSale(admin, { line_id, quantity, kind, reason: '破损' })
      ask('/api/after_sale/agree_refuse', { back_id: id, status_back: '5' })
      return id
    },
    /** debt, platform and stock, as the order has changed them */
    changes: () => [
      records.need(Customers, customer_id).arrears,
      records.sum(BalanceLog, 'amount') - platform,
      records.need(StockRows, stock_id).goods_number - stock,
    ],
  }
}

// With 3.00 of 103.00 paid, 100.00 stays open.
test('what is left of an order on credit falls due after the term of the customer', () => {
  const { ask, records, order_id, customer_id } = shop(300)
  // Asks the list as if the given number of days had passed, by moving the clock just for this
  // call.
  const overdue = (days: number, type: string) =>
    clock.at(Date.now() + days * 86_400_000, () => ask('/api/order/offline_over_pay_list', { page: 1, type, customer_id }).data)
  // Before the customer has a term nothing falls due, not even after 300 days.
  expect(overdue(300, '2')).toEqual([])
  // A month counts as 30 days, so two months are 60.
  for (const [facility_time, days] of [
    ['30天', 30],
    ['2个月', 60],
  ] as const) {
    records.change(Customers, customer_id, { facility_time })
    // The last day of the term is still in time. One day later the order is listed as one day
    // late.
    expect(overdue(days, '')).toEqual([])
    for (const type of ['', '2'])
      expect(overdue(days + 1, type)).toMatchObject([
        { id: order_id, arrears_price: '100.00', pay_period: clock.inDays(days), pay_period_day: 1 },
      ])
  }
  expect(overdue(300, '1')).toEqual([])
})

test('the business flow tells how each was paid, under the name of the customer', () => {
  const flow = (money_paid: number) => {
    const { ask, refund, order_id } = shop(money_paid)
    // Refunded without having been shipped, so the flow holds the sale and its refund, the newer
    // one first.
    refund()
    return ask('/api/report/all_sale', { page: 1, limit: 100 })
      .data.filter((row) => row.order_id === order_id && row.bill_kind.startsWith('online'))
      .map(({ name, pay_type_name, note }) => [name, pay_type_name, note])
  }
  // Nothing was paid, so the sale is on credit and its refund is set against the debt. The member
  // is bound, hence the customer's name.
  expect(flow(0)).toEqual([
    ['梁记', '冲抵欠款', '不要了'],
    ['梁记', '赊账', ''],
  ])
  // Paid in full, the member is not bound to any customer and appears under his own name.
  expect(flow(10_300)).toEqual([
    ['老梁', '退款', '不要了'],
    ['老梁', '线上支付', ''],
  ])
})

test('the balance log says how a member paid, for the purchase and for its refund', () => {
  const { ask, refund } = shop()
  refund()
  // The refund is the newer entry and carries the same way of paying as the purchase, with the
  // amount turned negative.
  expect(ask('/api/finance/balancelog_list', { page: 1, limit: 2 }).data).toMatchObject([
    { change_money: '-103.00', pay_type: 1 },
    { change_money: '103.00', pay_type: 1 },
  ])
})

// Works on the sample's own orders, one of them without a refund request and one with, both from
// the list fetched at the start.
test('the road of the sample: ship, invoice, refund, return', () => {
  const { ask, records } = openBooks()
  const waiting = () => Number(ask('/api/supplier/get_info').data.wait_send)
  const stock = () => records.sum(StockRows, 'goods_number')
  const info = (order_id: number) => ask('/api/supplier/order_info', { order_id }).data
  const listed = ask('/api/supplier/order_list', { order_status: '3', page: '1' }).data
  // An order with an open refund could not be shipped, so one without is picked.
  const { order_id, total_num } = listed.find((row) => row.refund_id === 0)!
  expect(info(order_id).order_status).toBe(3)

  const [count, goods] = [waiting(), stock()]
  const { shipping_id, shipping_type } = ask('/api/order/get_shipping_type').data[2]!.shipping_list[0]!
  const ship = () => ask('/api/order/to_shipping', { order_id, shipping_id, shipping_type, invoice_no: 'KD1', self_shipping_fee: '0.00' })
  // Sent three times, the order ships once; the next check shows that the stock went down by its
  // goods just once.
  expect([ship(), ship(), ship()].map(({ status }) => status)).toEqual([1, -1, -1])
  expect([info(order_id).order_status, waiting(), stock()]).toEqual([4, count - 1, goods - total_num])
  expect(ask('/api/supplier/shipping_info', { order_id }).data).toMatchObject({ invoice_no: 'KD1', list: [{ jobName: '商家已发货' }] })

  const invoice = { inv_type: 'normal_invoice', inv_payee_type: 'unit', inv_payee: '甲公司' }
  // Saving an invoice answers 0 on success.
  expect(ask('/api/supplier/order_inv', { order_id, ...invoice }).status).toBe(0)
  expect(info(order_id)).toMatchObject(invoice)

  const asked = listed.find((row) => row.refund_id > 0)!.order_id
  const agree = () => ask('/api/supplier/audit_refund', { order_id: asked, audit_status: '1' }).status
  // Agreeing closes the request, so a second decision finds none and is refused.
  expect([agree(), agree()]).toEqual([1, -1])
  expect(info(asked)).toMatchObject({ order_status: 5, refund_id: 0, status_desc: '已退款' })

  const back_id = ask('/api/after_sale/back_list', { page: 1, type: '3', limit: 10 }).data[0]!.id
  // Read after the refund, so the last check sees only what the return puts back.
  const shelf = stock()
  const pass = () => ask('/api/after_sale/agree_refuse', { status_back: '5', back_id }).status
  expect([pass(), pass()]).toEqual([1, -1])
  const { status_back, goods_info } = ask('/api/after_sale/order_detail', { back_id }).data
  // Although the request was passed twice, its goods are back on the shelf once.
  expect([status_back, stock()]).toEqual([5, shelf + Number(goods_info[0]!.back_goods_number)])
})

test.each([
  ['paid, before shipping', 10_300, false],
  ['paid, after shipping', 10_300, true],
  ['partly on credit', 4000, true],
])('a refund leaves the books as before the order: %s', (_, money_paid, shipped) => {
  const { ship, refund, sendBack, changes, records, before } = shop(money_paid)
  // Nothing has left yet, so the stock is unchanged. With 40.00 paid, the debt is 63.00 and the
  // platform holds 40.00.
  expect(changes()).toEqual([10_300 - money_paid, money_paid, 0])
  if (shipped) {
    ship()
    // A fractional return and an exchange whose new goods were not sent come before the refund,
    // which then has to settle just the rest.
    sendBack(2.5)
    sendBack(1, 'exchange')
  }
  expect(refund().status).toBe(1)
  // Figures whose names begin with batch are left out on both sides before comparing.
  const batchless = (figures: object) => Object.entries(figures).filter(([name]) => !name.startsWith('batch'))
  expect(batchless(balancesOf(records))).toEqual(batchless(before))
})

// The steps build on one order: each refused attempt must leave it fit for the next, up to the
// shipping that succeeds.
test('shipping needs a kind, a waybill and no open refund; a refused refund leaves the order to be shipped', () => {
  const shopping = shop()
  const { ship, ask, order_id, changes } = shopping
  expect(ship({ shipping_type: '' }).msg).toBe('还没选择配送方式')
  expect(ship({ shipping_type: 3 }).msg).toBe('未填写快递单号')
  expect(ask('/api/supplier/shipping_info', { order_id }).data).toBe('')
  askRefund(shopping, order_id, '不要了')
  // An open refund request stops the shipping, even with a valid form.
  expect(ship().status).toBe(-1)
  expect(ask('/api/supplier/audit_refund', { order_id, audit_status: '-1' }).msg).toBe('已拒绝退款，订单仍需发货')
  // After the refusal the order ships as usual: ten goods leave and the money stays.
  expect([ship().status, changes()]).toEqual([1, [0, 10_300, -10]])
})

test('a return bears its share of the discount, ends debt first, and what receipts collected stays the customer’s', () => {
  const { ship, sendBack, refund, changes, ask, customer_id, order_id } = shop(4000)
  ship()
  sendBack(2)
  // Two goods cost 20.00 and bear 1.00 of the discount, so 19.00 comes off the debt of 63.00. The
  // platform's 40.00 is not touched while debt is left to reduce.
  expect(changes()).toEqual([4400, 4000, -8])
  const open = () => ask('/api/order/offline_pay_list', { customer_id, page: 1 }).data.map((row) => [row.type, toFen(row.arrears_price)])
  expect(open()).toEqual([[3, 4400]])
  // Settles the open 44.00 with 34.00 in cash and 10.00 let off.
  const receipt = { customer_id, online_pay_list: `${order_id}_44`, pay_type: 'cash', total_pay_price: 34, zekou_price: 10, no_audit: 1 }
  expect(ask('/api/order/add_edit_cash_form', receipt).status).not.toBe(-1)
  // What was let off was never money.
  expect(refund().msg).toContain('其中¥34.00抵客户的货款')
  // The 84.00 left of the order splits into 40.00 back through the platform, 34.00 credited to the
  // customer and the 10.00 that was let off. The credit shows as a debt of -34.00.
  expect([changes(), open()]).toEqual([[-3400, 0, 0], []])
})

test('an exchange moves only goods, and the new ones leave once', () => {
  const shopping = shop()
  const { ship, sendBack, refund, changes, ask, line_id } = shopping
  ship()
  const shipping_id = ask('/api/order/get_shipping_type').data[0]!.shipping_list[0]!.shipping_id
  const send = (order_id: number) => ask('/api/supplier/shipping_order', { order_id, shipping_id }).status
  const id = sendBack(3, 'exchange')
  // Three goods are back and no money has moved.
  expect(changes()).toEqual([0, 10_300, -7])
  // The second sending is refused, and so is one for a plain return. That return brings one good
  // back and pays 9.50, which leaves the platform 93.50.
  expect([send(id), send(id), send(sendBack(1)), changes()]).toEqual([1, -1, -1, [0, 9350, -9]])

  // Leaves one exchange unsent and claims the other eight goods, so not a single one is left to
  // ask for.
  const [unsent, waiting] = [sendBack(1, 'exchange'), askAfterSale(shopping, { line_id, quantity: 8, reason: '' }).id]
  expect(() => askAfterSale(shopping, { line_id, quantity: 1, reason: '' })).toThrow('退货数量不正确')
  refund()
  // Once the order is refunded, neither the waiting exchange nor the undecided return can go on,
  // as either would move the same goods again.
  expect([send(unsent), ask('/api/after_sale/agree_refuse', { back_id: waiting, status_back: '5' }).status]).toEqual([-1, -1])
})

test('reviews are answered, warranties noted, and each step asks for its right and its company', () => {
  const shopping = shop()
  const { ask, service, order_id, line_id, records } = shopping
  const { comment_id } = reviewGoods(shopping, line_id, { comment_rank: 5, content: '好' })
  const reply = (reply_content: string) => ask('/api/supplier/reply_review', { comment_id, reply_content }).status
  // An empty reply is refused. The repeated one is answered like the first, but the next check
  // finds it stored once.
  expect([reply(''), reply('谢谢'), reply('谢谢')]).toEqual([-1, 1, 1])
  expect(ask('/api/supplier/order_reviews', { order_id }).data[0]!.reply).toMatchObject([{ content: '谢谢' }])

  // This colleague may write but not review: the warranty goes through, and the decision on the
  // refund does not.
  const keeper = colleague(service, 'online.write')
  records.change(OnlineLines, line_id, { is_warranty: 1 })
  expect(keeper.ask('/api/after_sale/add_warranty', { oog_id: line_id, warranty_sn: 'SN1' }).status).toBe(1)
  askRefund(shopping, order_id, '不要了')
  expect(keeper.ask('/api/supplier/audit_refund', { order_id, audit_status: '1' }).status).toBe(-1)
  // An account of another company cannot read the order, even with its id.
  expect(named(service, 'admin城东').ask('/api/supplier/order_info', { order_id }).status).toBe(-1)
})

test.each(['return', 'refund'] as const)('whoever counts goods that come back by a %s hears that it is yet to be passed', (way) => {
  const shopping = shop()
  const { ship, records, ask, line_id, order_id } = shopping
  ship()
  const { id, goods_number, moved } = records.need(StockRows, records.need(OnlineLines, line_id).stock_id)
  // Either the whole order waits for a refund, or three of its goods have arrived under a request
  // nobody has passed.
  if (way === 'refund') askRefund(shopping, order_id, '拒收')
  else askAfterSale(shopping, { line_id, quantity: 3, reason: '破损', status_back: AFTER_SALE.arrived })
  const { order_sn } = records.need(OnlineOrders, order_id)
  // Counts three more than the books hold. The count is refused and names the order whose return
  // would explain them, since passing that return later would add the goods again.
  expect(ask('/api/warehouse/add_stock', { goods_list: `${id}_${goods_number + 3}____${moved}_0_` })).toMatchObject({
    status: -1,
    data: [{ awaited: `线上订单${order_sn}的退货` }],
  })
})

test('goods that left a warehouse which has been deleted since come back to the main one', () => {
  const admin = openBooks()
  const { records, ask } = admin
  const { id, gid, goods_attr } = records.first(StockRows, { goods_number: { above: 50 } })!
  const { w_id } = ask('/api/warehouse/add_edit', { w_name: '临时仓', ismain: '0' }).data
  // Sums the variant over all warehouses, so moving goods between them does not change it.
  const stock = () => records.sum(StockRows, 'goods_number', { gid, goods_attr })
  const before = stock()
  // Just two goods go to the new warehouse and both are sold from there, which leaves it empty and
  // lets it be removed.
  ask('/api/warehouse/turn', { id, to_wid: w_id, to_number: '2' })
  const { user_id } = addMember(records, { user_name: '老梁', mobile_phone: '13511112222' })
  const { order_id } = placeOrder(admin, { user_id, lines: [{ stock_id: records.first(StockRows, { wid: w_id })!.id, quantity: 2 }] })
  for (const state of [ONLINE_STATE.paid, ONLINE_STATE.confirmed]) moveOrder(admin, order_id, state)
  ask('/api/order/to_shipping', { order_id, shipping_type: 1 })
  expect(ask('/api/warehouse/remove', { w_id }).status).toBe(0)
  askRefund(admin, order_id, '不要了')
  // The refund has to find a place for goods whose own warehouse is gone. The sum equals the one
  // from before only if both are back in stock.
  expect([ask('/api/supplier/audit_refund', { order_id, audit_status: '1' }).msg, stock()]).toEqual([
    '已同意退款，途中的商品已放回库存',
    before,
  ])
})
