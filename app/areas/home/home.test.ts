/*
 * Drives the home tabs through the running app, with the workbench record replaced by stubs. Most
 * tests set the stub after `openApp` and then leave a tab and come back, because showing a tab is
 * what asks for the record again. What they check is the text of tiles, the badge of the second
 * tab, the page stack and the storage.
 */
import { expect, test } from 'vitest'
import { events } from '@/app/platform/events'
import { storage } from '@/app/platform/device'
import { pages } from '@/app/platform/page-stack'
import { takeOver } from '@/app/shell/store'
import { find, openApp, path, seen, settle, tap, toastText } from '@/app/testing/app'
import { signInRecord } from '@/service/core/session'
import { colleague } from '@/service/testing/people'

const GET_INFO = '/api/supplier/get_info'
/**
 * Without `wait_send` these add up to 6, with it to 150; the badge and tree tests below count on
 * both sums.
 */
const counters = { audit_number: 3, read_number: 1, my_notice: 0, plat_notice: 2, user_order_number: 0, wait_send: 144 }
/**
 * `fields` come last and so override the counters; a field given as undefined takes its counter
 * away.
 */
const record = (fields: object) => ({ status: 1, msg: '', data: { supplier_name: '永顺食品批发', ...counters, ...fields } })

test('the workbench shows the figures and leaves out what is no figure', async () => {
  const { stubs } = await openApp()
  stubs[GET_INFO] = () => record({ total_num: 0, money: '1284600.50', y_money: -1, customer_arrears_money_add: '92300.00' })
  await tap('功能')
  await tap('工作台')
  // The tile is the button around the title; what remains without the title is its figures.
  const tile = (title: string) => find(title).closest('button')!.textContent!.replace(title, '').trim()
  // Zero is a figure and is shown, while the -1 sent for the month's sales leaves that tile empty.
  expect(tile('今日线上订单数')).toBe('0单 1,284,600.50')
  expect(tile('本月销售额')).toBe('')
  expect(tile('本月新增应收款')).toBe('92,300.00总应收')

  stubs[GET_INFO] = () => ({ status: -1, msg: '稍后再试', data: {} })
  await tap('功能')
  await tap('工作台')
  // A refused request keeps the figures of the last good record, and the badge still stands for
  // 150.
  expect([tile('本月新增应收款'), pages.badges[1]]).toEqual(['92,300.00总应收', '...'])
})

test('amounts that the account may not see are masked, never 0', async () => {
  const { service } = await openApp()
  // Puts the account of a colleague with the `sales.write` right in place without going through
  // the sign-in page.
  takeOver(signInRecord(service.store, colleague(service, 'sales.write').user_id))
  await tap('功能')
  await tap('工作台')
  const tile = (title: string) => find(title).closest('button')!.textContent!.replace(title, '').trim()
  expect(['本月销售额', '本月新增应收款', '账户余额'].map(tile)).toEqual(['***', '***', '*/*'])
  // The number of orders is no amount, so it stays readable for this account.
  expect(tile('今日线下订单数')).toMatch(/^\d+单$/)
})

test('the badge sums what waits; the function tree spreads it over its fixed places', async () => {
  const { stubs } = await openApp()
  const badgeWith = async (fields: object, tab = '工作台') => {
    stubs[GET_INFO] = () => record(fields)
    // The tab must be left first, so that tapping it shows it anew and fetches the new stub.
    await tap(tab === '功能' ? '模块' : '功能')
    await tap(tab)
    return pages.badges[1]
  }
  // 93 and the other 6 make 99, the highest sum written out; one more turns the badge into dots.
  expect(await badgeWith({ wait_send: 93 })).toBe('99')
  expect(await badgeWith({ wait_send: 94 })).toBe('...')
  // A counter may come as text: '3' is added as a number and gives 9, not a joined string.
  expect(await badgeWith({ wait_send: '3' })).toBe('9')
  // With one counter lacking the sum is unknown, so the badge is empty instead of showing the
  // remaining 6.
  expect(await badgeWith({ wait_send: undefined })).toBe('')
  for (const tab of ['快捷', '助手']) expect(await badgeWith({ wait_send: 5 }, tab)).toBe('11')
  // On this tab the badge gives the sum in full, 150, where the workbench would show dots.
  expect(await badgeWith({}, '功能')).toBe('150')

  await tap('消息审批')
  const counted = [...document.querySelectorAll('.function-tree .count')].map((count) =>
    count.parentElement!.textContent!.replaceAll(' ', ''),
  )
  // The approvals (3 + 1) and the notices (2) make up the 6. The order group is still closed, so
  // just its sum is seen.
  expect(counted).toEqual(['消息审批6', '审批4', '通知2', '订单会员144'])

  for (const name of ['订单会员', '线上订单', '线上发货']) await tap(name)
  expect(document.querySelector('[aria-selected=true]')!.textContent).toContain('待发货')
})

