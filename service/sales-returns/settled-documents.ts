import { SETTLED_TYPE } from '@/contract/finance'
import { settledKind } from '../books/settlement'
import { ReturnBills } from './tables'

export default [
  settledKind(ReturnBills, {
    side: 'customer',
    type: SETTLED_TYPE.returnBill,
    moved: ({ passed_time = '' }) => passed_time,
    // What it gives back stands on its orders, or pays the customer's next debt.
    booked: () => false,
  }),
]
