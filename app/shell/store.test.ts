import { expect, test } from 'vitest'
import { openApp, path, seen, tap, type } from '@/app/testing/app'

test('a staff member signs in and sees the workbench', async () => {
  await openApp(undefined, { signedIn: false })
  await type('请输入账号', 'admin')
  await type('请输入密码', 'wrong')
  await tap('登录')
  await tap('同意并登录')
  expect(seen()).toContain('账号或密码不正确')
  await type('请输入密码', 'password')
  await tap('登录')
  expect(path()).toBe('pages/index/new-home')
  expect(seen()).toContain('永顺食品批发')
})
