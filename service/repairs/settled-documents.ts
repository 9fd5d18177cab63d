/*
 * Enters repair orders among the documents settled with customers, which count as booked once
 * their status is a sold one.
 */
import { SETTLED_TYPE } from '@/contract/finance'
import { isSold } from '@/contract/sales-orders'
import { settledKind } from '../books/settlement'
import { RepairOrders } from './tables'

export default [
  settledKind(RepairOrders, {
    side: 'customer',
    type: SETTLED_TYPE.repairOrder,
    // An order whose parts have not left has no `send_time` and gives an empty text.
    moved: ({ send_time = '' }) => send_time,
    booked: (order) => isSold(order.order_status),
  }),
]
