// Taps every button that needs nothing typed, on every page, and compares what the service's log says was done with the list in
// `__snapshots__`: a batch button with the wrong code, or one that calls the twin page's endpoint, shows there alone. A new button
// adds a line by `npx vitest run app/areas/buttons -u`; read what else has changed before you keep it.
import { beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/app/platform/dialogs'
import { address, type PageTable } from '@/app/platform/page-stack'
import { paths as purchasingPaths } from './purchasing/paths'
import { paths as salesPaths } from './sales-orders/paths'
import type { askService, Path } from '@/app/shell/request'
import { openApp, settle, tap } from '@/app/testing/app'
import type { SampleQueries } from '@/app/testing/walk'
import { OperationLog } from '@/service/core/operation-log'
import { type Kind, Records } from '@/service/core/store'

const tables = import.meta.glob<PageTable>('./*/pages.ts', { eager: true, import: 'default' })
const samples = import.meta.glob<SampleQueries>('./*/walk.ts', { eager: true, import: 'default' })
const paths = import.meta.glob<Record<string, string>>('./*/paths.ts', { eager: true, import: 'paths' })
const areas = Object.keys(tables).map((file) => file.split('/')[1]!)

/** They open the camera, or only change the form. */
const IDLE = /扫|重置|取消|返回|筛选|^新增|^添加/
/** The first, while the form is as it was stored. */
const SAVES = /保存|提交|确定/
/** The reviews of several kinds of documents: which one comes first depends on the second in which it was written. */
const MIXED = [salesPaths.review, purchasingPaths.review]
const buttons = () => [...document.querySelectorAll<HTMLButtonElement>('section.page button:not(:disabled)')]

const dots = () => buttons().filter((button) => button.matches('.more-actions'))

/** The captions on the page, and those behind "…" with the place of the first one that has them. */
async function captionsOf() {
  const found = new Map<string, number | undefined>()
  const keep = (caption: string, behind?: number) => found.has(caption) || found.set(caption, behind)
  for (const button of buttons()) {
    const at = dots().indexOf(button)
    if (at < 0) keep(captionOf(button))
    else {
      button.click()
      for (const name of dialogs.sheet!.request) keep(name, at)
      dialogs.sheet!.answer(-1)
      await settle()
    }
  }
  return [...found].filter(([caption]) => tells(caption)).sort(([one], [other]) => Number(SAVES.test(other)) - Number(SAVES.test(one)))
}
const captionOf = (button: HTMLElement) => (button.role === 'switch' ? '开关' : button.textContent.trim().replace(/\(\d+\)$/, ''))
/** Longer ones are rows to choose from. */
const tells = (caption: string) => caption && caption.length < 7 && !IDLE.test(caption)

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
  const { service, ask, restart, requests } = await openApp()
  const run = (sql: string) => service.store.statement(sql).run()
  const newest = () => service.store.everywhere().first(OperationLog, {}, ['-id'])
  const queries =
    (await samples[`./${area}/walk.ts`]?.((async (path: Path, fields: object) => ask(path, fields)) as typeof askService)) ?? {}
  const nameOf = new Map(Object.entries(paths[`./${area}/paths.ts`] ?? {}).map(([name, path]) => [path, name]))

  const done: string[] = []
  for (const page of Object.keys(tables[`./${area}/pages.ts`]!)) {
    const [query] = [queries[page] ?? {}].flat()
    async function open() {
      await restart(address(page, { ...query }))
      dialogs.modals = []
    }
    await open()
    for (const [caption, behind] of await captionsOf()) {
      run('SAVEPOINT tap')
      const [last, asked] = [newest()?.id, requests.length]
      const find = () => (behind === undefined ? buttons().find((button) => captionOf(button) === caption) : dots()[behind])
      // What stands below a list is about the rows that are ticked.
      if (!find()?.closest('article'))
        document.querySelector<HTMLElement>('section.page article [role=checkbox][aria-checked=false]')?.click()
      await settle()
      changed.clear()
      find()?.click()
      if (behind !== undefined) dialogs.sheet?.answer(dialogs.sheet.request.indexOf(caption))
      await settle()
      for (let question = 0; question < 2 && dialogs.modals.length; question++) await tap(dialogs.modals[0]!.request.confirmText ?? '确定')
      const entry = newest()
      if (entry && entry.id !== last) {
        // The record's name or number follows the deed.
        const [told = ''] = entry.log_info.split(' ')
        const deed = MIXED.includes(page) ? told.slice(0, 2).replace('同意', '审核') : told
        const fields = deed.startsWith('修改') ? [...changed].sort() : []
        done.push(`${nameOf.get(page) ?? page} ${caption}: ${[deed, ...fields].join(' ')}`)
      }
      for (const step of ['ROLLBACK TO tap', 'RELEASE tap']) run(step)
      if (requests.length > asked || dialogs.modals.length || !find()) await open()
    }
  }
  expect(done.join('\n')).toMatchSnapshot()
})
