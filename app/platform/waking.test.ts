import { afterEach, expect, test, vi } from 'vitest'
import { modalText, openApp, seen, settle } from '@/app/testing/app'
import { readAgainOnWaking } from './waking'

afterEach(() => vi.restoreAllMocks())

test('a list that lay open over night shows the morning, as soon as the phone has found its line', async () => {
  const { open, ask } = await openApp()
  await open('pages-car/car-list/car-list')
  readAgainOnWaking()
  const hidden = vi.spyOn(document, 'hidden', 'get')
  const turn = (off: boolean) => {
    hidden.mockReturnValue(off)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  turn(true)
  ask('/api/notice/car_add', { car_number: '粤B·A6218', user_id: 1 })
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 12 * 3_600_000)
  let line = false
  vi.spyOn(window, 'fetch').mockImplementation(async () => (line ? new Response() : Promise.reject(new Error('no line'))))
  turn(false)
  await settle(30_000)
  expect([modalText(), seen()]).toEqual([undefined, expect.not.stringContaining('粤B·A6218')])
  // Looked at for a moment, and put away again.
  turn(true)
  line = true
  turn(false)
  await settle(10_000)
  expect(seen()).toContain('粤B·A6218')
})
