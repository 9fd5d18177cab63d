// @vitest-environment node
// What holds for every endpoint and web page, tried on each one that the areas list.
import { afterAll, expect, test, vi } from 'vitest'
import { CustomerLedger, SupplierLedger } from '../books/tables/debts'
import { BalanceLog, MoneyLedger } from '../books/tables/money'
import { StockMovements, Warehouses } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import { Markets } from '../members/tables'
import { openCompany } from '../sign-in/companies'
import { fitting, lines, otherValues, plausible, reading, type Request } from '../testing/guessing'
import { sampleService } from '../testing/sample-company'
import { clock } from './clock'
import { type Fields, MAX_LIST, type Shape } from './fields'
import { Roles } from './rights'
import { Accounts, Companies } from './session'
import type { Ask } from './asking'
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
const removals = vi.spyOn(Records.prototype, 'removeAll')

const DEBRIS = /\[object |\bNaN\b|\bundefined\b|\[native code\]|Invalid Date/
const isDebris = (value: unknown): boolean =>
  typeof value === 'object' && value !== null
    ? Object.values(value).some(isDebris)
    : typeof value === 'function' || (typeof value === 'number' ? !Number.isFinite(value) : DEBRIS.test(String(value ?? '')))

function takenBack<R>(work: () => R): R {
  service.store.statement('SAVEPOINT trial').run()
  try {
    return work()
  } finally {
    for (const step of ['ROLLBACK TO trial', 'RELEASE trial']) service.store.statement(step).run()
  }
}

/** Asks, and takes back what was stored, so that every request meets the same company. */
function attempt(path: string, body: Record<string, unknown>) {
  failures.length = 0
  for (const spy of [...stores, removals]) spy.mockClear()
  const before = changes()
  const reply = takenBack(() => service.handle(path, body))
  const changed = changes() > before
  return { reply, changed, failure: failures[0], debris: stores.some((spy) => spy.mock.calls.some(([, ...given]) => isDebris(given))) }
}

const fittedFor = (path: string, own: Records, app_token: string) =>
  fitting(service.endpoints.get(path)!.fields, own, (request) => attempt(path, { ...request, app_token }).reply)

const fittedRequests = new Map<string, ReturnType<typeof fitting>>()
/** The best guess for the sample company, made once. */
const sampleRequest = (path: string) => fittedRequests.get(path) ?? fittedRequests.set(path, fittedFor(path, records, OWNER)).get(path)!

const BOOKS: object[] = [StockMovements, CustomerLedger, SupplierLedger, MoneyLedger, BalanceLog, TradeLines]
const hasBooked = () => stores[0]!.mock.calls.some(([kind]) => BOOKS.includes(kind))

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

/** A request with one field changed. Only what the field lets through is worth sending, and each reading of it once. */
function* spoiled(fields: Fields, request = plausible(fields)): Generator<[what: string, request: Request]> {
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
  const rights = endpoint.open ? ['anyone'] : [endpoint.needs!].flat()
  if (endpoint.deed && rights.some((right) => right.endsWith('.read'))) faults.push('a right to read is enough to write')
  for (const [what, request] of spoiled(endpoint.fields, sampleRequest(path).request)) {
    const { reply, failure, debris } = attempt(path, { ...request, app_token: OWNER })
    if (failure) faults.push(`${what}: ${failure}`)
    else if (debris && reply.status >= 0) faults.push(`${what}: stores NaN, "undefined" or the like`)
    if (hasBooked() && (!endpoint.deed || rights.includes('anyone'))) faults.push(`${what}: books without a right to write`)
  }
  if ('page' in endpoint.fields) {
    const rowsOf = (limit: number) => {
      const { data } = attempt(path, { ...sampleRequest(path).request, page: 1, limit, app_token: OWNER }).reply
      return Array.isArray(data) ? data.length : 0
    }
    if (rowsOf(1) !== Math.min(1, rowsOf(2000))) faults.push('a page that is not the last one is shorter or longer than was asked for')
    for (const insane of [{ page: -1 }, { page: 1e21 }, { limit: -1 }, { limit: 0.5 }, { limit: 1e9 }]) {
      const { reply, failure } = attempt(path, { ...plausible(endpoint.fields), ...insane, app_token: OWNER })
      if (failure || reply.status !== -1) faults.push(`${JSON.stringify(insane)} is not refused: read the page with paging()`)
    }
  }
  expect(faults).toEqual([])
})

test('the guessed requests get through to most endpoints', () => {
  const paths = [...service.endpoints.keys()]
  expect(paths.filter((path) => sampleRequest(path).status >= 0).length / paths.length).toBeGreaterThan(0.85)
})

