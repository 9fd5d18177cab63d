/*
 * Checks the reports against each other and against documents entered through the service's own
 * paths. Most tests open books of their own, note some figures, sell, buy, pay or take back, and
 * then compare the difference with the amount expected. Others work out the same sum from two
 * reports, or spoil stored records and see whether the reports come out unchanged. Money is
 * compared in fen, and the steps within a test build on one another, so their order matters.
 */
import { expect, test } from 'vitest'
import { toFen } from '@/contract/money'
import { type BusinessFlowEntry, memberRatios, type SalesmanRankRow } from '@/contract/reports'
import { dateText } from '@/contract/time'
import { openBooks } from '../books/check/check-books'
import { CustomerLedger } from '../books/tables/debts'
import { GoodsItems } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import { Accounts } from '../core/session'
import { showPage, webPages } from '../core/web-pages'
import { addCustomer } from '../customers/register'
import { ShippingPoints } from '../delivery/tables'
import { carryOver } from '../older-data/carry-over'
import { buying } from '../purchasing/fixture'
import { SalesLines, SalesOrders } from '../sales-orders/tables'
import { colleague, named } from '../testing/people'

/**
 * This is a cast without a check: some fields, such as `wait_send`, arrive as numbers although
 * they are typed as text.
 */
type Row = Record<string, string>

/**
 * `ask` hands on `data` without looking at the status, so a refused call shows up in a later
 * expectation.
 */
function reading() {
  const admin = openBooks()
  const ask = <T = Row[]>(path: string, fields = {}) =>
    admin.service.handle(`/api/${path}`, { app_token: admin.app_token, ...fields }).data as T
  function all(path: string, fields = {}, page = 1): Row[] {
    // The first empty page ends the recursion, so a path read this way must return one past its
    // end. 45 rows at 20 a page take four requests.
    const found = ask(path, { ...fields, page })
    return found.length ? [...found, ...all(path, fields, page + 1)] : []
  }
  return { ...admin, ask, all, workbench: () => ask<Row>('supplier/get_info') }
}
/**
 * Whole fen add up exactly where fractions of a yuan would not. Quantities are summed with it too,
 * which works as long as both sides of a comparison pass through it.
 */
const total = (rows: Row[], field: string) => rows.reduce((sum, row) => sum + toFen(row[field]), 0)

