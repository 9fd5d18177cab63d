/*
 * Checks the workbench figures from end to end: it logs in to the sample company, reads the
 * figures through the endpoint, books directly on the session's records and reads them again. The
 * sample company has figures of its own, so each expectation is the earlier value plus what was
 * booked. Bookings are in fen, while the endpoint sends amounts in yuan.
 */
import { expect, test } from 'vitest'
import type { BillKind } from '@/contract/books'
import { yuan } from '@/contract/money'
import { bookArrears, bookPayable, bookPayment } from '../books/debts'
import { bookMoney } from '../books/money'
import { customer, supplier } from '../books/sides'
import { receiveStock } from '../books/stock'
import { Variants } from '../books/tables/goods'
import { PayAccounts } from '../books/tables/money'
import { Suppliers } from '../books/tables/parties'
import { addCustomer } from '../customers/register'
import { sampleService } from '../testing/sample-company'

test('the workbench counts debts, money and stock as they stand now', () => {
  const service = sampleService()
  const { app_token } = service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as { app_token: string }
  const figures = () => service.handle('/api/supplier/get_info', { app_token }).data as Record<string, string | number>
  const before = figures()
  expect(before).toMatchObject({ supplier_name: '永顺食品批发', yesterday_duty_id: expect.any(Number), y_pay_money: expect.any(String) })

  const call = service.sessions.find(app_token)!
  const { customer_id } = addCustomer(call.records, { name: '好邻居便利店' })
  const { suppliers_id } = call.records.first(Suppliers)!
  const account_id = call.records.first(PayAccounts, {}, ['id'])!.id
  const bill = (kind: BillKind) => ({ kind, id: 0, sn: '' })
  bookArrears(call, bill('salesOrder'), customer_id, 331_000)
  // The debt falls by 5000 here and by 21000 and 5000 discount below: 331000 becomes 300000. Cash
  // received rises by 26000 only, as a discount brings no money. New debt is 326000, since the
  // payment on the order counts against it and the receipt form does not.
  bookPayment(call, bill('salesOrder'), customer(customer_id), { money: 5_000, account_id })
  bookPayment(call, bill('receiptForm'), customer(customer_id), { money: 21_000, discount: 5_000, account_id })
  bookPayable(call, bill('purchaseOrder'), suppliers_id, 22_000)
  // Paying by a form of its own leaves the new debt to suppliers at the full 22000.
  bookPayment(call, bill('paymentForm'), supplier(suppliers_id), { money: 9_000, account_id })
  // Money of the company's own must show neither as received nor as paid nor as an expense.
  bookMoney(call, bill('accountOpening'), account_id, 500, { party: 'own' })
  const { goods_id: gid, goods_attr_id: goods_attr } = call.records.first(Variants)!
  // The value is for the whole lot, not for one piece: stock rises by 2.5 and its worth by 22000.
  receiveStock(call, bill('purchaseOrder'), { wid: 0, gid, goods_attr, quantity: 2.5, value: 22_000 })

  // Rounding is needed because yuan times 100 can miss the whole fen: 1.15 * 100 gives
  // 114.99999999999999.
  const added = (name: string, amount: number) => yuan(Math.round(Number(before[name]) * 100) + amount)
  expect(figures()).toMatchObject({
    customer_total: Number(before.customer_total) + 1,
    customer_arrears_money: added('customer_arrears_money', 300_000),
    y_cash_money: added('y_cash_money', 26_000),
    y_pay_money: added('y_pay_money', 9_000),
    y_expenses_money: before.y_expenses_money,
    customer_arrears_money_add: added('customer_arrears_money_add', 326_000),
    suppliers_arrears_money_add: added('suppliers_arrears_money_add', 22_000),
    goods_w_total: Number(before.goods_w_total) + 2.5,
    goods_total_price: added('goods_total_price', 22_000),
  })
  service.close()
})
