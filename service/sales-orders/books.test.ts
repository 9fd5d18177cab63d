// Two customers, two kinds of goods, and people who write, decide, ship, take back and collect in no order at all, often with
// figures that make no sense. Whatever was accepted, the books must say the same as the documents.
import { expect, test } from 'vitest'
import { yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { clock } from '../core/clock'
import { days } from '../core/endpoints'
import { addCustomer } from '../customers/register'
import { ReceiptForms } from '../finance/tables'
import { faultsInBooks } from '../testing/books'
import { GoodsLots } from '../warehouses/tables'
import { ask, customerid, records, rows, service } from './fixture'
import { SalesLines, SalesOrders } from './tables'

test('whatever people do, the books agree with the documents', () => {
  let state = 1
  const chance = () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647
  const pick = <T>(...choices: T[]): T => choices[Math.floor(chance() * choices.length)]!
  const oneOf = <T extends { id: number }>(list: T[]) => pick(...list) ?? { id: 0 }

  const customers = [customerid, addCustomer(records, { name: '隔壁' }).customer_id]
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
  const receipt = (status: number) => oneOf(records.find(ReceiptForms, { where: { status, party_id: customers } })).id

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
      back_list: [sold(), quantity(), price(), pick(1, 5), rows[0].wid, pick<unknown>('', 1, 2, 3), '现金'].join('_'),
    }),
    '/api/order/confirm_back': () => ({ id: sold(), status: pick('2', '2', '0') }),
    '/api/order/add_edit_cash_form': () => {
      const { id, open = 0 } = oneOf(mine({ open: { not: 0 } })) as { id: number; open?: number }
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
    expect(faultsInBooks(service), done.slice(-20).join('\n')).toEqual([])
  }
  const today = days(clock.today(), clock.today())
  const soldToday = records.sum(SalesOrders, 'order_amount', { order_status: { from: ORDER_STATE.passed }, add_time: today })
  expect(ask('/api/supplier/get_info').data).toMatchObject({ offline_money: yuan(soldToday) })
  // Every step was taken at least once.
  expect(new Set(done.map((each) => each.split(' ')[0])).size).toBe(Object.keys(steps).length)
})
