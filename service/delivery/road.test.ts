import { expect, test } from 'vitest'
import { DRIVER_PAPERS } from '@/contract/delivery'
import type { Ask } from '../core/asking'
import { StockRows, Warehouses } from '../books/tables/stock'
import { ask as untyped, customerid, detail, records, rows, service } from '../sales-orders/fixture'
import { colleague } from '../testing/people'

const ask = ((path: string, fields?: object) => untyped(path, fields)) as Ask
const offered = (kind: number) => ask('/api/order/get_shipping_type').data[kind - 1]!.shipping_list

function addPoint(fields: object = {}) {
  const { province, city, district } = offered(1)[0]!
  const point = {
    shipping_type: '3',
    sort: 5,
    mobile: '13800138000',
    shipping_name: '快递甲',
    shipping_desc: '东门',
    province,
    city,
    district,
  }
  return ask('/api/shipping/add_edit', { ...point, ...fields })
}

const papers = Object.fromEntries(Object.keys(DRIVER_PAPERS).map((name) => [name, '/uploads/paper.png']))
const DRIVER = { driver_name: '刘师傅', car_number: '桂A88888', driver_number: '4501', mobile: '13800138001', sketch: '面包车', ...papers }
const addDriver = (fields: object = {}) => ask('/api/shipping/add_edit_driver', { ...DRIVER, ...fields })

function write(fields: object = {}) {
  const goods_list = `${rows[0].gid}_1_100_${rows[0].goods_attr}_x__${rows[0].id}_10_0_0`
  return untyped<{ id: number }>('/api/order/add', { goods_list, customerid, cash_type: 2, ...fields })
}

function ship(shipping_id: number, id = write().data.id) {
  untyped('/api/finance/offline_audit', { id, status: '2' })
  expect(untyped('/api/order/send_order', { id, invoice_no: 'TC1', shipping_id, address: '学府路1号' }).status).toBe(1)
  return id
}

test('a point is offered in its kind, by its sort, until it is removed; old orders still name it', () => {
  const { status, data } = addPoint()
  expect(status).toBe(0)
  expect(offered(3).at(-1)).toMatchObject({ ...data, shipping_name: '快递甲', shipping_type: 3, city_name: '深圳市' })
  addPoint({ ...data, sort: 9, shipping_type: '1' })
  expect(offered(3)[0]).toMatchObject(data)
  for (const wrong of [{ shipping_name: '' }, { province: '' }, { shipping_type: '4' }, { shipping_id: offered(4)[0]!.shipping_id }])
    expect(addPoint(wrong).status).toBe(-1)

  const id = ship(data.shipping_id)
  expect([0, 1].map(() => ask('/api/shipping/shipping_remove', data).status)).toEqual([0, -1])
  expect(offered(3)).not.toContainEqual(expect.objectContaining(data))
  expect(JSON.stringify(detail(id))).toContain('快递甲')
})

test('a removed point goes on no further order, but one that has it is still shipped', () => {
  const point = addPoint().data
  const { id } = write(point).data
  ask('/api/shipping/shipping_remove', point)
  expect(write({ ...point, address: '学府路2号' })).toMatchObject({ status: -1, msg: '配送方式“快递甲”已删除，请重新选择' })
  ship(point.shipping_id, id)
})

test('a driver is a point of the fourth kind, whose papers only delivery reads', () => {
  expect(addDriver({ idcard: '' }).status).toBe(-1)
  expect(addDriver().status).toBe(0)
  const { driver_id } = ask('/api/shipping/driver_list', { page: 1 }).data.find(({ driver_name }) => driver_name === '刘师傅')!
  expect(offered(4).map(({ shipping_id }) => shipping_id)).toContain(driver_id)
  expect(ask('/api/shipping/driver_dedail', { driver_id }).data).toEqual({ driver_id, ...DRIVER })

  const salesman = colleague(service, 'sales.write')
  expect(salesman.ask('/api/shipping/driver_dedail', { driver_id }).status).toBe(-1)
  expect(JSON.stringify([salesman.ask('/api/order/get_shipping_type'), salesman.ask('/api/shipping/get_list')])).not.toContain('paper')
  expect(ask('/api/shipping/del_driver', { driver_id: offered(1)[0]!.shipping_id }).status).toBe(-1)
  expect(ask('/api/shipping/del_driver', { driver_id }).status).toBe(0)
  expect(ask('/api/shipping/driver_list', { driver_name: '刘师傅' }).data).toEqual([])
})

test('a shipment is found by its number, and changes its driver until it has arrived', () => {
  const { driver_id } = addDriver().data
  const order_id = ship(driver_id, write({ contacts: '王老板' }).data.id)
  const notes = (status: string) => ask('/api/shipping/delivery_list', { invoice_no: 'TC1', page: '1', order_type: '2', status }).data
  const city = () => ask('/api/shipping/city_order_list', { page: 1, key: 'TC1' }).data
  expect([notes('0'), notes('2')]).toMatchObject([[{ order_type: 2, order_id }], []])
  expect(city()).toMatchObject([{ order_status: '已发货', driver_name: '刘师傅', to_name: '好又多 王老板', to_address: '学府路1号' }])

  const { id } = city()[0]!
  const other = addDriver({ driver_name: '王师傅' }).data
  expect(ask('/api/shipping/set_driver', { id, driver_id: offered(1)[0]!.shipping_id }).status).toBe(-1)
  expect(ask('/api/shipping/set_driver', { id, ...other }).status).toBe(1)
  expect(detail(order_id)).toMatchObject({ logistics: '王师傅' })
  const line = detail(order_id).goods_info[0]!.id
  untyped('/api/order/back_order', { back_list: `${line}_0.25_10_5_${rows[0].wid}__` })
  untyped('/api/order/confirm_back', { id: line, status: '1' })
  expect(city()).toMatchObject([{ order_status: '已发货', order_amount: '7.50', goods: [{ quantity: 0.75 }] }])
  // What a colleague has collected is not asked for once more.
  expect(city()[0]).toMatchObject({ arrears_price: '7.50' })
  const receipt = untyped('/api/order/add_edit_cash_form', { pay_list: `${order_id}_5`, pay_type: 'cash' }).data as object
  expect(city()[0]).toMatchObject({ arrears_price: '2.50' })
  untyped('/api/order/cash_form_audit', { ...receipt, status: '-1' })
  expect(city()[0]).toMatchObject({ arrears_price: '7.50', undone_form: { text: expect.stringContaining('¥5.00 已拒绝') } })
  untyped('/api/order/confirm_order', { id: order_id })
  expect([notes('0').length, notes('2').length]).toEqual([0, 1])
  expect(ask('/api/shipping/set_driver', { id, driver_id }).status).toBe(-1)
  expect(city()).toMatchObject([{ order_status: '已完成', driver_name: '王师傅' }])
})

test('the driver is sent to the warehouse that the goods have left', () => {
  const { w_id: id, w_name, region_name, region_address } = records.first(Warehouses, { ismain: 0 })!
  untyped('/api/warehouse/turn', { id: rows[0].id, to_wid: id, to_number: '1' })
  const there = records.first(StockRows, { wid: id, goods_attr: rows[0].goods_attr })!
  const address = () => ask('/api/shipping/city_order_list', { page: 1, key: 'TC1' }).data[0]!.send_address
  ship(addDriver().data.driver_id, write({ goods_list: `${there.gid}_1_100_${there.goods_attr}_x__${there.id}_10_0_0` }).data.id)
  expect(address()).toBe(region_name + region_address)
  records.change(Warehouses, id, { region_name: '', region_address: '' })
  expect(address()).toBe(w_name)
})
