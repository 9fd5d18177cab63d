// @vitest-environment node
// What holds for every endpoint and web page, tried on each one that the areas list.
import { afterAll, expect, test, vi } from 'vitest'
import { sampleService } from '../testing/sample-company'
import { type Field, type Fields, MAX_LIST, Refusal, type Shape } from './fields'
import { Roles } from './rights'
import { Accounts } from './session'
import { Records } from './store'
import { showPage, webPages } from './web-pages'

const service = sampleService()
afterAll(() => service.close())

const records = service.store.company(1)
const owner = records.first(Accounts, {}, ['id'])!
const { role_id } = records.add(Roles, { role_name: '没有权限的角色' })
const OWNER = service.sessions.open(owner.user_id)
const POWERLESS = service.sessions.open(records.add(Accounts, { ...owner, user_name: '没有权限的人', mobile_phone: '', role_id }).user_id)

const failures: string[] = []
Object.assign(service, { log: (line: string) => failures.push(line.split('\n', 3).join(' ')) })
const changes = () => (service.store.statement('SELECT total_changes() AS count').get() as { count: number }).count
const stores = [vi.spyOn(Records.prototype, 'add'), vi.spyOn(Records.prototype, 'change')]

const DEBRIS = /\[object |\bNaN\b|\bundefined\b|\[native code\]|Invalid Date/
const isDebris = (value: unknown): boolean =>
  typeof value === 'object' && value !== null
    ? Object.values(value).some(isDebris)
    : typeof value === 'function' || (typeof value === 'number' ? !Number.isFinite(value) : DEBRIS.test(String(value ?? '')))

/** Asks, and takes back what was stored, so that every request meets the same company. */
function attempt(path: string, body: Record<string, unknown>) {
  failures.length = 0
  for (const spy of stores) spy.mockClear()
  const before = changes()
  service.store.statement('BEGIN').run()
  const reply = service.handle(path, body)
  const changed = changes() > before
  service.store.statement('ROLLBACK').run()
  return { reply, changed, failure: failures[0], debris: stores.some((spy) => spy.mock.calls.some(([, ...given]) => isDebris(given))) }
}

/** What a field makes of a value, as a text; undefined where it refuses. */
function reading(field: Field<unknown>, value: unknown, name: string): string | undefined {
  try {
    return JSON.stringify(field(value, name) ?? null)
  } catch (error) {
    return error instanceof Refusal ? undefined : String(error)
  }
}

const line = (length: number, part: string) => Array<string>(length).fill(part).join('_')
const lines = (part: string) => Array.from({ length: 14 }, (_, more) => line(more + 2, part))
const PLAUSIBLE = ['1', '2026-01-05', '13900001111', ...lines('1'), '/uploads/a.jpg', '2', '0', '']
const ODD_VALUES = [undefined, null, true, -1, 0.5, 1e21, 999_999_999_999, { toString: 1 }, [{ toString: 1 }], [[]]]
const ODD_TEXTS = [
  'x',
  'constructor',
  '__proto__',
  "'%_\\\0\ud800",
  '2026-13-45',
  `0.${'1'.repeat(400)}`,
  '1,x',
  '1,'.repeat(MAX_LIST + 1),
  '[null]',
]
const ODD_LINES = [...lines('x'), ...lines('-1')]

type Request = Record<string, unknown>

/** A request that gets as far into an endpoint as one can without knowing it. */
const plausible = (fields: Fields): Request =>
  Object.fromEntries(
    Object.entries(fields).map(([name, field]) => {
      const { choices = [], inner, isList } = field as Shape
      if (inner) return [name, isList ? [plausible(inner)] : plausible(inner)]
      return [name, [...choices.filter(Boolean), ...PLAUSIBLE].find((value) => reading(field, value, name))]
    }),
  )

/** That request with one field changed. Only what the field lets through is worth sending, and each reading of it once. */
function* spoiled(fields: Fields): Generator<[what: string, request: Request]> {
  const request = plausible(fields)
  yield ['nothing', {}]
  yield ['a plausible request', request]
  for (const [name, field] of Object.entries(fields)) {
    const { choices = [], inner, isList } = field as Shape
    if (inner) for (const [what, record] of spoiled(inner)) yield [`${name}: ${what}`, { ...request, [name]: isList ? [record] : record }]
    const tried = new Set<string | undefined>([undefined])
    const isText = reading(field, 'x_x', name) === '"x_x"'
    for (const value of [...choices, ...ODD_VALUES, ...ODD_TEXTS, ...(isText ? [] : ODD_LINES)]) {
      const read = reading(field, value, name)
      if (!tried.has(read)) yield [`${name} = ${JSON.stringify(value)?.slice(0, 40)}`, { ...request, [name]: value }]
      tried.add(read)
    }
  }
}

test.each([...service.endpoints])('%s turns strangers away and stands malformed requests', (path, endpoint) => {
  const turnedAway = (app_token: unknown, reply: object) =>
    expect(attempt(path, { ...plausible(endpoint.fields), app_token })).toMatchObject({ reply, changed: false, failure: undefined })
  turnedAway({ toString: 1 }, { status: -1 })
  if (!endpoint.open) turnedAway(undefined, { status: -2 })
  if (endpoint.open !== true) turnedAway('made up', { status: -2 })
  if (!endpoint.open && endpoint.needs !== 'anyone') turnedAway(POWERLESS, { status: -1, msg: expect.stringContaining('没有权限') })

  const faults: string[] = []
  for (const [what, request] of spoiled(endpoint.fields)) {
    const { reply, failure, debris } = attempt(path, { ...request, app_token: OWNER })
    if (failure) faults.push(`${what}: ${failure}`)
    else if (debris && reply.status >= 0) faults.push(`${what}: stores NaN, "undefined" or the like`)
  }
  if ('page' in endpoint.fields)
    for (const insane of [{ page: -1 }, { page: 1e21 }, { limit: -1 }, { limit: 0.5 }, { limit: 1e9 }]) {
      const { reply, failure } = attempt(path, { ...plausible(endpoint.fields), ...insane, app_token: OWNER })
      if (failure || reply.status !== -1) faults.push(`${JSON.stringify(insane)} is not refused: read the page with paging()`)
    }
  expect(faults).toEqual([])
})

test.each(Object.entries(webPages()))('the page %s does the same', (_, page) => {
  const before = changes()
  if (page.needs !== 'public') {
    for (const app_token of [undefined, 'made up', [OWNER]]) expect(showPage(service, page, { app_token }).status).toBe(401)
    if (page.needs !== 'anyone') expect(showPage(service, page, { app_token: POWERLESS }).status).toBe(403)
  }
  for (const [, request] of spoiled(page.fields)) showPage(service, page, { ...request, app_token: OWNER })
  expect(changes()).toBe(before)
})
