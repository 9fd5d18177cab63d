/*
 * Opens the old home with a fixed record and checks its tiles, the flags it stores and its
 * requests, then opens it again with a sign-in state that does not count.
 */
import { expect, test } from 'vitest'
import { storage } from '@/app/platform/device'
import { pages } from '@/app/platform/page-stack'
import { find, openApp, path, seen, settle, tap } from '@/app/testing/app'

test('the old home shows its tiles afresh at every showing and lets only signed-in staff in', async () => {
  const { stubs, requests, restart } = await openApp()
  stubs['/api/supplier/get_info'] = () => ({
    status: 0,
    data: {
      supplier_name: '永顺',
      customer_arrears_money: '37.5',
      my_notice: '2',
      plat_notice: '3',
      msg_number: 3,
      audit_number: 2,
      read_number: 0,
    },
  })
  await restart('pages/index/index')
  expect(seen()).toMatch(/余额：￥[1-9]\d*\.\d\d/)
  // '2' and '3' come as text and are added as numbers.
  expect(find('平台通知').textContent).toContain('5')
  expect(find('行政管理').textContent).toContain('2')
  // The flags ending in 2 and 4 follow `audit_number` and `read_number`, here 2 and 0.
  expect(['message_boolean', 'apply_boolean_2', 'apply_boolean_4'].map((flag) => storage.get(flag))).toEqual([true, true, false])

  // Marks the end of the log, so that earlier requests are not counted.
  const asked = requests.length
  await tap('本月回款')
  expect(pages.stack.at(-1)!.query).toEqual({ customer_arrears_money: '37.5' })
  await tap('返回')
  expect(requests.slice(asked).filter(({ path }) => path === '/api/supplier/get_info')).toHaveLength(2)
  await tap('店铺管理')
  expect(pages.stack).toHaveLength(1)

  storage.set('login_status', '1')
  // The text '1' is not the number 1, so the page leads to the sign-in.
  await restart('pages/index/index')
  await settle()
  expect(path()).toBe('pages/index/login/login')
})
