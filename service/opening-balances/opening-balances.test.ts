/*
 * Drives opening debts, account openings, leases and financing requests through their endpoints
 * and compares the books before and after. Requests and most replies hold yuan as text, while
 * balances read from the records are fen, so '300.5' turns up as 30_050. Each test takes its
 * starting figures first, since the sample company already has balances of its own.
 */
import { expect, test } from 'vitest'
import { toFen } from '@/contract/money'
import { balancesOf, openBooks } from '../books/check/check-books'
import { customer, standingOf, supplier } from '../books/sides'
import { Suppliers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import { colleague, named } from '../testing/people'

const idsOf = ({ data }: { data: { id: number }[] }) => data.map(({ id }) => id)

test('an opening receivable is owed once it is passed, is no sale, and is paid before later orders', () => {
  const { ask, records } = openBooks()
  const { customer_id } = ask('/api/custom/add_edit', { name: '期初客户' }).data
  const debt = () => toFen(ask('/api/custom/get_user_info', { customer_id }).data.arrears_price)
  const enter = (amount: string) => ask('/api/beginning/insert_beginning_receivable', { amount, customer_id, note: '期初' })
  const listed = (status: number) => ask('/api/beginning/beginning_receivable_list', { page: 1, status, limit: 5 })
  // Kept from before the entry, to show later that an opening receivable does not raise this
  // figure.
  const { y_money } = ask('/api/supplier/get_info').data

  // An empty, a zero and an unreadable amount are all refused, and none leaves a record behind
  // that the lists below would show.
  for (const amount of ['', '0', '三百']) expect(enter(amount).status).toBe(-1)
  const { status, data } = enter('300.5')
  const { id } = data
  // Sending the same entry again answers with the first id instead of adding a second debt.
  // Nothing is owed yet, because the debt still waits.
  expect([status, enter('300.5').data.id, debt()]).toEqual([0, id, 0])
  expect(listed(0).data[0]).toMatchObject({ id, customer_name: '期初客户', amount: '300.50' })
  expect(ask('/api/finance/receivable_audit', { page: 1, limit: 10, type: '2' }).data[0]).toMatchObject({ id, type: 2 })

  // A receivable cannot be passed on the payable path. The refusal leaves it waiting, or the next
  // line would fail.
  expect(ask('/api/beginning/beginning_pay_audit', { id, status: 1 }).status).toBe(-1)
  expect(ask('/api/beginning/beginning_receivable_audit', { id, status: 1 }).status).toBe(0)
  // Passed is final: neither refusing nor passing it again counts it a second time.
  const again = [-1, 1].map((decision) => ask('/api/beginning/beginning_receivable_audit', { id, status: decision }).status)
  expect([...again, ask('/api/finance/beginning_receivable_audit_confirm', { id, status: '1' }).status]).toEqual([-1, -1, -1])
  // 300.50 yuan are owed now, 30_050 fen, while the sales figure has not moved.
  expect([debt(), ask('/api/supplier/get_info').data.y_money]).toEqual([30_050, y_money])
  expect(listed(1).data[0]).toMatchObject({ id, audit_user: 'admin' })

  const row = records.first(StockRows, { goods_number: { above: 50 } })!
  // Five pieces at 20 yuan make an order of 100 yuan.
  const goods_list = `${row.gid}_5_100_${row.goods_attr}___${row.id}_20_0_0`
  const order = ask('/api/order/add', { goods_list, customerid: customer_id, cash_type: 2 }).data.id
  ask('/api/finance/offline_audit', { id: order, status: '2' })
  ask('/api/order/send_order', { id: order })
  // The opening 30_050 and the order's 10_000 add up.
  expect(debt()).toBe(40_050)
  // 350.50 yuan cover the opening 300.50 first and leave 50 for the order of 100.
  ask('/api/custom/pay', { customer_id, pay_name: '现金', price: '350.5' })
  expect(debt()).toBe(5000)
  // The order alone is still listed, with 50.00 open. Had the payment gone to the order first, it
  // would be gone from this list and the rest would stand on the opening debt.
  expect(ask('/api/order/offline_pay_list', { customer_id, page: 1 }).data).toMatchObject([{ id: order, arrears_price: '50.00' }])
})

test('a deposit from before pays the next order, and the next purchase, by itself', () => {
  const { ask, records } = openBooks()
  const { customer_id } = ask('/api/custom/add_edit', { name: '订金客户' }).data
  // A supplier with no debt, so that after the deposit the balance is the deposit itself.
  const { suppliers_id } = records.first(Suppliers, { arrears: 0 })!
  const owed = () => [standingOf(records, customer(customer_id)).arrears, standingOf(records, supplier(suppliers_id)).arrears]
  const sold = ask('/api/beginning/insert_beginning_receivable', { amount: '-500', customer_id, note: '订金' }).data
  const bought = ask('/api/beginning/insert_beginning_pay', { amount: '-80', suppliers_id, note: '订金' }).data
  ask('/api/beginning/beginning_receivable_audit', { id: sold.id, status: 1 })
  ask('/api/beginning/beginning_pay_audit', { id: bought.id, status: 1 })
  // Deposits are entered below 0 and turn the balances negative: 500 yuan paid ahead by the
  // customer, 80 to the supplier.
  expect(owed()).toEqual([-50_000, -8000])

  const row = records.first(StockRows, { goods_number: { above: 50 } })!
  // Thirty pieces at 20 yuan, 600 in all, which is more than the deposit of 500.
  const goods_list = `${row.gid}_30_100_${row.goods_attr}___${row.id}_20_0_0`
  const { id } = ask('/api/order/add', { goods_list, customerid: customer_id, cash_type: 2 }).data
  ask('/api/finance/offline_audit', { id, status: '2' })
  // The deposit pays 500 of the 600 without a payment being entered, so both the customer and the
  // order itself show 100 yuan open. Passing the order is enough for this; it has not been sent
  // off.
  expect([owed()[0], ask('/api/order/order_detail', { order_id: id }).data.arrears_price]).toEqual([10_000, '100.00'])
})

test('an opening payable is no purchase; a refused one books nothing, and who enters need not be able to pass', () => {
  const { ask, records, service } = openBooks()
  const { suppliers_id } = records.first(Suppliers, {})!
  const payable = () => standingOf(records, supplier(suppliers_id)).arrears
  // This colleague may enter debts but lacks `finance.review`.
  const cashier = colleague(service, 'finance.write')
  const enter = (amount: string) => cashier.ask('/api/beginning/insert_beginning_pay', { amount, suppliers_id, note: '' }).data.id
  // The first supplier found may already be owed something, so only the difference is compared
  // below.
  const [before, { y_purchase_money }] = [payable(), ask('/api/supplier/get_info').data]

  const [passed, refused] = [enter('80'), enter('90')]
  // The colleague's attempt fails and must leave the debt waiting, since the same request has to
  // succeed for the administrator.
  expect(cashier.ask('/api/finance/beginning_pay_audit_confirm', { id: passed, status: '1' }).status).toBe(-1)
  expect(ask('/api/finance/beginning_pay_audit_confirm', { id: passed, status: '1' }).status).toBe(0)
  expect(ask('/api/beginning/beginning_pay_audit', { id: refused, status: -1 }).status).toBe(0)
  // Only the passed 80 yuan arrive, 8000 fen; the refused 90 add nothing, and the purchase figure
  // stays as it was.
  expect([payable() - before, ask('/api/supplier/get_info').data.y_purchase_money]).toEqual([8000, y_purchase_money])
  // Each debt comes first in the list of its own status, so a refused one is kept and can still be
  // looked up.
  expect([1, -1].map((status) => idsOf(ask('/api/beginning/beginning_pay_list', { page: 1, status }))[0])).toEqual([passed, refused])
})

test('a passed account opening is money on the account, and no collection', () => {
  const { ask } = openBooks()
  const { id, amount } = ask('/api/finance/beginning_list', { page: 1, limit: 10 }).data[0]!
  const { y_cash_money } = ask('/api/supplier/get_info').data
  // The same request twice: the first passes with 1, the second is refused with -1 and books
  // nothing more.
  expect([1, 2].map(() => ask('/api/finance/beginning_audit', { id, status: '1' }).status)).toEqual([1, -1])
  // The newest entry on the account carries the amount as the waiting list showed it.
  expect(ask('/api/finance/trading_list', { page: 1 }).data[0]!.change_money).toBe(amount)
  // Money arrived on the account, yet the figure for what was collected is the same as before.
  expect(ask('/api/supplier/get_info').data.y_cash_money).toBe(y_cash_money)
  expect(idsOf(ask('/api/finance/beginning_list'))).not.toContain(id)
})

test('leases and financing requests are decided once and move no figure', () => {
  const { ask, records } = openBooks()
  const before = balancesOf(records)
  const waiting = () =>
    [ask('/api/finance/lease_audit_list', { status: '1' }), ask('/api/financing/rz_list', { page: 1, limit: 10 })].map(idsOf)
  const [leases, requests] = waiting() as [number[], number[]]
  // Both calls aim at the ids read at the start, so a second round meets records that are already
  // decided.
  const decide = () => [
    ask('/api/finance/lease_audit', { id: leases[0], status: '2' }),
    ask('/api/financing/rz_audit', { id: requests[0] }),
  ]
  expect([...decide(), ...decide()].map(({ status }) => status)).toEqual([1, 1, -1, -1])
  // Just the first of each list is gone, and every balance equals the one taken before.
  expect([waiting(), balancesOf(records)]).toEqual([[leases.slice(1), requests.slice(1)], before])
})

test('each filter narrows its list', () => {
  const { ask, service } = openBooks()
  const [today, { user_id }] = [clock.today(), named(service, '何文斌')]
  // For each filter the sample company needs at least one record that matches and one that does
  // not. Changing the sample data can therefore break this test without any change to the filters.
  const cases = {
    '/api/finance/receivable_audit': [
      { key: '潮江春' },
      { key: '清泉' },
      { type1: '2' },
      { contact_type: '1' },
      { start: today, end: today },
    ],
    '/api/finance/beginning_list': [{ key: '微信' }],
    '/api/finance/warranty_audit': [{ goods_info: '豆浆机' }, { type: '3' }, { contact_name: '2' }],
    '/api/finance/lease_audit_list': [
      { status: '-1' },
      { type: '7' },
      { user_id },
      { goods_name: '托盘' },
      { goods_attr_name: '260' },
      { key: '阳光' },
    ],
    '/api/financing/rz_list': [{ key: '蔡' }],
  }
  for (const path of Object.keys(cases) as (keyof typeof cases)[])
    for (const filter of cases[path]) {
      const found = ask(path, filter).data.length
      // A filter that is ignored would return the full list and one that matches wrongly might
      // return none, so both ends are ruled out. The message names the path and filter, because
      // one test runs through them all.
      expect(found > 0 && found < ask(path).data.length, `${path} ${JSON.stringify(filter)}`).toBe(true)
    }
})
