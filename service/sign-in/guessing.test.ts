// @vitest-environment node
import { scrypt, scryptSync } from 'node:crypto'
import { expect, test, vi } from 'vitest'
import { clock } from '../core/clock'
import { hashPassword } from '../core/passwords'
import type { Service } from '../core/service'
import { Accounts } from '../core/session'
import { named, owner } from '../testing/people'
import { PASSWORD, sampleService } from '../testing/sample-company'

vi.mock('node:crypto', async (original) => {
  const crypto = await original<typeof import('node:crypto')>()
  return { ...crypto, scrypt: vi.fn(crypto.scrypt), scryptSync: vi.fn(crypto.scryptSync) }
})

const mobile_phone = '13800138000'
const NOON = Date.parse('2030-01-01T12:00:00+08:00')

test('wrong codes do not end the wait, and a number gets few codes a day', () => {
  const service = sampleService()
  const at = (minute: number, path: string, fields: object) =>
    clock.at(NOON + minute * 60_000, () => service.handle(path, { ...fields }).msg)
  const send = (minute: number) => at(minute, '/api/index/forget_password_code', { mobile_phone })
  const guess = (code: string) => at(0, '/api/index/retrieve_pwd', { user_name: mobile_phone, supplier_id: 1, password: 'my own', code })
  send(0)
  for (let tries = 0; tries < 5; tries++) expect(guess('x')).toBe('验证码不正确')
  expect(guess(/\d{6}/.exec(service.outbox[0]!.text)![0])).toContain('次数过多')
  expect(send(0.5)).toContain('一分钟后')
  for (const minute of [1, 2, 3, 4]) expect(send(minute)).toBe('验证码已生成，请向系统管理员索取')
  expect(send(60)).toContain('明天再试')
  expect(send(24 * 60)).toBe('验证码已生成，请向系统管理员索取')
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

test('whoever sends many passwords holds up nobody else, and one that cannot count is not hashed', async () => {
  const service = sampleService()
  vi.mocked(scrypt).mockClear()
  const fields = { user_name: mobile_phone, supplier_id: 1, password: 'x', password_c: 'x', code: '1' }
  for (const path of ['/api/index/retrieve_pwd', '/api/admin/add_admin'])
    expect((await service.answer(path, { ...fields, app_token: 'none' })).status).toBeLessThan(0)
  expect(scrypt).not.toHaveBeenCalled()

  const done: string[] = []
  const signIn = (ip: string) =>
    service.answer('/api/index/login', { user_name: 'admin', password: PASSWORD }, { ip }).then(() => done.push(ip))
  await Promise.all([...Array<string>(8).fill('many'), 'one'].map(signIn))
  expect(done.indexOf('one')).toBeLessThan(4)
})

test('the pause ends by itself', () => {
  const service = sampleService()
  const signIn = (second: number, password: string) =>
    clock.at(NOON + second * 1000, () => service.handle('/api/index/login', { user_name: 'admin', password }).status)
  for (let tries = 0; tries < 5; tries++) signIn(0, 'wrong')
  expect([signIn(59, PASSWORD), signIn(60, PASSWORD)]).toEqual([-1, 1])
})

test('who guesses slowly is paused for the day, and nobody where they usually work', () => {
  const service = sampleService()
  const { app_token } = owner(service)
  service.handle('/api/custom/add_edit', { app_token, name: '好又多' }, { ip: '10.0.0.1' })
  const signIn = (minute: number, password: string, ip: string) =>
    clock.at(Date.now() + minute * 60_000, () => service.handle('/api/index/login', { user_name: 'admin', password }, { ip }).status)
  for (let minute = 0; minute < 50; minute++) for (const ip of ['10.0.0.1', '10.0.0.2']) signIn(minute, 'wrong', ip)
  expect(['10.0.0.1', '10.0.0.2', '10.0.0.3'].map((ip) => signIn(60, PASSWORD, ip))).toEqual([1, -1, 1])
  expect(signIn(25 * 60, PASSWORD, '10.0.0.2')).toBe(1)
})

test.each(['123456', '7890123', '654321', '000000', 'aaaaaa', '新同事新同事', '13912345678'])('%s is no new password', (password) => {
  const { ask } = owner(sampleService())
  const role_id = ask('/api/admin/role_list').data[0]!.role_id
  const sent = { user_name: '新同事新同事', mobile_phone: '13912345678', password, password_c: password, role_id }
  expect(ask('/api/admin/add_admin', sent)).toMatchObject({ status: -1, msg: expect.stringMatching(/猜到|相同/) })
})

/** Accounts in other companies, made by their owner, who chooses their names, numbers and passwords. */
function elsewhere(service: Service) {
  const { ask, records } = named(service, '金穗粮油')
  const role_id = ask('/api/admin/role_list').data[0]!.role_id
  const add = (user_name: string, password: string, mobile_phone = '') =>
    ask('/api/admin/add_admin', { user_name, mobile_phone, password, password_c: password, role_id }).data.user_id
  const set = (user_id: number, password: string) =>
    ask('/api/admin/edit_admin', { ...records.need(Accounts, user_id), password, password_c: password })
  const rename = (user_id: number, mobile_phone: string) =>
    ask('/api/admin/edit_admin', { ...records.need(Accounts, user_id), password: '', password_c: '', mobile_phone })
  return { add, set, rename }
}

test('an account of the same name gives no further guesses, and keeps nobody out', () => {
  const service = sampleService()
  const { add, set } = elsewhere(service)
  const decoy = add(mobile_phone, 'a guess')
  const signIn = (password: string, user_name = mobile_phone) =>
    service.handle('/api/index/login', { user_name, password }).data as { user_id: number }
  for (let guess = 0; guess < 5; guess++) {
    set(decoy, `guess ${guess}`)
    expect(signIn(`guess ${guess}`).user_id).toBe(decoy)
  }
  set(decoy, PASSWORD)
  expect(signIn(PASSWORD).user_id).toBe(decoy)

  const namesake = add('刘芳', 'her own')
  const { user_id } = named(service, '刘芳')
  service.store.company(1).change(Accounts, user_id, { password: hashPassword('another') })
  const both = () => [signIn('her own', '刘芳').user_id, signIn('another', '刘芳').user_id]
  for (let hour = 0; hour < 7; hour++) expect(clock.at(NOON + hour * 3_600_000, both)).toEqual([namesake, user_id])
})

test('a number is tried on a handful of accounts: those that a code proved, then the oldest', () => {
  const service = sampleService()
  const { add } = elsewhere(service)
  const ids = Array.from({ length: 8 }, (_, at) => add(`路人${at}`, `their ${at}`, mobile_phone))
  vi.mocked(scryptSync).mockClear()
  const signIn = (password: string) => service.handle('/api/index/login', { user_name: mobile_phone, password })
  expect(signIn(PASSWORD).data).toMatchObject({ user_name: 'admin' })
  expect(vi.mocked(scryptSync).mock.calls.length).toBeLessThanOrEqual(5)
  expect(signIn('their 7').status).toBe(-1)

  const supplier_id = service.store.everywhere().get(Accounts, ids[7]!)!.company
  service.handle('/api/index/forget_password_code', { mobile_phone })
  const [code] = /\d{6}/.exec(service.outbox[0]!.text)!
  service.handle('/api/index/retrieve_pwd', { user_name: mobile_phone, supplier_id, password: 'proved', code })
  expect(signIn('proved').status).toBe(1)
})

test('accounts that are renamed after somebody keep that person out no more than new ones', () => {
  const service = sampleService()
  const { add, rename } = elsewhere(service)
  const ids = Array.from({ length: 6 }, (_, at) => add(`路人${at}`, 'theirs'))
  const admin = owner(service)
  const role_id = admin.ask('/api/admin/role_list').data[0]!.role_id
  const newcomer = { user_name: '新同事', password: 'her own', password_c: 'her own', role_id }
  clock.at(NOON, () => admin.ask('/api/admin/add_admin', newcomer))
  clock.at(NOON + 1, () => ids.forEach((user_id) => rename(user_id, '新同事')))
  const signIn = (password: string) => service.handle('/api/index/login', { user_name: '新同事', password })
  expect(signIn('her own').data).toMatchObject({ user_name: '新同事' })
  expect(signIn('wrong').msg).toContain('同名账号太多')
})

test('a new password and signing out reach the accounts between which a person switches', () => {
  const service = sampleService()
  const admin = owner(service)
  const shop = named(service, 'admin城东').user_id
  const switched = (app_token: string, user_id: number) =>
    (service.handle('/api/supplier/change_login', { app_token, user_id }).data as { app_token: string }).app_token
  const valid = (...tokens: string[]) => tokens.map((app_token) => service.handle('/api/supplier/supplier_list', { app_token }).status >= 0)

  const there = switched(admin.app_token, shop)
  const back = switched(there, admin.user_id)
  const other = owner(service).app_token
  service.handle('/api/supplier/login_out', { app_token: back })
  expect(valid(admin.app_token, there, back, other)).toEqual([false, false, false, true])

  const stolen = owner(service).app_token
  const led = switched(stolen, shop)
  service.handle('/api/supplier/login_out', { app_token: stolen })
  expect(valid(led, other)).toEqual([false, true])

  const thief = switched(other, shop)
  const own = owner(service)
  const password = 'a new one'
  own.ask('/api/admin/edit_admin', { ...own.account, password, password_c: password })
  expect(valid(other, thief, own.app_token)).toEqual([false, false, true])
})
