// Each figure of the workbench for the month is that month's row in its year report. What came in and went out is the sum of the
// movements without transfers, and each document counts as one order or none.
import { BALANCE_CHANGE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { BalanceLog, MoneyLedger } from '../books/tables/money'
import { StockMovements } from '../books/tables/stock'
import { TradeLines } from '../books/tables/trade'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { books } from '../home/books'
import { addCollected } from './collections'
import { yearOf } from './months'
import { thisYear } from './sales'

export default (({ records, service, equal }) => {
  const today = clock.today()
  // The month is passed as its first day, made from the year and month of today.
  const workbench = books({ records, service } as Call, { today, month: `${today.slice(0, 7)}-01` })
  const year = yearOf({ records, service }, 0)
  // The last row of each year report is taken as the current month, so the rows have to end there.
  const [sales, collections, payments] = [year.sales().at(-1)!, year.collections().at(-1)!, year.payments().at(-1)!]
  // Each pair holds a workbench figure in fen and the report's row in yuan; `yuan` brings them to
  // the same form before they are compared.
  for (const [figure, row] of [
    ['y_money', sales.month_money],
    ['y_purchase_money', sales.month_purchase_money],
    ['y_cash_money', collections.month_money],
    ['customer_arrears_money_add', collections.cash_money_all],
    ['y_pay_money', payments.month_money],
    ['suppliers_arrears_money', payments.cash_money_all],
    ['y_expenses_money', year.expenses().at(-1)!.month_money],
  ] as const)
    equal(`${figure} of the workbench`, yuan(workbench[figure]!), row)

  let byDocuments = 0
  // Runs once for online and once for offline documents, adding both into one total in fen.
  for (const online of [true, false]) addCollected({ records, service } as Call, online, (_, fen) => (byDocuments += fen))
  const soFar = { add_time: thisYear() }
  // Members' purchases from their balance are taken from the balance log and added to the
  // customers' side of the money ledger to match the documents.
  const platform = records.sum(BalanceLog, 'amount', { ...soFar, change_type: BALANCE_CHANGE.memberPurchase })
  equal("money of this year's documents", byDocuments, records.sum(MoneyLedger, 'amount', { ...soFar, party: 'customer' }) + platform)

  // Transfers are left out because they only move goods between warehouses and would swell both
  // sides.
  const moved = records.find(StockMovements).filter((move) => move.bill_kind !== 'transfer' && move.add_time.startsWith(today.slice(0, 7)))
  const [came, left] = [moved.filter(({ quantity }) => quantity > 0), moved.filter(({ quantity }) => quantity < 0)]
  const stock = year.stock().at(-1)!
  equal(
    `what came in this month`,
    `${stock.in_total} ${stock.in_total_price}`,
    `${sum(came, (move) => move.quantity)} ${yuan(sum(came, (move) => move.value))}`,
  )
  // Quantities and values that leave are negative in the movements, while the report shows them as
  // positive, hence the minus signs.
  equal(
    `what left this month`,
    `${stock.out_total} ${stock.out_total_price}`,
    `${-sum(left, (move) => move.quantity)} ${yuan(-sum(left, (move) => move.value))}`,
  )

  // Returns and lines without a bill are no orders and stay out of the count.
  const sold = records.find(TradeLines).filter(({ is_return, bill_id }) => !is_return && bill_id)
  // Ids of lines that another line undoes.
  const undone = new Set(sold.map(({ undoes }) => undoes))
  const linesOf = grouped(sold, ({ bill_kind, bill_id }) => `${bill_kind} ${bill_id}`)
  for (const bill of new Set(sold.map(({ bill_kind, bill_id }) => `${bill_kind} ${bill_id}`))) {
    const stands = linesOf(bill).some(({ id, undoes }) => !undoes && !undone.has(id))
    equal(
      `orders that ${bill} counts as`,
      sum(linesOf(bill), ({ orders }) => orders),
      stands ? 1 : 0,
    )
  }
}) satisfies AreaCheck
