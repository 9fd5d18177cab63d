import { expect, test } from 'vitest'
import { yearAgoText } from './time'

test.each([
  ['2025-03-05', '2024-03-05'],
  ['2024-02-29', '2023-02-28'],
])('a year before %s is %s', (day, before) => expect(yearAgoText(Date.parse(day))).toBe(before))
