import { SETTLED_TYPE } from '@/contract/finance'
import { RETURN_BILL } from '@/contract/purchase-returns'
import { settledKind } from '../books/settlement'
import { PurchaseReturnBills } from './tables'

export default [
  settledKind(PurchaseReturnBills, {
    side: 'supplier',
    type: SETTLED_TYPE.returnBill,
    moved: ({ end_time }) => end_time,
    booked: ({ status }) => status === RETURN_BILL.shipped,
  }),
]
