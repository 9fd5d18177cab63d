import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { kind, Store, type Where } from './store'

interface Thing {
  thing_id: number
  name: string
  price: number
  day: string
}
const Things = kind<Thing>('test_things', {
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

  const found = (where: Where, order?: string[]) => mine.find(Things, { where, order }).map((thing) => thing.name)
  expect(rice!.thing_id).toBe(1000)
  expect(found({})).toEqual(names.toReversed())
  expect(found({ name: { has: 'a' } })).toEqual(['花椒 A'])
  expect(found({ name: { has: '%_' } })).toEqual(['100%_果汁'])
  expect(found({ day: { from: '2026-12-02', to: '2026-12-03' }, name: { has: '' } }, ['price'])).toEqual(['菜籽油', '花椒 A'])
  expect(found({ any: [{ name: '大米' }, { price: { above: 200 } }], price: undefined })).toEqual(['100%_果汁', '大米'])
  expect(found({ thing_id: [1000, 1002] })).toEqual(['花椒 A', '大米'])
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

test('a failed transaction leaves nothing, a finished one outlives the process', () => {
  const folder = mkdtempSync(join(tmpdir(), 'store-'))
  const store = new Store(join(folder, 'test.db'))
  const records = store.company(1)
  store.transaction(() => records.add(Things, { name: '留下' }))
  expect(() =>
    store.transaction(() => {
      records.add(Things, { name: '撤回' })
      throw new Error('refused')
    }),
  ).toThrow('refused')
  // Not closed, as if it had been killed.
  const again = new Store(join(folder, 'test.db'))
  expect(
    again
      .company(1)
      .find(Things)
      .map((thing) => thing.name),
  ).toEqual(['留下'])
  again.close()
  store.close()
  rmSync(folder, { recursive: true })
})
