// @vitest-environment node
import { expect, onTestFinished, test } from 'vitest'
import { GoodsItems } from '../books/tables/goods'
import { named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

function open() {
  const service = sampleService()
  onTestFinished(() => service.close())
  const { ask, records } = owner(service)
  const row = ask('/api/order/search_swg_goods').data.find((each) => each.goods_number >= 10 && each.unit_list.length > 1)!
  return { ask, records, row, stranger: named(service, '金穗粮油') }
}
const period = { start_time: '2031-03-01 08:00:00', end_time: '2031-03-10 20:00:00' }

test('each line becomes an offer for the region, which is switched and deleted; one bad line stores none', () => {
  const { ask, row, stranger } = open()
  const { gid: goods_id, goods_attr: goods_attr_id, goods_name, attr_value: goods_attr_name, shop_price } = row
  const terms = { target_price: '8', min_number: '2', max_number: '5', wait_time: '900' }
  const line = { goods_id, goods_attr_id, goods_name, goods_attr_name, ...terms, shop_price }
  const region = { province_id: 20, city_id: 440300, district_id: 440305 }
  const add = (...lines: object[]) => ask('/api/activity/add_pin', { goods_list: JSON.stringify(lines), ...region, ...period })
  const listed = () => ask('/api/activity/pin_dan_list', { page: 1, limit: 10 }).data
  const before = listed()

  expect(add().status).toBe(-1)
  for (const fault of [{ min_number: '6' }, { target_price: '八' }, { max_number: '' }, { wait_time: '-1' }, { goods_attr_id: 999_999 }])
    expect(add(line, { ...line, ...fault }).status).toBe(-1)
  expect(listed()).toEqual(before)

  expect(add(line, line).status).toBe(1)
  const [first, second] = listed()
  expect(first).toMatchObject({ goods_name, target_price: '8.00', address_info: '广东省深圳市南山区', is_open: 1, ...period })
  ask('/api/activity/edit_status_pin', { id: first!.act_id, status: '0' })
  expect(listed()[0]!.is_open).toBe(0)
  expect(stranger.ask('/api/activity/del_pin', { ids: first!.act_id }).status).toBe(-1)
  ask('/api/activity/del_pin', { ids: `${first!.act_id},${second!.act_id}` })
  expect(listed()).toEqual(before)
})

test('saving a lottery replaces its tiers and keeps the ids of those that stay', () => {
  const { ask } = open()
  const save = (id: unknown, ...tiers: object[]) =>
    ask('/api/activity/prize_save', { id, title: '抽奖1', pay_points: '10', day_num: '1', open: '1', prize_list: JSON.stringify(tiers) })
  const { id } = save('', { prize_name: '一等奖', chance: 1 }, { prize_name: '二等奖', prize_type: '2', prize_val: '8.5' }).data
  const info = () => ask('/api/activity/prize_info', { id }).data
  const [gone, kept] = info().prize_list
  save(id, kept!)
  expect(info()).toMatchObject({ open: 1, sum: 0, prize_list: [kept] })
  for (const tiers of [[], [gone!], [kept!, kept!], [{ prize_type: '1', prize_val: '1.5' }]]) expect(save(id, ...tiers).status).toBe(-1)
  save(id, kept!, { prize_name: '三等奖' })
  expect([gone!.id, kept!.id]).not.toContain(info().prize_list[1]!.id)

  expect(ask('/api/activity/prize_edit_field', { id, field: 'sum', value: '1' }).status).toBe(-1)
  ask('/api/activity/prize_edit_field', { id, field: 'open', value: '0' })
  expect(info()).toMatchObject({ open: 0, sum: 0 })
})

test('a gift takes its ratio from the goods, is found by the days it runs, and outlives its goods', () => {
  const { ask, records, row } = open()
  const { unit_name: unit, unit_ratio } = row.unit_list[1]!
  const gift = { goods_id: row.gid, goods_attr_id: row.goods_attr, unit, goods_number: '1.5', product_ratio: 999 }
  const save = (id: unknown, line: object) =>
    ask('/api/activity/gift_save', { id, act_name: '买赠1', goods_id: row.gid, goods_list: JSON.stringify([line]), ...period })
  for (const fault of [{ unit: '吨' }, { goods_number: '' }]) expect(save('', { ...gift, ...fault }).status).toBe(-1)
  const { act_id } = save('', gift).data
  expect(ask('/api/activity/gift_info', { id: act_id }).data.goods_info).toMatchObject([
    { goods_attr: row.goods_attr, goods_number: 1.5, product_ratio: Number(unit_ratio) },
  ])
  const between = (start: string, end: string) => ask('/api/activity/gift_list', { key: '买赠1', start, end }).data
  expect(between('2031-03-10', '')).toMatchObject([{ ext_info: [{ goods_attr_name: row.attr_value, unit }] }])
  expect([between('', '2031-03-01').length, between('2031-03-11', '').length, between('', '2031-02-28').length]).toEqual([1, 0, 0])

  records.change(GoodsItems, row.gid, { is_delete: 1 })
  expect([save(act_id, gift).status, save('', gift).status]).toEqual([1, -1])
})
