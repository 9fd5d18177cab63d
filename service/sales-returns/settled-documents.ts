import { DECISION } from '@/contract/books'
import { SETTLED_TYPE } from '@/contract/finance'
import { settledKind } from '../books/settlement'
import { ReturnBills } from './tables'

export default [
  settledKind(ReturnBills, {
    side: 'customer',
    type: SETTLED_TYPE.returnBill,
    moved: ({ passed_time = '' }) => passed_time,
    booked: (bill) => bill.is_back === DECISION.passed,
  }),
]