/** What counts only beside certain other fields, or is stored under another name. */
const ELSEWHERE: Record<string, string> = {
  '/api/notice/apply_add': 'customer_id bx_money apply_time ty_type suppliers_id account invoice_type tax_rate',
  '/api/notice/self_edit': 'customer_id bx_money apply_time ty_type suppliers_id account invoice_type tax_rate',
  '/api/notice/add': 'user_id',
  '/api/finance/expenses_add': 'pay_id pay_name undertaker_id arrears_price advance_price surplus_price',
  '/api/finance/add_edit': 'bname bname2 account account_number',
  '/api/finance/offline_audit': 'note',
  '/api/finance/offline_repair_audit': 'note',
  '/api/finance/purchase_back_audit': 'note',
  '/api/beginning/beginning_sale_audit': 'note',
  '/api/order/add': 'warned',
  '/api/order/confirm_back': 'note',
  '/api/finance/pay_form_audit': 'surplus_price note',
  '/api/order/cash_form_audit': 'surplus_price note',
  '/api/custom/confirm_scm': 'customer_id',
  '/api/admin/add_clock': 'clock_id',
  '/api/admin/add_admin': 'is_enabled',
  '/api/admin/edit_admin': 'app_token password role_id',
  '/api/goods/add_goods_attr': 'attr_id',
  '/api/goods/set_ratio': 'product_id',
  '/api/notice/add_delete_type': 'type_name',
  '/api/order/to_shipping': 'shipping_type',
  '/api/order/add_edit_cash_form': 'arrears_price surplus_price',
  '/api/supplier_purchase/batch_confirm_pay': 'arrears_price surplus_price asked_requests',
  '/api/supplier_purchase/confirm_pay': 'asked_requests',
  '/api/supplier_purchase/add_edit': 'pay_type pay_way pay_account',
  '/api/beginning/beginning_sale_add': 'contacts_phone cash_back',
  '/api/beginning/beginning_purchase_add': 'cash_back',
  '/api/shop/add_edit_bill': 'bill_type_id',
  '/api/shop/chose_print': 'print_type',
  '/api/warehouse/add_edit': 'is_synchro',
}

const AROUND = ['answered_requests', 'operation_log']
/** What an attempt stored, beside the notes about the request itself. */
const stored = () =>
  [...stores, removals].flatMap((spy) =>
    spy.mock.calls.filter(([{ name }]) => !AROUND.includes(name)).map((call) => Object(call.at(-1)) as Request),
  )
const differ = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other)

const changing = [...service.endpoints].filter(([, { open, deed }]) => !open && deed)
test.each(changing)('%s stores what it reads, each under its own name, also in an edit', (path, { fields, deed }) => {
  const [first, ...others] = Object.keys(fields)
  const now = clock.time()
  const keeps: Request = 'is_delete' in fields ? { is_delete: '' } : {}
  const ask = (request: Request) => clock.at(now, () => attempt(path, { ...request, app_token: OWNER })).reply

  const { naming } = sampleRequest(path)
  const edits = typeof deed === 'function' && naming.has(first!) ? [{ ...keeps, [first!]: naming.get(first!) }] : []
  const faults = new Set<string>()
  for (const fixed of [keeps, ...edits]) {
    const { request } = fitting(fields, records, (guess) => ask({ ...guess, ...fixed }))
    const base = { ...request, ...fixed }
    if (ask(base).status < 0) continue
    const before = stored()
    for (const name of others.filter((name) => !(name in fixed) && !ELSEWHERE[path]?.split(' ').includes(name))) {
      let accepted = 0
      for (const value of otherValues(fields[name]!, base[name], name, [naming.get(name)])) {
        if (ask({ ...base, [name]: value }).status < 0) continue
        accepted++
        const after = stored()
        if (!differ(before, after)) continue
        const own = after.flatMap((record, at) => (name in record ? [differ(before[at]?.[name], record[name])] : []))
        if (own.length && !own.includes(true)) faults.add(`${name} is stored under another name`)
        accepted = 0
        break
      }
      // One other value may mean the same.
      if (accepted > 1) faults.add(`${name} is not stored`)
    }
  }
  expect([...faults]).toEqual([])
})

/** These are there to find other companies, and to settle with one. */
const ACROSS_COMPANIES = ['/api/suppliers/search_scm', '/api/custom/supplier_apply_search', '/api/custom/supplier_apply_insert']
/** Markets are there for everybody, and the caller stays signed in. */
const COMMON_TABLES = [Markets.name, 'tokens']

