/*
 * Finds the lines of waiting or passed repair orders that name a batch of the given variant in the
 * given warehouse.
 */
import { ORDER_STATE } from '@/contract/sales-orders'
import type { PromisedBatches } from '../books/batches'
import { RepairOrders } from './tables'

export default ((records, { wid, goods_attr }) =>
  records
    .find(RepairOrders, { where: { order_status: [ORDER_STATE.waits, ORDER_STATE.passed] } })
    .flatMap(({ lines }) => lines)
    .filter((line) => line.wid === wid && line.goods_attr === goods_attr && line.lot_number)) satisfies PromisedBatches
