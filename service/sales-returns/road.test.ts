import { expect, test } from 'vitest'
import { SHIPMENT, SHIPPED_ORDER } from '@/contract/delivery'
import { toFen } from '@/contract/money'
import type { OpenDocument } from '@/contract/sales-orders'
import { CHANGE_REFUSED, type LineReturnRow, type SalesReturnBill } from '@/contract/sales-returns'
import { dateText } from '@/contract/time'
import { balancesOf } from '../books/check/check-books'
import { GoodsLots, StockMovements } from '../books/tables/stock'
import { addCustomer } from '../customers/register'
import { shipmentOf } from '../delivery/shipments'
import { ask, customer, customerid, detail, records, rows, service, stock, till } from '../sales-orders/fixture'
import { named } from '../testing/people'
import { asStored } from './fixture'

const ok = (path: string, fields: object) => expect(ask(`/api/${path}`, fields)).toMatchObject({ status: expect.toBeOneOf([0, 1]) })

function refused(path: string, fields: object, words = '') {
  const before = balancesOf(records)
  expect(ask(`/api/${path}`, fields)).toMatchObject({ status: -1, msg: expect.stringContaining(words) })
  expect(balancesOf(records)).toEqual(before)
}

/** The first eight fields of a line. */
const line = (quantity: number, rate = 100, price = 20) =>
  `${rows[0].gid}_${quantity}_${rate}_${rows[0].goods_attr}___${rows[0].id}_${price}`

function sell() {
  const { id } = ask<{ id: number }>('/api/order/add', { goods_list: `${line(5)}_0_0`, customerid, cash_type: 2, print_title: 't' }).data
  ok('finance/offline_audit', { id, status: '2' })
  ok('order/send_order', { id })
  return { SO: id, SL: detail(id).goods_info[0]!.id }
}

const billOf = (goods_list: string, more = {}) => ({
  goods_list,
  customerid,
  pay_type: 2,
  note: '',
  arrears_price: '1',
  address: '',
  add_time: dateText(),
  order_contacts: '',
  tax_rate: 0,
  salesman_id: '',
  back_type: 1,
  pay_name: '',
  bill_title_marke: '',
  order_id: '',
  ...more,
})
const listed = (status: string, more = {}) =>
  ask<SalesReturnBill[]>('/api/beginning/beginning_sale_list', { status, page: '1', customer_id: customerid, ...more }).data
function bill(goods_list: string, more = {}) {
  expect(ask('/api/beginning/beginning_sale_add', billOf(goods_list, more))).toMatchObject({ status: 0 })
  return listed('1')[0]!.id
}
const info = (order_id: number) => ask<SalesReturnBill>('/api/beginning/beginning_order_info', { order_id }).data
const pass = (id: number) => ok('beginning/beginning_sale_audit', { id, status: '1' })
const figure = (name: string) => toFen(ask<Record<string, string>>('/api/supplier/get_info').data[name])
const open = () => ask<OpenDocument[]>('/api/order/offline_pay_list', { customer_id: customerid, page: 1 }).data
const returns = (path: string) => ask<LineReturnRow[]>(`/api/${path}`, { page: '1' }).data.filter(({ contacts }) => contacts === '好又多')
const movement = () => records.first(StockMovements, { stock_id: rows[0].id })

test('no more money goes back than the writer of a return was told, whatever is paid before it is passed', () => {
  sell()
  const id = bill(`${line(2)}_`, { pay_type: 1, cash_back: '0.00' })
  ok('custom/pay', { customer_id: customerid, pay_name: '现金', price: '100' })
  const before = till()
  expect(info(id).refund_name).toBe('冲抵往来')
  pass(id)
  expect([till() - before, customer().arrears]).toEqual([0, -4000])
})

test('whoever edits a return reads that more money goes back by now than its writer was told', () => {
  sell()
  const id = bill(`${line(2)}_`, { pay_type: 1, cash_back: '0.00' })
  ok('custom/pay', { customer_id: customerid, pay_name: '现金', price: '100' })
  const edit = (cash_back: string) => ask('/api/beginning/beginning_sale_add', { ...asStored(records, id), cash_back })
  expect(edit('')).toMatchObject({ status: -1, msg: '退货的¥40.00现在全部退还现款。仍要提交吗？', data: { cash_back: '40.00' } })
  const before = till()
  expect(edit('40.00').status).toBe(0)
  pass(id)
  expect(till() - before).toBe(-4000)
})

