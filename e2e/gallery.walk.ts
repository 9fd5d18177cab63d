import { execFileSync } from 'node:child_process'
import { cpSync, rmSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { afterAll, beforeAll, test } from 'vitest'
import { openPhone } from './browser'

const cwd = fileURLToPath(new URL('..', import.meta.url))
const FOLDER = 'dist/gallery'

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  // The app that users get has no gallery, so it is built once more.
  execFileSync('npx', ['vite', 'build', '--mode', 'gallery', '--bypass-lock', '--logLevel', 'error', '--outDir', `../${FOLDER}/app`], {
    cwd,
  })
  cpSync(`${cwd}dist/service`, `${cwd}${FOLDER}/service`, { recursive: true })
  phone = await openPhone(FOLDER)
  await phone.signIn()
}, 180_000)
afterAll(async () => {
  await phone?.close()
  rmSync(`${cwd}${FOLDER}`, { recursive: true, force: true })
})

test('every control of the gallery draws, and every line opens its sheet', async () => {
  const { page, open } = phone
  await open('/gallery')
  await page.addStyleTag({ content: '* { animation-duration: 0s !important; transition-duration: 0s !important }' })
  const sheet = page.locator('.pop-up:visible')
  await page.locator('[data-demo]').last().waitFor()
  for (const line of await page.locator('[data-demo] button.form-row:not([aria-expanded])').all()) {
    await line.click()
    await sheet.getByLabel('关闭').click()
    await sheet.waitFor({ state: 'hidden' })
  }
})
