import { expect, test } from 'vitest'
import { REQUEST_LIST } from '@/contract/approvals'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { Customers, Suppliers } from './tables/parties'

const LISTS = [
  '/api/order/get_list',
  '/api/order/cash_form_list',
  '/api/supplier_purchase/get_list',
  '/api/finance/pay_form_list',
  '/api/report/payable_report',
  '/api/finance/qk_list',
  '/api/admin/clock_list',
  '/api/beginning/beginning_purchase_list',
  '/api/beginning/beginning_sale_list',
  '/api/finance/purchase_back_list',
  '/api/order/offline_order_apply_list',
]

test('lists call a customer or supplier by the present name, and a search finds it', () => {
  const { ask, records } = owner(sampleService())
  const former = [
    ...records.find(Customers).map(({ customer_id, name }) => (records.change(Customers, customer_id, { name: `${name}☆` }), name)),
    ...records
      .find(Suppliers)
      .map(({ suppliers_id, suppliers_name: name }) => (records.change(Suppliers, suppliers_id, { suppliers_name: `${name}☆` }), name)),
  ]
  const stale = new RegExp(`"(${former.join('|')})"`)
  for (const path of LISTS) {
    const text = JSON.stringify(ask(path as never, { page: 1, limit: 50 }))
    expect([path, text.includes('☆'), stale.exec(text)?.[1]]).toEqual([path, true, undefined])
  }
  const waiting = { page: 1, type: REQUEST_LIST.unpaid, keyword: '☆' } as const
  expect(ask('/api/notice/apply_list', waiting).data).not.toEqual([])
  expect(ask('/api/admin/clock_list', { page: 1, keyword: '☆' }).data).not.toEqual([])
})