test('a sale on credit shows in every report, and they agree with the workbench', () => {
  const { ask, all, workbench, records, service, app_token } = reading()
  const { customer_id, name } = records.first(Customers, { arrears: { above: 0 } }, ['id'])!
  // Compares the reports with the workbench each time it is called, then returns three figures in
  // fen: all that customers owe, the sales of this month, and this customer's share of them.
  function figures() {
    const { customer_arrears_money, y_money } = workbench()
    const offline = all('report/customer_month_total_offline', { limit: 20 })
    expect(total(all('report/customer_arrears_list'), 'arrears_price')).toBe(toFen(customer_arrears_money))
    expect(ask('report/years_report').at(-1)!.month_money).toBe(y_money)
    // `y_money` covers the current month, so the customers of that month, offline and online
    // together, must add up to it.
    expect(total([...offline, ...all('report/customer_month_total_online')], 'money')).toBe(toFen(y_money))
    return [customer_arrears_money, y_money, offline.find(({ contacts }) => contacts === name)?.money].map(toFen)
  }
  const before = figures()
  const row = records.first(StockRows, { goods_number: { above: 50 } }, ['id'])!
  // 2.5 pieces at 10.00 and 80 per cent come to 20.00 yuan.
  const { id } = ask<{ id: number }>('order/add', {
    goods_list: `${row.gid}_2.5_80_${row.goods_attr}___${row.id}_10.00_0_0`,
    customerid: customer_id,
    shipping_id: records.first(ShippingPoints)!.shipping_id,
    cash_type: 2,
    print_title: 't',
  })
  ask('finance/offline_audit', { id, status: '2' })
  // The same 2000 fen must appear in all three figures, as the sale is owed, sold, and sold to
  // this customer.
  expect(figures()).toEqual(before.map((fen) => fen + 2000))

  const { order_sn } = records.need(SalesOrders, id)
  const [newest] = ask('report/receive_report', { customer_id, page: 1, limit: 10 })
  expect(newest).toMatchObject({ order_sn_print: order_sn, now_price: '20.00', cash_price: '0.00', order_info: { overdue_date: 0 } })
  // The balance after the newest entry is what the customer owes now.
  expect(toFen(newest!.after_price)).toBe(records.need(Customers, customer_id).arrears)
  expect(ask('report/customer_transactions', { customer_id, key: order_sn, type: '1' })).toMatchObject([{ order_amount: '20.00' }])

  // What was not paid is not paid back, whatever the bill asks for.
  ask('order/send_order', { id })
  const goods_list = `${row.gid}_2.5_80_${row.goods_attr}___${row.id}_10.00_`
  // Takes back the same goods for the same 20.00. The row expected below is set off against the
  // debt, although a way of paying is given here.
  const back = ask<{ id: number }>('beginning/beginning_sale_add', { goods_list, customerid: customer_id, pay_type: 1, back_type: 1 })
  ask('beginning/beginning_sale_audit', { id: back.id, status: '1' })
  expect(ask('report/all_sale', { type: '2' })[0]).toMatchObject({ money: '-20.00', pay_type_name: '冲抵欠款', pay_status: '已结清' })

  expect(ask<Row>('report/order_report').wait_send).toBe(all('supplier/order_list', { order_status: '3' }).length)
  expect(ask('supplier/get_goods_total')).toBe(workbench().goods_w_total)

  // The page is opened without `ask`, so the token has to be among the fields.
  const sent = { customer_id, start_time: `${dateText()} 00:00:00`, end_time: `${dateText()} 23:59:59`, app_token }
  const exported = (more = {}) => showPage(service, webPages()['/api/report/export_sale']!, { ...sent, ...more })
  expect(exported().page.text).toContain(order_sn)
  // A page that succeeds carries no status, hence the 200 filled in. The other two stand for a
  // wrong token and an unknown customer.
  expect([{}, { app_token: 'wrong' }, { customer_id: 999_999 }].map((more) => exported(more).status ?? 200)).toEqual([200, 401, 400])
  // Reading sales is not enough: the reports ask for the right 'reports.read'.
  expect(colleague(service, 'sales.read').ask('/api/report/years_report').status).toBe(-1)
})

test('a purchase that is taken back leaves the reports, and stays in the ledger', () => {
  const { ask, service } = reading()
  const { buy, suppliers_id, goods_name } = buying(service)
  // Whole reports are compared, so a change in any row counts.
  const figures = () => [ask('report/years_report'), ask('report/suppliers_arrears_list'), ask('report/all_sale', { type: '3' })]
  const found = () => ask('report/supplier_transactions', { suppliers_id, goods_info: goods_name })
  const before = figures()
  const { id } = buy()
  expect(found()).toMatchObject([{ order_id: id, totalAmount: '200.00' }])
  // The purchase must first be seen in the figures, or their return to `before` would prove
  // nothing.
  expect(figures()).not.toEqual(before)
  ask('finance/instorage_audit', { id, status: '-1' })
  expect(found()).toEqual([])
  expect(figures()).toEqual(before)
  // The ledger keeps both entries, newest first: the purchase of 200.00 and the -200.00 that
  // cancels it.
  const groups = ask<{ log_list: Row[] }[]>('report/payable_report', { suppliers_id, limit: 2 })
  expect(groups.flatMap(({ log_list }) => log_list.map(({ now_price }) => now_price))).toEqual(['-200.00', '200.00'])
})

