import { beforeEach, expect, test } from 'vitest'
import { dateText } from '@/contract/time'
import { balancesOf, checkBooks } from '../books/check/check-books'
import { openDocuments } from '../books/settlement'
import { supplier } from '../books/sides'
import { Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Service } from '../core/service'
import { PurchaseLineReturns } from '../purchase-returns/tables'
import { buying } from '../purchasing/fixture'
import { colleague } from '../testing/people'
import { sampleService } from '../testing/sample-company'

let service: Service
let shop: ReturnType<typeof buying>
let suppliers_id: number
beforeEach(() => {
  service = sampleService()
  shop = buying(service)
  suppliers_id = shop.suppliers_id
  return () => {
    checkBooks(service)
    service.close()
  }
})

const listed = (id: number) =>
  shop
    .ask('/api/supplier_purchase/purchase_pay_list_new', { page: 1, limit: 100, suppliers_id, type: '1' })
    .data.find((row) => row.id === id)
const FORM = {
  back_pay_list: '',
  pay_name: '现金',
  pay_type: 'cash',
  note: '',
  total_price: 120,
  bill_type: '1',
  zekou_price: 0,
  pay_form_id: '',
  zekou: 100,
  lease_list: '',
  lease_deposit: '',
  deposit_back: '',
  repair_list: '',
  take_list: '',
  advance_price: 0,
  auto_audit: 0,
}
const pay = (pay_list: string, total_pay_price: number, more: object = {}) =>
  shop.ask('/api/supplier_purchase/batch_confirm_pay', { ...FORM, suppliers_id, pay_list, total_pay_price, ...more })
const forms = (status: string) => shop.ask('/api/finance/pay_form_list', { page: 1, limit: 10, suppliers_id, status }).data
const decide = (id: number | string, status = '1') => shop.ask('/api/finance/pay_form_audit', { id, status }).status
const log = (id: number) => shop.ask('/api/supplier_purchase/pay_log', { id }).data

/** Tells by how much payable, till, the month's payments and the advance have changed since it was called. */
function watchBooks() {
  const read = () => [
    shop.payable(),
    Number(shop.ask('/api/finance/trading_list', { pay_account: '现金', page: 1 }).data[0]!.after_money),
    Number(shop.ask<Record<string, string>>('/api/supplier/get_info').data.y_pay_money),
    (shop.records.need(Suppliers, suppliers_id).advance ?? 0) / 100,
  ]
  const before = read()
  return () => read().map((figure, at) => Number((figure - before[at]!).toFixed(2)))
}

test('a purchase is paid with a discount, the form reversed, and it is paid again through an advance', () => {
  const { id } = shop.buy()
  const changed = watchBooks()
  expect(listed(id)).toMatchObject({
    service_type: 1,
    arrears_price: '200.00',
    two_pay: 0,
    warehousing_time: expect.stringContaining(dateText()),
  })

  expect(pay(`${id}_201`, 201).status).toBe(-1)
  expect(pay(`${id}_120`, 110, { zekou_price: 10, zekou: 91.67 }).status).toBe(1)
  expect([changed(), listed(id)!.two_pay, pay(`${id}_50`, 50).status]).toEqual([[0, 0, 0, 0], 1, -1])

  const form = forms('0')[0]!
  expect(form.order_info[0]).toMatchObject({ id, now_price_price: '120.00', order_type: 1 })
  expect([decide(form.id), decide(form.id), decide(form.id, '-1')]).toEqual([1, -1, -1])
  expect([changed(), listed(id)!.arrears_price]).toEqual([[-120, -110, 110, 0], '80.00'])

  const reverse = () => shop.ask('/api/finance/rollback_pay_form', { id: form.id }).status
  expect([reverse(), reverse(), forms('-2')[0]!.id]).toEqual([1, -1, form.id])
  expect([changed(), listed(id)!.arrears_price]).toEqual([[0, 0, 0, 0], '200.00'])

  pay(`${id}_120`, 150, { auto_audit: 1, bill_type: '3' })
  expect(changed()).toEqual([-120, -150, 150, 30])

  shop.ask('/api/supplier_purchase/confirm_pay', { id, cash_price: '45', pay_name: '现金', advance_price: '30', discount_price: '5' })
  expect([changed(), listed(id)]).toEqual([[-200, -195, 195, 0], undefined])
  expect(log(id).map(({ tatol_price }) => tatol_price)).toEqual(['80.00', '120.00', '-120.00', '120.00'])
  expect([log(id)[0]!.account_name, log(id)[2]!.type]).toEqual(['现金、预付抵扣、折扣', '付款冲红'])
})

