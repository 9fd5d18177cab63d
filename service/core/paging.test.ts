/*
 * Checks how page and limit become a slice, and which values are refused.
 */
import { expect, test } from 'vitest'
import { Refusal } from './fields'
import { paging, pagingOrAll } from './paging'

test('page and limit make a slice; what is no sane whole number is refused', () => {
  const read = (page: unknown, limit?: unknown) => paging(20)(page, 'page', { limit })
  // Pages count from 1: page 3 of 20 skips (3 - 1) * 20 = 40 rows.
  expect([read(undefined), read('3'), read(2, '5')]).toEqual([
    { limit: 20, offset: 0 },
    { limit: 20, offset: 40 },
    { limit: 5, offset: 5 },
  ])
  // 2000 is the highest limit that passes.
  expect(read(1, 2000).limit).toBe(2000)
  for (const wrong of [-1, '1.5', 'x', 1e9, '1e30']) {
    expect(() => read(wrong)).toThrow(Refusal)
    expect(() => read(1, wrong)).toThrow(Refusal)
  }
  expect(['', undefined, '1'].map((page) => pagingOrAll()(page, 'page'))).toEqual([undefined, undefined, { limit: 10, offset: 0 }])
})
