import { expect, onTestFinished, test } from 'vitest'
import { sampleService } from '../testing/sample-company'
import type { ArrearsPointsEntry, CustomerCategory, CustomerDetail, CustomerRow } from '@/contract/customers'
import type { ReplyEnvelope } from '@/contract/envelope'

function openBooks() {
  const service = sampleService()
  onTestFinished(() => service.close())
  const signIn = service.handle('/api/index/login', { user_name: 'admin', password: 'password' })
  const { app_token } = signIn.data as { app_token: string }
  const ask = <T = unknown>(path: string, fields: object = {}) => service.handle(path, { app_token, ...fields }) as ReplyEnvelope<T>
  const categories = () => ask<CustomerCategory[]>('/api/custom/get_cate_customer', { all: 1 }).data
  const find = (name: string, among = categories()): CustomerCategory =>
    among.flatMap((each) => (each.cat_name === name ? each : each.child_cate?.length ? (find(name, each.child_cate) ?? []) : []))[0]!
  const customer = (customer_id: number) => ask<CustomerDetail>('/api/custom/get_user_info', { customer_id }).data
  return { ask, categories, find, customer }
}

test('the category tree keeps its three levels and loses no customer', () => {
  const { ask, find, categories } = openBooks()
  const id = (name: string) => find(name).cat_id
  const move = (name: string, parent: string | '') =>
    ask('/api/custom/edit_cat', { field: 'parent_id', value: parent && id(parent), cat_id: id(name) })
  const refused: [string, string, string][] = [
    ['商超便利', '商超便利', '不能移动到自己或自己的子分类下'],
    ['商超便利', '南山片区', '不能移动到自己或自己的子分类下'],
    ['便利店', '酒楼', '客户分类最多3级'],
    ['商超便利', '餐饮酒店', '客户分类最多3级'],
  ]
  for (const [name, parent, msg] of refused) expect(move(name, parent)).toMatchObject({ status: -1, msg })
  expect(ask('/api/custom/add_cat', { cat_name: '太深', parent_id: id('南山片区') })).toMatchObject({ status: -1 })

  const before = categories().reduce((sum, { total }) => sum + total, 0)
  expect(move('便利店', '').status).toBe(1)
  expect(categories().find(({ cat_name }) => cat_name === '便利店')).toMatchObject({ total: 9 })
  expect(categories().reduce((sum, { total }) => sum + total, 0)).toBe(before)

  expect(ask('/api/custom/remove_cat', { cat_id: id('便利店') })).toMatchObject({ status: -1, msg: '请先转移该分类下的客户再进行删除' })
  const { data } = ask<CustomerCategory>('/api/custom/add_cat', { cat_name: '新渠道', parent_id: '' })
  ask('/api/custom/add_cat', { cat_name: '团购', parent_id: data.cat_id })
  expect(ask('/api/custom/remove_cat', { cat_id: data.cat_id })).toMatchObject({ status: -1, msg: '请先删除该分类下的子分类' })
})

test('customers change their categories without losing anything else', () => {
  const { ask, find, customer } = openBooks()
  const { cat_id: _, cat_info: __, ...rest } = customer(1)
  const list = (type_id: number) => ask<CustomerRow[]>('/api/custom/get_customer_list', { type: '1', type_id, page: '1' }).data
  const wholesale = find('批发渠道').cat_id
  ask('/api/custom/edit_cat_custom', { customer_id: [1, 2], cat_id: [wholesale, find('酒楼').cat_id] })
  expect(customer(1)).toMatchObject({ ...rest, cat_id: `${wholesale},${find('酒楼').cat_id}` })
  expect(list(wholesale).map((row) => row.customer_id)).toEqual(expect.arrayContaining([1, 2]))

  expect(ask('/api/custom/add_edit', { customer_id: 1, cat_id: '' }).status).toBe(0)
  expect(customer(1)).toMatchObject({ ...rest, cat_id: 0, cat_info: [] })
  expect(list(0).map((row) => row.customer_id)).toContain(1)
})

test('customers are found by the name, the contact and the phone, those who owe most first', () => {
  const { ask } = openBooks()
  const found = (name: string) => ask<CustomerRow[]>('/api/custom/search_customer_name', { name }).data.map((row) => row.name)
  for (const known of ['福满园', '郭振华', '13700137016']) expect(found(known)).toEqual(['福满园酒楼'])
  expect(found('谁也不是')).toEqual([])
  expect(found('').length).toBeGreaterThanOrEqual(40)
  const owed = ask<CustomerRow[]>('/api/custom/search_customer_name', { name: '' }).data.map((row) => Number(row.arrears_price))
  expect(owed).toEqual([...owed].sort((one, other) => other - one))
})

