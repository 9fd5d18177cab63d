import { expect, test } from 'vitest'
import { GoodsItems } from '../goods/tables'
import { ask, records } from '../sales-orders/fixture'

test('goods go back to the supplier who sold them, and no more than is left', () => {
  const find = (fields: object) =>
    ask<{ goods_id: number; is_back_number: number; add_time: string; wid: number }[]>('/api/beginning/search_back_goods', fields)
  const { data } = find({ suppliers_id: 1 })
  const theirs = records.find(GoodsItems).filter(({ suppliers_id }) => suppliers_id === 1)
  expect(new Set(data.map(({ goods_id }) => goods_id))).toEqual(new Set(theirs.map(({ goods_id }) => goods_id)))
  expect(data.every(({ is_back_number }) => is_back_number > 0)).toBe(true)
  const [newest] = data
  const day = newest!.add_time.slice(0, 10)
  const sameDay = find({ suppliers_id: 1, add_time: day, end_time: day, w_id: newest!.wid }).data
  expect(sameDay).toContainEqual(newest)
  expect(sameDay.length).toBeLessThan(data.length)
  expect(find({ suppliers_id: 1, order_sn: '没有' })).toMatchObject({ status: 0, data: [] })
})
