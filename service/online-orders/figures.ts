/*
 * Counts online orders by state for the figures of the home page. A caller without the right to
 * read them gets an empty object, not zeros.
 */
import { ONLINE_STATE } from '@/contract/online-orders'
import { may } from '../core/rights'
import type { AreaFigures } from '../home/figures'
import { OnlineOrders } from './tables'

export default ((call) => {
  if (!may(call, 'online.read')) return {}
  const count = (order_status: number) => call.records.count(OnlineOrders, { order_status })
  const { unpaid, confirmed, shipped, done } = ONLINE_STATE
  return { wait_pay: count(unpaid), wait_send: count(confirmed), wait_recieve: count(shipped), finished: count(done) }
}) satisfies AreaFigures
