import { expect, test } from 'vitest'
import { dateText, yesterdayText } from '@/contract/time'
import { openBooks } from '../books/check/check-books'
import { buying } from '../purchasing/fixture'
import { named } from '../testing/people'
import { placeBid } from './outside'

function publishing() {
  const owner = openBooks()
  const { goods_id, goods_attr, goods_name } = buying(owner.service)
  const line = { id: '', goods_id, goods_attr_id: goods_attr, goods_name, attr_value: '', product_id: '', unit: '个', unit_list: [] }
  const terms = { id: '', title: '招标', note: '', deadline: dateText(Date.now() + 86_400_000), market_type: '8', tender_type: '0' }
  const save = (more: object = {}, ofLine: object = {}) =>
    owner.ask('/api/procurement/add_edit_invite', {
      ...terms,
      tender_object: '0',
      bond: '0',
      goods_list: JSON.stringify([{ ...line, goods_number: 5, product_ratio: 1, ...ofLine }]),
      ...more,
    })
  return { owner, ask: owner.ask, goods_attr, save }
}

test('a tender is published, changed, bid on and removed', () => {
  const { owner, ask, goods_attr, save } = publishing()
  const { id } = save().data
  const listed = (more = {}) => ask('/api/procurement/invite_list', { page: 1, limit: 10, ...more }).data.map((row) => row.id)
  const lines = () => ask('/api/procurement/see_invite', { id }).data.goods_list
  expect([listed()[0], listed({ goods_name: '账本' }), listed({ key: '无此' })]).toEqual([id, [id], []])
  expect(lines()).toMatchObject([{ goods_attr, goods_number: 5 }])
  save({ id }, { unit: '箱' })
  expect(lines()).toMatchObject([{ goods_attr, unit: '箱', product_ratio: 12 }])

  const bids = () => ask('/api/procurement/bidder_list', { id }).data
  expect(bids()).toEqual([])
  for (const amount of [900, 700]) placeBid(owner, { tender_id: id, bidder_name: '甲', contact: '', phone: '', note: '', amount })
  expect(bids().map(({ total_price }) => total_price)).toEqual(['7.00', '9.00'])

  const other = named(owner.service, '金穗粮油')
  for (const path of ['see_invite', 'bidder_list', 'remove_invite']) expect(other.ask(`/api/procurement/${path}`, { id }).status).toBe(-1)
  expect([1, 2].map(() => ask('/api/procurement/remove_invite', { id }).status)).toEqual([1, -1])
  expect(listed()).not.toContain(id)
})

test('what cannot be tendered is refused, and a deadline lasts to the end of its day', () => {
  const { ask, save } = publishing()
  const lines = [{ goods_number: 0 }, { goods_id: 0 }, { goods_attr_id: 1 }, { unit: '吨' }].map((line) => save({}, line))
  for (const reply of [...lines, save({ goods_list: '[]' }), save({ bond: '-1' }), save({ market_type: '2' })])
    expect(reply.status).toBe(-1)
  const isOver = (deadline: string) => ask('/api/procurement/see_invite', { id: save({ deadline }).data.id }).data.is_over
  expect(['', dateText(), yesterdayText()].map(isOver)).toEqual([false, false, true])
})
