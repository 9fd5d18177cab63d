import { expect, test } from 'vitest'
import type { StockRow } from '@/contract/goods'
import type { OrderDetail } from '@/contract/sales-orders'
import {
  checksOf,
  emptyOrder,
  type FormKind,
  giveAway,
  newLine,
  type Order,
  orderFromDetail,
  replaceGoods,
  requestOf,
  totals,
} from './order'

const rice = {
  id: 88,
  gid: 12,
  wid: 3,
  goods_name: '大米',
  goods_attr: 5,
  attr_value: '500g',
  shop_price: '9.90',
  in_price: '7.00',
  goods_number: 40,
} as StockRow

const orderWith = (fields: Partial<Order>): Order => ({ ...emptyOrder(), lines: [newLine(rice)], ...fields })

test('goods lines travel as one text', () => {
  const order = orderWith({})
  order.lines[0]!.piece_number = '2'
  expect(requestOf(order, 'add').goods_list).toBe('12_2_100_5_500g__88_9.90_0_0')
  expect(requestOf(order, 'edit').goods_list).toBe('12_2_100_5_500g__88_9.90_0_0_88')
  expect(requestOf(order, 'plan').goods_list).toBe('12_2_100_5_500g__3_9.90_0_0_88')

  order.lines.push({ ...newLine(rice), model: 'a_b,c', isgift: 1 })
  expect(requestOf(order, 'add').goods_list).toBe('12_2_100_5_500g__88_9.90_0_0,12_1_100_5_500g_a-b，c_88_9.90_0_1')
})

test('the amount owed is that of the lines, with their fractions', () => {
  const order = orderWith({ cash_type: 2, shipping_fee: '5' })
  Object.assign(order.lines[0]!, { piece_number: '2.5', unit_price: '10', rate: '99.5' })
  order.lines.push({ ...newLine(rice), unit_price: '' })
  expect(requestOf(order, 'add').arrears_price).toBe(24.88)
  expect(totals(order)).toEqual({ freight: 500, amount: 2988 })
  expect(requestOf({ ...order, cash_type: 1 }, 'add').arrears_price).toBe('')
  expect(requestOf({ ...order, cash_type: 1 }, 'plan').arrears_price).toBe('0.00')
})

test('the first gap is reported, and a plan may have gaps', () => {
  const lacking = (order: Order, kind: FormKind) =>
    checksOf(order, kind).find(([, holds]) => !(Array.isArray(holds) ? holds.length : holds))?.[2]
  const full = { customerid: '7', shipping_id: 1, print_title: '销售单', wid: 3 }
  const cases: [Partial<Order>, string | undefined][] = [
    [{ lines: [] }, '请添加商品'],
    [{ ...full, customerid: '', shipping_id: '' }, '客户不能为空'],
    [{ ...full, shipping_id: '', cash_type: '' }, '配送方式不能为空'],
    [{ ...full, cash_type: '', print_title: '' }, '收款类型不能为空'],
    [{ ...full, print_title: '' }, '单据抬头不能为空'],
    [{ ...full, lines: [{ ...newLine(rice), piece_number: '0' }] }, '第1行“大米”的数量不正确'],
    [full, undefined],
  ]
  for (const [fields, message] of cases) expect(lacking(orderWith(fields), 'edit')).toBe(message)
  expect(lacking(orderWith({ ...full, cash_type: '' }), 'add')).toBeUndefined()
  expect(lacking({ ...emptyOrder(), is_plan: 1 }, 'plan')).toBeUndefined()
  expect(lacking(orderWith({ ...full, shipping_id: '' }), 'plan')).toBe('配送方式不能为空')
})

test('other goods in a line bring their own price and no batch', () => {
  const line = { ...newLine(rice), piece_number: '3', rate: '90', lot_number_id: 4, lot_number: 'B4' }
  replaceGoods(line, { ...rice, id: 89, goods_name: '面粉', shop_price: '4.00' })
  expect(line).toMatchObject({
    id: 89,
    goods_name: '面粉',
    unit_price: '4.00',
    piece_number: '3',
    rate: '90',
    lot_number_id: '0',
    lot_number: '',
  })
})

test('a gift is free until it is taken back', () => {
  const line = newLine(rice)
  giveAway(line, 1)
  expect(line).toMatchObject({ isgift: 1, unit_price: '0' })
  giveAway(line, 0)
  expect(line).toMatchObject({ isgift: 0, unit_price: '9.90' })

  const stored = { ...line, isgift: 1 as const, unit_price: '0', sold_at: undefined }
  giveAway(stored, 0)
  expect(stored.unit_price).toBe('')
})

test('a plan that is owed or paid by money order is sent back as it came', () => {
  const detail = { id: 5, add_time: '2026-12-26 09:42:07', goods_info: [], cash_type: 1, cash_way: '2', pay_account: 'A123' }
  expect(requestOf(orderFromDetail(detail as unknown as OrderDetail), 'plan')).toMatchObject({
    id: '5',
    cash_way: '2',
    pay_account: 'A123',
  })
  const owed = orderFromDetail({ ...detail, cash_type: 2, cash_way: '' } as unknown as OrderDetail)
  expect(requestOf(owed, 'plan')).toMatchObject({ cash_way: ' ', arrears_price: 0 })
  expect(requestOf(owed, 'plan')).not.toHaveProperty('project')
})
