// Opens every page, or those of some areas: AREA=goods,customers npm run walk -- every-page
import { availableParallelism } from 'node:os'
import axe from 'axe-core'
import { expect, test } from 'vitest'
import { openPhone } from './browser'
import { watchFields } from './fields'
import { account, pagesOf, phoneAt, SIGN_IN } from './pages'
import { PASSWORD } from './service'

const PHONES = Math.min(6, availableParallelism())
/** the smallest phone: what fits here fits all */
const WIDTH = 320

/** Runs in the page: what reaches beyond the screen's edge, unless it lies in something that is meant to scroll or cut it. */
function tooWide() {
  const held = (element: Element | null): boolean =>
    !!element &&
    !element.matches('.page, .body, .van-pull-refresh') &&
    (getComputedStyle(element).overflowX !== 'visible' || held(element.parentElement))
  const wide = [...document.querySelectorAll('section.page *')].find(
    (element) =>
      element.getBoundingClientRect().right > document.documentElement.clientWidth + 1 &&
      !held(element.parentElement) &&
      !element.closest('.report-table.whole'),
  )
  return wide ? [wide.outerHTML.slice(0, 160)] : []
}

/** Runs in the page: a phone number or an amount that goes on in the next line, where it is misread. */
function broken() {
  const texts = document.createTreeWalker(document.querySelector('section.page:last-of-type')!, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  for (let text; (text = texts.nextNode());) {
    if (!/^\s*(1\d{10}|0\d{2,3}-\d{7,8}|[-+]?¥?[\d,]+\.\d\d)\s*$/.test(text.textContent!)) continue
    range.selectNodeContents(text)
    if (new Set([...range.getClientRects()].map(({ top }) => top)).size > 1) return [text.textContent!.trim()]
  }
  return []
}

/** Runs in the page. */
async function seriousFindings() {
  const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({
    runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
    resultTypes: ['violations'],
    selectors: false,
    preload: false,
  })
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .map(({ id, nodes: [first] }) => `${id}: ${first!.html.slice(0, 160)} ${first!.any[0]?.message ?? ''}`)
}

test('every page opens without an error, fits a small phone and can be read aloud', { timeout: 600_000 }, async () => {
  const { browser, address: service, page: unused, close } = await openPhone()
  await unused.close()
  const faults = new Set<string>()

  async function walk(pages: Awaited<ReturnType<typeof pagesOf>>, signedIn?: Awaited<ReturnType<typeof account>>) {
    if (!pages.length) return
    const { page, visit } = await phoneAt(browser, service, signedIn, WIDTH)
    let at = ''
    const tell = (fault: string) => faults.add(`${at}: ${fault}`)
    page.setDefaultTimeout(15_000)
    page.on('pageerror', (error) => tell(String(error)))
    watchFields(page, tell)
    page.on('response', (response) => response.status() >= 500 && tell(`the service failed at ${response.url()}`))
    page.on('console', (message) => message.type() === 'error' && tell(message.text()))
    await page.addStyleTag({ content: '*, ::before, ::after { animation: none !important; transition: none !important }' })
    await page.evaluate(axe.source)

    async function check(address: string) {
      await visit((at = address))
      if (
        await page
          .locator('section.page')
          .getByText(/请返回上一页/)
          .count()
      )
        tell("finds no record: give it an id in its area's walk.ts")
      for (const wide of await page.evaluate(tooWide)) tell(`wider than ${WIDTH} px: ${wide}`)
      for (const number of await page.evaluate(broken)) tell(`breaks a number: ${number}`)
      for (const finding of await page.evaluate(seriousFindings)) tell(finding)
    }

    for (let next; (next = pages.shift());) {
      const { path, addresses } = next
      try {
        // A pasted address may lack its id.
        if (!addresses.includes(path)) await visit((at = path))
        for (const address of addresses) await check(address)
      } catch (error) {
        tell(String(error))
      }
    }
    await page.close()
  }

  try {
    const admin = await account(service, PASSWORD)
    const all = await pagesOf(process.env.AREA, admin)
    const inside = all.filter(({ path }) => path !== SIGN_IN)
    const phones = Array.from({ length: Math.min(PHONES, Math.ceil(inside.length / 20)) }, () => walk(inside, admin))
    await Promise.all([...phones, walk(all.filter(({ path }) => path === SIGN_IN))])
  } finally {
    await close()
  }
  expect([...faults].sort().join('\n')).toBe('')
})