test('goods and money come back by a bill and against the order, and each can be taken back', () => {
  const { SO, SL } = sell()
  const sold = { stock: stock().goods_number, sales: figure('y_money') }
  const note = () => shipmentOf(records, SHIPPED_ORDER.sales, SO)!.status

  refused('beginning/beginning_sale_add', billOf(`${line(6)}_0_unit_1_${SL}`), '最多还能退5')
  const B = bill(`${line(2)}_0_unit_1_${SL}`)
  expect(ask('/api/finance/order_audit', { type: '2' }).data).toContainEqual(expect.objectContaining({ id: B, order_amount: '40.00' }))
  expect(info(B)).toMatchObject({ order_amount: '40.00', pay_type: '赊账', order_goods: [{ wid: rows[0].id }] })
  refused('order/back_order', { back_list: `${SL}_4_20_5_${rows[0].wid}_1` }, '最多还能退3')
  const waiting = balancesOf(records)

  pass(B)
  const passed = balancesOf(records)
  refused('beginning/beginning_sale_audit', { id: B, status: '1' })
  expect(listed('2')).toMatchObject([{ id: B, order_goods: [{ is_back: 1 }] }])
  expect([stock().goods_number, movement()!.bill_type, customer().arrears]).toEqual([sold.stock + 2, 4, 6000])
  expect([figure('y_money'), note()]).toEqual([sold.sales - 4000, SHIPMENT.shipped])
  expect(open()).toMatchObject([{ id: SO, back_price: '40.00', arrears_price: '60.00' }])

  ok('beginning/beginning_order_apply', { order_id: B })
  ok('finance/confirm_beginning_apply', { id: B, audit_status: '2' })
  expect(info(B).audit_note).toBe(CHANGE_REFUSED)
  ok('beginning/beginning_order_apply', { order_id: `${B}_20.00` })
  expect(listed('-1')).toMatchObject([{ id: B }])
  ok('finance/confirm_beginning_apply', { id: B, audit_status: '1' })
  refused('finance/confirm_beginning_apply', { id: B, audit_status: '1' })
  expect([listed('1'), balancesOf(records)]).toEqual([[], passed])
  ok('beginning/beginning_sale_add', billOf(`${line(2)}_0_unit_1_${SL}`, { order_id: B }))
  expect([listed('1').length, balancesOf(records), figure('y_money'), note()]).toEqual([1, waiting, sold.sales, SHIPMENT.shipped])
  pass(B)

  const cash = till()
  const settling = { pay_list: `${SO}_60`, pay_type: 'cash', total_pay_price: 60, no_audit: 1 }
  ok('order/add_edit_cash_form', { customer_id: customerid, ...settling })
  expect([customer().arrears, till(), open()]).toEqual([0, cash + 6000, []])

  const collected = figure('y_cash_money')
  pass(bill(`${line(1, 90)}_`, { pay_type: 1 }))
  expect([customer().arrears, till(), figure('y_cash_money')]).toEqual([0, cash + 4200, collected - 1800])
  const booked = balancesOf(records)
  const other = bill(`${line(1, 90)}_`, { pay_type: 1 })
  ok('beginning/beginning_sale_audit', { id: other, status: '-1' })
  const asked = { id: other, refund_name: expect.stringContaining('退还现款'), paid_back: '', order_goods: [{ is_back: -1 }] }
  expect([listed('2')[0], listed('-1'), balancesOf(records)]).toMatchObject([asked, [], booked])

  const before = stock().goods_number
  ok('order/back_order', { back_list: `${SL}_1_20_5_${rows[0].wid}_1` })
  ok('order/confirm_back', { id: returns('finance/audit_back_list')[0]!.id, status: '1' })
  expect([customer().arrears, stock().goods_number, movement()!.bill_type]).toEqual([-2000, before + 1, 1])
  expect(returns('order/offline_order_sn_list')).toMatchObject([{ back_number: 1, order_amount: '20.00' }])
  ok('order/offline_order_apply', { id: returns('order/offline_order_apply_list')[0]!.id })
  const { id } = returns('finance/offline_order_apply_audit_list')[0]!
  ok('finance/confirm_back_apply', { id, audit_status: '0' })
  refused('finance/confirm_back_apply', { id, audit_status: '0' })
  expect([balancesOf(records), returns('finance/audit_back_list')]).toEqual([booked, []])
})

test('a bill is refused for goods that are not this customer’s to return, and for figures that are none', () => {
  const { SL } = sell()
  const stranger = addCustomer(records, { name: '别家' }).customer_id
  const cases: [object, string][] = [
    [billOf(''), '请添加商品'],
    [billOf(`${line(0)}_`), '数量'],
    [billOf(`${line(1, 100, -1)}_`), '单价'],
    [billOf(`${line(1)}_0_箱_7.77_`), '单位'],
    [billOf(`${line(1)}_999999_个_1_`), '批号'],
    [billOf(`${line(1)}_0_个_1_${SL}`, { customerid: stranger }), '不是这个客户买的'],
    [billOf(`${line(3)}_0_个_1_${SL},${line(3)}_0_个_1_${SL}`), '最多还能退2'],
    [billOf(`${line(1)}_`, { pay_type: 1, back_type: 3 }), '请选择付款账号'],
  ]
  for (const [fields, words] of cases) refused('beginning/beginning_sale_add', fields, words)
  refused('order/back_order', { back_list: `${SL}_1_20_5__` }, '退货仓库')
})

