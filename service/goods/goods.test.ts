/*
 * Checks the goods endpoints by sending requests to a sample service and reading its replies, from
 * adding and finding goods to specifications, stock and units. Before each test a service is made
 * and the admin logs in, and ask sends the token along with the fields. Tests change records
 * through one endpoint and look at the effect through another, so the order of requests within a
 * test matters. A refusal is read from the reply as status -1 with a message, not caught as an
 * exception.
 */
import { beforeEach, expect, test } from 'vitest'
import type { GoodsRecord, Product, StockRow } from '@/contract/goods'
import { sampleService } from '../testing/sample-company'

/**
 * Bound anew before each test. The caller names the type of the data, and nothing checks it at run
 * time because of the cast to never.
 */
let ask: <T>(path: string, fields?: object) => { status: number; msg: string; data: T }
beforeEach(() => {
  const service = sampleService()
  const { app_token } = service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as { app_token: string }
  ask = (path, fields) => service.handle(path, { app_token, ...fields }) as never
})

const info = (goods_id: number) => ask<GoodsRecord & { goods_attr: object[] }>('/api/goods/goods_info', { goods_id }).data
/**
 * Names keep the order of the reply, so toEqual on them also checks how the goods are sorted.
 */
const names = (fields: object) => ask<GoodsRecord[]>('/api/goods/goods_list', fields).data.map(({ goods_name }) => goods_name)

test('a goods item keeps what a request does not name', () => {
  const { data } = ask<{ goods_id: number }>('/api/goods/add_edit_goods', {
    goods_id: '',
    goods_name: '桂花糕',
    goods_sn: 'GH1',
    shop_price: '12.5',
    price_two: '11.90',
    unit: '',
    supplier_cat_id: '2,1',
    goods_thumb: '/uploads/a.jpg',
    price_ladder: '10_11.5,50_11',
    promote_start_date: '2026-12-01',
  })
  // The blank unit falls back to the default, the price that was not sent reads as blank rather
  // than zero, and a start date alone is enough to set is_promote.
  expect(info(data.goods_id)).toMatchObject({
    unit: '个',
    price_one: '',
    price_two: '11.90',
    supplier_cat_id: '2,1',
    is_promote: 1,
    w_number: 0,
  })
  // Only the name and price go along with the id this time. The price must change, while the
  // second price, picture and price ladder must survive.
  ask('/api/goods/add_edit_goods', { goods_id: data.goods_id, goods_name: '桂花糕', shop_price: '13' })
  expect(info(data.goods_id)).toMatchObject({
    shop_price: '13.00',
    price_two: '11.90',
    goods_thumb: '/uploads/a.jpg',
    price_ladder: '10_11.5,50_11',
  })
  // Each wrong field is spread over a request that is otherwise valid, so the expected message can
  // only come from that field.
  for (const [wrong, message] of [
    [{ goods_name: '' }, '商品名称不能为空'],
    [{ shop_price: '-1' }, '零售价不能小于0'],
    [{ goods_sn: 'YS1001' }, '货号“YS1001”已用于“东北长粒香大米”'],
    [{ price_ladder: '0_5' }, '阶梯价的数量必须大于0'],
    [{ goods_id: 99999 }, '没有找到商品'],
  ] as const)
    expect(ask('/api/goods/add_edit_goods', { goods_id: data.goods_id, goods_name: '桂花糕', ...wrong })).toMatchObject({
      status: -1,
      msg: message,
    })
})

