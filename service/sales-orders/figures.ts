import { ORDER_STATE } from '@/contract/sales-orders'
import type { AreaFigures } from '../home/figures'
import { SalesOrders } from './tables'

export default (({ records }) => ({
  offline_wait_send: records.count(SalesOrders, { order_status: ORDER_STATE.passed }),
})) satisfies AreaFigures