test('documents, months and rankings add up to the same', () => {
  const { ask, all, workbench } = reading()
  const start_time = `${dateText().slice(0, 4)}-1-1`
  const flow = (...types: string[]) => types.flatMap((type) => all('report/all_sale', { type, start_time }))
  const [year, lastYear] = [ask('report/years_report'), ask('report/last_years_report')]
  // Returns are listed below 0, so adding types '1' and '2' gives sales after returns, as the
  // months do. Types '3' and '4' do the same for purchases.
  expect(total(flow('1', '2'), 'money')).toBe(total(year, 'month_money'))
  expect(total(flow('3', '4'), 'money')).toBe(total(year, 'month_purchase_money'))
  expect(lastYear).toHaveLength(12)
  // Makes sure that the books hold sales of last year, as twelve empty months would also have the
  // right length.
  expect(total(lastYear, 'month_money')).toBeGreaterThan(0)
  expect(total(all('report/suppliers_arrears_list'), 'arrears_price')).toBe(toFen(workbench().suppliers_arrears_money))
  // Neither call names a period or a search, so both cover the same online lines.
  expect(total(all('report/online_goods_sale_detail'), 'goods_number')).toBe(total(all('report/online_goods_sale'), 'total_num'))

  // Equal neighbours pass, and so does an empty list. `Number` is needed because as text '9.00'
  // would come after '10.00'.
  const rising = (rows: Row[], field: string) => rows.every((row, at) => !at || Number(row[field]) >= Number(rows[at - 1]![field]))
  expect(ask('report/star_goods')).toHaveLength(10)
  expect(rising(ask('report/low_goods'), 'money')).toBe(true)
  // The best come first, so the list is turned round before it is tested for rising.
  expect(rising(ask('report/star_saleman').reverse(), 'money')).toBe(true)
  expect(rising(ask('report/user_ranking', { type: '3' }).reverse(), 'goods_number')).toBe(true)
  expect(rising(ask('report/online_goods_sale', { field: 'total_num', order: 'asc' }), 'total_num')).toBe(true)
})

test('the documents of some goods are found page by page, also those of earlier years', () => {
  const { all, records } = reading()
  const listed = all('report/customer_transactions')
  const rice = new Set(records.find(GoodsItems, { where: { goods_name: { has: '米' } } }).map(({ goods_id }) => goods_id))
  // The expected documents are worked out from the trade lines: one line with such goods is enough
  // for the whole document.
  const sold = listed.filter(({ bill_kind, order_sn }) =>
    records.find(TradeLines, { where: { bill_sn: order_sn, bill_kind } }).some(({ goods_id }) => rice.has(goods_id)),
  )
  const found = all('report/customer_transactions', { goods_info: '米' })
  // Sorted numbers show that the same documents are found. The times, left unsorted below, show
  // that the order is kept, without fixing which of two documents of the same moment comes first.
  expect(found.map(({ order_sn }) => order_sn).sort()).toEqual(sold.map(({ order_sn }) => order_sn).sort())
  expect(found.map((row) => row.add_times)).toEqual(sold.map((row) => row.add_times))
  // The last row is the oldest. Dates written year first can be compared as text.
  expect(found.at(-1)!.add_times! < `${dateText().slice(0, 4)}-01-01`).toBe(true)
})

test('what documents of earlier versions lack is filled in: their first lines, who sold them, and whose goods they were', () => {
  const admin = reading()
  const { records, ask } = admin
  const { suppliers_id } = records.first(TradeLines, { suppliers_id: { above: 0 } })!
  // `ask` is wrapped in a function because `map` would otherwise pass the index as its `fields`.
  const read = () => [
    admin.all('report/all_sale'),
    ...['report/star_saleman', 'report/star_saleman_line', 'report/low_saleman'].map((path) => ask(path)),
    ask('suppliers/sales_summary_list', { suppliers_id }),
  ]
  const listed = read()
  // The state to be repaired: no salesman, no supplier, and no mark on the first line of a
  // document.
  const lacks = { salesman_id: 0, suppliers_id: undefined, head: undefined }
  for (const { id } of records.find(TradeLines)) records.change(TradeLines, id, lacks)
  for (const { id } of records.find(CustomerLedger)) records.change(CustomerLedger, id, { salesman_id: undefined })
  for (const { id } of records.find(SalesOrders)) records.change(SalesOrders, id, { seller_id: undefined })
  // Has to restore from the remaining records what the three loops above removed, so that the
  // reports read the same as before.
  carryOver(admin)
  expect(read()).toEqual(listed)
})