test('goods are found by name, code, barcode and branch of categories, without those in the bin', () => {
  const rice = ask<GoodsRecord[]>('/api/goods/goods_list', { goods_name: '东北长粒香' }).data[0]!
  // This barcode is that of the second specification, so the search must get from a specification
  // to its goods and name them once.
  const barcode = ask<Product[]>('/api/goods/product_list', { goods_id: rice.goods_id }).data[1]!.merchant_number
  expect(names({ merchant_number: barcode })).toEqual(['东北长粒香大米'])
  expect(names({ goods_sn: 'ys1001' })).toEqual(['东北长粒香大米'])
  expect(names({ merchant_number: 'YS1009' })).toEqual(['玉米胚芽油'])
  // Words may stand in another order than in the name, and a word the name lacks, such as 10KG,
  // may be found elsewhere in the record.
  expect([names({ goods_name: '米 10KG 五常' }), names({ goods_name: '山里人家 米粉' })]).toEqual([['五常稻花香米'], ['桂林米粉']])
  ask('/api/goods/add_edit_goods', { goods_id: '', goods_name: '鲁花花生油', shop_price: '80' })
  // The goods whose whole name is the search text come before those that merely contain it.
  expect(names({ goods_name: '花生油' })).toEqual(['花生油', '鲁花花生油'])
  const [grain] = ask<{ cat_id: number }[]>('/api/order/get_goods_cate', { cat_name: '粮油米面' }).data
  expect(names({ cat_id: grain!.cat_id, limit: 50 })).toContain('东北长粒香大米')
  // Moving goods to the bin hides them from the ordinary search, and with_deleted brings them back
  // into it. Restoring them below sends is_on_sale 0, so they return off sale.
  expect(ask('/api/goods/update_goods', { goods_id: rice.goods_id, is_on_sale: '', is_delete: 1 })).toMatchObject({ status: 0 })
  expect(names({ goods_sn: 'ys1001' })).toEqual([])
  expect(names({ goods_sn: 'ys1001', with_deleted: '1' })).toEqual(['东北长粒香大米'])
  ask('/api/goods/update_goods', { goods_id: rice.goods_id, is_on_sale: 0, is_delete: 0 })
  expect(info(rice.goods_id)).toMatchObject({ is_on_sale: 0, is_delete: 0 })
})

test('a brand that only goods in the bin still bear says where they are', () => {
  const { brand_id } = ask<{ brand_id: number }>('/api/Category/brand_add', { brand_name: '老字号' }).data
  const { goods_id } = ask<{ goods_id: number }>('/api/goods/add_edit_goods', { goods_name: '桂花糕', brand_id }).data
  ask('/api/goods/update_goods', { goods_id, is_delete: 1 })
  // Asked twice: first while the goods lie in the bin and still hold the brand, then after
  // drop_goods has removed them for good.
  const remove = () => ask('/api/Category/brand_remove', { brand_id }).msg
  expect(remove()).toBe('还有1种商品属于该品牌，不能删除，其中1种在商品回收站里')
  ask('/api/goods/drop_goods', { goods_id })
  expect(remove()).toBe('删除成功')
})

// The stock search must give a row with quantity 0 for goods that have just been added, or nobody
// could order them.
test('new goods can be ordered before any of them has arrived', () => {
  ask('/api/goods/add_edit_goods', { goods_name: '桂花糕', shop_price: '12.5' })
  expect(ask('/api/order/search_swg_goods', { goods_name: '桂花糕' }).data).toMatchObject([
    { w_name: '南山总仓', shop_price: '12.50', goods_number: 0 },
  ])
})

