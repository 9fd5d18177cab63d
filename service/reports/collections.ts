// The money that came in this year, by the salesman whose document it was paid for. What was let off is no money.
import { BILL_KINDS, type BillKind } from '@/contract/books'
import { BALANCE_CHANGE, SETTLED_TYPE } from '@/contract/finance'
import { BalanceLog } from '../books/tables/money'
import type { Call } from '../core/endpoints'
import type { Sql } from '../core/store'
import { OnlineOrders } from '../online-orders/tables'
import { thisYear } from './sales'

const BILLS: Record<number, BillKind> = {
  [SETTLED_TYPE.order]: 'salesOrder',
  [SETTLED_TYPE.returnBill]: 'salesReturnBill',
  [SETTLED_TYPE.onlineOrder]: 'onlineOrder',
  [SETTLED_TYPE.repairOrder]: 'repairOrder',
}
const settledBill = `CASE settlements.type ${Object.entries(BILLS)
  .map(([type, bill]) => `WHEN ${type} THEN '${bill}'`)
  .join(' ')} END`

/** Who sold the document that an entry names, as its newest booking says. */
const soldBy = (log: string, bill_kind: string, bill_id: string) =>
  `(SELECT salesman_id FROM trade_lines AS sold WHERE sold.company = ${log}.company AND sold.bill_kind = ${bill_kind}
    AND sold.bill_id = ${log}.${bill_id} ORDER BY sold.id DESC LIMIT 1) AS salesman_id`

type Paid = { bill_kind: BillKind; bill_id: number; salesman_id: number | null; paid: number }
type Add = (salesman_id: number | null, customer_id: number, fen: number) => void

/** Money of a document goes to its salesman, all other to whoever looks after the customer. */
export function addCollected({ records }: Call, online: boolean, add: Add) {
  const add_time = thisYear()
  const inYear = (log: string): Sql => [`${log}.add_time BETWEEN ? AND ?`, add_time.from, add_time.to]
  if (online) {
    // What members paid on the platform. It bears the number of its order.
    const paid = records.find(BalanceLog, { where: { add_time, change_type: BALANCE_CHANGE.memberPurchase } })
    const orders = records.totals(OnlineOrders, {
      where: { order_sn: paid.map(({ bill_sn }) => bill_sn) },
      by: ['order_sn', 'customer_id'],
    })
    const buyers = new Map(orders.map((each) => [each.order_sn, each.customer_id]))
    for (const { bill_sn, amount } of paid) add(0, buyers.get(bill_sn) ?? 0, amount)
  }

  const payers = new Map<string, number>()
  const money = records.select<Paid & { party_id: number }>({
    columns: `bill_kind, bill_id, party_id, money AS paid, ${soldBy('customer_ledger', 'customer_ledger.bill_kind', 'bill_id')}`,
    from: 'customer_ledger',
    where: [inYear('customer_ledger'), ['money <> 0']],
    order: 'add_time',
  })
  for (const { bill_kind, bill_id, party_id, paid, salesman_id } of money) {
    const { trade } = BILL_KINDS[bill_kind]
    if (trade) {
      if (online === (trade === 'online')) add(salesman_id, party_id, paid)
      continue
    }
    payers.set(`${bill_kind} ${bill_id}`, party_id)
    if (!online) add(0, party_id, paid)
  }
  const settled = records.select<Paid & { type: number }>({
    columns: `bill_kind, bill_id, type, amount - let_off AS paid, ${soldBy('settlements', settledBill, 'document_id')}`,
    from: 'settlements',
    where: [["side = 'customer'"], inYear('settlements')],
    order: 'add_time',
  })
  for (const { bill_kind, bill_id, type, paid, salesman_id } of settled) {
    const payer = payers.get(`${bill_kind} ${bill_id}`)
    if (payer === undefined) continue
    if (!online) add(0, payer, -paid)
    if (online === (type === SETTLED_TYPE.onlineOrder)) add(salesman_id, payer, paid)
  }
}
