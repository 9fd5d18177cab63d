import { expect, test } from 'vitest'
import { readList, writeList } from './underscore-list'

test('free text cannot break a list apart', () => {
  const text = writeList([
    [7, '2.5', '轻拿_轻放,谢谢', null],
    [8, 1, '', 0],
  ])
  expect(text).toBe('7_2.5_轻拿-轻放，谢谢_,8_1__0')
  expect(readList(text, 4)).toEqual([
    ['7', '2.5', '轻拿-轻放，谢谢', ''],
    ['8', '1', '', '0'],
  ])
  expect(readList(text, 3)).toBeUndefined()
  expect([writeList([]), readList('', 4)]).toEqual(['', []])
})
