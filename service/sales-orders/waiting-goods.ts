import { DECISION } from '@/contract/books'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { LineReturns, SalesLines } from './tables'

export default ((records, wid, coming?: number) => {
  const line_id = coming && among(SalesLines, 'id', { goods_attr: coming })
  const request = records.find(LineReturns, { where: { status: DECISION.waits, line_id } }).find((each) => each.wid === wid)
  return request && `订单${request.order_sn}的退货`
}) satisfies WaitingGoods
