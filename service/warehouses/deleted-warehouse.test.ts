import { expect, test } from 'vitest'
import { MAIN_WAREHOUSE } from '@/contract/warehouses'
import { dateText } from '@/contract/time'
import { checkBooks } from '../books/check/check-books'
import { GoodsLots, StockRows, Warehouses } from '../books/tables/stock'
import { addCustomer } from '../customers/register'
import { ShippingPoints } from '../delivery/tables'
import { buying } from '../purchasing/fixture'
import { sampleService } from '../testing/sample-company'

test('what stood in a warehouse that was deleted stands in the main one, and every document goes on', () => {
  const service = sampleService()
  const shop = buying(service)
  const { ask, records, goods_id: gid, goods_attr } = shop
  const ok = (reply: { status: number; msg: string }) => expect(reply).toMatchObject({ status: expect.toBeOneOf([0, 1]) })
  const customerid = addCustomer(records, { name: '好又多' }).customer_id
  const main = records.first(Warehouses, { ismain: MAIN_WAREHOUSE })!.w_id
  const kind = { ismain: '0', is_synchro: '0', region: '', region_address: '' }
  const wid = ask('/api/warehouse/add_edit', { w_id: 0, w_name: '临时仓', ...kind }).data.w_id
  const bought = (number: number) => `${gid}_${goods_attr}_${number}_100___${wid}_P1_10_0_个_1__10`
  shop.buy(bought(20))
  const refusedArrival = { id: shop.buy(bought(4)).id, status: '-1' }
  const shelf = records.first(StockRows, { wid, goods_attr })!.id

  const sell = (more: object = {}) => {
    const goods_list = `${gid}_2_100_${goods_attr}___${shelf}_20_0_0`
    return ask('/api/order/add', { goods_list, customerid, cash_type: 2, wid, print_title: String(Math.random()), ...more }).data.id
  }
  const [refused, plan, shipped, billed] = [sell(), sell({ is_plan: 1 }), sell({ no_audit: 1 }), sell({ no_audit: 1 })]
  ok(ask('/api/finance/offline_audit', { id: refused, status: '-1' }))
  for (const id of [shipped, billed]) ok(ask('/api/order/send_order', { id }))
  const { shipping_id } = records.first(ShippingPoints)!
  const repair = (part: string, id = 0) =>
    ask('/api/after_sale/repair_insert_edit', { id, customerid, shipping_id, cash_type: 2, goods_list: part })
  const repaired = repair(`${gid}_1_100_${goods_attr}___${shelf}_20_${records.first(GoodsLots, { wid })!.id}`).data.id
  ok(ask('/api/finance/offline_repair_audit', { id: repaired, status: '-1' }))
  const planned = shop.purchase(bought(5), { is_plan: '1' }).data.id
  ok(ask('/api/warehouse/turn', { id: shelf, to_wid: main, to_number: '20' }))
  ok(ask('/api/warehouse/remove', { w_id: wid }))

  ok(ask('/api/finance/instorage_audit', refusedArrival))
  ok(ask('/api/supplier_purchase/instorage', refusedArrival))
  for (const id of [refused, plan]) {
    const { goods_info, wid } = ask('/api/order/order_detail', { order_id: id }).data
    expect([wid, goods_info[0]!.wid]).toEqual([main, main])
    const goods_list = `${gid}_2_100_${goods_attr}____20_${goods_info[0]!.instorage_log_id}_0_${goods_info[0]!.id}`
    ok(ask('/api/order/edit', { id, goods_list, wid, is_plan: 0, no_audit: 1 }))
    ok(ask('/api/order/send_order', { id }))
  }
  const part = ask('/api/after_sale/offline_repair_info', { id: repaired }).data.order_goods[0]!
  expect(part.ws_id).toBe(main)
  ok(repair(`${gid}_1_100_${goods_attr}___${part.wid}_20_${part.instorage_log_id}`, repaired))

  const soldOn = (order_id: number) => ask('/api/order/order_detail', { order_id }).data
  ok(ask('/api/order/back_order', { back_list: `${soldOn(shipped).goods_info[0]!.id}_2_20`, apply_remarke: '' }))
  const sold = { customer_id: customerid, order_sn: soldOn(billed).order_sn, select_wid: main, page: 1 }
  const found = ask('/api/beginning/search_back_goods_sale', sold).data[0]!
  const goods_list = `${gid}_2_100_${goods_attr}___${found.wid}_20_${found.instorage_log_id}_个_1_${found.id}`
  const bill = { customerid, goods_list, pay_type: 2, add_time: dateText(), note: '' }
  ok(ask('/api/beginning/beginning_sale_add', bill))

  const { goods_info } = ask('/api/supplier_purchase/one_detail', { order_id: planned }).data
  expect(goods_info[0]).toMatchObject({ wid: main })
  ok(shop.purchase(bought(5), { purchase_id: planned, order_type: 3 }))
  expect(
    ask('/api/beginning/search_back_goods', { w_id: main, suppliers_id: shop.suppliers_id, goods_name: shop.goods_name }).data,
  ).toHaveLength(3)
  checkBooks(service)
  service.close()
})