test('an edit keeps what its form has no field for; a deleted or refused bill frees the sold line', () => {
  const { SO, SL } = sell()
  const claimed = () => detail(SO).goods_info[0]!.back_number
  const id = bill(`${line(2)}_0_个_1_${SL}`, { contacts_phone: '139', add_time: '2024-03-01 09:30:00' })
  const reviewer = named(service, '刘芳')
  expect(reviewer.ask('/api/beginning/beginning_sale_add', billOf(`${line(5)}_`, { order_id: id, add_time: '2024-03-02' })).status).toBe(0)
  expect([info(id), claimed()]).toMatchObject([{ mobile_phone: '139', add_time: '2024-03-02 09:30:00', order_goods: [{ oog_id: SL }] }, 5])

  ok('beginning/beginning_sale_audit', { id, status: '-1' })
  const second = bill(`${line(1)}_0_个_1_${SL}`)
  // It stands on top of the list that its writer opens first.
  const lists = (to_writer: string) => ['1', '2'].map((status) => listed(status, { to_writer }).map((each) => each.id))
  expect([lists('1'), lists('')]).toEqual([
    [[id, second], []],
    [[second], [id]],
  ])
  const again = (quantity: number) => billOf(`${line(quantity)}_0_个_1_${SL}`, { order_id: id })
  refused('beginning/beginning_sale_add', again(5), '最多还能退4')
  ok('beginning/beginning_sale_add', again(4))
  ok('beginning/beginning_order_del', { order_id: `${second}_12.50,${second}_8` })
  expect([listed('').map((each) => each.id), claimed()]).toEqual([[id], 4])
})

test('boxes count in base units, a typed batch is made at the pass, and goods that left again bar the undo', () => {
  ok('goods/set_ratio', { goods_id: rows[0].gid, product_id: rows[0].goods_attr, ratio: '提_7_100' })
  const before = stock().goods_number
  pass(bill(`${line(0.5, 100, 100)}_0_提_7_`))
  const id = bill(`${line(2)}_B01`)
  pass(id)
  const lot = records.find(GoodsLots, { where: { goods_attr: rows[0].goods_attr } }).find((each) => each.goods_lot_number === 'B01')!
  expect([stock().goods_number, lot.surplus_number, customer().arrears]).toEqual([before + 5.5, 2, -9000])

  const order = ask<{ id: number }>('/api/order/add', { goods_list: `${line(1)}_${lot.id}_0`, customerid, cash_type: 2, no_audit: 1 }).data
  ok('order/send_order', order)
  ok('beginning/beginning_order_apply', { order_id: id })
  refused('finance/confirm_beginning_apply', { id, audit_status: '1' }, '只剩')
})

test('a return of order lines can be closed, also once the order has been paid since', () => {
  const { SL } = sell()
  ok('order/back_order', { back_list: `${SL}_1_20_5_${rows[0].wid}_1` })
  ok('order/confirm_back', { id: SL, status: '2' })
  const { id } = returns('order/offline_order_apply_list')[0]!
  ok('order/offline_order_apply', { id })
  refused('order/offline_order_apply', { id })
  ok('custom/pay', { customer_id: customerid, pay_name: '现金', price: '80' })
  ok('finance/confirm_back_apply', { id, audit_status: '-3' })
  expect(returns('order/offline_order_apply_list')).toMatchObject([{ id }])
  ok('order/offline_order_apply', { id })
  ok('finance/confirm_back_apply', { id, audit_status: '0' })
  expect([customer().arrears, open()]).toMatchObject([2000, [{ arrears_price: '20.00' }]])
})

test('a closed return says that its customer still has the money that it paid out', () => {
  const { SL } = sell()
  ok('custom/pay', { customer_id: customerid, pay_name: '现金', price: '100' })
  ok('order/back_order', { back_list: `${SL}_1_20_1_${rows[0].wid}_1` })
  ok('order/confirm_back', { id: SL, status: '2' })
  const { id } = returns('order/offline_order_apply_list')[0]!
  ok('order/offline_order_apply', { id })
  ok('finance/confirm_back_apply', { id, audit_status: '0' })
  const answer = expect.stringContaining('客户已拿到退还现款 ¥20.00（现金）')
  expect(returns('order/offline_order_sn_list')).toMatchObject([{ refund_name: '退还现款', paid_back: '', answer }])
})

test('whoever decides reads how much less comes back than was paid', () => {
  sell()
  const refundOf = (price: number) => info(bill(`${line(2, 100, price)}_`)).refund_name
  expect([refundOf(20), refundOf(15)]).toEqual(['冲抵往来', '冲抵往来，比成交价少 ¥10.00'])
})
