import { expect, test } from 'vitest'
import { farPrices } from '@/contract/far-prices'
import type { StockRow } from '@/contract/goods'
import { type GoodsLine, lineFromStock, linesCheck, shelvesOf } from './goods-lines'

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

test('a price that nobody has set is asked for, and not taken for nothing', () => {
  const row = { shop_price: '0.00', last_sale_price: '', in_price: '0.00', last_price: '7.5' } as StockRow
  expect([lineFromStock(row).unit_price, lineFromStock(row, 'in_price').unit_price]).toEqual(['', '7.5'])
  expect(lineFromStock({ ...row, last_sale_price: '12' }).unit_price).toBe('12')
  expect(linesCheck([{ ...lineFromStock(row), goods_name: '香菇' }]).slice(1)).toEqual([false, '请填写第1行“香菇”的售价'])
})

test.each([
  ['9', '8', '12', ''],
  // In its season it costs half as much every day, and next to nothing by mistake.
  ['3.5', '8', '12', '', '4'],
  ['14', '8', '12', '', '13'],
  ['0.4', '8', '12', '“香菇”每袋 ¥0.40，平时进货价 ¥8.00', '4'],
  ['96', '8', '12', '“香菇”每袋 ¥96.00，平时进货价 ¥8.00'],
  ['0', '8', '12', '“香菇”每袋 ¥0.00，平时进货价 ¥8.00'],
  // The card has the same slip, or no price at all.
  ['68', '68', '9', '“香菇”每袋 ¥68.00，零售价只有 ¥9.00'],
  ['68', '0', '0', ''],
  ['', '8', '12', ''],
])('goods that come in at %s, cost %s and sell for %s are asked about: %s', (price, card_price, retail_price, question, came_at = '0') =>
  expect(farPrices([{ goods_name: '香菇', unit: '袋', price, card_price, retail_price, came_at }])).toBe(question),
)

test.each(['9.5', '0'])('whoever types %s as people say it gives nothing away; what was sold so may stay so', (rate) => {
  const line = { goods_name: '香菇', unit_price: '8', rate, piece_number: '1' } as GoodsLine
  expect(linesCheck([line])[2]).toBe('第1行“香菇”的折扣低于10%：不打折填100，九五折填95，更便宜的改价格')
  expect(linesCheck([{ ...line, came_rate: rate }])[1]).toBe(true)
})
