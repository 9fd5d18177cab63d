import { SETTLED_TYPE } from '@/contract/finance'
import { isSold, ORDER_STATE } from '@/contract/sales-orders'
import { settledKind } from '../books/settlement'
import { SalesOrders } from './tables'

export default [
  settledKind(SalesOrders, {
    side: 'customer',
    type: SETTLED_TYPE.order,
    moved: ({ send_time }) => send_time,
    booked: (order) => isSold(order.order_status),
    waits: ({ order_status, account_id }) => order_status === ORDER_STATE.waits && !account_id,
    underReview: { order_status: ORDER_STATE.waits },
  }),
]
