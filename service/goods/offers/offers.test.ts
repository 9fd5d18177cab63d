/*
 * Tests the side lists of goods through requests to a sample service: points, reduced goods,
 * shortage notes, neighbouring merchants and member prices. Each test opens a service of its own,
 * which is closed when the test ends, and gets back a function that sends requests with the
 * admin's token.
 */
import { expect, onTestFinished, test } from 'vitest'
import { sampleService } from '@/service/testing/sample-company'
import type { ReplyEnvelope } from '@/contract/envelope'
import type { AreaGoods, MemberPrices } from '@/contract/goods-offers'

function open() {
  const service = sampleService()
  onTestFinished(() => service.close())
  const { app_token } = service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as { app_token: string }
  return <T = unknown>(path: string, fields: object = {}) => service.handle(path, { app_token, ...fields }) as ReplyEnvelope<T>
}

test('what was sent twice is stored once, and nothing below zero', () => {
  const ask = open()
  const goods = { goods_id: 1, goods_attr_id: 1 }
  const exchange = { ...goods, exchange_integral: 100, is_hot: '0', is_exchange: '1' }
  const discount = { ...goods, discount_price: '9.9', is_show: '1', mark: '九成新' }
  const booking = { ...goods, goods_number: '2', dispose_note: '' }
  // Each case has the endpoint, a line it accepts, and the one field that spoils this line.
  const cases: [string, object, object][] = [
    ['add_exchange', exchange, { exchange_integral: -1 }],
    ['add_discount', discount, { discount_price: '-0.01' }],
    ['add_goods_booking', booking, { goods_number: '0' }],
  ]
  for (const [path, line, wrong] of cases) {
    const add = (...lines: object[]) => ask(`/api/goods/${path}`, { goods_list: JSON.stringify(lines) }).status
    // The four calls run in order: a spoiled line, a good line beside one whose goods and
    // specification do not match, the good line alone, and the same again. That the third succeeds
    // shows that the refused pair left nothing behind.
    expect([add({ ...line, ...wrong }), add(line, { ...line, goods_id: 2 }), add(line), add(line)]).toEqual([-1, -1, 1, -1])
  }
})

test('neighbours are those of the same city, and their brands are the same by name', () => {
  const ask = open()
  const { data: brands } = ask<{ brand_id: number; brand_name: string }[]>('/api/Category/brand_list')
  const { brand_id } = brands.find(({ brand_name }) => brand_name === '川岭红')!
  const found = (fields: object) => ask<AreaGoods[]>('/api/goods/goods_proxy', fields).data
  expect(found({ brand_id }).length).toBeGreaterThan(0)
  // The larger limit keeps both lists from being cut to the same length by the page.
  expect(found({ brand_id, limit: 50 }).length).toBeLessThan(found({ limit: 50 }).length)
  const [merchant] = ask<{ supplier_id: number; supplier_name: string }[]>('/api/goods/area_supplier').data
  expect(new Set(found({ supplier_id: merchant!.supplier_id }).map((each) => each.supplier_name))).toEqual(
    new Set([merchant!.supplier_name]),
  )
  // The other shop of the same owner has told no city.
  expect(found({ supplier_id: 2 })).toEqual([])
})

test('member prices hold for the grades that have one', () => {
  const ask = open()
  const prices = () => ask<MemberPrices>('/api/goods/see_vip', { product_id: 1 }).data
  const set = (vip_price: string) => ask('/api/goods/set_product_vip', { product_id: 1, vip_price }).status
  // A negative price and a rank that is no number are refused. In the third text the comma parts
  // the grades, so the first stays blank and the second gets 0.9 of 24.50, which is 22.05.
  expect([set('0.9_-1'), set('a_1'), set('_,0.9_22.05')]).toEqual([-1, -1, 1])
  expect(prices().grades.slice(0, 2)).toMatchObject([
    { rank: '', price: '', usual_price: '24.50' },
    { rank: '0.9', price: '22.05' },
  ])
  ask('/api/goods/delete_product_vip', { product_id: 1 })
  // After the deletion the second grade is blank like the first, not zero.
  expect(prices().grades[1]).toMatchObject({ rank: '', price: '' })
})
