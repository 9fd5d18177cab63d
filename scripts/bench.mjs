// Prints how fast the app and the service are, beside the goals: npm run bench
import { spawn } from 'node:child_process'
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Database from 'libsql'
import { chromium } from 'playwright-core'
import { DAILY, grow } from './grown-company.mjs'
import { buildIfOld, findBrowser, installPackages, root } from './ready.mjs'

// An area is measured by a `bench.mjs` in its folder of the service: `sizes` says how many rows its tables are filled up to, and
// `requests` what is timed then, with goals in ms for the `median`, the `slowest` in a hundred and the `first` time.
// AREA=goods measures one area alone.
const files = (process.env.AREA?.split(',') ?? readdirSync(join(root, 'service'))).map((area) => join(root, 'service', area, 'bench.mjs'))
const areas = await Promise.all(files.filter(existsSync).map((file) => import(file)))

installPackages()
buildIfOld()
const folder = mkdtempSync(join(tmpdir(), 'tavrin-bench-'))
const queries = join(folder, 'queries.txt')

async function startService() {
  const before = performance.now()
  const service = spawn(process.execPath, ['--import', join(root, 'scripts/note-queries.mjs'), join(root, 'dist/service/main.js')], {
    env: { ...process.env, PORT: '0', DATA_DIR: folder, ADMIN_PASSWORD: 'password', QUERIES: queries },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  process.once('exit', () => service.kill())
  const address = await new Promise((found) => {
    service.stdout.on('data', (text) => {
      const url = /http:\S+/.exec(String(text))?.[0]
      if (url) found(url)
    })
  })
  const ended = new Promise((done) => service.once('exit', done))
  const post = async (path, body) => {
    const reply = await fetch(address + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })
    return reply.json()
  }
  const stop = (signal) => {
    service.kill(signal)
    return ended
  }
  return { address, post, stop, pid: service.pid, started: performance.now() - before }
}

const show = (what, value, unit, goal = '') =>
  console.log(`${what.padEnd(68)}${value.toFixed(value < 10 ? 1 : 0).padStart(8)} ${unit.padEnd(4)} ${goal && `goal ${goal}`}`)

/** Opens a page with nothing cached and tells what it loaded and when the text could be seen. */
async function opened(browser, address, prepare, text) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })
  const devtools = await page.context().newCDPSession(page)
  if (prepare) {
    await page.goto(address)
    await page.evaluate(prepare.run, prepare.given)
    await page.goto('about:blank')
  }
  await devtools.send('Network.enable')
  await devtools.send('Network.clearBrowserCache')
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  let bytes = 0
  devtools.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength))
  const before = performance.now()
  await page.goto(address, { waitUntil: 'commit' })
  await page.getByText(text).first().waitFor()
  const time = performance.now() - before
  await page.waitForTimeout(1000)
  await page.waitForLoadState('networkidle')
  // Counting the bytes slows every request.
  await devtools.send('Network.disable')
  return { page, bytes, time }
}

/** Runs in the page: from the tap on a button to the frame in which the next page stands. */
const pageOpens = (button) =>
  new Promise((done) => {
    const pages = () => document.querySelectorAll('section.page').length
    const [before, below] = [performance.now(), pages()]
    const seen = new MutationObserver(() => {
      if (pages() === below) return
      seen.disconnect()
      requestAnimationFrame(() => setTimeout(() => done(performance.now() - before)))
    })
    seen.observe(document.body, { childList: true, subtree: true })
    const tapped = [...document.querySelectorAll('button')].findLast((each) =>
      (each.ariaLabel ?? each.textContent.trim()).startsWith(button),
    )
    tapped.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    tapped.click()
  })

/** Pages that are opened one after another, each for the first time. */
const TAPS = [
  { what: 'the first other page', button: '设置', back: true },
  { what: 'the list of requests', button: '行政审批', back: true },
  { what: 'the list of sales orders', button: '今日线下订单数', back: true },
  { what: 'the tab of shortcuts', button: '快捷' },
  { what: 'the form of a new order', button: '销售开单' },
]