// What a company is answered must not depend on the others: it hears the same when their records are gone.
test("another company's ids show nothing and change nothing", () => {
  const others = records.shared.find(Companies).map(({ supplier_id }) => supplier_id)
  const signedIn = [...service.endpoints].filter(([path, { open }]) => !open && !ACROSS_COMPANIES.includes(path))
  const now = clock.time()
  const faults = new Set<string>()

  takenBack(() => {
    const own = records.of(openCompany(service.store, '别家商行', { user_name: '别家老板', mobile_phone: '13700000009' }))
    const app_token = service.sessions.open(own.first(Accounts)!.user_id)
    // With records of its own, a request gets past its other ids.
    for (const [path, { once }] of [...signedIn, ...signedIn]) {
      const fitted = once && fittedFor(path, own, app_token)
      if (fitted && fitted.status >= 0) service.handle(path, { ...fitted.request, app_token })
    }

    const requests = signedIn.flatMap(([path]) => {
      const [theirs, mine] = [sampleRequest(path), fittedFor(path, own, app_token)]
      const mixed = [...theirs.naming].map(([name, any]) => ({ ...mine.request, [name]: theirs.request[name] ?? any }))
      return [theirs.request, ...mixed].map((request) => ({ path, request }))
    })
    const pages = Object.entries(webPages()).map(([path, page]) => {
      const ask = (request: Request) => ({ status: showPage(service, page, { ...request, app_token: OWNER }).status ? -1 : 1 })
      const { status, request } = fitting(page.fields, records, ask)
      if (status < 0) faults.add(`no guess opens the page ${path}`)
      return { path, request, page }
    })
    const shown = () =>
      pages.map(({ page, request }) => JSON.stringify(clock.at(now, () => showPage(service, page, { ...request, app_token }))))
    const answers = () =>
      requests.map(({ path, request }) => {
        const { reply, failure } = clock.at(now, () => attempt(path, { ...request, app_token }))
        const written = [...stores, removals].flatMap((spy) => spy.mock.contexts as Records[])
        if (written.some(({ company }) => others.includes(company!))) faults.add(`${path} writes in another company`)
        if (failure) faults.add(failure)
        return JSON.stringify(reply)
      })

    const beside = [...answers(), ...shown()]
    const tables = service.store.statement(`SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT GLOB '*sql*'`).pluck().all()
    for (const table of tables.filter((name) => !COMMON_TABLES.includes(name as string)))
      service.store.statement(`DELETE FROM ${table} WHERE ${table === Companies.name ? 'id' : 'company'} != ?`).run(own.company)
    const alone = [...answers(), ...shown()]
    for (const [at, { path, request }] of [...requests, ...pages].entries())
      if (alone[at] !== beside[at]) faults.add(`${path} ${JSON.stringify(request)} is answered ${beside[at]!.slice(0, 200)}`)
  })
  expect([...faults]).toEqual([])
}, 180_000)

test("nobody reads the number with which another company's owner signs in", () => {
  const NUMBER = '13700000008'
  const told = takenBack(() => {
    const theirs = records.of(openCompany(service.store, '邻家商行', { user_name: '邻家老板', mobile_phone: NUMBER }))
    const asking =
      (app_token: string): Ask =>
      (path: string, fields = {}) => {
        const reply = service.handle(path, { ...fields, app_token })
        expect(reply.status, `${path}: ${reply.msg}`).toBeGreaterThanOrEqual(0)
        return reply as never
      }
    const [ask, askHere] = [service.sessions.open(theirs.first(Accounts)!.user_id), OWNER].map(asking) as [Ask, Ask]
    // A neighbour that sells, settles with this company, and buys from it and sells to it.
    theirs.change(Warehouses, theirs.first(Warehouses, { ismain: 1 })!.w_id, { region: records.first(Warehouses, { ismain: 1 })!.region })
    ask('/api/goods/add_edit_goods', { goods_name: '邻家的米', shop_price: 1, is_on_sale: 1 })
    const alliance = ask('/api/custom/supplier_apply_insert', { type: '1', supplier_id: records.company }).data
    askHere('/api/custom/apply_edit', { ...alliance, audit_status: '1' })
    const { suppliers_id } = ask('/api/suppliers/add_edit', { suppliers_name: '永顺食品批发' }).data
    ask('/api/suppliers/add_scm', { suppliers_id, to_supplier_id: records.company })
    askHere('/api/custom/confirm_scm', { id: askHere('/api/custom/get_scm_list', { page: 1 }).data[0]!.id, status: '1' })
    const supplier = askHere('/api/suppliers/add_edit', { suppliers_name: '邻家商行' }).data
    askHere('/api/suppliers/add_scm', { ...supplier, to_supplier_id: theirs.company })
    ask('/api/custom/confirm_scm', { id: ask('/api/custom/get_scm_list', { page: 1 }).data[0]!.id, status: '1' })
    askHere('/api/suppliers/search_scm_goods', { ...supplier, page: 1 })

    return [...service.endpoints].flatMap(([path, { open }]) => {
      const requests = open ? [] : [{}, { page: 1, limit: 1000 }, sampleRequest(path).request]
      return requests.some((request) => JSON.stringify(attempt(path, { ...request, app_token: OWNER }).reply).includes(NUMBER))
        ? [path]
        : []
    })
  })
  expect(told).toEqual([])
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
