/*
 * Runs the app on the sample company and checks the lists that its pickers draw on: that they have
 * entries, that warehouses page correctly around their sum row, and that a stopped employee drops
 * out of new choices while old records keep the name. Requests go through ask, and the last test
 * also opens pages and reads what they show.
 */
import { expect, test } from 'vitest'
import { paths as customers } from '@/app/areas/customers/paths'
import { openApp, seen, tap } from '@/app/testing/app'

test('the sample company has something to choose in every picker', async () => {
  const { ask } = await openApp()
  const names = (path: string, field: string, fields = {}) => ask<Record<string, unknown>[]>(path, fields).data.map((row) => row[field])
  expect(names('/api/admin/admin_list', 'user_name', { is_enabled: '1', user_name: '李' })).toEqual(['李想'])
  expect(names('/api/admin/admin_list', 'user_id', { page: 0 })).toHaveLength(13)
  expect(names('/api/admin/depart_list', 'depart_name')).toContain('仓储部')
  expect(names('/api/suppliers/get_list', 'suppliers_name', { suppliers_name: '粮油' })).toEqual(['金穗粮油集团有限公司'])
  expect(ask('/api/suppliers/get_list', { suppliers_name: '没有这家' })).toMatchObject({ status: 1, data: [] })
  expect(names('/api/finance/get_all_pay', 'pay_name')).toHaveLength(5)
  expect(ask('/api/finance/get_pay_info', { pay_type: 'weixin' }).data).toMatchObject({ pay_id: 14 })
  for (const path of [
    'finance/agent_list',
    'Finance/contract_list',
    'Finance/contract_list_sale',
    'notice/car_list',
    'theme_activity/cate_list',
  ])
    expect(ask<unknown[]>(`/api/${path}`).data.length, path).toBeGreaterThan(0)
})

test('the sum of all warehouses leads the first page only and costs no warehouse', async () => {
  const { ask } = await openApp()
  const page = (page: number) => ask<{ w_id: number; ismain: number }[]>('/api/warehouse/warehouse_list', { page, limit: 2 }).data
  // Three warehouses and the sum make four rows at two a page: the sum takes a place on page 1,
  // and page 2 goes on with the second warehouse, so none is skipped.
  expect(page(1)).toMatchObject([{ w_id: 0 }, { ismain: 1 }])
  expect(page(2)).toMatchObject([{ ismain: 0 }, { ismain: -1 }])
  expect(page(3)).toEqual([])
})

test('whoever has left the company is offered for nothing new, and still stands where a customer is theirs', async () => {
  const app = await openApp()
  const { ask } = app
  const [{ user_id, customers: served }] = ask<[{ user_id: number; customers: number }]>('/api/admin/admin_list', {
    user_name: '李想',
  }).data
  // Whoever stops his account is told to find them so.
  expect(ask<unknown[]>('/api/custom/search_customer_name', { name: '李想', page: 0 }).data).toHaveLength(served)
  // He becomes a salesman and an agent while still active, and after the count above, which
  // another customer could change.
  ask('/api/custom/add_edit', { customer_id: 3, salesman_id: user_id })
  ask('/api/finance/agent_add_edit', { agent_name: '李想' })
  ask('/api/admin/admin_enabled', { user_id, is_enabled: 0 })
  const agents = (fields = {}) => ask<{ agent_name: string }[]>('/api/finance/agent_list', fields).data.map(({ agent_name }) => agent_name)
  // The plain list still has him; the filter for active ones drops him.
  expect([agents().includes('李想'), agents({ is_enabled: '1' }).includes('李想')]).toEqual([true, false])

  await app.open(customers.edit, { customer_id: 3 })
  expect(seen()).toContain('李想')
  await app.open(customers.add)
  await tap('请选择业务员')
  // A colleague's name shows that the picker has opened, so that the absence below means
  // something.
  expect(seen()).toContain('王海燕')
  expect(seen()).not.toContain('李想')
})
