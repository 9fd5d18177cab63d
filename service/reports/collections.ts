// The money that came in this year, by the salesman whose document it was paid for. What was let off is no money.
import { BILL_KINDS, type BillKind } from '@/contract/books'
import { BALANCE_CHANGE, SETTLED_TYPE } from '@/contract/finance'
import { runningTotals } from '../books/running-totals'
import { CustomerLedger } from '../books/tables/debts'
import { BalanceLog } from '../books/tables/money'
import { Settlements } from '../books/tables/settlement'
import { TradeLines } from '../books/tables/trade'
import type { Call } from '../core/endpoints'
import type { Kind } from '../core/store'
import { OnlineOrders } from '../online-orders/tables'
import { RepairOrders } from '../repairs/tables'
import { SalesOrders } from '../sales-orders/tables'
import { ReturnBills } from '../sales-returns/tables'
import { thisYear } from './sales'

const DOCUMENTS: Record<number, Kind> = {
  [SETTLED_TYPE.order]: SalesOrders,
  [SETTLED_TYPE.returnBill]: ReturnBills,
  [SETTLED_TYPE.repairOrder]: RepairOrders,
}

type Add = (salesman_id: unknown, customer_id: number, fen: number) => void

/** Money of a document goes to its salesman, all other to whoever looks after the customer. */
export function addCollected(call: Call, online: boolean, add: Add) {
  const { records } = call
  const totals = runningTotals(call)
  const add_time = thisYear()
  if (online) {
    // What members paid on the platform. It bears the number of its order.
    const paid = records.find(BalanceLog, { where: { add_time, change_type: BALANCE_CHANGE.memberPurchase } })
    const buyers = new Map(
      records.totals(OnlineOrders, { by: ['order_sn', 'customer_id'] }).map((each) => [each.order_sn, each.customer_id]),
    )
    for (const { bill_sn, amount } of paid) add(0, buyers.get(bill_sn) ?? 0, amount)
  }

  const settled = new Map<string, { type: number; document_id: number; paid: number }[]>()
  const notes = { by: ['bill_kind', 'bill_id', 'type', 'document_id'], sums: { amount: 'amount', let_off: 'let_off' } } as const
  for (const { bill_kind, bill_id, type, document_id, amount, let_off } of totals(Settlements, {
    where: { side: 'customer', add_time },
    ...notes,
  })) {
    const bill = `${bill_kind} ${bill_id}`
    settled.set(bill, [...(settled.get(bill) ?? []), { type, document_id, paid: amount - let_off }])
  }
  const heads = totals(TradeLines, { where: { head: 1, date: add_time }, by: ['bill_kind', 'bill_id', 'salesman_id'] })
  const soldBy = new Map(heads.map(({ bill_kind, bill_id, salesman_id }) => [`${bill_kind} ${bill_id}`, salesman_id]))
  const money = totals(CustomerLedger, {
    where: { add_time, money: { not: 0 } },
    by: ['bill_kind', 'bill_id', 'party_id'],
    sums: { money: 'money' },
  })
  for (const { bill_kind, bill_id, party_id, money: paid } of money) {
    const { trade } = BILL_KINDS[bill_kind as BillKind]
    if (trade) {
      if (online === (trade === 'online'))
        add(soldBy.get(`${bill_kind} ${bill_id}`) ?? records.first(TradeLines, { bill_kind, bill_id })?.salesman_id, party_id, paid)
      continue
    }
    let rest = paid
    for (const { type, document_id, paid: share } of settled.get(`${bill_kind} ${bill_id}`) ?? []) {
      const isOnline = type === SETTLED_TYPE.onlineOrder
      const document = DOCUMENTS[type] && (records.get(DOCUMENTS[type], document_id) as { salesman_id?: unknown } | undefined)
      if (isOnline === online) add(document?.salesman_id, party_id, share)
      rest -= share
    }
    if (!online) add(0, party_id, rest)
  }
}
