import { termDays } from '@/contract/customers'
import { SETTLED_TYPE } from '@/contract/finance'
import { isOnlineSale } from '@/contract/online-orders'
import { dateText } from '@/contract/time'
import { type SettledDocument, settledKind } from '../books/settlement'
import { Customers } from '../books/tables/parties'
import type { Records } from '../core/store'
import { OnlineOrders } from './tables'

const orders = settledKind(OnlineOrders, {
  side: 'customer',
  type: SETTLED_TYPE.onlineOrder,
  moved: ({ dispatch }) => dispatch?.shipping_time ?? '',
  booked: (order) => isOnlineSale(order.order_status),
})

/** The web shop agrees on no day: an order falls due after the term of the customer's credit, empty for none. */
function dueDay(records: Records, { party_id, add_time }: SettledDocument): string {
  const days = termDays(records.get(Customers, party_id)?.facility_time ?? '')
  return days === undefined ? '' : dateText(Date.parse(`${add_time.slice(0, 10)}T12:00`) + days * 86_400_000)
}

export default [
  {
    ...orders,
    find: (...asked: Parameters<typeof orders.find>) =>
      orders.find(...asked).map((order) => ({ ...order, pay_period: dueDay(asked[0], order) })),
  },
]
