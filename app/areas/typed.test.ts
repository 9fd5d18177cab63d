// Fills in the forms that add something, saves them, and keeps in `__snapshots__` where each typed value was stored: one that is not
// sent, not read, or stored under another's name shows there. What is chosen has no value of its own, so the names of all that is sent
// stand there too, in brackets where nothing is stored under them. After a change of a form, read what `npx vitest run app/areas/typed -u`
// has changed before you keep it.
import { beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/app/platform/dialogs'
import { address, type PageTable, topPage } from '@/app/platform/page-stack'
import { openApp, settle, tap } from '@/app/testing/app'
import { type Kind, Records } from '@/service/core/store'

const tables = import.meta.glob<PageTable>('./*/pages.ts', { eager: true, import: 'default' })
const paths = import.meta.glob<Record<string, string>>('./*/paths.ts', { eager: true, import: 'paths' })
const areas = Object.keys(tables).map((file) => file.split('/')[1]!)

const stored: [string, object][] = []
const { add, change } = Records.prototype
beforeEach(() => {
  vi.spyOn(Records.prototype, 'add').mockImplementation(function (this: Records, table: Kind, record) {
    stored.push([table.name, record])
    return add.call(this, table, record)
  })
  vi.spyOn(Records.prototype, 'change').mockImplementation(function (this: Records, table: Kind, id, fields) {
    stored.push([table.name, fields])
    return change.call(this, table, id, fields)
  })
})

/** Where a value stands in what was stored: as text, as number or in fen. */
function placeOf(value: string, record: unknown): string | undefined {
  const same = [value, Number(value), Number(value).toFixed(2), Math.round(Number(value) * 100)]
  for (const [name, found] of Object.entries(record ?? {})) {
    if (same.includes(found as never)) return name
    const inner = typeof found === 'object' && placeOf(value, found)
    if (inner) return `${name}.${inner}`.replace(/\.\d+\./, '.')
  }
}
const placesOf = (value: string) =>
  stored
    .filter(([table]) => !NOTES.includes(table))
    .flatMap(([table, record]) => placeOf(value, record)?.replace(/^/, `${table}.`) ?? [])[0]

const isStored = (name: string) => stored.some(([table, record]) => !NOTES.includes(table) && (record as Record<string, unknown>)[name])

const NOTES = ['saves', 'operation_log']
const SAVES = /^(提交|保存|确定|确认)/
const all = <E extends HTMLElement>(selector: string, within: ParentNode = topPage()!.element!) => [...within.querySelectorAll<E>(selector)]
const button = (words: RegExp, within?: ParentNode) => all('button', within).find((each) => words.test(each.textContent.trim()))

async function click(element?: HTMLElement) {
  element?.click()
  await settle(400)
}

/** Opens a sheet and takes the first thing that it offers, or another where that is refused. */
async function choose(opener?: HTMLElement, at = 0) {
  await click(opener)
  const sheet = all('.pop-up', document).findLast((each) => each.style.display !== 'none')
  if (!opener || !sheet) return
  const offered = all('.found-goods, .pop-body button', sheet).filter((each) => !/不选|全部/.test(each.textContent))
  await click(offered[at])
  await click(button(/^确定/, sheet))
}

async function fillIn() {
  for (const folded of all('button[aria-expanded=false]')) await click(folded)
  // What is chosen can ask for more.
  for (let round = 0; round < 3; round++) {
    if (!all('.goods-line').length) await choose(button(/^((添加|新增|选择).*商品|库存)$/))
    if (!round) await choose(button(/^选择审批人/))
    for (const group of all('[role=radiogroup]')) if (!group.querySelector('.on')) await click(group.querySelector('button')!)
    for (const opener of all('button.form-row:has(.hint:not(svg)), button.field.unset')) await choose(opener, round)
  }
  const typed: [string, string][] = []
  for (const [at, field] of all<HTMLInputElement>('input:not([type]), textarea').entries()) {
    const row = field.closest<HTMLElement>('[data-row], .goods-line')
    if (field.disabled || field.readOnly || !row) continue
    const value =
      { tel: `1390000${1000 + at}`, email: `a${at}@b.cn`, decimal: `${11 + at}.5`, numeric: `${11 + at}` }[field.inputMode] ??
      // Some texts decide a figure, and show an example.
      /如：(\d+天)/.exec(field.placeholder)?.[1] ??
      `文字${at}`
    field.value = value
    for (const event of ['input', 'change', 'blur']) field.dispatchEvent(new Event(event, { bubbles: true }))
    await settle()
    typed.push([row.dataset.row ?? field.getAttribute('aria-label') ?? field.placeholder, value])
  }
  return typed
}

test.each(areas)('what is typed in %s is stored', async (area) => {
  const { restart, service } = await openApp()
  const sent = new Set<string>()
  const { handle } = service
  vi.spyOn(service, 'handle').mockImplementation((path, fields = {}, sending) => {
    const chosen = Object.entries(fields).filter(([name, value]) => name !== 'app_token' && value && value !== '0')
    if (service.endpoints.get(path)?.deed) for (const [name] of chosen) sent.add(name)
    return handle.call(service, path, fields, sending)
  })
  const nameOf = new Map(Object.entries(paths[`./${area}/paths.ts`] ?? {}).map(([name, path]) => [path, name]))
  const shown: string[] = []
  for (const page of Object.keys(tables[`./${area}/pages.ts`]!)) {
    await restart(address(page, {}))
    if (!all('[data-row]').length || !button(SAVES)) continue
    service.store.statement('SAVEPOINT form').run()
    const typed = await fillIn()
    stored.length = 0
    sent.clear()
    await click(button(SAVES))
    for (let question = 0; question < 3 && dialogs.modals.length; question++) await tap(dialogs.modals[0]!.request.confirmText ?? '确定')
    const form = nameOf.get(page) ?? page
    const names = [...sent].sort().map((name) => (isStored(name) ? name : `(${name})`))
    if (stored.length) shown.push(`${form} sends ${names.join(' ')}`)
    if (stored.length) for (const [caption, value] of typed) shown.push(`${form} ${caption}: ${placesOf(value) ?? '?'}`)
    for (const step of ['ROLLBACK TO form', 'RELEASE form']) service.store.statement(step).run()
  }
  expect(shown.join('\n')).toMatchSnapshot()
})
