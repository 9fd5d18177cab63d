// @vitest-environment node
import { scryptSync } from 'node:crypto'
import { expect, test, vi } from 'vitest'
import { clock } from '../core/clock'
import { PASSWORD, sampleService } from '../testing/sample-company'

vi.mock('node:crypto', async (original) => {
  const crypto = await original<typeof import('node:crypto')>()
  return { ...crypto, scryptSync: vi.fn(crypto.scryptSync) }
})

const mobile_phone = '13800138000'
const NOON = Date.parse('2030-01-01T12:00:00+08:00')

test('wrong codes do not end the wait, and a number gets few codes a day', () => {
  const service = sampleService()
  const at = (minute: number, path: string, fields: object) =>
    clock.at(NOON + minute * 60_000, () => service.handle(path, { ...fields }).msg)
  const send = (minute: number) => at(minute, '/api/index/forget_password_code', { mobile_phone })
  const guess = (code: string) => at(0, '/api/index/retrieve_pwd', { user_name: mobile_phone, supplier_id: 1, password: 'mine', code })
  send(0)
  for (let tries = 0; tries < 5; tries++) expect(guess('x')).toBe('验证码不正确')
  expect(guess(/\d{6}/.exec(service.outbox[0]!.text)![0])).toBe('请先获取验证码')
  expect(send(0.5)).toContain('一分钟后')
  for (const minute of [1, 2, 3, 4]) expect(send(minute)).toBe('验证码已发送')
  expect(send(60)).toContain('明天再试')
  expect(send(24 * 60)).toBe('验证码已发送')
})

test('guesses that come at once meet the pause; a new password ends it and the old tokens; nothing is hashed on the thread', async () => {
  const service = sampleService()
  vi.mocked(scryptSync).mockClear()
  const signIn = (password: string) => service.answer('/api/index/login', { user_name: 'admin', password })
  const { app_token } = (await signIn(PASSWORD)).data as { app_token: string }
  const replies = await Promise.all([...Array<string>(20).fill('wrong'), PASSWORD].map(signIn))
  expect(replies.map(({ msg }) => msg.includes('次数过多'))).toEqual(replies.map((_, at) => at >= 5))

  service.handle('/api/index/forget_password_code', { mobile_phone })
  const [code] = /\d{6}/.exec(service.outbox[0]!.text)!
  await service.answer('/api/index/retrieve_pwd', { user_name: mobile_phone, supplier_id: 1, password: 'new one', code })
  expect(service.handle('/api/supplier/get_info', { app_token }).status).toBe(-2)
  expect([(await signIn(PASSWORD)).status, (await signIn('new one')).status]).toEqual([-1, 1])
  expect(scryptSync).not.toHaveBeenCalled()
})

test('the pause ends by itself', () => {
  const service = sampleService()
  const signIn = (second: number, password: string) =>
    clock.at(NOON + second * 1000, () => service.handle('/api/index/login', { user_name: 'admin', password }).status)
  for (let tries = 0; tries < 5; tries++) signIn(0, 'wrong')
  expect([signIn(59, PASSWORD), signIn(60, PASSWORD)]).toEqual([-1, 1])
})
