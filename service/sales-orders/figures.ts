import { days } from '../core/endpoints'
import type { AreaFigures } from '../home/figures'
import { SalesOrders } from './tables'

const PASSED = [2, 3, 4]

export default (({ records }, { today, month }) => {
  // An order that is dated ahead counts when its day has come.
  const sold = (from: string) => ({ add_time: days(from, today), order_status: PASSED })
  const money = records.sum(SalesOrders, 'order_amount', sold(month))
  const orders = records.count(SalesOrders, sold(month))
  return {
    offline_money: records.sum(SalesOrders, 'order_amount', sold(today)),
    offline_total_num: records.count(SalesOrders, sold(today)),
    y_order_offline_money: money,
    y_money: money,
    y_order_offline_num: orders,
    y_order_num: orders,
    customer_active_total: records.variety(SalesOrders, 'customer_id', sold(month)),
    wait_send: records.count(SalesOrders, { order_status: 2 }),
  }
}) satisfies AreaFigures
