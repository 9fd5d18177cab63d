import { expect, test } from 'vitest'
import { withSpokenTimes, yearAgoText } from './time'

test.each([
  ['2025-03-05', '2024-03-05'],
  ['2024-02-29', '2023-02-28'],
])('a year before %s is %s', (day, before) => expect(yearAgoText(Date.parse(day))).toBe(before))

test('the moments in a text read as people say them, a mere day stays', () => {
  expect(withSpokenTimes('XS20261226-0001 · 2020-12-26 09:42:07 · 2020-12-31')).toBe('XS20261226-0001 · 2020-12-26 09:42 · 2020-12-31')
})
