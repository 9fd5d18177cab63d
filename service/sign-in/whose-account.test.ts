// @vitest-environment node
// Who somebody is, only a number says that a texted code has proved.
import { scrypt } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { clock } from '../core/clock'
import { furnishCompanies } from '../core/furnishing'
import type { Service } from '../core/service'
import { Accounts } from '../core/session'
import { named, owner, person } from '../testing/people'
import { PASSWORD, sampleService } from '../testing/sample-company'
import { countWrong } from './wrong-passwords'

vi.mock('node:crypto', async (original) => {
  const crypto = await original<typeof import('node:crypto')>()
  return { ...crypto, scrypt: vi.fn(crypto.scrypt) }
})

const [OWNER, OTHER, THIRD] = ['13800138000', '13911112222', '13922223333'] as const
const SAVED = { status: expect.toSatisfy((status: number) => status >= 0) }

let service: Service
let now = 0
beforeEach(() => {
  service = sampleService()
  now = Date.parse('2030-01-01T12:00:00+08:00')
})

/** Each request comes two minutes after the one before, from an address of its own choice. */
const ask = <T = unknown>(path: string, fields: object, ip = 'home') =>
  clock.at((now += 120_000), () => service.handle(path, { ...fields }, { ip })) as { status: number; msg: string; data: T }

function textedCode(mobile_phone: string, path = 'forget_password_code', ip?: string) {
  ask(`/api/index/${path}`, { mobile_phone }, ip)
  return /\d{6}/.exec(service.outbox.findLast(({ to }) => to === mobile_phone)!.text)![0]
}
const reset = (user_name: string, supplier_id: number, password: string) =>
  ask('/api/index/retrieve_pwd', { user_name, supplier_id, password, code: textedCode(user_name) })
const signIn = (user_name: string, password: string) =>
  ask<{ app_token: string; user_id: number; supplier_id: number }>('/api/index/login', { user_name, password })
/** The companies between which somebody switches who has signed in so. */
const companies = (app_token: string) =>
  (ask<{ supplier_name: string }[]>('/api/supplier/supplier_list', { app_token }).data || []).map((each) => each.supplier_name)

function signUp(company_name: string, contacts_phone: string) {
  const code = textedCode(contacts_phone, 'send_msg_code')
  expect(ask('/api/index/register', { company_name, contacts_phone, code, zhizhao: '/uploads/a.png' })).toMatchObject(SAVED)
  return service.store.everywhere().first(Accounts, { mobile_phone: contacts_phone })!
}

/** What somebody who is signed in saves in the form of an account. */
function edit(
  editor: ReturnType<typeof person>,
  user_id: number,
  changes: { mobile_phone?: string; user_name?: string; password?: string },
) {
  const { app_token, records } = editor
  const account = { ...records.need(Accounts, user_id), password: '', ...changes }
  const reply = ask('/api/admin/edit_admin', { ...account, password_c: account.password, app_token })
  expect(reply).toMatchObject(SAVED)
  return reply.msg
}

const RESET = { user_name: OWNER, supplier_id: 1, password: 'guessed' }
const SIGN_UP = { contacts_phone: OTHER, company_name: '新店', zhizhao: '/uploads/a.png' }
test.each([
  ['retrieve_pwd', RESET, {}],
  ['retrieve_pwd', RESET, { supplier_id: 3 }],
  ['retrieve_pwd', RESET, { supplier_id: 'x' }],
  ['retrieve_pwd', RESET, { supplier_id: [{}] }],
  ['retrieve_pwd', RESET, { app_token: {} }],
  ['retrieve_pwd', RESET, { password: '' }],
  ['retrieve_pwd', RESET, { user_name: `${OWNER} ` }],
  ['register', SIGN_UP, {}],
  ['register', SIGN_UP, { company_name: '' }],
  ['register', SIGN_UP, { company_name: '永顺食品批发' }],
  ['register', SIGN_UP, { zhizhao: 'x' }],
  ['register', SIGN_UP, { app_token: {} }],
])('every code that comes with %s %o %o counts as a try', (path, sound, fault) => {
  const code = textedCode(path === 'register' ? OTHER : OWNER, path === 'register' ? 'send_msg_code' : undefined)
  const send = (fields: object, ip?: string) => clock.at(now, () => service.handle(`/api/index/${path}`, { ...sound, ...fields }, { ip }))
  for (let tries = 0; tries < 5; tries++) expect(send({ ...fault, code: 'wrong' }, 'thief').status).toBe(-1)
  expect(send({ code }, 'thief').status).toBe(-1)
  // Others have not used up the tries of whoever asked for the code.
  for (let ip = 0; ip < 50; ip++) send({ ...fault, code: 'wrong' }, `thief ${ip}`)
  expect(send({ code }, 'thief 99').status).toBe(-1)
  expect(send({ code }, 'home')).toMatchObject(SAVED)
})

