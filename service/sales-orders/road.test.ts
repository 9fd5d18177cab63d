import { expect, test } from 'vitest'
import { SHIPMENT, SHIPPED_ORDER } from '@/contract/delivery'
import type { OfflineOrderRow, SalesReviewRow } from '@/contract/sales-orders'
import { Customers } from '../books/tables/parties'
import type { StoredStock } from '../books/tables/stock'
import { Accounts } from '../core/session'
import { addCustomer } from '../customers/register'
import { shipmentOf } from '../delivery/shipments'
import { ShippingPoints } from '../delivery/tables'
import { named } from '../testing/people'
import { ask, customer, customerid, detail, records, rows, service, stock, till } from './fixture'
import { linesOf } from './lines'
import { fileReturns } from './returns'
import { ChangeRequests, EquipmentWarranties, LineReturns, SalesOrders } from './tables'

const sold = (row: StoredStock, quantity: number | string, price: number | string, rest = '') =>
  `${row.gid}_${quantity}_100_${row.goods_attr}_x__${row.id}_${price}_0_0${rest}`
const order = (fields: object = {}) => {
  const reply = ask<{ id: number }>('/api/order/add', { goods_list: sold(rows[0], 2.5, '10.10'), customerid, cash_type: 2, ...fields })
  return { ...reply, id: reply.data.id }
}

test('an order walks its road once: stock leaves when it ships, the customer owes since it passed', () => {
  const before = stock()
  const { id } = order({ shipping_fee: '5' })
  expect(detail(id)).toMatchObject({ order_status: '待审核', order_amount: '30.25', arrears_price: '0.00', customer_name: '好又多' })
  expect([customer().arrears, stock().reviewed_number]).toEqual([0, before.reviewed_number + 2.5])
  expect(ask('/api/order/send_order', { id })).toMatchObject({ status: -1, msg: '订单待审核，不能发货' })

  const steps: [path: string, fields: object, state: string, owed: number, stock: number][] = [
    ['/api/finance/offline_audit', { status: '2', note: '' }, '待发货', 3025, before.goods_number],
    ['/api/order/send_order', { invoice_no: 'SF1' }, '已发货', 3025, before.goods_number - 2.5],
    ['/api/order/confirm_order', {}, '已完成', 3025, before.goods_number - 2.5],
  ]
  for (const [path, fields, state, debt, left] of steps) {
    expect(ask(path, { id, ...fields }).status).toBe(1)
    expect(ask(path, { id, ...fields }).status).toBe(-1)
    expect([detail(id).order_status, customer().arrears, stock().goods_number]).toEqual([state, debt, left])
  }
  expect([stock().reviewed_number, detail(id).arrears_price]).toEqual([before.reviewed_number, '30.25'])
  expect(ask('/api/order/del', { id }).status).toBe(-1)
})

test.each(['现金', '', '没有的账户'])('an order that is paid at once fills the till and leaves no debt: account "%s"', (pay_account) => {
  const before = till()
  const { id } = order({ cash_type: 1, cash_way: '1', pay_account })
  ask('/api/finance/offline_audit', { id, status: '2' })
  expect([customer().arrears, till() - before, detail(id).pay_type, detail(id).confirm_pay]).toEqual([0, 2525, '现金', 1])
})

