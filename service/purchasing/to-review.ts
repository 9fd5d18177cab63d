/*
 * Counts the orders whose goods have arrived but whose arrival finance has yet to check.
 */
import { PURCHASE_STATE } from '@/contract/purchasing'
import type { ToReview } from '../home/assistant/reviews'
import { PurchaseOrders } from './tables'

export default [
  ['采购入库', 'purchasing.review', (records) => records.count(PurchaseOrders, { status: PURCHASE_STATE.arrived, arrival_checked: 0 })],
] satisfies ToReview
