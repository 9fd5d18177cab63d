// The money that came in this year, by the salesman whose document it was paid for. What was let off is no money.
import { BILL_KINDS, type BillKind } from '@/contract/books'
import { BALANCE_CHANGE, SETTLED_TYPE } from '@/contract/finance'
import { SIDES } from '../books/sides'
import { CustomerLedger } from '../books/tables/debts'
import { BalanceLog } from '../books/tables/money'
import { Settlements } from '../books/tables/settlement'
import { TradeLines } from '../books/tables/trade'
import type { Call } from '../core/endpoints'
import type { Sql } from '../core/store'
import { runningTotals, untilBooked } from '../home/running-totals'
import { OnlineOrders } from '../online-orders/tables'
import { type Reader, thisYear } from './sales'

const { form } = SIDES.customer
const KINDS = Object.entries(BILL_KINDS)
/** Whatever takes money and sells nothing itself. */
const PAYMENTS = KINDS.flatMap(([kind, { trade }]) => (trade ? [] : kind))
const BILLS: Record<number, BillKind> = {
  [SETTLED_TYPE.order]: 'salesOrder',
  [SETTLED_TYPE.returnBill]: 'salesReturnBill',
  [SETTLED_TYPE.onlineOrder]: 'onlineOrder',
  [SETTLED_TYPE.repairOrder]: 'repairOrder',
}
const settledBill = `CASE settlements.type ${Object.entries(BILLS)
  .map(([type, bill]) => `WHEN ${type} THEN '${bill}'`)
  .join(' ')} END`

/** Who sold the document of an entry to whoever paid it, as its newest booking says: it may have been given to another customer since. */
function soldBy(log: string, bill_kind: string, bill_id: string) {
  // The "+" keeps SQLite from reading all that the customer ever bought.
  const newest = (more = '') =>
    `(SELECT salesman_id FROM trade_lines AS sold WHERE sold.company = ${log}.company
      AND sold.bill_kind = ${bill_kind} AND sold.bill_id = ${log}.${bill_id}${more} ORDER BY sold.id DESC LIMIT 1)`
  return `COALESCE(${newest(` AND +sold.party_id = ${log}.party_id`)}, ${newest()}) AS salesman_id`
}

/** For whom the payment counted before it settled anything. */
const TAKEN_BY = `(SELECT salesman_id FROM customer_ledger AS taken WHERE taken.company = settlements.company
    AND taken.bill_kind = settlements.bill_kind AND taken.bill_id = settlements.bill_id LIMIT 1) AS taken_by`

const isOneOf = (column: string, values: unknown[]): Sql => [`${column} IN (SELECT value FROM json_each(?))`, JSON.stringify(values)]

type Paid = { salesman_id: number | null; taken_by: number | null; type: number; paid: number }
type Add = (salesman_id: number, fen: number) => void

/** What customers have paid this year by forms and payments, not with a sale, by whoever looked after them then. */
export const paidLater = (reader: Reader) =>
  runningTotals(reader)(CustomerLedger, {
    where: { add_time: thisYear(), money: { not: 0 }, bill_kind: PAYMENTS },
    by: ['salesman_id'],
    sums: { money: 'money' },
  })

/** Money of a document goes to whoever sold it, all other to whoever looked after the customer. */
export function addCollected(call: Call, online: boolean, add: Add) {
  const logs = [CustomerLedger, Settlements, TradeLines, BalanceLog]
  const collected = untilBooked(call, `collected ${online} ${thisYear().from}`, logs, () => {
    const all: Parameters<Add>[] = []
    collect(call, online, (...each) => all.push(each))
    return all
  })
  for (const each of collected) add(...each)
}

function collect(call: Call, online: boolean, add: Add) {
  const { records } = call
  const add_time = thisYear()
  const inYear: Sql = ['add_time BETWEEN ? AND ?', add_time.from, add_time.to]
  if (online) {
    // What members paid on the platform. It bears the number of its order.
    const paid = records.find(BalanceLog, { where: { add_time, change_type: BALANCE_CHANGE.memberPurchase } })
    const orders = records.totals(OnlineOrders, {
      where: { order_sn: paid.map(({ bill_sn }) => bill_sn) },
      by: ['order_sn', 'seller_id'],
    })
    const sellers = new Map(orders.map((each) => [each.order_sn, each.seller_id]))
    for (const { bill_sn, amount } of paid) add(sellers.get(bill_sn) ?? 0, amount)
  }

  const sales = KINDS.flatMap(([kind, { trade }]) => (trade && online === (trade === 'online') ? kind : []))
  const atOnce = records.select<Paid>({
    columns: `money AS paid, ${soldBy('customer_ledger', 'customer_ledger.bill_kind', 'bill_id')}`,
    from: 'customer_ledger',
    where: [inYear, ['money <> 0'], isOneOf('bill_kind', sales)],
    order: 'add_time',
    sum: { of: 'paid', by: 'salesman_id' },
  })
  for (const { salesman_id, paid } of atOnce) add(salesman_id ?? 0, paid)

  if (!online) for (const { salesman_id, money } of paidLater(call)) add(salesman_id ?? 0, money)
  const later = records.select<Paid>({
    columns: `type, amount - let_off AS paid, ${soldBy('settlements', settledBill, 'document_id')}, ${TAKEN_BY}`,
    from: 'settlements',
    where: [
      ["side = 'customer'"],
      inYear,
      isOneOf('bill_kind', PAYMENTS),
      // Money that had stood on no document bears no payment's id.
      ['bill_id > 0'],
      // What a form took from money that had been paid ahead came in before.
      [
        'NOT (bill_kind = ? AND bill_id IN (SELECT id FROM receipt_forms WHERE company = ? AND total_pay_price = 0))',
        form.kind,
        records.company!,
      ],
      online ? ['type = ?', SETTLED_TYPE.onlineOrder] : ['1'],
    ],
    order: 'add_time',
    sum: { of: 'paid', by: 'type, salesman_id, taken_by' },
  })
  for (const { type, salesman_id, taken_by, paid } of later) {
    if (!online) add(taken_by ?? 0, -paid)
    if (online === (type === SETTLED_TYPE.onlineOrder)) add(salesman_id ?? 0, paid)
  }
}
