// Which orders are to be invoiced, and for how much, after their goods came back or their customer changed.
import { expect, test } from 'vitest'
import { INVOICED, type InvoiceEntry, type InvoiceOrder } from '@/contract/invoices'
import { clock } from '../core/clock'
import { addCustomer } from '../customers/register'
import { buying } from '../purchasing/fixture'
import { ask, customerid, detail, records, rows, service } from '../sales-orders/fixture'

/**
 * The server's own message is given to expect, so a failing step in a long chain says why. Success
 * may be 0 as well as 1.
 */
function ok<T = { id: number }>(path: string, fields: object) {
  const { status, msg, data } = ask<T>(`/api/${path}`, fields)
  expect(status, msg).toBeGreaterThanOrEqual(0)
  return data
}
/**
 * Goods travel as one string split by underscores, here at a price of 31. The last place names an
 * order line that is being edited; for a new line it is empty and its underscore is cut off.
 */
const goods = (quantity: number, line: number | '' = '') =>
  `${rows[0].gid}_${quantity}_100_${rows[0].goods_attr}___${rows[0].id}_31_0_0_${line}`.replace(/_$/, '')
/**
 * Ten pieces at 31, so an order comes to 310.00, the figure that the sums below start from.
 */
const order = (print_title = '') => ok('order/add', { goods_list: goods(10), customerid, cash_type: 2, no_audit: 1, print_title }).id

const entry = { add_time: clock.today(), signed: '王', invoice_sn: 'FP1', attached_nb: 1, attached_nbs: 0, type: '1', tax_rate: '13' }
/**
 * An empty amount invoices whatever is still open. The whole reply is returned, not passed through
 * ok, because some calls are meant to be refused.
 */
const issue = (offline_order_id: number, order_amount = '') =>
  ask('/api/finance/open_invoice', { ...entry, order_amount, offline_order_id })
const toInvoice = (key: string) =>
  ask<{ id: number; rest: string }[]>('/api/finance/open_invoice_list', { page: 1, key }).data.map(({ id, rest }) => [id, rest])
/**
 * Takes the first entry of the list of issued invoices, so call it right after the invoice in
 * question.
 */
const issued = () => ask<InvoiceEntry[]>('/api/finance/invoice_list', { type: '1', page: 1 }).data[0]!
const printed = (order_id: number) => ask<object>('/api/finance/invoice_order', { order_id }).data

test('an order is to be invoiced for what the customer keeps', () => {
  const [whole, part] = [order(), order('又一单')]
  const line = detail(part).goods_info[0]!.id
  for (const id of [whole, part]) ok('order/send_order', { id })
  // Goods come back in two steps, the request and its confirmation; the sold line's id serves for
  // both.
  function giveBack(id: number, quantity: number) {
    const { id: sold, wid } = detail(id).goods_info[0]!
    ok('order/back_order', { back_list: `${sold}_${quantity}_31_5_${wid}__` })
    ok('order/confirm_back', { id: sold, status: '2' })
  }
  giveBack(whole, 10)
  giveBack(part, 3)
  // The order that came back whole has nothing left to invoice and is not listed. The other keeps
  // 7 of 10 pieces: 7 × 31 = 217.00.
  expect(toInvoice('好又多')).toEqual([[part, '217.00']])
  expect(printed(part)).toMatchObject({ order_amount: '217.00', lines: [{ id: line, piece_number: '7' }] })
  expect(issue(part, '310').msg).toContain('最多还能登记217.00元')
  issue(part)
  // Once the 217.00 is invoiced, the list is empty and nothing is beyond what is due. The order
  // without any goods left refuses an invoice.
  expect([toInvoice('好又多'), issued().beyond, issue(whole).status]).toEqual([[], '', -1])

  // A bill that names no order counts too.
  const goods_list = `${rows[0].gid}_1_100_${rows[0].goods_attr}___${rows[0].id}_31_`
  const bill = ok('beginning/beginning_sale_add', { goods_list, customerid, pay_type: 2, back_type: 1, add_time: clock.today() })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  const [row] = ask<InvoiceOrder[]>('/api/finance/invoice_list', { page: 1 }).data.filter(({ order_id }) => order_id === part)
  // One more piece came back by a bill, so 186.00 is due against 217.00 invoiced, and 31.00 is
  // beyond it on both the order and the invoice.
  expect([row, issued()]).toMatchObject([{ inv_status: INVOICED.beyond, beyond: '31.00' }, { beyond: '31.00' }])
})

