import { expect, test } from 'vitest'
import { INVOICED, type InvoiceEntry, type InvoiceOrder } from '@/contract/invoices'
import { ORDER_STATE } from '@/contract/sales-orders'
import { balancesOf, openBooks } from '../books/check/check-books'
import { clock } from '../core/clock'
import { buying } from '../purchasing/fixture'
import { SalesLines, SalesOrders } from '../sales-orders/tables'

const entry = () => ({
  add_time: clock.today(),
  signed: '王',
  invoice_sn: 'FP1',
  signer_information: 'x',
  attached_nb: '1',
  attached_nbs: '0',
  order_amount: '100',
  type: '1',
  tax_rate: '13',
  remark: '',
  bill_tile_marke: 'a',
  bill_marke: 'b',
})

test('an order waits for invoices until they reach its amount, and nothing is booked', () => {
  const { ask, service, records } = openBooks()
  const { buy, goods_id, goods_attr, stock_id } = buying(service)
  const purchase_order_id = buy().id
  const offline_order_id = ask<{ id: number }>('/api/order/add', {
    goods_list: `${goods_id}_5_100_${goods_attr}___${stock_id}_20_0_0`,
    customerid: ask<{ customer_id: number }>('/api/custom/add_edit', { name: '账本客户' }).data.customer_id,
    shipping_id: ask('/api/order/get_shipping_type').data.flatMap((kind) => kind.shipping_list)[0]!.shipping_id,
    cash_type: 2,
    print_title: 't',
  }).data.id
  const issue = (more = {}) => ask('/api/finance/open_invoice', { ...entry(), offline_order_id, ...more }).status
  const receive = (more = {}) => ask('/api/finance/receivable_invoice', { ...entry(), purchase_order_id, ...more }).status
  const waiting = () => [
    ask('/api/finance/open_invoice_list', { page: 1 }).data.find(({ id }) => id === offline_order_id)?.invoiced,
    ask('/api/finance/receivable_invoice_list', { page: 1 }).data.find(({ id }) => id === purchase_order_id)?.invoiced,
  ]
  const newest = (type: string) => ask<InvoiceEntry[]>('/api/finance/invoice_list', { type, page: 1 }).data[0]!
  expect(issue()).toBe(-1)
  ask('/api/finance/offline_audit', { id: offline_order_id, status: '2' })
  const before = balancesOf(records)

  const state = () => ask<InvoiceOrder[]>('/api/finance/invoice_list', { page: 1 }).data.find((row) => row.order_id === offline_order_id)
  expect(waiting()).toEqual(['0.00', '0.00'])
  expect([issue({ tax_rate: '130' }), issue({ order_amount: '100.01' }), issue({ order_amount: '60' })]).toEqual([-1, -1, 0])
  expect([receive({ order_amount: '1' }), waiting(), state()?.inv_status]).toEqual([0, ['60.00', '1.00'], INVOICED.partly])
  // Without an amount, an invoice is for the rest.
  const rest = { order_amount: '' }
  expect([issue({ order_amount: '41' }), issue(rest), issue(), receive(rest), receive()]).toEqual([-1, 0, -1, 0, -1])
  expect([waiting(), state()?.inv_status]).toEqual([[undefined, undefined], INVOICED.wholly])
  expect([newest('1').order_amount, newest('2').order_amount]).toEqual(['40.00', '199.00'])
  expect(newest('1')).toMatchObject({ invoice_sn: 'FP1', order_id: offline_order_id, party_name: '账本客户' })
  expect(newest('2')).toMatchObject({ invoice_sn: 'FP1', order_id: purchase_order_id })
  const ordinary = ask<InvoiceOrder[]>('/api/finance/invoice_list', { inv_type: 'normal_invoice', page: '1' }).data
  expect(ordinary[0]).toMatchObject({ order_id: offline_order_id, inv_status: 1 })
  expect(ordinary.every(({ inv_type }) => inv_type === 'normal_invoice')).toBe(true)

  const signer = { invoice_id: newest('1').invoice_id, signed: '李', signer_information: 'y' }
  const sign = (time: string) => ask('/api/finance/invoice_update', { ...signer, signed_time: `${clock.today()} ${time}` }).status
  expect([sign('25:5'), sign('9:5')]).toEqual([-1, 0])
  expect(newest('1')).toMatchObject({ ...signer, signed_time: `${clock.today()} 09:05:00` })
  expect(balancesOf(records)).toEqual(before)
})

test('what is noted for an invoice is read back, and the order stays as it was', () => {
  const { ask, records } = openBooks()
  const order = records.first(SalesOrders, { order_status: ORDER_STATE.done })!
  const read = () => ask('/api/finance/invoice_order', { order_id: order.id }).data
  const draft = { ...read(), taxpayer_identification_number: '91440300' }
  const save = () => ask('/api/finance/invoice_order_save', { ...draft, order_id: order.id }).status
  draft.lines[0]!.unit_price = ''
  expect(save()).toBe(-1)
  draft.lines[0]!.unit_price = '12.5'
  expect([save(), read(), records.get(SalesOrders, order.id)]).toEqual([1, draft, order])
  // It was a correction of the price that the order had then.
  const line = records.need(SalesLines, draft.lines[0]!.id)
  records.change(SalesLines, line.id, { price: '7', amount: line.quantity * 700 })
  expect(read().lines[0]!.unit_price).toBe('7')
  records.change(SalesLines, line.id, line)
})
