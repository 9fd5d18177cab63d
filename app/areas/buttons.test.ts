// Taps every button that needs nothing typed, on every page, and compares what the service's log says was done with the list in
// `__snapshots__`: a batch button with the wrong code, or one that calls the twin page's endpoint, shows there alone. A new button
// adds a line by `npx vitest run app/areas/buttons -u`; read what else has changed before you keep it.
import { beforeEach, expect, test, vi } from 'vitest'
import { address, type PageTable } from '@/app/platform/page-stack'
import { paths as purchasingPaths } from './purchasing/paths'
import { paths as salesPaths } from './sales-orders/paths'
import type { askService, Path } from '@/app/shell/request'
import { openApp } from '@/app/testing/app'
import { tapEach } from '@/app/testing/buttons'
import type { SampleQueries } from '@/app/testing/walk'
import { OperationLog } from '@/service/core/operation-log'
import { type Kind, Records } from '@/service/core/store'

const tables = import.meta.glob<PageTable>('./*/pages.ts', { eager: true, import: 'default' })
const samples = import.meta.glob<SampleQueries>('./*/walk.ts', { eager: true, import: 'default' })
const paths = import.meta.glob<Record<string, string>>('./*/paths.ts', { eager: true, import: 'paths' })
const areas = Object.keys(tables).map((file) => file.split('/')[1]!)

/** The reviews of several kinds of documents: which one comes first depends on the second in which it was written. */
const MIXED = [salesPaths.review, purchasingPaths.review]

const NOTES = ['saves', 'answered_requests', 'operation_log']
/** The fields that an edit gave another value, and what it added. A form that is saved untouched does neither. */
const changed = new Set<string>()
const { add, change } = Records.prototype
beforeEach(() => {
  vi.spyOn(Records.prototype, 'add').mockImplementation(function (this: Records, table: Kind, record) {
    if (!NOTES.includes(table.name)) changed.add(`+${table.name}`)
    return add.call(this, table, record)
  })
  vi.spyOn(Records.prototype, 'change').mockImplementation(function (this: Records, table: Kind, id, fields) {
    const before = this.get(table, id) as Record<string, unknown> | undefined
    for (const [name, value] of Object.entries(fields)) if (JSON.stringify(before?.[name]) !== JSON.stringify(value)) changed.add(name)
    return change.call(this, table, id, fields)
  })
})

test.each(areas)('the buttons of %s do what they say', async (area) => {
  const app = await openApp()
  const { service, ask } = app
  const newest = () => service.store.everywhere().first(OperationLog, {}, ['-id'])
  const queries =
    (await samples[`./${area}/walk.ts`]?.((async (path: Path, fields: object) => ask(path, fields)) as typeof askService)) ?? {}
  const nameOf = new Map(Object.entries(paths[`./${area}/paths.ts`] ?? {}).map(([name, path]) => [path, name]))

  const done: string[] = []
  for (const page of Object.keys(tables[`./${area}/pages.ts`]!)) {
    const [query] = [queries[page] ?? {}].flat()
    await tapEach(app, address(page, { ...query }), () => {
      const last = newest()?.id
      changed.clear()
      return (caption) => {
        const entry = newest()
        if (!entry || entry.id === last) return
        // The record's name or number follows the deed.
        const [told = ''] = entry.log_info.split(' ')
        const deed = MIXED.includes(page) ? told.slice(0, 2).replace('同意', '审核') : told
        const fields = deed.startsWith('修改') ? [...changed].sort() : []
        done.push(`${nameOf.get(page) ?? page} ${caption}: ${[deed, ...fields].join(' ')}`)
      }
    })
  }
  expect(done.join('\n')).toMatchSnapshot()
})