test('an order that is given to another customer leaves invoice, title and tax number behind', () => {
  const id = order()
  issue(id)
  ok('finance/invoice_order_save', { ...printed(id), order_id: id, invoice: '甲公司', taxpayer_identification_number: '9144' })
  // An audited order opens for editing only after the request is granted in finance. The edit
  // sends the id of the existing line, so the line is changed and not added anew.
  function give(customer: number) {
    ok('order/apply_edit', { id })
    const [wish] = ok<{ id: number }[]>('finance/order_audit', { type: '3' })
    ok('finance/apply_edit', { id: wish!.id, audit_status: '1' })
    ok('order/edit', { id, no_audit: 1, goods_list: goods(10, detail(id).goods_info[0]!.id), customerid: customer })
  }
  give(addCustomer(records, { name: '隔壁' }).customer_id)
  // The invoice stays with the old customer without an order, its full 310.00 beyond what is due,
  // while the new customer's order is open in full.
  expect([toInvoice('隔壁'), issued()]).toMatchObject([[[id, '310.00']], { party_name: '好又多', order_id: 0, beyond: '310.00' }])
  expect(printed(id)).toMatchObject({ invoice: '隔壁', taxpayer_identification_number: '' })
  // Back with its first customer, the order finds its invoice again and needs no new one.
  give(customerid)
  expect([toInvoice('好又多'), issued()]).toMatchObject([[], { order_id: id, beyond: '' }])
})

test('a purchase is to be invoiced for what stays; deleted, it leaves its invoice to be taken back', () => {
  const shop = buying(service)
  const { id, line_id } = shop.buy(shop.line(20, 17), { tax_rate: 13 })
  ok('supplier_purchase/back', { id, back_list: `${line_id}_10___` })
  const [asked] = ok<{ id: number }[]>('finance/purchase_back_list', { page: 1 })
  ok('finance/purchase_back_audit', { id: asked!.id, status: '1' })
  const waiting = () =>
    ok<{ id: number; rest: string }[]>('finance/receivable_invoice_list', { page: 1 }).find((row) => row.id === id)?.rest
  // Ten of 20 pieces stay at 17 each, which is 170.00, and 13% tax makes it 192.10.
  expect(waiting()).toBe('192.10')
  const receive = (purchase_order_id: number) => ask('/api/finance/receivable_invoice', { ...entry, order_amount: '', purchase_order_id })
  // A purchase invoiced in full leaves the waiting list, so no row is found and the rest is
  // undefined.
  expect([receive(id).status, waiting()]).toEqual([0, undefined])

  const written = shop.purchase(shop.line()).data.id
  ok('finance/purchase_audit', { id: written, status: '1' })
  receive(written)
  // An audited purchase has to be refused, and the refusal confirmed in finance, before it can be
  // deleted.
  ok('supplier_purchase/confirm_refuse', { id: written, refuse_note: '写错了' })
  const [wish] = ok<{ id: number }[]>('finance/purchase_all_audit', { type: '3' })
  ok('finance/purchase_confirm_refuse', { id: wish!.id, status: '1' })
  ok('supplier_purchase/del', { id: written })
  const [left] = ask<InvoiceEntry[]>('/api/finance/invoice_list', { type: '2', page: 1 }).data
  // With the purchase gone, the invoice names no order and its whole amount is beyond what is due.
  expect(left).toMatchObject({ order_id: 0, beyond: left!.order_amount })
})

test('a repair falls due, is invoiced and comes back as a sale does', () => {
  const { customer_id } = addCustomer(records, { name: '冷饮店', facility_time: '30' })
  const { shipping_id } = ok<{ shipping_list: { shipping_id: number }[] }[]>('order/get_shipping_type', {})[0]!.shipping_list[0]!
  const goods_list = `${rows[0].gid}_10_100_${rows[0].goods_attr}_x__${rows[0].id}_31_`
  // The repair is dated 31 days back and the customer has 30 days to pay, so it is 1 day overdue
  // below. It owes 10 × 31 for goods and 50 for the work, 360.00.
  const written = { goods_list, shipping_id, cash_type: 2, customerid: customer_id, repair_cost: 50, add_time: clock.inDays(-31) }
  const { id } = ok('after_sale/repair_insert_edit', written)
  ok('finance/offline_repair_audit', { id, status: '2' })
  ok('after_sale/offline_repair_send', { id, shipping_id })
  expect(ok<object[]>('order/offline_over_pay_list', { page: 1, customer_id })).toMatchObject([
    { arrears_price: '360.00', pay_period_day: 1 },
  ])

  const [part] = ok<Record<string, string>[]>('beginning/search_back_goods_sale', { page: 1, customer_id })
  // Places count in this string, and the last one names the sold line. Through it the 3 pieces are
  // taken off the repair, which leaves 7 to give back.
  const returned = [rows[0].gid, 3, 100, rows[0].goods_attr, 'x', '', rows[0].id, 31, 0, part!.unit, 1, part!.id].join('_')
  const bill = ok('beginning/beginning_sale_add', {
    goods_list: returned,
    customerid: customer_id,
    pay_type: 2,
    back_type: 1,
    add_time: clock.today(),
  })
  ok('beginning/beginning_sale_audit', { id: bill.id, status: '1' })
  expect(ok('beginning/search_back_goods_sale', { page: 1, customer_id })).toMatchObject([{ order_sn: part!.order_sn, goods_number: 7 }])

  // The 3 returned pieces take 93.00 off the 360.00, while the cost of the work stays due.
  expect(toInvoice('冷饮店')).toEqual([[id, '267.00']])
  ok('finance/open_invoice', { ...entry, order_amount: '', repair_order_id: id })
  expect([toInvoice('冷饮店'), issued()]).toMatchObject([[], { order_amount: '267.00', beyond: '' }])
})
