// What people read afterwards: workbench, reports and lists must tell the same, to the fen.
import { expect } from 'vitest'
import { addNumbers, sumOf, toFen } from '@/contract/money'
import { isSold, ORDER_STATE } from '@/contract/sales-orders'
import { openDocuments } from '@/service/books/settlement'
import { customer } from '@/service/books/sides'
import { Customers } from '@/service/books/tables/parties'
import { clock } from '@/service/core/clock'
import { days } from '@/service/core/endpoints'
import { RepairOrders } from '@/service/repairs/tables'
import { SalesOrders } from '@/service/sales-orders/tables'
import type { Firm } from './firm'

type Row = Record<string, string>

export function checkReadings({ service, app_token, records, customers, suppliers }: Firm) {
  const ask = <T = Row[]>(path: string, fields = {}) => service.handle(`/api/${path}`, { app_token, ...fields }).data as T
  function all(path: string, fields = {}, page = 1): Row[] {
    const found = ask(path, { ...fields, page })
    return found.length ? [...found, ...all(path, fields, page + 1)] : []
  }
  const total = (rows: Row[], field: string) => rows.reduce((sum, row) => sum + toFen(row[field]), 0)
  const start_time = `${clock.today().slice(0, 7)}-01`
  const flow = (...types: string[]) =>
    total(
      types.flatMap((type) => all('report/all_sale', { type, start_time })),
      'money',
    )
  const byCustomer = [...all('report/customer_month_total_offline'), ...all('report/customer_month_total_online')]
  const stock = ask('report/years_in_out_report')
  const soldToday = { order_status: { from: ORDER_STATE.passed }, add_time: days(clock.today(), clock.today()) }
  const repairedToday = records.find(RepairOrders).filter((each) => isSold(each.order_status) && each.add_time.startsWith(clock.today()))
  const workbench = ask<Row>('supplier/get_info')

  for (const [figure, fen] of [
    ['offline_money', repairedToday.reduce((sum, each) => sum + each.order_amount, records.sum(SalesOrders, 'order_amount', soldToday))],
    ['y_money', flow('1', '2')],
    ['y_money', total(byCustomer, 'money')],
    ['y_purchase_money', flow('3', '4')],
    ['customer_arrears_money', total(all('report/customer_arrears_list'), 'arrears_price')],
    ['suppliers_arrears_money', total(all('report/suppliers_arrears_list'), 'arrears_price')],
    ['goods_total_price', total(stock, 'd_total_price')],
  ] as const)
    expect(toFen(workbench[figure]), figure).toBe(fen)
  expect(Number(workbench.goods_w_total)).toBe(addNumbers(...stock.map((month) => month.d_total)))

  for (const customer_id of customers) {
    const { arrears, loose = 0 } = records.need(Customers, customer_id)
    const ledger = all('report/receive_report', { customer_id })
    expect(total(ledger, 'now_price') - total(ledger, 'tatol_price')).toBe(arrears)
    expect(toFen(ledger[0]?.after_price)).toBe(arrears)
    // What is shown as his debt can be paid: money on an order under review is neither his nor the company's.
    const open = sumOf(openDocuments(records, customer(customer_id)), (each) => each.open)
    expect(toFen(ask<Row>('custom/get_user_info', { customer_id }).arrears_price)).toBe(open + loose)
  }

  // No list fails over a document that has been through all this.
  const parties = { customer_id: customers[0], suppliers_id: suppliers[0] }
  for (const [path, { fields, deed }] of service.endpoints)
    if (!deed && 'page' in fields)
      for (const more of [{}, parties]) expect(service.handle(path, { app_token, page: 1, ...more }), path).not.toHaveProperty('statusCode')
}
