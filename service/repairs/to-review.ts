/*
 * Adds repair orders to the assistant's review list, by counting those that still wait, under the
 * `repairs.review` right.
 */
import { ORDER_STATE } from '@/contract/sales-orders'
import type { ToReview } from '../home/assistant/reviews'
import { RepairOrders } from './tables'

export default [
  ['维修单', 'repairs.review', (records) => records.count(RepairOrders, { order_status: ORDER_STATE.waits })],
] satisfies ToReview
