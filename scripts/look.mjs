// Takes pictures of screens at phone size, to look at: npm run look -- [--name NAME] [--do STEPS.mjs] ADDRESS...
// Builds the present sources beside the real build, starts them with sample data and signs in. STEPS.mjs exports
// `default async (page, shoot) => {}` to tap and type with playwright; `shoot('name')` takes a further picture.
import { execFileSync, spawn } from 'node:child_process'
import { mkdirSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from 'playwright-core'
import { root } from './ready.mjs'

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { name: { type: 'string', default: 'look' }, do: { type: 'string' }, 'signed-out': { type: 'boolean', default: false } },
})
const place = join(root, 'dist', values.name)
const build = (...given) =>
  execFileSync('npx', ['vite', 'build', '--logLevel', 'error', '--bypass-lock', ...given], { cwd: root, stdio: 'inherit' })
// Another mode than production, so that the gallery of controls is there too.
build('--mode', 'look', '--outDir', join(place, 'app'), '--emptyOutDir')
build('--config', 'vite.service.config.ts', '--outDir', join(place, 'service'), '--emptyOutDir')

rmSync(join(place, 'data'), { recursive: true, force: true })
mkdirSync(join(place, 'pictures'), { recursive: true })
const service = spawn(process.execPath, [join(place, 'service/main.js')], {
  env: { ...process.env, PORT: '0', DATA_DIR: join(place, 'data'), ADMIN_PASSWORD: 'password' },
  stdio: ['ignore', 'pipe', 'inherit'],
})
const address = await new Promise((found) => {
  service.stdout.on('data', (text) => {
    const url = /http:\S+/.exec(String(text))?.[0]
    if (url) found(url)
    else process.stdout.write(`service: ${text}`)
  })
})

const browser = await chromium.launch({ executablePath: execFileSync('sh', ['-c', 'command -v chromium']).toString().trim() })
const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
page.setDefaultTimeout(8000)
page.on('console', (message) => message.type() === 'error' && console.log(`browser: ${message.text()}`))
page.on('pageerror', (error) => console.log(`browser: ${error.stack}`))
const shoot = async (name) => {
  const path = join(place, 'pictures', `${name}.png`)
  await page.waitForTimeout(400)
  await page.screenshot({ path })
  console.log(path)
}

try {
  await page.goto(address)
  if (!values['signed-out']) {
    const reply = await page.request.post(`${address}/api/index/login`, { data: { user_name: 'admin', password: 'password' } })
    const { data } = await reply.json()
    await page.evaluate((record) => {
      const keep = {
        app_token: record.app_token,
        user_info: record,
        login_status: 1,
        supplierbalance: record.supplier_balance,
        user_id: record.user_id,
        login_account_now: record.user_name,
      }
      for (const [key, value] of Object.entries(keep)) localStorage.setItem(`tavrin.${key}`, JSON.stringify(value))
    }, data)
  }
  for (const [at, wanted] of positionals.entries()) {
    await page.goto(`${address}/#/${wanted.replace(/^\//, '')}`)
    await page.reload({ waitUntil: 'networkidle' })
    await shoot(`${at + 1}-${wanted.split('?')[0].split('/').at(-1)}`)
  }
  if (values.do) await (await import(resolve(values.do))).default(page, shoot)
} catch (error) {
  console.log(error.message)
  await shoot('failed')
  process.exitCode = 1
} finally {
  await browser.close()
  service.kill()
}
