import { expect, test } from 'vitest'
import { goodsPicture, staticPicture } from './static-pictures'

test('every picture address has a drawing, and nothing else has', () => {
  const drawn = (path: string) => staticPicture(`/static/${path}`)
  const blank = drawn('any/unknown.png')
  expect(blank).toContain('<svg')
  expect(drawn('constructor.png')).toBe(blank)
  expect(drawn('activity_management-assets/goods_choose.png')).toBe(
    drawn('qorvat-supplier/static/activity_management-assets/goods_choose.png'),
  )
  expect(drawn('index-img/financial management.png')).not.toBe(blank)
  expect(staticPicture(decodeURIComponent(goodsPicture('米')))).toContain('米')
  expect(drawn('script.js')).toBeUndefined()
  // A rule that looks anew from every letter would take minutes, and everybody waits.
  expect(drawn('a'.repeat(1_000_000))).toBeUndefined()
})