test('a right code that is refused for something else looks and works like a wrong one', async () => {
  const right = textedCode(OWNER)
  const wrong = right === '000000' ? '000001' : '000000'
  const replies = []
  for (const code of [right, wrong]) {
    vi.mocked(scrypt).mockClear()
    const { msg } = await service.answer('/api/index/retrieve_pwd', { ...RESET, supplier_id: 3, code }, { ip: 'home' })
    replies.push([msg, vi.mocked(scrypt).mock.calls.length])
  }
  expect(replies[0]).toEqual(replies[1])
})

test('a shop that is handed over parts from the other companies of its old and its new owner', () => {
  const seller = owner(service)
  const shop = named(service, 'admin城东')
  const other = signUp('买家的店', OTHER)
  edit(shop, shop.user_id, { user_name: '买家', mobile_phone: OTHER, password: 'for the buyer' })
  const enter = () => signIn('买家', 'for the buyer').data.app_token
  expect([companies(seller.app_token), companies(enter())]).toEqual([[], []])

  // Nobody gets back by typing a number.
  edit(person(service, shop.user_id), shop.user_id, { mobile_phone: OWNER })
  expect([companies(seller.app_token), companies(enter())]).toEqual([[], []])
  edit(person(service, shop.user_id), shop.user_id, { mobile_phone: OTHER })

  expect(reset(OTHER, shop.records.company!, 'the buyer’s own')).toMatchObject(SAVED)
  expect(ask('/api/supplier/get_info', { app_token: shop.app_token }).status).toBe(-2)
  expect(companies(signIn('买家', 'the buyer’s own').data.app_token)).toEqual(['买家的店'])
  expect(companies(person(service, other.user_id).app_token)).toEqual(['永顺食品城东店'])
  expect(reset(OWNER, shop.records.company!, 'the seller again').status).toBe(-1)
  signUp('买家的新店', OTHER)
  expect(companies(seller.app_token)).toEqual([])
})

test('a name opens its account in small letters too; where two differ by that alone, each opens its own', () => {
  const anna = named(service, '李想')
  edit(owner(service), anna.user_id, { user_name: 'Anna', password: 'as in May' })
  expect(signIn('anna', 'as in May').data).toMatchObject({ user_id: anna.user_id })
  const colleague = { ...named(service, '刘芳').account, password: '', password_c: '' }
  const rename = (user_name: string) => ask('/api/admin/edit_admin', { ...colleague, user_name, app_token: owner(service).app_token })
  expect(rename('anna').status).toBe(-1)

  const { user_id } = signUp('安娜的店', OTHER)
  edit(person(service, user_id), user_id, { user_name: 'anna', password: 'as in June' })
  expect(signIn('anna', 'as in June').data).toMatchObject({ user_id })
  expect(signIn('anna', 'as in May').status).toBe(-1)
  expect(signIn('Anna', 'as in May').data).toMatchObject({ user_id: anna.user_id })
})

test('a number that was typed for two colleagues opens neither account: their names do', () => {
  const both = [named(service, '李想'), named(service, '王海燕')]
  const told = both.map(({ user_id }) => edit(owner(service), user_id, { mobile_phone: THIRD, password: 'as all' }))
  expect(told).toEqual(['修改成功', '修改成功。手机号和李想的相同，请核对'])
  expect(signIn(THIRD, 'as all')).toMatchObject({ status: -1, msg: expect.stringContaining('请用登入账户登录') })
  for (const { user_name, user_id } of both) expect(signIn(user_name, 'as all').data).toMatchObject({ user_id })

  const enable = (is_enabled: number) => owner(service).ask('/api/admin/admin_enabled', { user_id: both[0]!.user_id, is_enabled }).msg
  enable(0)
  expect(signIn(THIRD, 'as all').data).toMatchObject({ user_id: both[1]!.user_id })
  expect(enable(1)).toBe('已恢复。手机号和王海燕的相同，请核对')
})