test('nonsense is refused and changes nothing', () => {
  const { id } = shop.buy()
  const other = shop.records.find(Suppliers).find((each) => each.suppliers_id !== suppliers_id)!.suppliers_id
  const before = balancesOf(shop.records)
  const single = (fields: object) => shop.ask('/api/supplier_purchase/confirm_pay', { id, pay_name: '现金', ...fields })
  const replies = [
    pay('', 0),
    pay(`_0,${id}_10`, 10),
    pay(`${id}_10,99999_0`, 10),
    pay(`${id}_-10`, 0),
    pay(`${id}_10,${id}_10`, 20),
    pay(`${id}_10`, 9),
    pay(`${id}_10`, 12, { zekou_price: -2 }),
    pay(`${id}_10`, 12, { advance_price: -2 }),
    pay(`${id}_10`, 5, { advance_price: 5 }),
    pay(`${id}_10`, 10, { suppliers_id: other }),
    pay('', 10, { take_list: `${id}_10` }),
    single({ id: '', cash_price: '10' }),
    single({}),
    single({ cash_price: '十元' }),
    single({ cash_price: '20', discount_price: '-5' }),
    single({ cash_price: '201' }),
    single({ cash_price: '10', pay_name: '' }),
  ]
  expect(replies.map(({ status }) => status)).toEqual(replies.map(() => -1))
  expect([balancesOf(shop.records), listed(id)!.two_pay, decide('')]).toEqual([before, 0, -1])
})

test('a corrected form lets go of what it drops, and a batch with a decided form decides nothing', () => {
  const [one, two] = [shop.buy().id, shop.buy().id]
  const first = pay(`${one}_200,${two}_200`, 400).data.id
  expect(pay(`${one}_150`, 150, { pay_form_id: first }).data.id).toBe(first)
  const second = pay(`${two}_200`, 200).data.id
  const changed = watchBooks()
  expect([decide(second, '-1'), decide(`${first},${second}`), changed()[0]]).toEqual([1, -1, 0])
  expect([decide(`${first},${pay(`${two}_100`, 100).data.id}`), changed()[0]]).toEqual([1, -250])
  expect(pay(`${one}_50`, 50, { pay_form_id: first }).status).toBe(-1)
})

test('money that a form has paid stays what it is while goods go back, and pays the next purchase', () => {
  suppliers_id = shop.ask<{ suppliers_id: number }>('/api/suppliers/add_edit', { suppliers_name: '账本供货商' }).data.suppliers_id
  const paid = shop.buy(shop.line(), { suppliers_id, pay_type: 1, pay_way: 1, pay_account: '现金' })
  const { id } = shop.buy(shop.line(), { suppliers_id })
  const { id: pay_form_id } = pay(`${id}_200`, 200).data
  shop.ask('/api/supplier_purchase/back', { id: paid.line_id, back_list: `${paid.line_id}_4_5__` })
  shop.ask('/api/finance/purchase_back_audit', { id: shop.records.first(PurchaseLineReturns)!.id, status: '1' })

  const open = () => openDocuments(shop.records, supplier(suppliers_id)).map((each) => each.open)
  const arrears = () => shop.records.need(Suppliers, suppliers_id).arrears
  expect([open(), arrears()]).toEqual([[16_000], 16_000])
  expect(pay(`${id}_200`, 200, { pay_form_id }).msg).toContain('只差160.00')
  expect(pay(`${id}_160`, 200, { pay_form_id, auto_audit: 1 }).status).toBe(1)
  expect([open(), arrears(), forms('1')[0]!.total_pay_price]).toEqual([[], -4000, '200.00'])
  shop.buy(shop.line(), { suppliers_id })
  expect([open(), arrears()]).toEqual([[16_000], 16_000])
  // Taken back, it is missing where it was paid, and on the newest.
  shop.ask('/api/finance/rollback_pay_form', { id: pay_form_id })
  expect([open(), arrears()]).toEqual([[16_000, 20_000], 36_000])
})

