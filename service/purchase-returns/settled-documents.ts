import { SETTLED_TYPE } from '@/contract/finance'
import { settledKind } from '../books/settlement'
import { PurchaseReturnBills } from './tables'

export default [
  settledKind(PurchaseReturnBills, {
    side: 'supplier',
    type: SETTLED_TYPE.returnBill,
    moved: ({ end_time }) => end_time,
    // What it gives back stands on its orders, or pays for the next purchase.
    booked: () => false,
  }),
]
