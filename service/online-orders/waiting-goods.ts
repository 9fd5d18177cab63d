import { AFTER_SALE } from '@/contract/online-orders'
import { placeOf, type WaitingGoods } from '../books/stock'
import { AfterSales, OnlineLines } from './tables'

/** What a member has sent back may lie on the shelf before it is passed. It holds up no warehouse: then it comes back to the main one. */
export default ((records, wid, coming?: number) => {
  if (!coming) return
  const sentBack = records.find(AfterSales, { where: { status_back: [AFTER_SALE.sentBack, AFTER_SALE.arrived] } })
  const request = sentBack.find(({ line_id }) => {
    const line = records.need(OnlineLines, line_id)
    return line.goods_attr === coming && placeOf(records, line.wid) === wid
  })
  return request && `线上订单${request.order_sn}的退货`
}) satisfies WaitingGoods