test('the first specification takes over the stock, and none that holds stock can go', () => {
  const [oil] = ask<GoodsRecord[]>('/api/goods/goods_list', { goods_name: '花生油' }).data
  const { goods_id, goods_name, w_number } = oil!
  const products = () => ask<Product[]>('/api/goods/product_list', { goods_id }).data
  // A specification needs a goods_type first, so the same request is refused here and accepted
  // once the type is set.
  expect(ask('/api/goods/add_goods_attr', { goods_id, attr_value: '5L' })).toMatchObject({
    status: -1,
    msg: '请先在商品信息里选择规格类型',
  })
  ask('/api/goods/add_edit_goods', { goods_id, goods_name, goods_type: 8 })
  ask('/api/goods/add_goods_attr', { goods_id, attr_value: '5L' })
  ask('/api/goods/add_goods_attr', { goods_id, attr_value: '10L' })
  // The stock of the goods moves whole to 5L, the first one added. 10L starts at 0, which is why
  // it can be removed at the end and 5L cannot.
  expect(products().map(({ goods_attr, product_w_number }) => [goods_attr, product_w_number])).toEqual([
    ['5L', w_number],
    ['10L', 0],
  ])
  const [first, second] = products()
  expect(ask('/api/goods/goods_attr_remove', { id: first!.goods_attr_id })).toMatchObject({
    status: -1,
    msg: '规格“5L”还有库存，或有未发货的订单，不能删除',
  })

  // The type cannot be taken away while specifications hang on it, and a purchase price with three
  // decimals is refused rather than rounded.
  expect(ask('/api/goods/add_edit_goods', { goods_id, goods_name, goods_type: 0 }).msg).toContain('商品还有规格')
  expect(ask('/api/goods/add_edit_goods', { goods_id, goods_name, in_price: '12.345' }).msg).toBe('进货价最多两位小数')

  // Removal by product_remove meets the same barrier as goods_attr_remove above. The base unit is
  // held too, because the stock is counted in it.
  const { msg } = ask('/api/goods/product_remove', { id: first!.product_id })
  expect([msg, ask('/api/goods/add_edit_goods', { goods_id, goods_name, unit: '箱' }).msg]).toEqual([
    '规格“5L”还有库存，或有未发货的订单，不能删除',
    `“${goods_name}”还有按${oil!.unit}计数的库存，或有未发货的订单、未到货的采购，不能更换基础单位`,
  ])

  // The list travels as JSON text made from a row that was read before. A blank product_number is
  // stored as 0, and 13.8 comes back as 13.80.
  const product_list = JSON.stringify([{ ...second, shop_price: 13.8, product_number: '', is_on_sale: 1 }])
  expect(ask('/api/goods/product_add_execute', { goods_id, product_list })).toMatchObject({ status: 1 })
  expect(products()[1]).toMatchObject({ product_id: second!.goods_attr_id, shop_price: '13.80', product_number: '0' })
  // What a specification costs goes before the price of its goods.
  const rows = () => ask<StockRow[]>('/api/order/search_swg_goods', { goods_name, page: 1 }).data
  // With a cost price alone the stock row shows 71.50 as its purchase price. Once the
  // specification has a purchase price as well, that one wins and the row shows 70.00.
  for (const [prices, in_price] of [
    [{ cost_price: '71.5' }, '71.50'],
    [{ cost_price: '71.5', in_price: '70' }, '70.00'],
  ] as const) {
    ask('/api/goods/product_add_execute', { goods_id, product_list: JSON.stringify([{ ...second, ...prices }]) })
    expect(rows().find((row) => row.goods_attr === second!.goods_attr_id)).toMatchObject({ in_price })
  }
  // The list is the one accepted above, but goods 1 do not own this specification, so the goods_id
  // must be checked against each row.
  expect(ask('/api/goods/product_add_execute', { goods_id: 1, product_list })).toMatchObject({ status: -1, msg: '规格不属于该商品' })
  expect(ask('/api/goods/goods_attr_remove', { id: second!.goods_attr_id })).toMatchObject({ status: 1 })
  expect(info(goods_id).goods_attr).toHaveLength(1)
})