/** The queries that were asked and read all that a company has in a table which grows, or do so for each row of a list. */
function wholeReads(database) {
  const tables = database.prepare("SELECT name FROM sqlite_master WHERE type = 'table'").pluck().all()
  const asked = [...new Set(readFileSync(queries, 'utf8').trim().split('\n'))].map((line) => JSON.parse(line))
  return asked.flatMap((sql) => {
    if (!/^(SELECT|UPDATE|DELETE) /.test(sql)) return []
    const plan = database.prepare(`EXPLAIN QUERY PLAN ${sql}`).all()
    // A page that stands in the order of its index ends after its rows.
    const isPage = (step) =>
      !/GROUP BY|COUNT|SUM/.test(sql) && !plan.some(({ parent, detail }) => parent === step && detail.startsWith('USE TEMP'))
    const ofRow = [...sql.matchAll(/(\w+)\]? = \w+\.id/g)].map(([, column]) => `${column}=?`)
    return plan.flatMap(({ parent, detail }) => {
      const [, table, by] = /^(?:SCAN|SEARCH) (\w+)(?: USING .*\((.*)\))?$/.exec(detail) ?? []
      const isForEach = plan.some((step) => step.id === parent && step.detail.startsWith('CORRELATED'))
      const isWhole = isForEach ? !ofRow.some((column) => by?.includes(column)) : !by || (by === 'company=?' && !isPage(parent))
      const { rows } = isWhole && tables.includes(table) ? database.prepare(`SELECT COUNT(*) AS rows FROM ${table}`).get() : { rows: 0 }
      return rows > 10_000 ? { table, rows, sql } : []
    })
  })
}

let service = await startService()
show('service: start with the sample company', service.started, 'ms')
const browser = await chromium.launch({ executablePath: findBrowser() })
try {
  const signIn = await opened(browser, service.address, undefined, '登录')
  show('sign-in: loaded, compressed', signIn.bytes / 1024, 'KB', '100')
  show('sign-in: usable, processor slowed 4 times', signIn.time, 'ms', '1000')
  await signIn.page.close()

  const { data } = await service.post('/api/index/login', { user_name: 'admin', password: 'password' })
  const keep = { app_token: data.app_token, user_info: data, login_status: 1 }
  const run = (values) => {
    for (const [key, value] of Object.entries(values)) localStorage.setItem(`tavrin.${key}`, JSON.stringify(value))
  }
  // One start says little: of five, each with nothing cached, the middle one counts.
  const starts = []
  while (starts.length < 5) {
    const { page, bytes, time } = await opened(browser, service.address, { run, given: keep }, '本月销售额')
    const taps = []
    for (const { button, back } of TAPS) {
      taps.push(await page.evaluate(pageOpens, button))
      await page.waitForTimeout(500)
      // The workbench refreshes when it shows again.
      if (back) await page.goBack().then(() => page.waitForTimeout(500))
    }
    starts.push({ bytes, time, taps })
    await page.close()
  }
  const middle = (of) => starts.map(of).sort((one, other) => one - other)[2]
  show('workbench: loaded with what it fetches ahead, compressed', middle(({ bytes }) => bytes) / 1024, 'KB', '110')
  show(
    'workbench: usable, processor slowed 4 times',
    middle(({ time }) => time),
    'ms',
    '1200',
  )
  TAPS.forEach(({ what }, at) =>
    show(
      `${what} opens, processor slowed 4 times`,
      middle(({ taps }) => taps[at]),
      'ms',
      '100',
    ),
  )
} finally {
  await browser.close()
}

