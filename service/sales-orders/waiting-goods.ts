import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { LineReturns, SalesLines } from './tables'

export default ((records, wid, coming) => {
  const request = records
    .find(LineReturns, { where: { status: DECISION.waits } })
    .find((each) => each.wid === wid && (!coming || records.get(SalesLines, each.line_id)?.goods_attr === coming))
  return request && `订单${request.order_sn}的退货`
}) satisfies WaitingGoods