test.each(['product_remove', 'goods_attr_remove'] as const)(
  'the last specification can go by %s while it has no price of its own, and leaves its stock on sale',
  (way) => {
    const goods_name = '南方油粘米'
    const [rice] = ask<GoodsRecord[]>('/api/goods/goods_list', { goods_name }).data
    const { goods_id } = rice!
    const stock = () =>
      ask<StockRow[]>('/api/order/search_swg_goods', { goods_name }).data.map((row) => [row.attr_value, row.goods_number, row.is_on_sale])
    // Taken before any specification exists, so the comparison at the end shows that name,
    // quantity and sale state all came back.
    const before = stock()
    ask('/api/goods/add_edit_goods', { goods_id, goods_name, goods_type: 8 })
    ask('/api/goods/add_goods_attr', { goods_id, attr_value: '25公厅' })
    const [{ goods_attr_id }] = ask<[Product]>('/api/goods/product_list', { goods_id }).data
    const merchant_number = '6930000000017'
    // Saves the specification off sale with a barcode and the given price, then tries to remove it
    // in the way under test.
    const remove = (shop_price: string) => {
      const product_list = JSON.stringify([{ goods_attr_id, merchant_number, shop_price, is_on_sale: 0 }])
      ask('/api/goods/product_add_execute', { goods_id, product_list })
      return ask(`/api/goods/${way}`, { id: goods_attr_id }).status
    }
    // The calls run in order: with a price of 60 the removal is refused, and with the price
    // cleared it succeeds.
    expect([remove('60'), remove('')]).toEqual([-1, 1])
    // Setting the type back to 0 is accepted only because no specification is left.
    expect(ask('/api/goods/add_edit_goods', { goods_id, goods_name, goods_type: 0 })).toMatchObject({ status: 1 })
    expect(stock()).toEqual(before)
    // The barcode was given to the specification, yet it still finds the goods after the removal.
    expect(names({ goods_name: merchant_number })).toEqual([goods_name])
  },
)

test('the last specification stays while goods lie in stock that are counted in its own units', () => {
  const [{ goods_id }] = ask<[GoodsRecord]>('/api/goods/goods_list', { goods_name: '南方油粘米' }).data
  ask('/api/goods/add_edit_goods', { goods_id, goods_name: '南方油粘米', goods_type: 8 })
  ask('/api/goods/add_goods_attr', { goods_id, attr_value: '25公斤' })
  const [{ goods_attr_id: id }] = ask<[Product]>('/api/goods/product_list', { goods_id }).data
  // This unit belongs to the specification alone. Stock counted in it could not fall back to the
  // goods, so the removal that passes in the test above is refused here.
  ask('/api/goods/set_ratio', { goods_id, product_id: id, ratio: '托_40_2000' })
  expect(ask('/api/goods/goods_attr_remove', { id }).msg).toContain('还有库存')
})

test('a specification has the units of its goods until it gets its own, or none', () => {
  const [rice] = ask<GoodsRecord[]>('/api/goods/goods_list', { goods_name: '泰国茉莉香米' }).data
  const { goods_id } = rice!
  const [stock] = ask<{ goods_attr: number }[]>('/api/order/search_swg_goods', { goods_name: '泰国茉莉香米' }).data
  const product_id = stock!.goods_attr
  // Product 0 asks for the units of the goods themselves, any other number for those of a
  // specification.
  const units = (product: number) =>
    ask<{ unit_list: { unit_name: string }[] }>('/api/goods/ratio_list', { goods_id, product_id: product }).data.unit_list.map(
      ({ unit_name }) => unit_name,
    )
  expect([units(0), units(product_id)]).toEqual([['箱'], ['箱']])
  // The ratios are one text with commas between the units, and the first part is the base unit.
  const [base] = ask<string>('/api/goods/get_product_ratio', { product_id }).data.split(',')
  // The base unit stays valid in front, so the refusal comes from the second unit: one has no
  // name, the other no ratio.
  for (const [unit, msg] of [
    ['_12_540', '单位名称不能为空'],
    ['箱__540', '“箱”的换算率必须大于0'],
  ])
    expect(ask('/api/goods/set_product_ratio', { product_id, product_ratio: `${base},${unit}` })).toMatchObject({ status: -1, msg })
  // Sending the base unit alone gives the specification an empty list of its own, which is not the
  // same as having none: it no longer shows the units of its goods.
  ask('/api/goods/set_product_ratio', { product_id, product_ratio: base })
  expect([units(0), units(product_id)]).toEqual([['箱'], []])
})