// Five years of trade, and what that leaves out: the sample company's documents, many times over.
await service.stop('SIGTERM')
const database = new Database(join(folder, 'tavrin.db'))
grow(database)
for (const [table, wanted] of areas.flatMap(({ sizes = {} }) => Object.entries(sizes))) {
  const { count } = database.prepare(`SELECT COUNT(*) AS count FROM ${table} WHERE company = 1`).get()
  if (count >= wanted) continue
  database
    .prepare(
      `WITH RECURSIVE copies (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM copies WHERE n < ?)
       INSERT INTO ${table} (company, data) SELECT company, data FROM ${table}, copies WHERE company = 1 LIMIT ?`,
    )
    .run(Math.ceil(wanted / count), wanted - count)
}
database.close()

// What the first start asks once may read whole tables.
rmSync(queries)
service = await startService()
show('service: start with five years of trade', service.started, 'ms')
const { data } = await service.post('/api/index/login', { user_name: 'admin', password: 'password' })
const ask = (path, fields) => service.post(path, { app_token: data.app_token, ...fields })

const daily = DAILY.map((request) => ({ ...request, goal: { slowest: 15 } }))
for (const { what, path, fields = () => ({}), goal } of [...daily, ...areas.flatMap(({ requests = [] }) => requests)]) {
  const taken = []
  for (let turn = 0, end = Date.now() + 3000; turn < 600 && Date.now() < end; turn++) {
    const before = performance.now()
    const { status, msg } = await ask(path, fields(turn))
    if (status < 0) throw new Error(`${path} refuses: ${msg}`)
    taken.push(performance.now() - before)
  }
  if (goal?.first) show(`${what}: first time`, taken[0], 'ms', goal.first)
  // The first turns only warm the service up.
  const warm = taken.slice(Math.floor(taken.length / 6)).sort((one, other) => one - other)
  show(`${what}: median`, warm[Math.floor(warm.length / 2)], 'ms', goal?.median)
  show(`${what}: 99th percentile`, warm[Math.floor(warm.length * 0.99)], 'ms', goal?.slowest)
}

// Twenty people at their forms, each with a new request some times a second.
const waited = []
const atWork = async (person) => {
  for (let turn = person, end = Date.now() + 10_000; Date.now() < end; turn++) {
    const { path, fields } = DAILY[turn % DAILY.length]
    const before = performance.now()
    await ask(path, fields(turn))
    waited.push(performance.now() - before)
    await new Promise((done) => setTimeout(done, 100 + ((turn * 37) % 200)))
  }
}
await Promise.all(Array.from({ length: 20 }, (_, person) => atWork(person)))
waited.sort((one, other) => one - other)
show('20 people at once: median', waited[Math.floor(waited.length / 2)], 'ms', '15')
show('20 people at once: 99th percentile', waited[Math.floor(waited.length * 0.99)], 'ms', '100')

const memory = /VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${service.pid}/status`, 'utf8'))[1]
show('service: memory', memory / 1024, 'MB', '150')

// Eight phones write at once until the service is killed; then every confirmed record must be there.
let confirmed = 0
const end = Date.now() + 3000
const writer = async (phone) => {
  for (let turn = 0; Date.now() < end + 500; turn++) {
    const reply = await ask('/api/custom/add_edit', { name: `压测${phone}-${turn}` }).catch(() => undefined)
    if (reply?.status === 0) confirmed++
  }
}
const writers = Array.from({ length: 8 }, (_, phone) => writer(phone))
await new Promise((done) => setTimeout(done, 3000))
await service.stop('SIGKILL')
await Promise.all(writers)
const stored = new Database(join(folder, 'tavrin.db'))
const { count } = stored.prepare(`SELECT COUNT(*) AS count FROM customers WHERE name LIKE '压测%'`).get()
const scans = wholeReads(stored)
stored.close()
show('records written and confirmed, each second', confirmed / 3, '')
if (count < confirmed) {
  console.error(`lost by the kill: ${confirmed - count}`)
  process.exitCode = 1
}
if (scans.length)
  console.log('\nThese read a whole table, each time. An index of its kind in tables.ts, with the columns asked for, spares that:')
for (const { table, rows, sql } of scans) console.log(`${table} (${rows} rows): ${sql}`)
rmSync(folder, { recursive: true, force: true })
