/*
 * Serves sales, money, expenses and stock movements by year, as rows read from `yearOf`, and
 * beside them the quantity and value of the stock as single figures.
 */
import { addNumbers, yuan } from '@/contract/money'
import { endpoint, found, rows } from '../core/endpoints'
import { stockTotal } from '../home/books'
import { yearOf } from './months'
import { READ } from './sales'

/**
 * 0 is the current year and 1 the one before. `yearOf` is called when a request comes in, so the
 * year is not fixed when the module loads.
 */
const report = <Row>(yearsAgo: 0 | 1, read: (year: ReturnType<typeof yearOf>) => Row[]) =>
  endpoint(READ, {}, (_, call) => rows(read(yearOf(call, yearsAgo))))

export default {
  '/api/report/years_report': report(0, (year) => year.sales()),
  '/api/report/last_years_report': report(1, (year) => year.sales()),
  '/api/report/years_cash_report': report(0, (year) => year.collections()),
  '/api/report/last_years_cash_report': report(1, (year) => year.collections()),
  '/api/report/years_pay_report': report(0, (year) => year.payments()),
  '/api/report/last_years_pay_report': report(1, (year) => year.payments()),
  '/api/report/years_expenses_report': report(0, (year) => year.expenses()),
  '/api/report/last_years_expenses_report': report(1, (year) => year.expenses()),
  '/api/report/years_in_out_report': report(0, (year) => year.stock()),
  '/api/supplier/get_goods_total': endpoint(READ, {}, (_, { records }) => found(addNumbers(stockTotal(records, 'goods_number')))),
  '/api/supplier/get_goods_total_price': endpoint(READ, {}, (_, { records }) => found(yuan(stockTotal(records, 'value')))),
}
