// Two customers, two kinds of goods, and people who write, decide, ship, take back and collect in no order at all, often with
// figures that make no sense. Whatever was accepted, the books must say the same as the documents.
import { expect, test } from 'vitest'
import { addNumbers, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { days } from '../core/endpoints'
import { addCustomer } from '../customers/register'
import { CustomerPayments, Customers } from '../customers/tables'
import { MoneyLedger, PayAccounts } from '../finance/tables'
import { GoodsLots, StockMovements, StockRows } from '../warehouses/tables'
import { ask, customerid, records, rows } from './fixture'
import { LineReturns, ReceiptForms, SalesLines, SalesOrders } from './tables'

const sum = <T>(list: T[], value: (each: T) => number) => addNumbers(...list.map(value))

/** Pairs of what a book says and what its documents come to. */
function books(customers: number[], moneyBefore: number) {
  const orders = records.find(SalesOrders, { where: { customer_id: customers } })
  const lines = records.find(SalesLines)
  const payments = records.find(CustomerPayments, { where: { customer_id: customers } })
  const found: Record<string, [book: number | string, documents: number | string]> = {}
  for (const { id, order_amount, shipping_fee, total_num } of orders) {
    const own = lines.filter((line) => line.order_id === id)
    found[`amount of order ${id}`] = [order_amount, sum(own, (line) => line.amount) + shipping_fee]
    found[`goods of order ${id}`] = [total_num, sum(own, (line) => line.quantity)]
  }
  for (const customer_id of customers) {
    const sold = sum(orders, (order) =>
      order.customer_id === customer_id ? (order.order_status > 1 ? order.order_amount - order.returned : 0) - order.settled : 0,
    )
    const paid = sum(payments, (each) => (each.customer_id === customer_id ? each.price + each.discount_price : 0))
    found[`debt of customer ${customer_id}`] = [records.get(Customers, customer_id)!.arrears, sold - paid]
  }

  // Money orders lie in no account, and a discount is no money.
  const drafts =
    sum(orders, (order) => (order.cash_way === '2' ? order.paid_at_once : 0)) -
    sum(records.find(LineReturns, { where: { status: 1 } }), (back) => (back.back_type === '1' && back.cash_way === '2' ? back.amount : 0))
  const noMoney = sum(records.find(ReceiptForms, { where: { customer_id: customers, status: 1 } }), (form) =>
    addNumbers(form.zekou_price, form.pay_type === 'draft' ? form.total_pay_price : 0),
  )
  const advances = sum(customers, (customer_id) => records.get(Customers, customer_id)!.advance)
  const collected = sum(orders, (order) => order.settled) + sum(payments, (each) => each.price) + advances
  found.money = [records.sum(MoneyLedger, 'amount') - moneyBefore, collected - drafts - noMoney]
  for (const { id, balance } of records.find(PayAccounts))
    found[`account ${id}`] = [balance, records.sum(MoneyLedger, 'amount', { account_id: id })]

  const underway = new Set(records.find(SalesOrders, { where: { order_status: [1, 2] } }).map(({ id }) => id))
  for (const row of rows) {
    const { goods_number, reviewed_number, goods_attr, wid } = records.get(StockRows, row.id)!
    const moves = records.find(StockMovements, { where: { stock_id: row.id } })
    found[`stock ${row.id}`] = [goods_number, sum(moves, (move) => move.quantity)]
    const held = lines.filter((line) => line.stock_id === row.id && underway.has(line.order_id))
    found[`held of stock ${row.id}`] = [reviewed_number, sum(held, (line) => line.quantity)]
    const batches = addNumbers(records.sum(GoodsLots, 'surplus_number', { goods_attr, wid }))
    found[`batches of stock ${row.id}`] = [Math.min(batches, goods_number), batches]
  }
  const today = records.find(SalesOrders, { where: { order_status: [2, 3, 4], add_time: days(clock.today(), clock.today()) } })
  const { offline_money } = ask<Record<string, string>>('/api/supplier/get_info').data
  found['sales on the workbench'] = [offline_money!, yuan(sum(today, (order) => order.order_amount))]
  return found
}

test('whatever people do, the books agree with the documents', () => {
  let state = 1
  const chance = () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647
  const pick = <T>(...choices: T[]): T => choices[Math.floor(chance() * choices.length)]!
  const oneOf = <T extends { id: number }>(list: T[]) => pick(...list) ?? { id: 0 }

  const customers = [customerid, addCustomer(records, { name: '隔壁' }).customer_id]
  const moneyBefore = records.sum(MoneyLedger, 'amount')
  const mine = (where: object) => records.find(SalesOrders, { where: { customer_id: customers, ...where } })
  const order = (...states: number[]) => oneOf(mine(chance() < 0.9 ? { order_status: states } : {})).id
  const quantity = () => pick<unknown>(1, 2, 2.5, 0.333, 7, 1, 3, 0, -1, '0.0000001', '9'.repeat(30))
  const price = () => pick<unknown>(10, '1.05', '0.945', '3.333', 8, 5, -3, '9'.repeat(12), '9'.repeat(400))
  const line = () => {
    const { id, gid, goods_attr, wid } = pick(...rows)
    const lot = pick(0, 0, oneOf(records.find(GoodsLots, { where: { goods_attr, wid } })).id)
    return [gid, quantity(), pick(100, 90, 33.3), goods_attr, 'x', '', id, price(), lot, 0].join('_')
  }
  const goods = (order_id: number) =>
    [1, 2, 3]
      .slice(pick(0, 1, 2))
      .map(() => `${line()}_${pick(pick(...rows).id, oneOf(records.find(SalesLines, { where: { order_id } })).id)}`)
  const payment = () => ({
    cash_type: pick(1, 2),
    cash_way: pick('', '1', '2', '3'),
    pay_account: pick('', '现金', '微信收款', '没有的账户'),
  })
  const sold = () => oneOf(records.find(SalesLines, { where: { order_id: mine({ order_status: [3, 4] }).map(({ id }) => id) } })).id
  const receipt = (status: number) => oneOf(records.find(ReceiptForms, { where: { status, customer_id: customers } })).id

  const steps: Record<string, () => object> = {
    '/api/order/add': () => ({
      add_time: pick('', '', '2099-12-31'),
      customerid: pick(...customers),
      goods_list: [line(), line()].slice(pick(0, 1)).join(),
      ...payment(),
    }),
    '/api/order/edit': () => {
      const id = order(0, 1, -1, 2)
      return { id, goods_list: goods(id).join(), no_audit: pick(0, 1), ...pick<object>({}, payment(), { customerid: pick(...customers) }) }
    },
    '/api/order/del': () => ({ id: pick(0, 0, order(-1)) }),
    '/api/finance/offline_audit': () => ({ id: order(1), status: pick('2', '2', '2', '-1') }),
    '/api/order/send_order': () => ({ id: order(2) }),
    '/api/order/confirm_order': () => ({ id: order(3) }),
    '/api/order/apply_edit': () => ({ id: order(2) }),
    '/api/finance/apply_edit': () => ({
      id: oneOf(ask<{ id: number }[]>('/api/finance/order_audit', { type: '3' }).data).id,
      audit_status: '1',
    }),
    '/api/order/back_order': () => ({
      back_list: [sold(), quantity(), price(), pick(1, 5), '', pick<unknown>('', 1, 2, 3), '现金'].join('_'),
    }),
    '/api/order/confirm_back': () => ({ id: sold(), status: pick('2', '2', '0') }),
    '/api/order/add_edit_cash_form': () => {
      const { id, open = 0 } = oneOf(mine({ open: { above: 0 } })) as { id: number; open?: number }
      const amount = pick(open, open, Math.ceil(open / 2), open + 1)
      return {
        id: pick(0, 0, receipt(0)),
        pay_list: `${id}_${yuan(amount)}`,
        pay_type: pick('cash', 'transfer', 'draft'),
        pay_name: pick('', '微信收款'),
        ...pick<object>({}, { total_pay_price: yuan(amount + 500) }, { zekou_price: '0.5' }, { advance_price: '1' }),
        no_audit: pick(0, 1),
      }
    },
    '/api/order/cash_form_audit': () => ({ id: receipt(0), status: pick('1', '1', '-1') }),
    '/api/order/rollback_cash_form': () => ({ id: receipt(1) }),
    '/api/custom/pay': () => ({
      customer_id: pick(...customers),
      pay_name: pick('现金', '没有的账户'),
      price: price(),
      discount_price: pick<unknown>('', 1),
    }),
  }
  const done: string[] = []
  for (let step = 1; step <= 1200; step++) {
    const path = pick(...Object.keys(steps))
    const fields = steps[path]!()
    const { status } = ask(path, fields)
    if (status > 0) done.push(`${path} ${JSON.stringify(fields)}`)
    if (step % 100) continue
    const wrong = Object.entries(books(customers, moneyBefore)).filter(([, [book, documents]]) => book !== documents)
    expect(wrong, done.slice(-20).join('\n')).toEqual([])
  }
  // Every step was taken at least once.
  expect(new Set(done.map((each) => each.split(' ')[0])).size).toBe(Object.keys(steps).length)
})
