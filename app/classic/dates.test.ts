import { expect, test } from 'vitest'
import { openApp, seen, settle, tap, toastText } from '@/app/testing/app'

test('the end of a range follows its start', async () => {
  await openApp('gallery?only=classic/dates')
  await tap('开始日期')
  await tap('确定')
  await tap('结束日期')
  const wheel = [...document.querySelectorAll<HTMLElement>('.van-popup .van-picker-column')].at(-3)!
  const year = [...wheel.querySelectorAll<HTMLElement>('.van-picker-column__item')].find(({ textContent }) => textContent === '2020年')!
  year.click()
  await settle()
  await tap('确定')
  const today = new Date(Date.now() + 8 * 3_600_000).toISOString().slice(0, 10)
  expect(toastText()).toBe('结束时间不能比开始时间早')
  expect(seen().split(today).length - 1).toBe(2)
})
