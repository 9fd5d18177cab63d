// The built app in Chromium at phone size, with a service of its own.
import { type Browser, chromium, type Page } from 'playwright-core'
import { expect } from 'vitest'
import { watchFields } from './fields'
import { PASSWORD, startService } from './service'

/** `built` is the folder that holds the built app and its service. */
export async function openPhone(built?: string) {
  const { address, outbox, stop } = await startService(built)
  const browser: Browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--disable-quic', '--no-first-run'],
  })
  const errors: string[] = []
  /** Each phone has a storage of its own, so colleagues are signed in side by side. */
  async function newPhone() {
    const page: Page = await browser.newPage({
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
      deviceScaleFactor: 2,
      locale: 'zh-CN',
    })
    page.on('console', (message) => message.type() === 'error' && errors.push(`${page.url()}: ${message.text()}`))
    page.on('pageerror', (error) => errors.push(`${page.url()}: ${error}`))
    watchFields(page, (fault) => errors.push(fault))
    await page.goto(address)
    return page
  }
  const page = await newPhone()

  return {
    browser,
    page,
    address,
    newPhone,
    outbox,
    async signIn() {
      await page.getByPlaceholder('请输入账号').fill('admin')
      await page.getByPlaceholder('请输入密码').fill(PASSWORD)
      await page.getByRole('button', { name: '登录', exact: true }).click()
      await page.getByText('同意并登录').click()
      await page.locator('.tabs').waitFor()
    },
    /** asks the service as the signed-in account and resolves with the reply's `data` */
    ask: <T = unknown>(path: string, fields: object) =>
      page.evaluate(
        async ([path, fields]) => {
          const app_token = JSON.parse(localStorage.getItem('tavrin.app_token')!)
          const answer = await fetch(path, {
            method: 'POST',
            headers: { 'content-type': 'application/json' },
            body: JSON.stringify({ app_token, ...fields }),
          })
          return (await answer.json()).data
        },
        [path, fields] as const,
      ) as Promise<T>,
    /** opens a page by its path */
    open: (path: string) => page.goto(`${address}/#${path}`).then(() => page.reload()),
    /** the walk fails on any other error in the browser's console, and on a field that no endpoint reads */
    async close(expected?: RegExp) {
      await browser.close()
      await stop()
      expect(errors.filter((error) => !expected?.test(error))).toEqual([])
    },
  }
}