test('a late answer changes nothing: neither an overtaken one nor that of the former account', async () => {
  const { stubs } = await openApp()
  // Holds each request open, so that the test decides in which order they are answered.
  const waiting: ((reply: unknown) => void)[] = []
  stubs[GET_INFO] = () => new Promise((answer) => waiting.push(answer))
  const answer = async (at: number, name: string) => {
    waiting[at]!(record({ supplier_name: name }))
    await settle()
  }
  // Each tap sends one request, so number 3 is the newest and number 2 the one it overtook.
  for (const tab of ['模块', '工作台', '模块', '工作台']) await tap(tab)
  await answer(3, '现在')
  await answer(2, '刚才')
  expect(seen()).toContain('现在')

  await tap('模块')
  takeOver({ app_token: 'another', user_name: 'another' })
  await answer(4, '前一家')
  // The reply to the former account's request comes after the change, and its record must not be
  // stored for the new account.
  expect(storage.get('BENCH_DATA')).toBeUndefined()
})

test('another shop is switched to in place, and back', async () => {
  const { stubs } = await openApp()
  let refreshed = 0
  events.on('refresh-goods-page', () => refreshed++)
  stubs['/api/supplier/change_login'] = () => ({ status: -1, msg: '不能切换到该账号', data: '' })
  await tap('切换店铺')
  await tap('永顺食品城东店')
  // A refused switch tells the reason and must not send the refresh event.
  expect([toastText(), refreshed]).toEqual(['不能切换到该账号', 0])

  // With the stub gone the service answers by itself and the switch goes through.
  delete stubs['/api/supplier/change_login']
  await tap('关闭')
  await tap('助手')
  await tap('今天卖了多少？')
  // Leaves some talk of the first shop behind, which must be gone once the shop has changed.
  expect(seen()).toContain('今天线下')
  await tap('工作台')
  await tap('切换店铺')
  const token = storage.get('app_token')
  await tap('永顺食品城东店')
  await settle(500)
  expect(document.querySelector('.user-header .row')!.textContent).toContain('永顺食品城东店')
  expect(storage.get('app_token')).not.toBe(token)
  // The home page is still the current one, and the goods page was told to refresh exactly once.
  expect([path(), storage.get('login_status'), refreshed]).toEqual(['pages/index/new-home', 1, 1])
  await tap('助手')
  expect(seen()).not.toContain('今天线下')
  await tap('工作台')
  await tap('切换店铺')
  expect(find('当前').closest('button')!.textContent).toContain('永顺食品城东店')
  await tap('永顺食品批发')
  await settle(500)
  expect(document.querySelector('.user-header .row')!.textContent).toContain('永顺食品批发')
})

test("the day's work is written once and then edited", async () => {
  const { stubs } = await openApp()
  stubs[GET_INFO] = () => record({ today_duty_id: 7, yesterday_duty_id: 0 })
  await tap('模块')
  await tap('工作台')
  await tap('今日工作')
  // An id of 7 means the day's record exists and is edited; 0, as for yesterday, leads to the page
  // that adds one.
  expect(pages.stack.at(-1)).toMatchObject({ path: 'page-duty/edit-duty-record/edit-duty-record', query: { id: '7', type: 'today' } })
  await tap('返回')
  await tap('昨日工作')
  expect(pages.stack.at(-1)).toMatchObject({ path: 'page-duty/add-duty-record/add-duty-record', query: { type: 'yesterday' } })
})

test('the grids draw what has a page, with counters at their positions', async () => {
  const { stubs } = await openApp()
  stubs[GET_INFO] = () => record({ plat_notice: 0 })
  await tap('模块')
  // Pages that are hidden stay in the document, so just the tiles of the visible one are taken.
  const tiles = () =>
    [...document.querySelectorAll('section.page:not([style*="none"]) .icon-grid li')].map((tile) => tile.textContent!.trim())
  // `MAIN_FUNCTION_GRID_LIST` has 22 entries, three of them marked "#" and not drawn.
  expect(tiles()).toHaveLength(19)
  // Here a counter of 0 is drawn as well; the 4 is `audit_number` plus `read_number`.
  expect(tiles().filter((tile) => /\d/.test(tile))).toEqual(['平台通知 0', '行政管理 4'])

  await tap('快捷')
  await tap('维修开单')
  expect(pages.stack.at(-1)!.query).toEqual({ work_mode: 'work-mode' })
  expect(seen()).toContain('新建维修单')
  await tap('返回')
  expect(path()).toBe('pages/work-mode/work-mode')
})

test('name and balance on the workbench are those of now, not of the sign-in', async () => {
  const { service, stubs } = await openApp()
  // Bound, because `handle` is called below without its object.
  const answer = service.handle.bind(service)
  stubs[GET_INFO] = (sent) => {
    // The service gives its full reply, and just the name and the balance are changed in it.
    const reply = answer(GET_INFO, sent)
    return { ...reply, data: { ...(reply.data as object), user_name: '新名字', supplier_balance: '46383.20' } }
  }
  await tap('功能')
  await tap('工作台')
  expect(seen()).toMatch(/新名字.*46,383.20账户余额/s)
  expect(storage.get('supplierbalance')).toBe('46383.20')
})
