import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { LineReturns } from './tables'

export default ((records, wid) =>
  records.find(LineReturns, { where: { status: DECISION.waits } }).some((request) => request.wid === wid)) satisfies WaitingGoods