// 20 purchases by 30 members are 0.666, cut to 0.66 where rounding would give 0.67. The second row
// guards against cutting a floating-point error: 0.57 * 100 is 56.99999999999999 and must still
// give 57. Without members the ratios are 0 instead of a division by zero.
test.each([
  [30, 7, 20, '1000', [23.33, 0.66, 33.33]],
  [100, 57, 460, '0.57', [57, 4.6, 0]],
  [0, 0, 0, '0', [0, 0, 0]],
])('the ratios of %i members are cut, not rounded', (user_total, user_buy, user_buy_total, total_fee, ratios) => {
  // `Object.values` follows the order of the properties, so reordering them in `memberRatios`
  // breaks the comparison.
  expect(Object.values(memberRatios({ user_total, user_buy, user_buy_total, total_fee }))).toEqual(ratios)
})

test("a sale counts for its salesman, else for the customer's of that day, else for whoever wrote it", () => {
  const { ask, service, records, user_id: boss } = openBooks()
  const [first, second] = [named(service, '李想'), named(service, '王海燕')]
  const people = [first.user_id, second.user_id, boss]
  const { customer_id } = addCustomer(records, { name: '账本客户', salesman_id: first.user_id })
  const row = records.first(StockRows, { goods_number: { above: 90 } })!
  // Gives nine numbers, three for each of `people` in order: sold, money received, and sales
  // documents of the test customer. The expectations below go by these positions.
  const figures = () => {
    const ranking = ask<SalesmanRankRow[]>('/api/report/star_saleman', {}).data
    return people.flatMap((id) => {
      const { user_name } = records.need(Accounts, id)
      const sold = ranking.find((each) => each.user_name === user_name)
      const flow = ask<BusinessFlowEntry[]>('/api/report/all_sale', { type: '1', user_id: id, page: 1 }).data
      return [toFen(sold?.money), toFen(sold?.cash_price_all), flow.filter(({ name }) => name === '账本客户').length]
    })
  }
  const before = figures()
  const since = () => figures().map((figure, at) => figure - before[at]!)
  // 10 pieces at 10 yuan and 100 per cent make 100 yuan, or 10,000 fen.
  const goods_list = `${row.gid}_10_100_${row.goods_attr}_x__${row.id}_10_0_0`
  const order = { goods_list, customerid: customer_id, cash_type: 2, no_audit: 1 }
  const sell = (fields = {}) => ask<{ id: number }>('/api/order/add', { ...order, ...fields }).data.id
  const pay = (price: number, discount_price = 0) => ask('/api/custom/pay', { customer_id, pay_name: '现金', price, discount_price })
  const editCustomer = (salesman_id: number) => ask('/api/custom/add_edit', { customer_id, salesman_id })

  const id = sell()
  pay(50)
  // The customer changes hands between two payments, and the sale already made must stay with the
  // first salesman.
  editCustomer(second.user_id)
  // A discount is no money. The other 20 yuan are paid for nothing yet.
  pay(40, 10)
  pay(20)
  // The first gets 50 + 40 = 90 yuan, and the discount of 10 settles the rest of his sale. The 20
  // yuan beyond it go to the second, who looks after the customer by now.
  expect(since()).toEqual([10_000, 9000, 1, 0, 2000, 0, 0, 0, 0])
  ask('/api/order/send_order', { id })
  const [line] = records.find(SalesLines, { where: { order_id: id } })
  // One piece at 10 yuan comes back, so the first has sold 9000 fen instead of 10,000, while the
  // money received stays.
  ask('/api/order/back_order', { back_list: `${line!.id}_1_10_5_${line!.wid}_` })
  ask('/api/order/confirm_back', { id: line!.id, status: '1' })
  expect(since()).toEqual([9000, 9000, 1, 0, 2000, 0, 0, 0, 0])

  // With the customer's salesman disabled, the next sale falls to whoever writes it, here the
  // boss.
  records.change(Accounts, second.user_id, { is_enabled: 0 })
  const written = sell()
  // Of two salesmen named on one order, the first is credited with the whole amount.
  sell({ salesman_id: `${first.user_id},${boss}` })
  const bySecond = since()
  // The first now has 9000 + 10,000 sold in two documents and the boss 10,000 in one. Positions 1
  // and 7, the money received by these two, are left out of the comparison.
  expect([bySecond[0], ...bySecond.slice(2, 7), bySecond[8]]).toEqual([19_000, 2, 0, 2000, 0, 10_000, 1])

  // A plan waits for its customer, and an order follows the one that it is given to.
  const sellerOf = (id: number) => records.need(SalesOrders, id).seller_id
  const plan = sell({ customerid: '', is_plan: 1, no_audit: 0, goods_list: '' })
  expect([sellerOf(written), sellerOf(plan)]).toEqual([boss, 0])
  const other = addCustomer(records, { name: '另一客户', salesman_id: first.user_id }).customer_id
  ask('/api/order/edit', { id: plan, customerid: other, goods_list: '' })
  expect(sellerOf(plan)).toBe(first.user_id)
  // This customer's salesman is still disabled, so the plan goes to its writer.
  ask('/api/order/edit', { id: plan, customerid: customer_id, goods_list: '' })
  expect(sellerOf(plan)).toBe(boss)
  // It is sold by whoever looks after the customer once it becomes an order.
  records.change(Accounts, second.user_id, { is_enabled: 1 })
  ask('/api/order/edit', { id: plan, ...order, is_plan: 0, goods_list: `${goods_list}_${row.id}` })
  expect(sellerOf(plan)).toBe(second.user_id)
})

