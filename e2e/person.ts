// Somebody with a phone in the hand: what they tap, type and read. Every step waits for what the screen shows.
import type { Page } from 'playwright-core'
import { expect } from 'vitest'

export const PATIENCE = 30_000

export type Person = ReturnType<typeof personAt>

export function personAt(page: Page, address: string) {
  page.setDefaultTimeout(PATIENCE)
  const shown = { visible: true }
  const text = (words: string, within = page.locator('body')) => within.getByText(words, { exact: true }).filter(shown).last()
  const sheets = page.getByRole('dialog')
  const card = page.locator('article').filter(shown).first()

  async function tap(...words: string[]) {
    for (const each of words) await text(each).click()
  }

  /** Taps in the sheet or question on top, until it has closed. */
  async function answer(...words: string[]) {
    // Held as an element, since the next sheet may take its place at once.
    const has = page.getByText(words[0]!, { exact: true })
    const sheet = await sheets.filter({ has }).last().elementHandle()
    for (const each of words) await text(each, sheets).click()
    await sheet!.waitForElementState('hidden')
  }

  async function openWorkbench() {
    await page.goto('about:blank')
    await page.goto(`${address}/#/pages/index/new-home`)
  }

  return {
    page,
    tap,
    answer,
    openWorkbench,
    /** from the tab 功能 down the tree */
    async open(...nodes: string[]) {
      await openWorkbench()
      await page.locator('.tabs button', { hasText: '功能' }).click()
      const tree = page.locator('.function-tree')
      // A count of what waits may follow the name.
      for (const node of nodes) await tree.getByRole('button', { name: new RegExp(`^${node}[ \\d]*$`) }).click()
      await tree.waitFor({ state: 'hidden' })
    },
    tab: (name: string) => page.getByRole('tab', { name }).click(),
    /** by caption or placeholder */
    async type(fields: Record<string, string>) {
      for (const [name, value] of Object.entries(fields)) {
        const named = page.getByLabel(new RegExp(`^\\*?${name}$`)).or(page.getByPlaceholder(name, { exact: true }))
        await named.and(page.locator('input, textarea')).filter(shown).last().fill(value)
      }
    },
    async choose(row: string, ...words: string[]) {
      await tap(row)
      await answer(...words)
    },
    /** A form that was saved goes by itself; a refused one stays. */
    async save(button: string, confirmation?: string) {
      const form = page.url()
      await tap(button)
      if (confirmation) await answer(confirmation)
      await page.waitForURL((url) => url.href !== form)
    },
    tapOnCard: (button: string) => text(button, card).click(),
    /** Takes the step that the first card offers; once it is done, the card no longer does. */
    async decide(button: string, confirmation = '确定') {
      await text(button, card).click()
      await answer(confirmation)
      await text(button, card).waitFor({ state: 'hidden' })
    },
    async reads(...passages: string[]) {
      const screen = async () => (await page.locator('body').innerText()).replace(/\s+/g, ' ')
      for (const passage of passages) await expect.poll(screen, { timeout: PATIENCE }).toContain(passage)
    },
  }
}
