import { expect, test } from 'vitest'
import { bookPayment } from '../books/debts'
import { customer } from '../books/sides'
import { furnishCompanies } from '../core/furnishing'
import { Companies } from '../core/session'
import { ask, customer as stored, customerid, call, detail, records, rows, service, till } from '../sales-orders/fixture'

test('a form that was to use an advance which is other money by now can still be passed', () => {
  const goods_list = `${rows[0].gid}_10_100_${rows[0].goods_attr}_x__${rows[0].id}_20_0_0`
  const { id: order } = ask<{ id: number }>('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1 }).data
  // What was paid too much was once filed as an advance.
  const bill = { kind: 'customerPayment', id: 0, sn: '' } as const
  bookPayment(call, bill, customer(customerid), { money: 15_000, account_id: 1, advance: 15_000 })
  const form = { pay_list: `${order}_200`, bill_type: '预收冲应收', pay_type: 'cash', total_pay_price: '50', advance_price: '150' }
  const { id } = ask<{ id: number }>('/api/order/add_edit_cash_form', form).data
  records.shared.change(Companies, 1, { carried_over: 2 })
  furnishCompanies(service.store)
  const cash = till()
  expect(ask('/api/order/cash_form_audit', { id, status: '1', surplus_price: '0.00' }).status).toBe(1)
  expect([stored(), detail(order), till() - cash]).toMatchObject([{ arrears: 0, advance: 0 }, { arrears_price: '0.00' }, 5000])
})