test('an order that the customer cancels is deleted, after its pass once finance has agreed', () => {
  const before = [stock(), till()]
  const remove = (id: number) => ask('/api/order/del', { id })
  const agree = (id: number) => {
    ask('/api/order/apply_edit', { id })
    ask('/api/finance/apply_edit', { id: records.first(ChangeRequests, { order_id: id })!.id, audit_status: '1' })
  }
  for (const terms of [{}, { cash_type: 1, cash_way: '1' }]) {
    const { id } = order({ no_audit: 1, ...terms })
    expect(remove(id).msg).toBe('订单已经审核，请先申请修改，财务同意后再删除')
    agree(id)
    expect(remove(id).status).toBe(1)
    expect([stock(), till(), customer().arrears]).toEqual([...before, 0])
  }
  // What was paid is the customer's again, whichever page took it.
  const { id } = order({ no_audit: 1 })
  ask('/api/custom/pay', { customer_id: customerid, pay_name: '现金', price: '5' })
  agree(id)
  expect([remove(id).status, customer().arrears]).toEqual([1, -500])
  const { id: other } = order({ no_audit: 1 })
  ask('/api/order/add_edit_cash_form', { pay_list: `${other}_1`, pay_type: 'cash', no_audit: 1 })
  agree(other)
  expect([remove(other).status, customer().arrears]).toEqual([1, -600])
})

test('a delivery note follows its order; once all goods came back, it says so for good', () => {
  const { shipping_id, shipping_name } = records.first(ShippingPoints, { shipping_type: 4 })!
  const note = (id: number) => shipmentOf(records, SHIPPED_ORDER.sales, id)
  const [kept, back] = [1, 2].map((quantity) => {
    const { id } = order({ goods_list: sold(rows[0], quantity, 10), no_audit: 1 })
    expect(note(id)).toBeUndefined()
    ask('/api/order/send_order', { id, invoice_no: 'SF1', shipping_id })
    expect(note(id)).toMatchObject({ status: SHIPMENT.shipped, invoice_no: 'SF1', shipping_type: 4, shipping_name, consignee: '好又多' })
    return id
  }) as [number, number]
  const line = linesOf(records, back)[0]!.id
  for (const [agrees, state] of [
    [false, SHIPMENT.shipped],
    [true, SHIPMENT.shipped],
    [true, SHIPMENT.returned],
  ] as const) {
    fileReturns({ records, account: records.first(Accounts)! }, [{ id: line, quantity: '1', price: '10', back_type: '5' }], '')
    ask('/api/order/confirm_back', { id: line, status: agrees ? 1 : -1 })
    expect(note(back)!.status).toBe(state)
  }
  // Nobody can confirm that it arrived.
  expect(detail(back)).toMatchObject({ order_status: '已完成', came_back: 1 })
  const undone = { id: records.first(LineReturns, { line_id: line, status: 1 })!.id }
  ask('/api/order/offline_order_apply', undone)
  ask('/api/finance/confirm_back_apply', { ...undone, audit_status: '0' })
  expect([detail(back), note(back)!.status]).toMatchObject([{ order_status: '已发货', came_back: 0 }, SHIPMENT.shipped])
  fileReturns({ records, account: records.first(Accounts)! }, [{ id: line, quantity: '1', price: '10', back_type: '5' }], '')
  ask('/api/order/confirm_back', { id: line, status: 1 })
  for (const id of [kept, back]) ask('/api/order/confirm_order', { id })
  expect([note(kept)!.status, note(back)!.status]).toEqual([SHIPMENT.received, SHIPMENT.returned])
})

test('what cannot leave the warehouse is not shipped, and its writer reads from the keeper why', () => {
  const { id } = order({ goods_list: sold(rows[0], stock().goods_number + 1, 1), no_audit: 1 })
  const keeper = named(service, '吴磊')
  expect(keeper.ask('/api/order/send_order', { id }).msg).toMatch(/不够出库.*申请修改/)
  expect(keeper.ask('/api/order/apply_edit', { id, apply_remarke: '只剩6瓶' }).status).toBe(1)
  const reason = { order_status: '待发货', change_reason: '吴磊：只剩6瓶' }
  expect(detail(id)).toMatchObject(reason)
  ask('/api/finance/apply_edit', { id: records.first(ChangeRequests, { order_id: id })!.id, audit_status: '1' })
  expect(detail(id)).toMatchObject(reason)
})

