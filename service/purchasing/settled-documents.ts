/*
 * Describes purchase orders to the settlement books as supplier documents, dated by their arrival
 * and booked while their status is arrived.
 */
import { SETTLED_TYPE } from '@/contract/finance'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { settledKind } from '../books/settlement'
import { PurchaseOrders } from './tables'

export default [
  settledKind(PurchaseOrders, {
    side: 'supplier',
    type: SETTLED_TYPE.order,
    moved: ({ arrival_time }) => arrival_time,
    booked: ({ status }) => status === PURCHASE_STATE.arrived,
  }),
]
