import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { LineReturns } from './tables'

export default ((records, wid) => {
  const request = records.find(LineReturns, { where: { status: DECISION.waits } }).find((each) => each.wid === wid)
  return request && `订单${request.order_sn}的退货`
}) satisfies WaitingGoods
