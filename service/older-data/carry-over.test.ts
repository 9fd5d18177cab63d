// @vitest-environment node
import { expect, test } from 'vitest'
import '../areas'
import { clock } from '../core/clock'
import { furnishCompanies } from '../core/furnishing'
import { Service } from '../core/service'
import { DeliveryNotes } from '../delivery/tables'
import { openCompany } from '../sign-in/companies'
import { balancesOf, checkBooks } from '../books/check/check-books'
import { owner } from '../testing/people'

const add_time = clock.now()
const place = { wid: 1, gid: 1, goods_attr: 1 }
const party = { customer_id: 1, customer_name: '好又多' }
const [sale, receipt] = [
  { bill_sn: 'XS1', add_time },
  { bill_sn: 'SKD1', add_time },
]
const sold = { ...party, order_id: 1, wid: 1, price: '20' }
const paid = { settled: 3000, paid_at_once: 0, returned: 2000, open: 5000, receipt_id: 0 }
const figures = { total_price: 3000, total_pay_price: 3000, zekou_price: 0, advance_price: 0 }
const cash = { bill_type: '应收款', pay_type: 'cash', pay_name: '现金' }

/** As it was stored before the books were one: ten bags came in, five were sold, 30 yuan were collected and one bag came back. */
const FORMER = {
  customers: [{ name: '好又多', arrears: 5000, advance: 0 }],
  stock: [{ ...place, goods_number: 6, reviewed_number: 0, last_price: 1000, cost_price: 1000 }],
  stock_movements: [
    { ...place, stock_id: 1, quantity: 10, balance: 10, bill_type: 1, bill_sn: 'RK1', add_time },
    { ...place, stock_id: 1, quantity: -5, balance: 5, bill_type: 8, ...sale },
    { ...place, stock_id: 1, quantity: 1, balance: 6, bill_type: 1, ...sale },
  ],
  sales_orders: [
    {
      ...party,
      ...paid,
      order_sn: 'XS1',
      order_status: 3,
      cash_type: 2,
      order_amount: 10_000,
      total_num: 5,
      shipping_fee: 0,
      salesman_id: '1',
      add_time,
    },
  ],
  sales_lines: [{ ...sold, stock_id: 1, goods_id: 1, goods_attr: 1, quantity: 5, amount: 10_000, returned: 1, returning: 0 }],
  line_returns: [{ ...sold, line_id: 1_000_000_001, order_sn: 'XS1', quantity: 1, amount: 2000, back_type: '5', status: 1, add_time }],
  delivery_notes: [{ order_type: 2, order_id: 2, order_sn: 'XS2', status: 1, returned_time: '2026-01-05 10:00:00' }],
  receipt_forms: [{ ...party, ...figures, ...cash, cash_sn: 'SKD1', status: 1, lines: [{ type: 1, id: 1, amount: 3000 }], add_time }],
  customer_ledger: [
    { customer_id: 1, amount: 10_000, balance: 10_000, collected: 0, ...sale },
    { customer_id: 1, amount: -3000, balance: 7000, collected: 1, ...receipt },
    { customer_id: 1, amount: -2000, balance: 5000, collected: 0, ...sale },
  ],
  money_ledger: [
    { account_id: 1, amount: 3000, balance: 3000, party: 'customer', ...receipt },
    { account_id: 1, amount: -700, balance: 2300, party: 'expense', bill_kind: 'expense', bill_id: 1, bill_sn: 'FY1', add_time },
  ],
}

test('records from before the books were one are carried over at the start, once', () => {
  const service = new Service({ log: (line) => console.error(line) })
  const { store } = service
  openCompany(store, '旧账商行', { user_name: '老板', mobile_phone: '13900000001' })
  for (const [table, rows] of Object.entries(FORMER))
    for (const row of rows) store.statement(`INSERT INTO ${table} (company, data) VALUES (1, ?)`).run(JSON.stringify(row))
  store.statement(`UPDATE companies SET data = json_remove(data, '$.carried_over')`).run()
  store.statement(`UPDATE pay_accounts SET data = json_set(data, '$.balance', 2300) WHERE id = 1`).run()

  furnishCompanies(store)
  const { records, app_token } = owner(service)
  const ask = (path: string, fields = {}) => service.handle(`/api/${path}`, { app_token, ...fields })
  const carried = balancesOf(records)
  furnishCompanies(store)
  expect(balancesOf(records)).toEqual(carried)
  expect(records.first(DeliveryNotes)!.returned_time).toBe('2026-01-05 10:00:00')
  expect(ask('supplier/get_info').data).toMatchObject({
    y_money: '80.00',
    y_cash_money: '30.00',
    y_expenses_money: '7.00',
    customer_arrears_money: '50.00',
    goods_total_price: '60.00',
  })
  checkBooks(service)

  // The old form knows its entries, so it can be reversed.
  expect(ask('order/rollback_cash_form', { id: 1 }).msg).toBe('冲红成功')
  expect(ask('order/get_pay_list', { customer_id: 1 }).data).toMatchObject([{ order_sn: 'XS1', arrears_price: '80.00' }])
  checkBooks(service)
  service.close()
})
