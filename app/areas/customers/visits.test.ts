import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { find, openApp, tap, type } from '@/app/testing/app'

test('a visit keeps a typed address where none can be looked up, and shows its position', async () => {
  await openApp('pages7-business/customer-admin-process_list/customer-admin-process_list?customer_id=1')
  replaceDevice({ isAllowed: async () => true, position: async () => ({ longitude: 108.37, latitude: 22.82 }) })
  await tap('新增')
  await type('请输入拜访地址', '东门市场3号')
  await tap('获取定位')
  await tap('保存')
  const visit = find('东门市场3号').closest('article')!
  await tap('查看位置', visit)
  expect(visit.textContent).toContain('定位位置')
})
