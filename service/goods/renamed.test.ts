import { expect, test } from 'vitest'
import { checkBooks } from '../books/check/check-books'
import { addCustomer } from '../customers/register'
import { buying } from '../purchasing/fixture'
import { sampleService } from '../testing/sample-company'

test('renamed goods are found by either name; a price that left the books is nobody’s last one', () => {
  const service = sampleService()
  const shop = buying(service)
  const { ask, goods_id, goods_attr, stock_id, suppliers_id } = shop
  const customerid = addCustomer(shop.records, { name: '好又多' }).customer_id
  const [first, second] = [shop.purchase(shop.line(20, 10), { order_type: 2 }), shop.purchase(shop.line(20, 99), { order_type: 2 })]
  for (const { data } of [first, second]) ask('/api/finance/purchase_audit', { id: data.id, status: '1' })
  const sell = (price: number) => {
    const goods_list = `${goods_id}_1_100_${goods_attr}___${stock_id}_${price}_0_0`
    return ask('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1 }).data.id
  }
  const [sold, dear] = [sell(20), sell(88)]
  ask('/api/order/send_order', { id: sold })

  const prices = () => {
    const at = (customer: number | '') =>
      ask('/api/order/search_swg_goods', { goods_name: shop.goods_name, customerid: customer, page: 1 }).data[0]!
    return [at('').last_price, at(customerid).last_sale_price]
  }
  expect(prices()).toEqual(['99.00', '88.00'])
  ask('/api/finance/instorage_audit', { id: second.data.id, status: '-1' })
  ask('/api/order/apply_edit', { id: dear, apply_remarke: '' })
  const wish = ask('/api/finance/order_audit', { type: '3' }).data.find(({ order_id }) => order_id === dear)!
  ask('/api/finance/apply_edit', { id: wish.id, audit_status: '1' })
  expect(ask('/api/order/del', { id: dear }).status).toBe(1)
  expect(prices()).toEqual(['10.00', '20.00'])

  const info = ask('/api/goods/goods_info', { goods_id }).data
  expect(ask('/api/goods/add_edit_goods', { goods_id, goods_name: '新招牌', goods_sn: info.goods_sn }).status).toBe(1)
  for (const goods_name of [shop.goods_name, '新招牌', '好又多 新招牌'])
    expect(
      ask('/api/order/get_list', { order_status: '', goods_name }).data.map(({ id }) => id),
      goods_name,
    ).toContain(sold)
  for (const goods_name of [shop.goods_name, '新招牌']) {
    expect(ask('/api/supplier_purchase/get_list', { goods_name }).data.map(({ id }) => id)).toContain(first.data.id)
    expect(ask('/api/beginning/search_back_goods', { goods_name, suppliers_id }).data).toHaveLength(1)
    expect(ask('/api/beginning/search_back_goods_sale', { goods_name, customer_id: customerid, page: 1 }).data).toHaveLength(1)
  }
  checkBooks(service)
  service.close()
})
