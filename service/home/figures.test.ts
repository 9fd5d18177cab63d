import { expect, test } from 'vitest'
import { sampleService } from '../testing/sample-company'
import { yuan } from '@/contract/money'
import { bookArrears } from '../customers/arrears'
import { addCustomer } from '../customers/register'
import { bookMoney } from '../finance/money'
import { PayAccounts } from '../finance/tables'
import { stockRowOf } from '../warehouses/stock'
import { StockRows } from '../warehouses/tables'

test('the workbench counts debts, money and stock as they stand now', () => {
  const service = sampleService()
  const { app_token } = service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as { app_token: string }
  const figures = () => service.handle('/api/supplier/get_info', { app_token }).data as Record<string, string | number>
  const before = figures()
  expect(before).toMatchObject({ supplier_name: '永顺食品批发', yesterday_duty_id: expect.any(Number), y_pay_money: expect.any(String) })

  const call = service.sessions.find(app_token)!
  const { customer_id } = addCustomer(call.records, { name: '好邻居便利店' })
  bookArrears(call, customer_id, 326_000, { reason: '销售单' })
  bookArrears(call, customer_id, -26_000, { reason: '收款', collected: 1 })
  bookArrears(call, customer_id, 5_000, { reason: '销售单' })
  bookArrears(call, customer_id, -5_000, { reason: '现结收款' })
  const account = call.records.first(PayAccounts)!.id
  bookMoney(call, account, 26_000, { reason: '收款' })
  bookMoney(call, account, -9_000, { reason: '采购付款', party: 'supplier' })
  bookMoney(call, account, -500, { reason: '转出', party: 'own' })
  const row = stockRowOf(call.records, { wid: 1, gid: 999_999, goods_attr: 999_999 })
  call.records.change(StockRows, row.id, { goods_number: 2.5, cost_price: 8_800 })

  const added = (name: string, amount: number) => yuan(Math.round(Number(before[name]) * 100) + amount)
  expect(figures()).toMatchObject({
    customer_total: Number(before.customer_total) + 1,
    customer_arrears_money: added('customer_arrears_money', 300_000),
    y_cash_money: added('y_cash_money', 26_000),
    y_pay_money: added('y_pay_money', 9_000),
    y_expenses_money: before.y_expenses_money,
    customer_arrears_money_add: added('customer_arrears_money_add', 326_000),
    goods_w_total: Number(before.goods_w_total) + 2.5,
    goods_total_price: added('goods_total_price', 22_000),
  })
  service.close()
})