test('money counts for whoever sold to the one who paid it, also where the order was given to another customer since', () => {
  const { ask, service, records } = openBooks()
  // Both salesmen get a customer of their own, so that moving the order also changes who looks
  // after its customer.
  const [first, second] = [named(service, '李想'), named(service, '王海燕')].map(({ user_id, user_name }) => {
    const { customer_id } = addCustomer(records, { name: `${user_name}的客户`, salesman_id: user_id })
    return { customer_id, user_name }
  })
  const row = records.first(StockRows, { goods_number: { above: 90 } })!
  const paid = () => {
    const ranking = ask<SalesmanRankRow[]>('/api/report/star_saleman', {}).data
    return [first, second].map((each) => toFen(ranking.find(({ user_name }) => user_name === each!.user_name)?.cash_price_all))
  }
  const before = paid()
  const since = () => paid().map((fen, at) => fen - before[at]!)
  // 10 pieces at 31 yuan make 310 yuan. When an order is edited, the id of its existing line is
  // added at the end.
  const goods = (id: number, line = '') => `${row.gid}_10_100_${row.goods_attr}_x__${id}_31_0_0${line && `_${line}`}`
  const order = { customerid: first!.customer_id, cash_type: 2, no_audit: 1 }
  const { id } = ask<{ id: number }>('/api/order/add', { ...order, goods_list: goods(row.id) }).data
  const collect = () => ask('/api/order/add_edit_cash_form', { pay_list: `${id}_310`, pay_type: 'cash', no_audit: 1 })
  collect()
  expect(since()).toEqual([31_000, 0])
  ask('/api/order/apply_edit', { id })
  // The request to edit may not leave anything to approve, so it is approved just where one is
  // found.
  const [wish] = ask<{ id: number }[]>('/api/finance/order_audit', { type: '3' }).data
  if (wish) ask('/api/finance/apply_edit', { id: wish.id, audit_status: '1' })
  const [line] = records.find(SalesLines, { where: { order_id: id } })
  ask('/api/order/edit', { id, ...order, customerid: second!.customer_id, goods_list: goods(0, String(line!.id)) })
  // Moving the order leaves the money already paid with the salesman of the customer who paid it.
  expect(since()).toEqual([31_000, 0])
  collect()
  // The second customer pays the full 310 yuan as well, and that counts for the second salesman.
  expect(since()).toEqual([31_000, 31_000])
})
