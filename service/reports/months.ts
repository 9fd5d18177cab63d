// The year reports, a row for each month. docs/books.md defines their figures.
import { BILL_KINDS, SELLING, type Side, type TradeKind } from '@/contract/books'
import { BALANCE_CHANGE } from '@/contract/finance'
import { addNumbers, sumOf, yuan } from '@/contract/money'
import { type MonthCashRow, type MonthExpenseRow, type MonthSalesRow, type MonthStockRow, rateText } from '@/contract/reports'
import { SIDES } from '../books/sides'
import { BalanceLog, MoneyLedger } from '../books/tables/money'
import { StockMovements } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import { clock } from '../core/clock'
import { days } from '../core/endpoints'
import type { Kind, Where } from '../core/store'
import { runningTotals } from '../home/running-totals'
import { margin, type Reader, traded, upToToday } from './sales'

/** This year up to the present month, or a whole year before it. */
export function yearOf(call: Reader, yearsAgo: 0 | 1) {
  const [present = 0, presentMonth = 0] = clock.today().split('-').map(Number)
  const year = present - yearsAgo
  const months = Array.from({ length: yearsAgo ? 12 : presentMonth }, (_, at) => `${year}-${String(at + 1).padStart(2, '0')}`)
  const totals = runningTotals(call)

  /** Looks up what a month adds up to in these columns. Month by month the index is only read; a whole year would be sorted first. */
  function monthly<Sum extends string>(log: Kind, time: string, where: Where, ...columns: Sum[]) {
    const sums: Record<string, string> = Object.fromEntries(columns.map((column) => [column, column]))
    return (month: string) =>
      totals(log, { where: { ...where, [time]: upToToday(`${month}-01`, `${month}-31`) }, sums })[0] as Record<Sum, number>
  }
  const trade = (kind: TradeKind[]) => monthly(TradeLines, 'date', traded(kind, upToToday()), 'amount', 'cost')
  const booked = (log: Kind, where: Where) => monthly(log, 'add_time', where, 'amount')

  /** The sum of the debts above 0 as they stood at a month's end. */
  function debts(side: Side) {
    const owed = new Map<number, number>()
    const atEnd = new Map<string, number>()
    for (const month of months) {
      // The first month brings all that went before it.
      const add_time = days(atEnd.size ? `${month}-01` : '0000', `${month}-31`)
      for (const { party_id, amount } of totals(SIDES[side].Ledger, { where: { add_time }, by: ['party_id'], sums: { amount: 'amount' } }))
        owed.set(party_id, (owed.get(party_id) ?? 0) + amount)
      atEnd.set(
        month,
        sumOf([...owed.values()], (debt) => Math.max(0, debt)),
      )
    }
    return (month: string) => atEnd.get(month)!
  }

  const moneyRow = (month: string, money: number, debt: number, shown: number): MonthCashRow => ({
    month,
    month_money: yuan(money),
    cash_money_all: yuan(shown),
    cash_ratio: rateText(money, money + debt),
  })

  return {
    sales(): MonthSalesRow[] {
      const [sold, bought] = [trade(SELLING), trade(['purchase'])]
      return months.map((month) => ({
        month,
        month_money: yuan(sold(month).amount),
        month_purchase_money: yuan(bought(month).amount),
        gross: margin(sold(month)),
      }))
    },

    collections() {
      const [paid, onPlatform] = [
        booked(MoneyLedger, { party: 'customer' }),
        booked(BalanceLog, { change_type: BALANCE_CHANGE.memberPurchase }),
      ]
      const [newlyOwed, debt] = [booked(SIDES.customer.Ledger, { collected: 0 }), debts('customer')]
      return months.map((month) => moneyRow(month, paid(month).amount + onPlatform(month).amount, debt(month), newlyOwed(month).amount))
    },

    payments() {
      const [paid, debtAt] = [booked(MoneyLedger, { party: 'supplier' }), debts('supplier')]
      return months.map((month) => {
        const debt = debtAt(month)
        return moneyRow(month, -paid(month).amount, debt, debt)
      })
    },

    expenses(): MonthExpenseRow[] {
      const [paid, sold] = [monthly(MoneyLedger, 'date', { party: 'expense' }, 'amount'), trade(SELLING)]
      return months.map((month) => {
        const [spent, { amount, cost }] = [-paid(month).amount, sold(month)]
        return { month, month_money: yuan(spent), gross: rateText(spent, amount), gross_total: yuan(amount - cost) }
      })
    },

    stock(): MonthStockRow[] {
      const moved = (quantity: Where['quantity']) =>
        monthly(StockMovements, 'add_time', { bill_type: { not: BILL_KINDS.transfer.stock }, quantity }, 'quantity', 'value')
      const [entries, exits] = [moved({ from: 0 }), moved({ below: 0 })]
      return months.map((month) => {
        const [came, left] = [entries(month), exits(month)]
        return {
          month,
          in_total: addNumbers(came.quantity),
          out_total: addNumbers(Math.abs(left.quantity)),
          d_total: addNumbers(came.quantity, left.quantity),
          in_total_price: yuan(came.value),
          out_total_price: yuan(-left.value),
          d_total_price: yuan(came.value + left.value),
        }
      })
    },
  }
}
