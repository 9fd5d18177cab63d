import { AFTER_SALE, ONLINE_STATE } from '@/contract/online-orders'
import { placeOf, type WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { AfterSales, OnlineLines, OnlineOrders } from './tables'

/**
 * What a member has sent back may lie on the shelf before it is passed, and so may a shipped order that he wants no more. It holds up no
 * warehouse: then it comes back to the main one.
 */
export default ((records, wid, coming) => {
  if (!coming) return
  const sentBack = records.find(AfterSales, { where: { status_back: [AFTER_SALE.sentBack, AFTER_SALE.arrived] } })
  const shipped = among(OnlineOrders, 'order_id', { order_status: ONLINE_STATE.shipped })
  const line = [
    ...sentBack.map(({ line_id }) => records.need(OnlineLines, line_id)),
    ...records
      .find(OnlineLines, { where: { goods_attr: coming, order_id: shipped } })
      .filter(({ order_id }) => records.need(OnlineOrders, order_id).refund_id),
  ].find((each) => each.goods_attr === coming && placeOf(records, each.wid) === wid)
  return line && `线上订单${records.need(OnlineOrders, line.order_id).order_sn}的退货`
}) satisfies WaitingGoods
