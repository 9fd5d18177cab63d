import { expect, test } from 'vitest'
import { modalText, openApp, path, seen, settle, tap, type } from '@/app/testing/app'
import type { OfflineOrderRow } from '@/contract/sales-orders'

const PLANS = 'pages7-business/business_management/offline_plan'

test('plans are found by customer, deleted and opened', async () => {
  const { open, ask } = await openApp()
  const plans = () => ask<OfflineOrderRow[]>('/api/order/get_list', { order_status: '0', page: 1 }).data
  const [first, other] = plans().map((plan) => plan.customers!.name)
  await open(`${PLANS}/offline_plan`)
  await type('客户、商品或订单号', other!)
  await settle(600)
  expect(seen()).not.toContain(first)
  await tap('更多操作')
  await tap('删除计划')
  await tap('确定')
  expect(modalText()).toBe('删除成功')
  await tap('确定')
  expect(plans().map((plan) => plan.customers!.name)).not.toContain(other)
  await type('客户、商品或订单号', '')
  await settle(600)
  await tap('编辑计划')
  expect(path()).toBe(`${PLANS}/edit_offline_plan/edit_offline_plan`)
  expect(seen()).toContain(first)
  await type('数量', '321')
  await tap('保存计划')
  await settle(1900)
  expect(path()).toBe(`${PLANS}/offline_plan`)
  const [saved] = ask<OfflineOrderRow[]>('/api/order/get_list', { order_status: '0', page: 1 }).data
  expect(seen()).toContain(`共${saved!.total_num}商品`)
  await tap('返回')
  expect(path()).not.toContain(PLANS)
})
