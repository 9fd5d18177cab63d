// Figures of the books that all areas share: trade, debts, money and stock. docs/books.md defines them.
import { OFFLINE, SELLING, type TradeKind } from '@/contract/books'
import { BALANCE_CHANGE } from '@/contract/finance'
import { owedByCustomers } from '../books/standing'
import { CustomerLedger, SupplierLedger } from '../books/tables/debts'
import { BalanceLog, type MoneyEntry, MoneyLedger } from '../books/tables/money'
import { Customers, Suppliers } from '../books/tables/parties'
import { StockRows } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import { type Call, days } from '../core/endpoints'
import type { Kind, Records, Where } from '../core/store'
import type { AreaFigures, Since } from './figures'
import { runningTotals } from './running-totals'

/** Rows without goods add nothing to a sum. With this condition SQLite reads the sums from an index alone. */
const inStock = { goods_number: { above: 0 } }

/**
 * Sales of today and of the month, with purchases and active customers. The online and offline
 * figures leave returns out; y_money alone takes them in. They are added there, so return lines
 * must carry their own minus: 300 online, 500 offline and -50 returned make 750.
 */
function trade(call: Call, { today, month }: Since) {
  const totals = runningTotals(call)
  // A document that is dated ahead counts when its day has come.
  const since = (from: string, kind: TradeKind[], is_return: number[]) =>
    totals(TradeLines, { where: { kind, is_return, date: days(from, today) }, sums: { amount: 'amount', orders: 'orders' } })[0]!
  // Both spans end today, so today's figures are part of the month's. The orders column holds 1 or
  // -1, so its sum is net: five orders and one undoing count as 4.
  const [online, offline] = [since(month, ['online'], [0]), since(month, OFFLINE, [0])]
  const [onlineToday, offlineToday] = [since(today, ['online'], [0]), since(today, OFFLINE, [0])]
  // Orders and their undoings apart: each then comes from the index in the customers' order.
  const ordersOf = (orders: 1 | -1) => totals(TradeLines, { where: { orders, kind: SELLING, date: days(month, today) }, by: ['party_id'] })
  // A customer is active unless every order of the month was undone: 3 orders and 3 undoings drop
  // out, 3 and 1 stay. Without undoings the map gives undefined, which differs from any count.
  // Lines with party_id 0 are not counted as a customer.
  const undone = new Map(ordersOf(-1).map(({ party_id, count }) => [party_id, count]))
  return {
    money: onlineToday.amount,
    total_num: onlineToday.orders,
    offline_money: offlineToday.amount,
    offline_total_num: offlineToday.orders,
    y_order_online_money: online.amount,
    y_order_online_num: online.orders,
    y_order_offline_money: offline.amount,
    y_order_offline_num: offline.orders,
    y_order_num: online.orders + offline.orders,
    y_money: online.amount + offline.amount + since(month, SELLING, [1]).amount,
    y_purchase_money: since(month, ['purchase'], [0, 1]).amount,
    customer_active_total: ordersOf(1).filter(({ party_id, count }) => party_id && count !== undone.get(party_id)).length,
  }
}

export const stockTotal = (records: Records, of: 'goods_number' | 'value') => records.sum(StockRows, of, inStock)

/**
 * Two sorts of figures meet here: debts, stock and the number of customers as they stand now, and
 * movements of the month, which sum adds up from the logs.
 */
export const books: AreaFigures = (call, since) => {
  const { records } = call
  const month = days(since.month, since.today)
  // The month is set on the column named by time, and expenses go by their date instead of
  // add_time. Without grouping there is one row even when nothing fits, so [0] holds 0 then.
  const sum = (log: Kind, where: Where, time = 'add_time') =>
    runningTotals(call)(log, { where: { ...where, [time]: month }, sums: { amount: 'amount' } })[0]!.amount
  // Money that leaves has a minus in the ledger, hence the turned sign for suppliers and expenses:
  // an entry of -9000 shows as 9000 paid.
  const money = (party: MoneyEntry['party']) => sum(MoneyLedger, { party })
  // Debt that arose this month, not lowered by later receipts. Of an order of 331000 with 5000
  // paid on it, 326000 is new debt, and a receipt form of 26000 leaves that as it is.
  const newlyOwed = (ledger: typeof CustomerLedger) => sum(ledger, { collected: 0 })
  return {
    ...trade(call, since),
    y_cash_money: money('customer') + sum(BalanceLog, { change_type: BALANCE_CHANGE.memberPurchase }),
    y_pay_money: -money('supplier'),
    y_expenses_money: -sum(MoneyLedger, { party: 'expense' }, 'date'),
    customer_total: records.count(Customers),
    customer_arrears_money: owedByCustomers(records),
    customer_arrears_money_add: newlyOwed(CustomerLedger),
    suppliers_arrears_money: records.sum(Suppliers, 'arrears', { arrears: { above: 0 } }),
    suppliers_arrears_money_add: newlyOwed(SupplierLedger),
    goods_w_total: stockTotal(records, 'goods_number'),
    goods_total_price: stockTotal(records, 'value'),
  }
}
