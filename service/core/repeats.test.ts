// @vitest-environment node
import { copyFileSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, inject, test } from 'vitest'
import { openBooks } from '../books/check/check-books'
import { CustomerPayments } from '../books/tables/debts'
import { colleague, named, owner } from '../testing/people'
import { clock } from './clock'
import { RIGHTS } from './rights'
import { serve } from './server'
import { Service } from './service'
import { Accounts } from './session'

const DAY = 86_400_000
const PAY = '/api/custom/pay'
const payment = (price = '10') => ({ customer_id: 1, pay_name: '现金', price })

function till() {
  const boss = openBooks()
  const { service, records } = boss
  return {
    boss,
    service,
    paid: () => records.count(CustomerPayments),
    save: (key: string, fields: object = payment(), path = PAY, { app_token } = boss) =>
      service.handle(path, { app_token, ...fields }, { key }),
  }
}

test('a save is known by its key for a week: sent again it gets its reply, and another that is filled in alike is booked', () => {
  const { boss, service, paid, save } = till()
  const before = paid()
  const first = save('a')
  expect(first.status).toBe(1)
  clock.at(clock.time() + 3 * DAY, () => expect(save('a')).toEqual(first))
  expect(paid() - before).toBe(1)
  save('b')
  save('a', payment(), PAY, colleague(service, 'finance.write'))
  clock.at(clock.time() + 8 * DAY, () => save('a'))
  expect(paid() - before).toBe(4)
  // Without a key the minute decides, and the reply says that nothing was booked.
  boss.ask(PAY, payment())
  expect(boss.ask(PAY, payment())).toMatchObject({ status: -1, msg: '刚刚已经保存过同样的内容，这次没有再保存' })
  expect(paid() - before).toBe(5)
})

test('a form that was changed after its first sending books nothing more, unless that one was refused', () => {
  const { paid, save } = till()
  const before = paid()
  expect(save('a', payment('')).status).toBe(-1)
  const first = save('a', payment('10'))
  for (const price of ['20', ''])
    expect(save('a', payment(price))).toMatchObject({ status: -1, msg: expect.stringMatching(/（直接收款 [A-Z]+\d/), earlier: first })
  expect(paid() - before).toBe(1)
})

test('a record that was changed is changed again: that adds nothing', () => {
  const { boss, save } = till()
  const [CATEGORY, NAME] = ['/api/suppliers/add_edit_cat', (cat_name: string, cat_id: number | string = '') => ({ cat_id, cat_name })]
  const { cat_id } = save('a', NAME('甲'), CATEGORY).data as { cat_id: number }
  for (const name of ['乙', '丙', '乙']) expect(save('b', NAME(name, cat_id), CATEGORY)).toMatchObject({ status: 1 })
  expect(JSON.stringify(boss.ask('/api/suppliers/cat_list'))).toContain('乙')
})

test.each(['the same person', 'a colleague'])(
  'a change that %s has undone meanwhile is made again, also where its first answer got lost',
  (who) => {
    const { boss, service, save } = till()
    const { user_id } = named(service, '刘芳')
    const switchTo = (key: string, is_enabled: number, by = boss) => save(key, { user_id, is_enabled }, '/api/admin/admin_enabled', by)
    // Without an answer the app sends the next one like it as the same.
    switchTo('a', 0)
    switchTo('b', 1, who === 'a colleague' ? colleague(service, ...RIGHTS) : boss)
    expect(switchTo('a', 0).msg).toContain('已停用')
    expect(boss.records.get(Accounts, user_id)!.is_enabled).toBe(0)
  },
)

test('the key comes with every kind of request, through a service in between too, and outlives a restart', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'repeats-'))
  copyFileSync(inject('sampleCompany'), join(folder, 'tavrin.db'))
  const settings = { app: '', appSettings: {} }
  const counts: number[] = []
  let before: number | undefined
  for (const start of [1, 2]) {
    const service = new Service({ folder })
    const { app_token, records } = owner(service)
    before ??= records.count(CustomerPayments)
    const server = await serve(service, settings)
    const between = await serve(await server.listen({ port: 0 }), settings)
    const post = (key: string, type: string, body: string, to = server) =>
      to.inject({ method: 'POST', url: PAY, headers: { 'content-type': type, 'idempotency-key': key }, body })
    const form = Object.entries({ app_token, ...payment() })
      .map(([name, value]) => `--B\r\nContent-Disposition: form-data; name="${name}"\r\n\r\n${value}\r\n`)
      .join('')
    const json = JSON.stringify({ app_token, ...payment() })
    for (const to of [server, between]) {
      expect((await post('a', 'application/json', json, to)).json(), `start ${start}`).toMatchObject({ status: 1, msg: '付款成功' })
      expect((await post('b', 'multipart/form-data; boundary=B', `${form}--B--`, to)).json()).toMatchObject({ msg: '付款成功' })
    }
    counts.push(records.count(CustomerPayments) - before)
    await between.close()
    await server.close()
    service.close()
  }
  expect(counts).toEqual([2, 2])
  rmSync(folder, { recursive: true })
})