test('the number that a code proved last gives the owner the company back', () => {
  const { user_id } = owner(service)
  edit(owner(service), user_id, { user_name: '小偷', mobile_phone: THIRD, password: 'the thief’s' })
  expect(reset(OWNER, 1, 'the owner’s')).toMatchObject(SAVED)
  expect(signIn('小偷', 'the thief’s').status).toBe(-1)
  expect(signIn(OWNER, 'the owner’s').data).toMatchObject({ user_id })
  expect(companies(signIn(OWNER, 'the owner’s').data.app_token)).toEqual(['永顺食品城东店'])
  expect(ask('/api/index/select_supplier', { mobile_phone: THIRD }).data).toEqual([])
})

test('a reset changes the one account that it names, and this one opens next', () => {
  const { user_id } = owner(service)
  const clerk = named(service, '李想')
  const before = clerk.account.password
  edit(owner(service), clerk.user_id, { mobile_phone: OWNER })
  reset(OWNER, 1, 'a new one')
  expect(clerk.records.need(Accounts, clerk.user_id).password).toBe(before)
  expect(signIn(OWNER, 'a new one').data.user_id).toBe(user_id)

  // A bookkeeper works for two companies.
  const books = [owner(service), named(service, '金穗粮油')].map((boss) => {
    const role_id = boss.ask('/api/admin/role_list').data[0]!.role_id
    const account = { user_name: '账房', mobile_phone: THIRD, password: 'the same', password_c: 'the same', role_id }
    return { boss, supplier_id: boss.records.company!, user_id: boss.ask('/api/admin/add_admin', account).data.user_id }
  })
  for (const { supplier_id, user_id } of [...books, ...books]) {
    reset(THIRD, supplier_id, 'the same')
    expect(signIn(THIRD, 'the same').data).toMatchObject({ supplier_id, user_id })
  }
  const [here, there] = books
  expect(companies(person(service, here!.user_id).app_token)).toEqual(['金穗粮油集团有限公司'])

  // Whoever manages the account in one company does not get into the other one by it.
  edit(there!.boss, there!.user_id, { password: 'the boss’s' })
  expect(companies(signIn('账房', 'the boss’s').data.app_token)).toEqual([])
  expect(companies(person(service, here!.user_id).app_token)).toEqual([])
})

test('wrong passwords from elsewhere keep nobody out', () => {
  const enter = (password: string, ip: string) =>
    clock.at(now, () => service.handle('/api/index/login', { user_name: 'admin', password }, { ip }).status)
  for (let tries = 0; tries < 9; tries++) enter('wrong', 'thief')
  expect([enter(PASSWORD, 'thief'), enter(PASSWORD, 'home')]).toEqual([-1, 1])
})

test('strangers at many addresses keep nobody out where they have worked before', () => {
  const { app_token, user_id } = owner(service)
  const stranger = (at: number) => `2001:db8:0:${at}::1`
  ask('/api/goods/add_edit_goods', { app_token, goods_name: '大米', shop_price: 1 }, '2001:db8:1::7')
  const enter = (ip: string) =>
    [
      service.handle('/api/index/login', { user_name: 'admin', password: PASSWORD }, { ip }),
      service.handle('/api/index/forget_password_code', { mobile_phone: OWNER }, { ip }),
    ].map(({ status }) => status)
  clock.at(now, () => {
    for (let at = 0; at < 20; at++) service.handle('/api/index/forget_password_code', { mobile_phone: OWNER }, { ip: stranger(at) })
    for (let at = 0; at < 100; at++) countWrong({ service, ip: stranger(at) }, user_id)
    expect([enter(stranger(100)), enter('2001:db8:1::8')]).toEqual([
      [-1, -1],
      [1, 1],
    ])
  })
})

test('accounts of earlier versions, which hung together by a number of their own, keep what their owners had proved', () => {
  const shop = named(service, 'admin城东')
  const clerk = named(service, '李想')
  const account = { mobile_phone: OWNER, phone_proved: '2026-12-01 09:00:00', person: 1 }
  const { app_token, user_id } = shop
  const led = ask<{ app_token: string }>('/api/supplier/change_login', { app_token, user_id: owner(service).user_id }).data.app_token
  const store = (changes: object) => {
    for (const each of [owner(service), shop, clerk]) each.records.change(Accounts, each.user_id, account)
    shop.records.change(Accounts, user_id, changes)
    furnishCompanies(service.store)
    return companies(owner(service).app_token)
  }
  expect(store({})).toEqual(['永顺食品城东店'])
  // It was handed over.
  expect(store({ mobile_phone: OTHER, phone_proved: undefined })).toEqual([])
  expect([led, app_token].map((token) => ask('/api/supplier/get_info', { app_token: token }).status)).toEqual([-2, 1])
  expect(clerk.records.need(Accounts, clerk.user_id)).not.toHaveProperty('person')
})
