/*
 * Takes texts through the parts of the wheels and back, and counts the days that the wheels offer.
 */
import { expect, test } from 'vitest'
import { partsOf, textOf, wheels } from './moments'

// Parts are limited one by one: 1987 rises to 2015, month 13 falls to 12 and day 40 to 31. An
// empty text gives the least of each.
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
