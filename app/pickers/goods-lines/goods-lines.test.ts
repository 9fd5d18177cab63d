import { expect, test } from 'vitest'
import { type GoodsLine, shelvesOf } from './goods-lines'

test('a line may take what others have left: other documents, and the lines beside it', () => {
  const line = (piece_number: string, more: Partial<GoodsLine> = {}) =>
    ({ wid: 1, goods_attr: 7, goods_number: 151, reviewed_number: 100, piece_number, ...more }) as GoodsLine
  const gift = line('5')
  const elsewhere = line('60', { wid: 2 })
  const lines = [line('20'), gift, elsewhere]
  expect(shelvesOf(lines, [])(gift)).toEqual({ promised: 100, free: 31 })
  expect(shelvesOf(lines, [])(elsewhere).free).toBe(51)
  // An order that is edited holds some itself, also by a line that was removed since.
  expect(shelvesOf(lines, [line('20', { own_number: 20 }), line('10', { own_number: 10 })])(gift)).toEqual({ promised: 70, free: 61 })
  expect(shelvesOf([line('9', { goods_number: undefined })], [])(gift).free).toBeGreaterThan(0)
})
