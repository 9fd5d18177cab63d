import { expect, test } from 'vitest'
import { openApp } from '@/app/testing/app'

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
  expect(page(1)).toMatchObject([{ w_id: 0 }, { ismain: 1 }])
  expect(page(2)).toMatchObject([{ ismain: 0 }, { ismain: -1 }])
  expect(page(3)).toEqual([])
})
