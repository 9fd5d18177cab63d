import { TRADING_TYPE } from '@/contract/finance'
import type { LedgerOrders } from '../finance/ledger-endpoints'
import { linesOf } from './lines'
import { ledgerOrder } from './sale'
import { SalesOrders } from './tables'

export default {
  bill_kind: 'salesOrder',
  type: TRADING_TYPE.sale,
  order(records, id) {
    const order = records.get(SalesOrders, id)
    if (!order) return
    const consignee = order.contacts || order.customer_name
    return { ...ledgerOrder(records, order, linesOf(records, id)), consignee, best_time: order.note, froms: '销售开单' }
  },
} satisfies LedgerOrders