test.each([
  ['no goods', { goods_list: '' }, '请添加商品'],
  ['no customer', { customerid: '' }, '客户不能为空'],
  ['a salesman of nobody', { salesman_id: '1,999999' }, '没有找到业务员，可能已被同事删除'],
  ['a customer of nobody', { customerid: 999_999 }, '没有找到客户，可能已被同事删除'],
  ['a note without end', { goods_list: `1_1_100_1_x_${'x'.repeat(501)}_1_1_0_0` }, '商品备注不能超过500个字'],
  ['a blank line', { goods_list: '_1_100____1_0_0' }, '商品格式不对'],
  ['more than anybody pays', { goods_list: sold({ id: 1, gid: 1, goods_attr: 1 } as StoredStock, 1e9, 1e9) }, '订单金额太大'],
  ['a transfer to no account', { cash_type: 1, cash_way: '3' }, '请选择收款账号'],
  ['a line without goods', { goods_list: '_1_100_____5_0_0' }, '第1行没有选择商品'],
])('an order with %s is refused', (_, fields, msg) => {
  expect(order(fields)).toMatchObject({ status: -1, msg })
})

test('goods that were deleted while the form lay open are named; what an order has already stays', () => {
  const { id } = order()
  ask('/api/goods/update_goods', { goods_id: rows[0].gid, is_delete: '1' })
  expect(order({ address: '别处' }).msg).toMatch(/^第1行“.+”已经删除$/)
  const goods_list = `${sold(rows[0], 3, 10)}_${detail(id).goods_info[0]!.id}`
  expect(ask('/api/order/edit', { id, goods_list }).status).toBe(1)
})

test('an order is found by the name that its customer had and by the present one, and all lists show the present one', () => {
  order()
  records.change(Customers, customerid, { name: '顺达超市' })
  for (const name of ['好又多', '顺达']) {
    const [listed] = ask<OfflineOrderRow[]>('/api/order/get_list', { page: 1, goods_name: name }).data
    const [waiting] = ask<SalesReviewRow[]>('/api/finance/order_audit', { page: 1, type: '1', key: name }).data
    expect([listed!.customers!.name, waiting!.customer_name]).toEqual(['顺达超市', '顺达超市'])
  }
  expect(ask('/api/order/get_list', { page: 1, goods_name: '没有这家' }).status).toBe(0)
})

test('a line without a readable quantity, price or discount is named', () => {
  const line = sold(rows[0], 1, 1)
  for (const [goods_list, what] of [
    [sold(rows[0], 'x', 1), '数量'],
    [sold(rows[0], 0, 1), '数量'],
    [sold(rows[0], 1, ''), '售价'],
    [line.replace('_100_', '__'), '折扣'],
  ])
    expect(order({ goods_list: `${line},${goods_list}` }).msg).toMatch(new RegExp(`^第2行“.+”的${what}不正确$`))
})

test('the same order sent twice is one order', () => {
  const { id } = order()
  order({ address: '别处' })
  expect(order().id).toBe(id)
  expect(records.count(SalesOrders, { customer_id: customerid })).toBe(2)
})

test('a warranty number is noted once, however often it is sent', () => {
  const warranty = { oog_id: detail(order().id).goods_info[0]!.id, warranty_sn: 'A-1', end_time: '两年' }
  const add = (fields: object = {}) => ask('/api/after_sale/add_warranty', { ...warranty, ...fields }).status
  expect([add(), add(), add({ end_time: '三年' }), add({ warranty_sn: '' })]).toEqual([1, 1, -1, -1])
  expect(records.count(EquipmentWarranties, { oog_id: warranty.oog_id })).toBe(1)
})

