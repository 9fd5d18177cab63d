import { expect, test } from 'vitest'
import { openApp, seen, settle, tap, toastText } from '@/app/testing/app'
import { partsOf, textOf, wheels } from './moments'

test.each([
  ['2023-05-07 09:05:00', 'dateTime', '2023-05-07 09:05:00'],
  ['2023-05-07', 'date', '2023-05-07'],
  ['2023-02-31', 'date', '2023-02-28'],
  ['2024-02-31', 'date', '2024-02-29'],
  ['1987-13-40', 'date', '2015-12-31'],
  ['', 'date', '2015-01-01'],
] as const)('a wheel that starts on "%s" (%s) confirms %s', (start, mode, confirmed) => {
  expect(textOf(partsOf(start, mode, 2015, 2040))).toBe(confirmed)
})

test('the wheels offer the days of their month', () => {
  const daysOf = (month: string) => wheels('date', 1990, 2090, partsOf(`${month}-01`, 'date', 1990, 2090))[2]!.length
  expect(['2000-02', '2024-02', '2023-02', '2090-02', '2023-04', '2023-05'].map(daysOf)).toEqual([29, 29, 28, 28, 30, 31])
})

test('the end of a range follows its start', async () => {
  await openApp('gallery?only=date')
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
