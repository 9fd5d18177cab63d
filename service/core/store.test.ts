import { cpSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Database from 'libsql'
import { expect, test } from 'vitest'
import { faultAtStart } from './start-faults'
import { anyHas, areHeld, DATA_VERSION, kind, type Order, Store, type Where } from './store'

interface Thing {
  thing_id: number
  name: string
  price: number
  day: string
}
const Things = kind<Thing>('test_things')({
  id: 'thing_id',
  columns: { name: 'text', price: 'whole', day: 'text' },
  indexes: [['name']],
  firstId: 1000,
})

test('records are found by their conditions, within their own company', () => {
  const store = new Store()
  const mine = store.company(1)
  const names = ['大米', '菜籽油', '花椒 A', '100%_果汁']
  const [rice] = names.map((name, at) => mine.add(Things, { name, price: at * 100, day: `2026-12-0${at + 1}` }))
  store.company(2).add(Things, { name: '大米', price: 5, day: '2026-12-01' })

  const found = (where: Where, order?: Order<typeof Things>) => mine.find(Things, { where, order }).map((thing) => thing.name)
  expect(rice!.thing_id).toBe(1000)
  expect(found({})).toEqual([...names].reverse())
  expect(found({ name: { has: 'a' } })).toEqual(['花椒 A'])
  expect(found({ name: { has: '%_' } })).toEqual(['100%_果汁'])
  expect(found({ name: { has: ' A 花' } })).toEqual(['花椒 A'])
  expect(found({ name: { has: '花椒a' } })).toEqual(['花椒 A'])
  expect(found({ any: anyHas('油 03', 'name', 'day') })).toEqual([])
  expect(found({ any: anyHas('油 02', 'name', 'day') })).toEqual(['菜籽油'])
  expect(found({ any: anyHas('油02', 'name', 'day') })).toEqual([])
  expect(found({ day: { from: '2026-12-02', to: '2026-12-03' }, name: { has: '' } }, ['price'])).toEqual(['菜籽油', '花椒 A'])
  expect(found({ any: [{ name: '大米' }, { price: { above: 200 } }], price: undefined })).toEqual(['100%_果汁', '大米'])
  expect(found({ thing_id: [1000, 1002] })).toEqual(['花椒 A', '大米'])
  for (const others of [0, 1, 20]) expect(found({ price: [0, 100, ...Array(others).keys()] })).toEqual(['菜籽油', '大米'])
  expect(found({ price: [] })).toEqual([])
  expect([mine.count(Things, { price: { not: 0 } }), mine.sum(Things, 'price')]).toEqual([3, 600])
  expect(() => found({ 'price; DROP TABLE test_things': 1 })).toThrow('has no column')

  const other = store.company(2)
  expect([other.get(Things, 1000), other.change(Things, 1000, { price: 1 }), other.remove(Things, 1000)]).toEqual([
    undefined,
    undefined,
    false,
  ])
  expect(mine.change(Things, 1000, { price: 7 })).toMatchObject({ name: '大米', price: 7 })
  store.close()
})

test('a list has the beginnings of long texts, and a record its own whole', () => {
  const Pages = kind<{ id: number; title: string; body: string }>('test_pages')({ long: ['body'] })
  const records = new Store().company(1)
  const pages = ['短', '长'.repeat(100_000)].map((body) => records.add(Pages, { title: '关于', body }))
  expect(records.find(Pages, { order: ['id'] })).toEqual([pages[0], { ...pages[1], body: '长'.repeat(1000) }])
  expect(records.get(Pages, pages[1]!.id)).toEqual(pages[1])
  expect(records.find(Pages, { limit: 2 })[0]!.body).toHaveLength(1000)
})

test('what is called as somebody typed comes first, then what begins so', () => {
  const records = new Store().company(1)
  for (const name of ['永兴（城东）', '花生油', '花生油 5L', '鲁花花生油', 'XO酱', '100%油', '100度油'])
    records.add(Things, { name, price: 0, day: '' })
  const first = (text: string) =>
    records.find(Things, { where: { name: { has: text } }, calledFirst: [text, 'name'] }).map(({ name }) => name)
  expect(first('花生油')).toEqual(['花生油', '花生油 5L', '鲁花花生油'])
  expect(first('花生油 5L')).toEqual(['花生油 5L'])
  expect(first('油')).toEqual(['100度油', '100%油', '鲁花花生油', '花生油 5L', '花生油'])
  expect([first('xo酱'), first('100%'), first(' ')[0]]).toEqual([['XO酱'], ['100%油'], '100度油'])
  expect(first('永兴(城东)')).toEqual(['永兴（城东）'])
  // A number to call and a code are found by the same hyphens.
  for (const name of ['13820260012', '138-2026-0012']) records.add(Things, { name, price: 0, day: '' })
  expect(first('138-2026-0012')).toEqual(['138-2026-0012', '13820260012'])
  expect(areHeld('永兴(城东)', '永兴（城东）')).toBe(true)
  expect(areHeld('永兴13800138000', '13800138000', '永兴超市')).toBe(true)
  expect(areHeld('永兴XS20261228-0009', '永兴超市', 'XS20261228-0009')).toBe(true)
})

test('only the latest statements are kept', () => {
  const store = new Store()
  const [often, once] = [store.statement('SELECT 0'), store.statement('SELECT 1')]
  for (let at = 2; at < 1000; at++) {
    store.statement(`SELECT ${at}`)
    store.statement('SELECT 0')
  }
  expect([store.statement('SELECT 0') === often, store.statement('SELECT 1') === once]).toEqual([true, false])
})

test('a failed transaction leaves nothing, a finished one outlives the process', () => {
  const folder = mkdtempSync(join(tmpdir(), 'store-'))
  const store = new Store(join(folder, 'test.db'))
  const records = store.company(1)
  store.transaction(() => records.add(Things, { name: '留下', price: 0, day: '' }))
  expect(() =>
    store.transaction(() => {
      records.add(Things, { name: '撤回', price: 0, day: '' })
      throw new Error('refused')
    }),
  ).toThrow('refused')
  // A copy of the files as they lie there now is what a kill would leave.
  const left = mkdtempSync(join(tmpdir(), 'store-'))
  cpSync(folder, left, { recursive: true })
  const again = new Store(join(left, 'test.db'))
  expect(
    again
      .company(1)
      .find(Things)
      .map((thing) => thing.name),
  ).toEqual(['留下'])
  again.close()
  store.close()
  for (const each of [folder, left]) rmSync(each, { recursive: true })
})

test('a file serves one process at a time, and a clean stop leaves it whole', () => {
  const folder = mkdtempSync(join(tmpdir(), 'store-'))
  const file = join(folder, 'test.db')
  const store = new Store(file)
  expect(() => new Store(file, 10)).toThrow('locked')
  store.company(1).add(Things, { name: '大米', price: 0, day: '' })
  store.close()
  expect(readdirSync(folder)).toEqual(['test.db'])
  const again = new Store(file)
  expect(again.company(1).count(Things)).toBe(1)
  again.close()
  rmSync(folder, { recursive: true })
})

test('totals are grouped by columns and periods, within the company', () => {
  const store = new Store()
  const records = store.company(1)
  for (const [name, price, day] of [
    ['米', 3, '2026-11-30 23:59:59'],
    ['米', 4, '2026-12-01 00:00:00'],
    ['油', 9, '2026-12-02 08:00:00'],
  ] as const)
    records.add(Things, { name, price, day })
  store.company(2).add(Things, { name: '米', price: 100, day: '2026-12-01' })

  expect(records.totals(Things, { by: ['name'], sums: { amount: 'price' }, order: ['amount'], limit: 1 })).toEqual([
    { name: '米', amount: 7, count: 2 },
  ])
  expect(records.totals(Things, { per: ['month', 'day'], sums: { price: 'price', squared: ['price', 'price'] } })).toEqual([
    { period: '2026-11', price: 3, squared: 9, count: 1 },
    { period: '2026-12', price: 13, squared: 97, count: 2 },
  ])
  expect(records.totals(Things, { where: { name: '盐' }, sums: { amount: 'price' } })).toEqual([{ amount: 0, count: 0 }])
  // @ts-expect-error what is no column does not compile
  expect(() => records.totals(Things, { by: ['colour'] })).toThrow('has no column')
})

test("saving adds or changes, and never reaches another company's record", () => {
  const store = new Store()
  const [mine, other] = [store.company(1), store.company(2)]
  const { thing_id } = mine.save(Things, 0, { name: '米', price: 3 }, { day: 'first' })
  mine.save(Things, thing_id, { name: '大米', price: 4 }, { day: 'second' })
  // @ts-expect-error a new record would lack its day
  expect(() => other.save(Things, thing_id, { name: '盐', price: 1 })).toThrow('没有找到记录')
  expect(() => other.need(Things, thing_id, '没有这个')).toThrow('没有这个')
  expect(mine.need(Things, thing_id)).toEqual({ thing_id, name: '大米', price: 4, day: 'first' })
})

test('a file of an older version gets the new columns and indexes, also for its old records', () => {
  const folder = mkdtempSync(join(tmpdir(), 'store-'))
  const old = new Database(join(folder, 'test.db'))
  old.exec('CREATE TABLE test_things (id INTEGER PRIMARY KEY AUTOINCREMENT, company INTEGER NOT NULL, data TEXT NOT NULL)')
  old.exec(`INSERT INTO test_things (company, data) VALUES (1, '{"name":"米","price":3}')`)
  old.exec('CREATE INDEX test_things_data_index ON test_things (data)')
  old.close()
  const store = new Store(join(folder, 'test.db'))
  const indexes = store.statement(`SELECT name FROM pragma_index_list('test_things') ORDER BY name`).pluck().all()
  expect(indexes).toEqual(['test_things_index', 'test_things_name_index'])
  expect(store.company(1).sum(Things, 'price', { name: '米' })).toBe(3)
  store.close()
  rmSync(folder, { recursive: true })
})

test('a file of a later version is refused as it is, and whoever starts the service reads what to do', () => {
  const folder = mkdtempSync(join(tmpdir(), 'store-'))
  const file = join(folder, 'test.db')
  new Store(file).close()
  const later = new Database(file)
  later.exec(`PRAGMA user_version = ${DATA_VERSION + 1}`)
  later.exec('DROP TABLE test_things')
  later.close()
  function start() {
    try {
      new Store(file).close()
    } catch (error) {
      return faultAtStart(error as Error, { PORT: '', DATA_DIR: folder })
    }
  }
  for (const fault of [start(), start()]) expect(fault).toContain('由更新的版本写过')
  const left = new Database(file)
  expect(left.prepare(`SELECT name FROM sqlite_master WHERE name = 'test_things'`).all()).toEqual([])
  left.close()
  rmSync(folder, { recursive: true })
})
