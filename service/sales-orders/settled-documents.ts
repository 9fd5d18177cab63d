import { SETTLED_TYPE } from '@/contract/finance'
import { isSold } from '@/contract/sales-orders'
import { settledKind } from '../books/settlement'
import { SalesOrders } from './tables'

export default [
  settledKind(SalesOrders, {
    side: 'customer',
    type: SETTLED_TYPE.order,
    moved: ({ send_time }) => send_time,
    booked: (order) => isSold(order.order_status),
  }),
]
