import { ORDER_STATE } from '@/contract/sales-orders'
import type { PromisedBatches } from '../books/batches'
import { among } from '../core/store'
import { SalesLines, SalesOrders } from './tables'

export default ((records, { wid, goods_attr }) => {
  const waiting = among(SalesOrders, 'id', { order_status: [ORDER_STATE.waits, ORDER_STATE.passed] })
  return records
    .find(SalesLines, { where: { goods_attr, lot_number: { above: '' }, order_id: waiting } })
    .filter((line) => line.wid === wid)
}) satisfies PromisedBatches
