// Takes pictures of screens at phone size, to look at: npm run look -- [--area NAME] [--width 320] [--do STEPS.mjs] ADDRESS...
// Builds the present sources beside the real build, starts them with sample data and signs in, unless --signed-out. An area's pages
// open with the ids of its walk.ts. STEPS.mjs exports `default async (page, shoot) => {}` to tap and type with playwright;
// `shoot('name')` takes a further picture. All pictures are also put side by side on sheets, in the folder that --name names.
import { execFileSync, spawn } from 'node:child_process'
import { mkdirSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright-core'
import { runnerImport } from 'vite'
import { findBrowser, root } from './ready.mjs'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    area: { type: 'string' },
    width: { type: 'string', default: '390' },
    name: { type: 'string', default: 'look' },
    do: { type: 'string' },
    'signed-out': { type: 'boolean', default: false },
  },
})
const { account, pagesOf, phoneAt, SIGN_IN } = (await runnerImport(join(root, 'e2e/pages.ts'), { resolve: { alias: { '@': root } } }))
  .module
const width = Number(values.width)
const place = join(root, 'dist', values.name)
const build = (...given) =>
  execFileSync('npx', ['vite', 'build', '--logLevel', 'error', '--bypass-lock', ...given], { cwd: root, stdio: 'inherit' })
// Another mode than production, so that the gallery of controls is there too.
build('--mode', 'look', '--outDir', join(place, 'app'), '--emptyOutDir')
build('--config', 'vite.service.config.ts', '--outDir', join(place, 'service'), '--emptyOutDir')

for (const old of ['data', 'pictures']) rmSync(join(place, old), { recursive: true, force: true })
mkdirSync(join(place, 'pictures'), { recursive: true })
const service = spawn(process.execPath, [join(place, 'service/main.js')], {
  env: { ...process.env, PORT: '0', DATA_DIR: join(place, 'data'), ADMIN_PASSWORD: 'password' },
  stdio: ['ignore', 'pipe', 'inherit'],
})
process.once('exit', () => service.kill())
const address = await new Promise((found) => {
  service.stdout.on('data', (text) => {
    const url = /http:\S+/.exec(String(text))?.[0]
    if (url) found(url)
    else process.stdout.write(`service: ${text}`)
  })
})

const browser = await chromium.launch({ executablePath: findBrowser() })
const admin = await account(address, 'password')
const { page, rest } = await phoneAt(browser, address, values['signed-out'] ? undefined : admin, width)
page.setDefaultTimeout(8000)
page.on('console', (message) => message.type() === 'error' && console.log(`browser: ${message.text()}`))
page.on('pageerror', (error) => console.log(`browser: ${error.stack}`))

const taken = []
async function take(name) {
  const path = join(place, 'pictures', `${name}.png`)
  taken.push({ name, picture: await page.screenshot({ path, animations: 'disabled' }) })
  if (!values.area) console.log(path)
}
const shoot = (name) => page.waitForTimeout(400).then(() => take(name))

async function drawSheets(each = 5) {
  const sheet = await browser.newPage({ viewport: { width: each * 400, height: 900 } })
  for (let at = 0; at < taken.length; at += each) {
    const phones = taken
      .slice(at, at + each)
      .map(({ name, picture }) => `<div><p>${name}</p><img src="data:image/png;base64,${picture.toString('base64')}"></div>`)
    await sheet.setContent(`<style>
      body { display: flex; gap: 8px; width: max-content; margin: 0; padding: 0 8px 8px; background: #444; color: #fff; font: 14px sans-serif }
      p { width: ${width}px; margin: 4px 0; overflow: hidden; white-space: nowrap }
    </style>${phones.join('')}`)
    const path = join(place, 'pictures', `sheet-${at / each + 1}.png`)
    await sheet.locator('body').screenshot({ path })
    console.log(path)
  }
}

try {
  const ofArea = values.area ? await pagesOf(values.area, admin) : []
  const addresses = [...ofArea.flatMap(({ path, addresses }) => (path === SIGN_IN ? [] : addresses)), ...positionals]
  for (const [at, wanted] of addresses.entries()) {
    // Loaded anew, so that no message of the page before is left.
    await page.goto('about:blank')
    await page.goto(`${address}/#/${wanted.replace(/^\//, '')}`)
    await rest()
    await take(`${at + 1}-${wanted.split('?')[0].split('/').at(-1)}`)
  }
  if (values.do) await (await import(resolve(values.do))).default(page, shoot)
} catch (error) {
  console.log(error.message)
  await shoot('failed')
  process.exitCode = 1
} finally {
  if (taken.length > 1 || values.area) await drawSheets()
  await browser.close()
  service.kill()
}
