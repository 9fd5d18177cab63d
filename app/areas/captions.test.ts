// Opens every page with amounts that stand for their fields' names, and keeps in `__snapshots__` which field is shown under which
// caption: 已收款 and 已退货 that have changed places show there alone. After a change of a page, read what
// `npx vitest run app/areas/captions -u` has changed before you keep it.
import { expect, test, vi } from 'vitest'
import { address, type PageTable } from '@/app/platform/page-stack'
import type { askService, Path } from '@/app/shell/request'
import { openApp } from '@/app/testing/app'
import type { SampleQueries } from '@/app/testing/walk'

const tables = import.meta.glob<PageTable>('./*/pages.ts', { eager: true, import: 'default' })
const samples = import.meta.glob<SampleQueries>('./*/walk.ts', { eager: true, import: 'default' })
const paths = import.meta.glob<Record<string, string>>('./*/paths.ts', { eager: true, import: 'paths' })
const sources = import.meta.glob<string>(['/app/**/*.vue', '/contract/*.ts'], { eager: true, query: '?raw', import: 'default' })
const texts = new Set(Object.values(sources).flatMap((source) => source.match(/\p{Script=Han}+/gu) ?? []))
const areas = Object.keys(tables).map((file) => file.split('/')[1]!)

const names = new Map<string, string>()
/** The same amount for a field on every run, whatever other fields there are. */
function amountOf(name: string) {
  let code = [...name].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 8999, 7)
  while ((names.get(`${1000 + code}.37`) ?? name) !== name) code = (code + 1) % 8999
  const amount = `${1000 + code}.37`
  names.set(amount, name)
  return amount
}
const named = (reply: unknown) =>
  JSON.parse(JSON.stringify(reply), (name, value) => (typeof value === 'string' && /^-?\d+\.\d\d$/.test(value) ? amountOf(name) : value))

const AMOUNT = /(\d,?\d{3}\.37)(?!\d)/g
const ownText = (element: HTMLElement) =>
  element instanceof HTMLInputElement
    ? element.value
    : [...element.childNodes].map((node) => (node.nodeType === Node.TEXT_NODE ? node.textContent : '')).join('')

/** What stands right before an amount in its row, or above it in a table, as long as it is the app's own: a name of goods is no caption. */
function captionOf(amount: string, within: HTMLElement): string {
  const cell = within.closest('td')
  if (cell) return cell.closest('table')!.querySelectorAll('th')[cell.cellIndex]!.textContent
  const before = within.textContent.split(amount)[0]!.replace(/[\s:：¥￥(（-]+$/, '')
  if (!before && !within.matches('section.page, article')) return captionOf(amount, within.parentElement!)
  const word = before.match(/\p{Script=Han}+$/u)?.[0] ?? ''
  if (texts.has(word)) return word
  for (let from = 1; word.length - from > 3; from++) if (texts.has(word.slice(from))) return word.slice(from)
  return ''
}

/** Each amount on the page with its caption. */
function captions() {
  const found = new Set<string>()
  for (const element of document.querySelectorAll<HTMLElement>('section.page *'))
    for (const [amount] of ownText(element).matchAll(AMOUNT)) {
      const name = names.get(amount.replace(',', ''))
      if (name) found.add(`${captionOf(amount, element)}: ${name}`)
    }
  return found
}

test.each(areas)('the captions of %s stand beside their figures', async (area) => {
  const { service, ask, restart } = await openApp()
  const queries =
    (await samples[`./${area}/walk.ts`]?.((async (path: Path, fields: object) => ask(path, fields)) as typeof askService)) ?? {}
  const nameOf = new Map(Object.entries(paths[`./${area}/paths.ts`] ?? {}).map(([name, path]) => [path, name]))
  const handle = service.handle.bind(service)
  vi.spyOn(service, 'handle').mockImplementation((...request) => named(handle(...request)))
  const shown: string[] = []
  for (const page of Object.keys(tables[`./${area}/pages.ts`]!)) {
    const lines = new Set<string>()
    for (const query of [queries[page] ?? {}].flat()) {
      await restart(address(page, { ...query }))
      for (const caption of captions()) lines.add(`${nameOf.get(page) ?? page} ${caption}`)
    }
    shown.push(...lines)
  }
  expect(shown.join('\n')).toMatchSnapshot()
})
