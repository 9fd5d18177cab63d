import { expect, test } from 'vitest'
import { replaceDevice, storage } from '@/app/platform/device'
import { dialogs } from '@/app/platform/dialogs'
import { topPage } from '@/app/platform/page-stack'
import { openApp, path, settle, tap, toastText } from '@/app/testing/app'
import { askService, Unanswered } from './request'
import { takeOver } from './store'

test('what a failing service or a gateway sends is no reply, and one message tells of a lost network', async () => {
  await openApp()
  for (const answer of [
    { status: 502, body: '<html>Bad gateway</html>' },
    { status: 500, body: { status: 1, msg: '', data: '' } },
    { status: 200, body: { statusCode: '404' } },
    { status: 200, body: [] },
  ]) {
    dialogs.toast = undefined
    replaceDevice({ post: async () => answer })
    await expect(askService('/api/custom/pay')).rejects.toThrow(Unanswered)
    expect(toastText()).toBe('很抱歉，服务器请求失败，请联系技术人员处理')
  }
  replaceDevice({ post: () => Promise.reject(new Error('offline')) })
  await Promise.allSettled([askService('/api/custom/pay'), askService('/api/order/add')])
  await settle()
  expect(dialogs.modals).toHaveLength(1)
})

test('a sign-in that has ended leads to the sign-in page once, free of marks; a late answer to it disturbs no later one', async () => {
  const { stubs, service, restart } = await openApp()
  const ended = { status: -2, msg: '请重新登录', data: '' }
  let answerLate = () => {}
  stubs['/api/order/get_list'] = () => new Promise((resolve) => (answerLate = () => resolve(ended)))
  const late = expect(askService('/api/order/get_list')).rejects.toThrow(Unanswered)
  stubs['/api/supplier/change_login'] = stubs['/api/custom/pay'] = () => ended
  await tap('切换店铺')
  await tap('永顺食品城东店')
  expect([path(), dialogs.masks]).toEqual(['pages/index/login/login', []])
  const page = topPage()
  void askService('/api/custom/pay')
  await settle()
  expect(topPage()).toBe(page)

  const token = storage.get('app_token')
  takeOver(service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as never)
  expect(storage.get('app_token')).not.toBe(token)
  await restart('pages/index/new-home')
  answerLate()
  await late
  expect(path()).toBe('pages/index/new-home')
})
