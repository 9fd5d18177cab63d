import { execFileSync } from 'node:child_process'
import { cpSync, mkdirSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPhone } from './browser'

const cwd = fileURLToPath(new URL('..', import.meta.url))
const FOLDER = 'dist/gallery'

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  // What two earlier builds have left.
  mkdirSync(`${cwd}${FOLDER}/app/assets`, { recursive: true })
  for (const [file, year] of [
    ['assets/build-2024.js', 2024],
    ['assets/build-2025.js', 2025],
    ['index.html', 2025],
  ] as const) {
    writeFileSync(`${cwd}${FOLDER}/app/${file}`, '')
    utimesSync(`${cwd}${FOLDER}/app/${file}`, new Date(year, 1), new Date(year, 1))
  }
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

test('phones that have the app open still find its files after an upgrade', () => {
  expect(readdirSync(`${cwd}${FOLDER}/app/assets`).filter((file) => file.startsWith('build-20'))).toEqual(['build-2025.js'])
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