test('an open order tells the number of its invoice', () => {
  const { id } = shop.buy()
  shop.ask('/api/finance/receivable_invoice', {
    purchase_order_id: id,
    invoice_sn: '04417788',
    type: '1',
    signed: '刘芳',
    add_time: dateText(),
  })
  expect(listed(id)!.ticket_number).toBe('04417788')
})

test('a cashier writes forms and pays single orders, once, but skips no review', () => {
  const { id } = shop.buy()
  const { ask } = colleague(service, 'finance.write')
  const single = () => ask('/api/supplier_purchase/confirm_pay', { id, cash_price: '20', pay_name: '微信' }).status
  const form = (auto_audit: number) => ask('/api/supplier_purchase/batch_confirm_pay', { pay_list: `${id}_30`, auto_audit }).status
  expect([single(), single(), form(1), form(0)]).toEqual([1, -1, -1, 1])
})

test('the log of an order also shows what was paid at its arrival', () => {
  const { id } = shop.buy(shop.line(), { pay_type: 1, pay_way: '1' })
  expect(log(id)).toMatchObject([{ type: '入库时付款', tatol_price: '200.00', account_name: '现金' }])
})

test('a sale is overdue from the day after its term until it is collected', () => {
  const { ask, goods_id, goods_attr, stock_id } = shop
  shop.buy()
  const { customer_id } = ask<{ customer_id: number }>('/api/custom/add_edit', {
    name: '好又多',
    facility: '1000',
    facility_time: '30',
  }).data
  const { shipping_id } = ask('/api/order/get_shipping_type').data[0]!.shipping_list[0]!
  function sell(pay_period: string, more: object = {}) {
    const goods_list = `${goods_id}_5_100_${goods_attr}___${stock_id}_20_0_0`
    const { id } = ask('/api/order/add', {
      ...more,
      goods_list,
      customerid: customer_id,
      shipping_id,
      cash_type: 2,
      print_title: 't',
      pay_period,
    }).data
    ask('/api/finance/offline_audit', { id, status: '2' })
    ask('/api/order/send_order', { id })
    return id
  }
  const id = sell(dateText(clock.time() - 86_400_000))
  sell(dateText())
  const overdue = (type = '1') => ask('/api/order/offline_over_pay_list', { page: 1, limit: 10, type, customer_id }).data
  expect(overdue()).toMatchObject([{ contacts: '好又多', arrears_price: '100.00', sur_price: '800.00', facility_time: '30' }])
  expect(overdue('2')).toEqual([])
  const pageOf = (page: number, limit: number) => ask('/api/order/offline_over_pay_list', { page, limit }).data
  const terms = pageOf(1, 100).map(({ pay_period }) => pay_period)
  expect([terms, pageOf(2, 2)]).toEqual([terms.filter(Boolean).sort(), pageOf(1, 4).slice(2)])
  ask('/api/order/add_edit_cash_form', { pay_list: `${id}_100`, no_audit: 1 })
  expect(overdue()).toEqual([])

  // Without a day of its own, an order falls due after the customer's term.
  const dated = (days: number) => ({ add_time: clock.inDays(-days) })
  sell('', dated(30))
  sell('', dated(31))
  const last = ask('/api/report/receive_report', { page: 1, customer_id }).data.map(({ order_info }) => order_info?.overdue_date)
  expect([overdue().map((row) => [row.pay_period, row.pay_period_day]), last.slice(0, 2)]).toEqual([[[clock.inDays(-1), 1]], [1, 0]])
})

test('whoever pays a part of purchases is asked first where a colleague has paid one since they were read', () => {
  const [one, other] = [shop.buy().id, shop.buy().id]
  let payments = 0
  const part = (more = {}) =>
    pay(`${one}_50,${other}_50`, 100, { auto_audit: 1, arrears_price: '400.00', note: `第${++payments}笔`, ...more })
  expect(part().status).toBe(1)
  expect(part()).toMatchObject({ status: -1, msg: expect.stringContaining('现在还欠¥300.00'), data: { arrears_price: '300.00' } })
  expect([part({ arrears_price: '300.00' }).status, part({ arrears_price: '200.00', pay_list: `${one}_50` }).status]).toEqual([1, -1])
})
