import { afterEach, expect, test, vi } from 'vitest'
import { modalText, openApp, seen, settle } from '@/app/testing/app'
import { navigateBack, navigateTo, noteStored } from './page-stack'
import { readAgainOnWaking } from './waking'

afterEach(() => vi.restoreAllMocks())

const OLD = '没有连上服务，内容可能不是最新的，连上后自动更新'

/** A list of cars, a colleague who adds one, and a line that goes. */
async function openCars() {
  const { open, ask, stubs } = await openApp()
  await open('pages-car/car-list/car-list')
  let line = true
  stubs['/api/notice/car_list'] = (_, answer) => (line ? answer() : Promise.reject(new Error('no line')))
  vi.spyOn(window, 'fetch').mockImplementation(async () => (line ? new Response() : Promise.reject(new Error('no line'))))
  return {
    add: (car_number = '粤B·A6218') => ask('/api/notice/car_add', { car_number, user_id: 1 }),
    connect: (on: boolean) => void (line = on),
  }
}

test('a list that lay open over night shows the morning, as soon as the phone has found its line', async () => {
  const { add, connect } = await openCars()
  readAgainOnWaking()
  const hidden = vi.spyOn(document, 'hidden', 'get')
  const turn = (off: boolean) => {
    hidden.mockReturnValue(off)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  turn(true)
  add()
  connect(false)
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 12 * 3_600_000)
  turn(false)
  await settle(30_000)
  expect([modalText(), seen()]).toEqual([undefined, expect.stringContaining(OLD)])
  // Looked at for a moment, and put away again.
  turn(true)
  connect(true)
  await settle(10_000)
  expect(seen()).not.toContain('粤B·A6218')
  turn(false)
  await settle(10_000)
  expect(seen()).toContain('粤B·A6218')
  expect(seen()).not.toContain(OLD)
})

test('a list that cannot be read after a save says so, and is read as soon as it can be, also when another page was opened meanwhile', async () => {
  const { add, connect } = await openCars()
  for (const [car, elsewhere] of [['粤B·A6218'], ['粤B·A6219', true]] as const) {
    await navigateTo('pages-car/add-car/add-car')
    add(car)
    noteStored()
    connect(false)
    navigateBack()
    await settle(5000)
    expect([modalText(), seen()]).toEqual([undefined, expect.stringContaining(OLD)])
    if (elsewhere) await navigateTo('pages-car/add-car/add-car')
    connect(true)
    if (elsewhere) navigateBack()
    await settle(5000)
    expect(seen()).toContain(car)
    expect(seen()).not.toContain(OLD)
  }
})

test('figures of yesterday on a home that opens without a line are called old, and nothing has to be tapped away', async () => {
  const { restart, stubs } = await openApp()
  let line = false
  for (const path of ['/api/supplier/get_info', '/api/supplier/supplier_list'])
    stubs[path] = (_, answer) => (line ? answer() : Promise.reject(new Error('no line')))
  vi.spyOn(window, 'fetch').mockImplementation(async () => (line ? new Response() : Promise.reject(new Error('no line'))))
  await restart('pages/index/new-home')
  await settle(1000)
  expect([modalText(), seen()]).toEqual([undefined, expect.stringContaining(OLD)])
  line = true
  await settle(5000)
  expect(seen()).not.toContain(OLD)
})
