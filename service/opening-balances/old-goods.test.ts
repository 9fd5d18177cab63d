// Goods from before the company moved in come back beside new trade in the same ones.
import { expect, test } from 'vitest'
import { AUDIT_FILTER } from '@/contract/warehouses'
import { checkBooks } from '../books/check/check-books'
import { Customers } from '../books/tables/parties'
import { PayAccounts } from '../books/tables/money'
import { StockRows } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import { buying } from '../purchasing/fixture'
import { sampleService } from '../testing/sample-company'

/** A hundred pieces that lay on the shelf at 10 yuan, and fifty that were bought at 12 since. */
function movedIn() {
  const service = sampleService()
  const shop = buying(service)
  const { ask, records, goods_id: G, goods_attr: A, wid: W } = shop
  // The entry names a source, 账本甲, which the customer's return bill is later expected to show.
  ask('/api/warehouse/direct_add', { goods_list: `${W}_${G}_${A}_100_账本甲___个_10_` })
  const [entry] = ask('/api/warehouse/direct_list', { page: 1, audit_status: AUDIT_FILTER.waits }).data
  expect(ask('/api/warehouse/direct_audit', { id: entry!.id, audit_status: '1' })).toMatchObject({ status: 0 })
  shop.buy(shop.line(50, 12))
  // Costs are stored with the opposite sign, so the sum is turned round. A return booked at
  // anything but its cost would move this figure.
  const profit = () => -records.sum(TradeLines, 'cost', { kind: 'offline' })
  const shelf = () => records.first(StockRows, { goods_attr: A, wid: W })!
  const till = () => records.first(PayAccounts, { pay_type: 1 })!.balance
  // Closing also checks the books, so each test has to call it last, after all its bookings.
  return { service, ...shop, profit, shelf, till, close: () => (checkBooks(service), service.close()) }
}

test('old goods of a customer are worth what he is given for them, and leave his new order alone', () => {
  const { ask, records, goods_attr: A, goods_id: G, shelf, till, close } = movedIn()
  const { customer_id } = ask('/api/custom/add_edit', { name: '老客户' }).data
  const stock = shelf().id
  // Five new pieces at 12 yuan, on credit: 60 yuan that the customer owes once the order is
  // through.
  const order = ask('/api/order/add', { goods_list: `${G}_5_100_${A}___${stock}_12_0_0`, customerid: customer_id, cash_type: 2 }).data.id
  ask('/api/finance/offline_audit', { id: order, status: '2' })
  ask('/api/order/send_order', { id: order })
  // Three pieces at 14 yuan, a price that differs from the new order's 12 so the two cannot be
  // mixed up. `rest` holds the further fields that mark the goods as old.
  const bill = (rest: string) =>
    ask('/api/beginning/beginning_sale_add', {
      goods_list: `${G}_3_100_${A}___${stock}_14_${rest}`,
      customerid: customer_id,
      pay_type: 1,
      back_type: 1,
    })
  // Without those fields the bill is turned down, and the message says which kind of bill to open.
  expect(bill('').msg).toContain('请开“期初销售退货”')

  const { id } = bill('0_个_1_').data
  // All three count as beyond the recorded sales, even though the customer has just been sent five
  // of the same goods.
  expect(ask('/api/beginning/beginning_order_info', { order_id: id }).data.order_goods[0]!.beyond).toBe('账本甲 3个')
  const cash = till()
  expect(ask('/api/beginning/beginning_sale_audit', { id, status: '1' }).msg).toContain('退还现款 ¥42.00')
  // The till pays 3 × 14 yuan, 4200 fen, and the debt stays at 5 × 12 yuan, 6000 fen. Had the
  // return been set against the order, the debt would have dropped instead.
  expect([cash - till(), records.need(Customers, customer_id).arrears]).toEqual([4200, 6000])
  // All five of the new ones can still come back.
  const { id: line } = ask('/api/order/order_detail', { order_id: order }).data.goods_info[0]!
  expect(ask('/api/order/back_order', { back_list: `${line}_5_12_5_${shelf().wid}_1_` }).status).toBe(1)
  close()
})

test('old goods go back to their supplier at what they had cost, and no new purchase counts them', () => {
  const { ask, goods_attr: A, goods_id: G, wid: W, suppliers_id, shelf, payable, profit, close } = movedIn()
  const before = { owed: payable(), profit: profit() }
  // `rest` decides here too: the ending `_0` marks pieces that no recorded purchase covers.
  const bill = (number: number, price: number, rest = '') =>
    ask('/api/beginning/beginning_purchase_add', {
      goods_list: `${G}_${A}_${number}_100___${W}_${price}${rest}`,
      suppliers_id,
      suppliers_pay_id: 4,
      back_type: 1,
    })
  // Three pieces at 14 yuan fit neither the old price nor the new one, and without the mark the
  // bill is refused.
  expect(bill(3, 14).msg).toContain('打开“以前买的”')

  const { id } = bill(30, 10, '_0').data
  expect(ask('/api/beginning/beginning_purchase_audit', { id, status: '1' }).status).toBe(1)
  const { shipping_id } = ask('/api/shipping/get_list', { shipping_type: null, shipping_name: '', page: 1 }).data[0]!
  // The figures below are read only after the bill was passed and the goods were sent off.
  expect(ask('/api/supplier_purchase/beginning_send_order', { id, shipping_id, invoice_no: '1' }).status).toBe(1)
  // Thirty pieces at 10 yuan take 300 off the payable, which this helper gives in yuan. The shelf
  // goes from 150 pieces worth 1000 + 600 yuan to 120 worth 1300, that is 130,000 fen. At the
  // average cost of about 10.67 yuan it would have been 128,000, and profit would have moved.
  expect([before.owed - payable(), profit() - before.profit, shelf().goods_number, shelf().value]).toEqual([300, 0, 120, 130_000])
  // All fifty of the new purchase can still go back, so the thirty old ones were not taken from
  // it.
  expect(ask('/api/beginning/search_back_goods', { suppliers_id }).data[0]!.is_back_number).toBe(50)
  close()
})
