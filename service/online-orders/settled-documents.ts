/*
 * Lets the settlement books treat web orders as customer documents, moved at their shipping time,
 * or '' while nothing was dispatched.
 */
import { SETTLED_TYPE } from '@/contract/finance'
import { isOnlineSale } from '@/contract/online-orders'
import { settledKind } from '../books/settlement'
import { OnlineOrders } from './tables'

export default [
  settledKind(OnlineOrders, {
    side: 'customer',
    type: SETTLED_TYPE.onlineOrder,
    moved: ({ dispatch }) => dispatch?.shipping_time ?? '',
    booked: (order) => isOnlineSale(order.order_status),
  }),
]
