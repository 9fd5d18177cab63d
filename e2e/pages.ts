// The pages of the areas with ids from the sample company, and how to open them: for the walk through every page and `npm run look`.
import type { Browser, Page, Request } from 'playwright-core'
import { address, type PageTable } from '@/app/platform/page-stack'
import type { SampleQueries } from '@/app/testing/walk'

const tables = import.meta.glob<PageTable>('../app/areas/*/pages.ts', { eager: true, import: 'default' })
const samples = import.meta.glob<SampleQueries>('../app/areas/*/walk.ts', { eager: true, import: 'default' })

export const SIGN_IN = 'pages/index/login/login'

/** Signs in at the service, without the app. */
export async function account(service: string, password: string) {
  const post = async (path: string, fields: object) => {
    const sent = { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(fields) }
    return (await fetch(service + path, sent)).json()
  }
  const { data } = await post('/api/index/login', { user_name: 'admin', password })
  const stored = {
    app_token: data.app_token,
    user_info: data,
    login_status: 1,
    supplierbalance: data.supplier_balance,
    user_id: data.user_id,
    login_account_now: data.user_name,
  }
  return {
    ask: (path: string, fields?: object) => post(path, { app_token: data.app_token, ...fields }),
    /** what a phone has stored when it is signed in */
    localStorage: Object.entries(stored).map(([key, value]) => ({ name: `tavrin.${key}`, value: JSON.stringify(value ?? '') })),
  }
}
type Account = Awaited<ReturnType<typeof account>>

/** The pages of some areas ("goods,customers") or of all, each with the addresses under which it shows something. */
export async function pagesOf(areas: string | undefined, { ask }: Account) {
  const found: { path: string; addresses: string[] }[] = []
  for (const area of areas ? areas.split(',') : Object.keys(tables).map((file) => file.split('/').at(-2)!)) {
    const table = tables[`../app/areas/${area}/pages.ts`]
    if (!table) throw new Error(`no area "${area}" has a pages.ts`)
    const queries = (await samples[`../app/areas/${area}/walk.ts`]?.(ask)) ?? {}
    const stray = Object.keys(queries).find((path) => !(path in table))
    if (stray) throw new Error(`${area}/walk.ts names ${stray}, which is no page of that area`)
    for (const path of Object.keys(table))
      found.push({ path, addresses: [queries[path] ?? {}].flat().map((query) => address(path, { ...query })) })
  }
  return found
}

/** A phone with the app open, signed in where it is given an account. */
export async function phoneAt(browser: Browser, service: string, signedIn?: Account, width = 390) {
  const page: Page = await browser.newPage({
    viewport: { width, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    storageState: { cookies: [], origins: [{ origin: service, localStorage: signedIn?.localStorage ?? [] }] },
  })
  const underway = new Set<Request>()
  let asked = 0
  page.on('request', (request) => underway.add(request) && asked++)
  page.on('requestfinished', (request) => underway.delete(request))
  page.on('requestfailed', (request) => underway.delete(request))

  /** Waits until a page is drawn and asks for nothing more. */
  async function rest() {
    await page.locator('section.page:not([data-left])').first().waitFor({ state: 'attached' })
    const end = Date.now() + 10_000
    for (let before = -1; before !== asked || underway.size;) {
      if (Date.now() > end) throw new Error('the page does not stop asking')
      before = underway.size ? -1 : asked
      await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done, 10))))
    }
  }

  await page.goto(service)
  await rest()
  return {
    page,
    rest,
    /** Opens an address as a pasted one, without loading the app again. */
    async visit(address: string) {
      await page.evaluate(
        (address) => {
          for (const left of document.querySelectorAll<HTMLElement>('section.page')) left.dataset.left = ''
          // The same address twice would not be opened again.
          history.replaceState(history.state, '', '#')
          location.hash = `/${address}`
        },
        address.replace(/^\//, ''),
      )
      await rest()
    },
  }
}
