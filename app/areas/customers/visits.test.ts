/*
 * Records one visit in the running app, from the first typed words to the saved entry.
 */
import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { pressBack } from '@/app/platform/page-stack'
import { find, modalText, openApp, settle, tap, type } from '@/app/testing/app'

test('a visit asks before it is left, keeps a typed address where none can be looked up, and shows its position', async () => {
  await openApp('pages7-business/customer-admin-process_list/customer-admin-process_list?customer_id=1')
  // The device yields a position but no address, so the typed address has to survive 获取定位.
  replaceDevice({ isAllowed: async () => true, position: async () => ({ longitude: 108.37, latitude: 22.82 }) })
  await tap('新增')
  await type('这次拜访谈了什么', '下周要二十袋米')
  // Going back with text typed only raises the question; 继续填写 leaves the form open for the
  // remaining steps.
  pressBack()
  await settle()
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await type('请输入拜访地址', '东门市场3号')
  await tap('获取定位')
  await tap('保存')
  const visit = find('东门市场3号').closest('article')!
  await tap('查看位置', visit)
  expect(visit.textContent).toContain('定位位置')
})