test('a payment lowers the debt once and lies in an account', () => {
  const { ask, customer } = openBooks()
  const owed = Number(customer(1).arrears_price)
  const payment = { customer_id: 1, pay_name: '微信', price: '1,000.50', discount_price: '9.5', marke: '' }
  const refused = [
    { price: '' },
    { price: '-1' },
    { price: '一百' },
    { price: '0', discount_price: '' },
    { customer_id: '' },
    { pay_name: '' },
  ]
  for (const wrong of refused) expect(ask('/api/custom/pay', { ...payment, ...wrong }).status, JSON.stringify(wrong)).toBe(-1)
  expect(Number(customer(1).arrears_price)).toBe(owed)

  expect(ask('/api/custom/pay', payment).status).toBe(1)
  expect(ask('/api/custom/pay', payment)).toMatchObject({ status: -1, msg: '刚刚已经保存过同样的内容，这次没有再保存' })
  expect(customer(1).arrears_price).toBe((owed - 1010).toFixed(2))
  const entries = (end_time = '') => ask<ArrearsPointsEntry[]>('/api/custom/arrears_log', { customer_id: 1, end_time }).data
  const [paid, before] = entries()
  expect(paid).toMatchObject({ type: '客户付款（含折扣9.50）', price: '-1010.00' })
  expect(entries(before!.add_time)[0]).toEqual(before)
})

test('new ratios re-price the goods that have something to start from', () => {
  const { ask } = openBooks()
  const prices = () => ask<{ goods_name: string; shop_price: string }[]>('/api/order/search_goods', { page: 1 }).data
  const reprice = (prices: string, agreed: object = {}) => ask<{ confirmed: number }>('/api/custom/reprice_goods', { prices, ...agreed })
  expect(reprice('grades').msg).toBe('所有商品的价格已经符合比例')
  const rates = ask<{ rate_id: number }[]>('/api/custom/rate_info').data
  expect(ask('/api/custom/update_rate_info', { rate_id: rates[0]!.rate_id, price_rate: '0' }).status).toBe(-1)
  ask('/api/custom/update_rate_info', { rate_id: rates[0]!.rate_id, price_rate: '' })
  ask('/api/custom/update_rate_info', { rate_id: rates[8]!.rate_id, price_rate: '0.85' })
  const { msg, data } = reprice('grades')
  expect([msg, data.confirmed > 50]).toEqual([expect.stringContaining('的九星客户价：'), true])
  // Goods that nobody has read of are not changed either.
  expect(reprice('grades', { confirmed: data.confirmed - 1 })).toMatchObject({ status: -1, data })
  expect([reprice('grades', data).msg, reprice('grades').status]).toEqual([`已修改${data.confirmed}种商品的价格`, -1])

  const before = prices()
  ask('/api/custom/update_supplier_price_rate', { field: 'shop_in_rate', value: '' })
  reprice('retail', reprice('retail').data)
  expect(prices()).toEqual(before)
  ask('/api/custom/update_supplier_price_rate', { field: 'shop_in_rate', value: '2' })
  reprice('retail', reprice('retail').data)
  expect(prices()).not.toEqual(before)
  expect(prices().every(({ shop_price }) => Number(shop_price) > 0)).toBe(true)
})

test('the example of new prices is the one that changes most, also where the latest goods have no purchase price', () => {
  const { ask } = openBooks()
  ask('/api/goods/add_edit_goods', { goods_name: '月饼', shop_price: '10', in_price: '10' })
  ask('/api/goods/add_edit_goods', { goods_name: '桂花糕', shop_price: '10', in_price: '' })
  ask('/api/custom/update_supplier_price_rate', { field: 'shop_in_rate', value: '130' })
  ask('/api/custom/update_supplier_price_rate', { field: 'market_shop_rate', value: '1.1' })
  expect(ask('/api/custom/reprice_goods', { prices: 'retail' }).msg).toMatch(/如“月饼”的市场价：.* → ¥1,430.00$/)
})

test.each([
  ['学府路1号', '广东省深圳市南山区学府路1号'],
  ['南山区学府路1号', '广东省深圳市南山区学府路1号'],
  ['广东省深圳市南山区学府路1号', '广东省深圳市南山区学府路1号'],
])('documents take the address %s with its region', (address, whole) => {
  const { ask } = openBooks()
  ask('/api/custom/add_edit', { name: '转角面馆', area: '广东省深圳市南山区', address })
  expect(ask<CustomerRow[]>('/api/custom/get_customer_list', { type: '', type_id: '', keyword: '转角面馆' }).data[0]!.address).toBe(whole)
})

test('whoever would add a second customer or goods item of a name is asked first', () => {
  const { ask } = openBooks()
  for (const [path, fields] of [
    ['/api/custom/add_edit', { name: '福满园酒楼' }],
    [
      '/api/goods/add_edit_goods',
      { goods_name: ask<{ goods_name: string }[]>('/api/order/search_goods', { page: 1 }).data[0]!.goods_name },
    ],
  ] as const) {
    expect(ask(path, { ...fields, second_of_name: '' })).toMatchObject({ status: -1, yes: '确定', data: { second_of_name: '1' } })
    expect(ask(path, { ...fields, second_of_name: '1' }).status).toBeGreaterThanOrEqual(0)
  }
})
