import { ONLINE_STATE } from '@/contract/online-orders'
import type { AreaFigures } from '../home/figures'
import { OnlineOrders } from './tables'

export default (({ records }) => {
  const count = (order_status: number) => records.count(OnlineOrders, { order_status })
  const { unpaid, confirmed, shipped, done } = ONLINE_STATE
  return { wait_pay: count(unpaid), wait_send: count(confirmed), wait_recieve: count(shipped), finished: count(done) }
}) satisfies AreaFigures
