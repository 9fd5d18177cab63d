/*
 * Runs a sales order and a purchase order through the same life: written as a plan, read back,
 * then released as an order. Each side wraps its own endpoints in the same four functions, so one
 * loop checks both, with and without a chosen day. The books are checked once at the end, over all
 * four orders.
 */
import { expect, test } from 'vitest'
import { checkBooks } from '../books/check/check-books'
import { addCustomer } from '../customers/register'
import { buying } from '../purchasing/fixture'
import { sampleService } from '../testing/sample-company'
import { clock } from './clock'

test('a plan begins on the day when it becomes an order, unless somebody chose its day', () => {
  const service = sampleService()
  const shop = buying(service)
  const { ask, goods_id, goods_attr, stock_id } = shop
  const customerid = addCustomer(shop.records, { name: '好又多' }).customer_id
  shop.buy()
  const goods_list = `${goods_id}_2_100_${goods_attr}___${stock_id}_20_0_0`
  // Written day, chosen day and today all differ, so a mix-up of two of them shows.
  const [written, chosen] = [clock.inDays(-40), clock.inDays(-30)]

  const sides = [
    {
      plan: (more: object) => ask('/api/order/add', { goods_list, customerid, cash_type: 2, is_plan: 1, ...more }).data.id,
      read: (order_id: number) => ask('/api/order/order_detail', { order_id }).data,
      release: (id: number, more: object) => ask('/api/order/edit', { id, goods_list: `${goods_list}_${stock_id}`, is_plan: 0, ...more }),
      shown: (id: number) => ask('/api/order/order_detail', { order_id: id }).data.chosen_time.slice(0, 10),
    },
    {
      plan: (more: object) => shop.purchase(shop.line(), { is_plan: '1', ...more }).data.id,
      read: (id: number) => ask('/api/supplier_purchase/order_detail', { order_id: id }).data,
      release: (purchase_id: number, more: object) => shop.purchase(shop.line(), { purchase_id, ...more }),
      shown: (order_id: number) => ask('/api/supplier_purchase/one_detail', { order_id }).data.add_time,
    },
  ]
  for (const { plan, read, release, shown } of sides)
    for (const day of ['', chosen]) {
      // Only the writing happens 40 days ago; the release below runs at the present time.
      const id = clock.at(Date.parse(written), () => plan({ add_time: day }))
      expect([read(id).add_time.slice(0, 10), shown(id).slice(0, 10)]).toEqual([day || written, day])
      // Sends back what the form showed: an empty time must still count as not chosen, or the
      // order would keep the plan's day.
      expect(release(id, { add_time: shown(id) }).status).toBe(1)
      expect(read(id).add_time.slice(0, 10)).toBe(day || clock.today())
    }
  checkBooks(service)
  service.close()
})
