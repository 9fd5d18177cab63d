// Figures of the books that all areas share: debts, money and stock.
import { CustomerLedger, Customers } from '../customers/tables'
import { type MoneyEntry, MoneyLedger } from '../finance/tables'
import { Suppliers } from '../suppliers/tables'
import { StockRows } from '../warehouses/tables'
import type { AreaFigures } from './figures'

const owing = { arrears: { above: 0 } }
/** Said though nothing else counts: so the sums are read from an index alone. */
const inStock = { goods_number: { above: 0 } }

export const books: AreaFigures = ({ records }, { month }) => {
  const money = (party: MoneyEntry['party']) => records.sum(MoneyLedger, 'amount', { party, add_time: { from: month } })
  return {
    y_cash_money: money('customer'),
    y_pay_money: -money('supplier'),
    y_expenses_money: -money('expense'),
    customer_total: records.count(Customers),
    customer_arrears_money: records.sum(Customers, 'arrears', owing),
    customer_arrears_money_add: records.sum(CustomerLedger, 'amount', { add_time: { from: month }, collected: { not: 1 } }),
    suppliers_arrears_money: records.sum(Suppliers, 'arrears', owing),
    goods_w_total: records.sum(StockRows, 'goods_number', inStock),
    goods_total_price: records.sum(StockRows, 'goods_number', inStock, 'cost_price'),
  }
}