test('a registered machine belongs to whoever has it', () => {
  const { id } = order({ goods_list: sold(rows[0], 1, 10), no_audit: 1 })
  const [line] = detail(id).goods_info
  ask('/api/after_sale/add_warranty', { oog_id: line!.id, warranty_sn: 'A-7', end_time: '两年' })
  const shown = () =>
    ask<{ contacts: string }[]>('/api/after_sale/warranty_list', { page: 1, warranty_sn: 'A-7' }).data.map((each) => each.contacts)
  ask('/api/order/apply_edit', { id })
  ask('/api/finance/apply_edit', { id: records.first(ChangeRequests, { order_id: id })!.id, audit_status: '1' })
  const next = addCustomer(records, { name: '隔壁' }).customer_id
  ask('/api/order/edit', { id, goods_list: sold(rows[0], 1, 10, `_${line!.id}`), customerid: next, no_audit: 1 })
  expect(shown()).toEqual(['隔壁'])
  ask('/api/order/send_order', { id })
  fileReturns({ records, account: records.first(Accounts)! }, [{ id: line!.id, quantity: '1', price: '10', back_type: '5' }], '')
  ask('/api/order/confirm_back', { id: line!.id, status: 1 })
  expect(shown()).toEqual([])
})

test('an edit keeps, changes, adds and removes lines, and what it does not send', () => {
  const { id } = order({ goods_list: `${sold(rows[0], 1, 10)},${sold(rows[0], 2, 20)}`, project: '食堂', is_plan: 1 })
  const [, kept] = detail(id).goods_info
  const before = stock().reviewed_number
  const goods_list = `${sold(rows[0], 3, 20, `_${kept!.id}`)},${sold(rows[1], 1, 5, `_${rows[1].id}`)}`
  expect(detail(id).order_status).toBe('计划单')
  expect(ask('/api/order/edit', { id, goods_list, is_plan: 0 }).status).toBe(1)
  expect(detail(id)).toMatchObject({ order_status: '待审核', order_amount: '65.00', total_num: 4, project: '食堂' })
  expect(detail(id).goods_info[0]).toMatchObject({ id: kept!.id, goods_number: 3 })
  expect(stock().reviewed_number).toBe(before + 3)
  expect(ask('/api/order/edit', { id, goods_list: '' }).status).toBe(-1)
})

test('a plan may have gaps until it becomes an order', () => {
  const { id } = order({ goods_list: '', customerid: '', is_plan: 1 })
  const become = (fields: object) => ask('/api/order/edit', { id, goods_list: '', is_plan: 0, ...fields }).msg
  expect([become({ customerid }), become({ goods_list: sold(rows[0], 1, 1, `_${rows[0].id}`) })]).toEqual(['请添加商品', '客户不能为空'])
  expect(detail(id).order_status).toBe('计划单')
})

test('a passed order is changed once, after finance agreed, and reviewed again', () => {
  const { id } = order()
  const goods_list = sold(rows[0], 1, 8, `_${detail(id).goods_info[0]!.id}`)
  ask('/api/finance/offline_audit', { id, status: '2' })
  expect(ask('/api/order/edit', { id, goods_list }).msg).toBe('订单已经审核，请先申请修改')
  expect(ask('/api/order/apply_edit', { id, apply_remarke: '数量写错' }).status).toBe(1)
  expect([ask('/api/order/apply_edit', { id }).status, ask('/api/order/send_order', { id }).status]).toEqual([-1, -1])
  const decide = (audit_status: string, audit_remarke = '') => {
    const [request] = ask<{ id: number }[]>('/api/finance/order_audit', { type: '3' }).data
    ask('/api/finance/apply_edit', { id: request!.id, audit_status, audit_remarke })
    return detail(id).change_answer
  }
  expect([detail(id).change_answer, decide('-1', '货已装车')]).toEqual(['', '已拒绝：货已装车'])
  ask('/api/order/apply_edit', { id, apply_remarke: '数量写错' })
  expect(decide('1')).toBe('已同意')
  expect(ask('/api/order/edit', { id, goods_list }).status).toBe(1)
  expect([detail(id).order_status, customer().arrears]).toEqual(['待审核', 0])
  ask('/api/finance/offline_audit', { id, status: '2' })
  expect(customer().arrears).toBe(800)
})
