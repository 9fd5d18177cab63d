import { anyHas } from '../core/store'
import { DECISION } from '@/contract/books'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, oneOf, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { ProductionOrders } from './tables'

export default {
  '/api/produce/audit_list': endpoint('stock.read', { page: paging(), key: text('关键字') }, ({ page, key }, { records }) => {
    const any = anyHas(key, 'order_sn', 'obj_name', 'tg_name', 'produce_type_name')
    return rows(records.find(ProductionOrders, { where: { order_status: DECISION.waits, any }, ...page }))
  }),

  /** A decision books nothing. */
  '/api/produce/audit': writing(
    'stock.review',
    ({ order_status }) => (order_status === '1' ? '审核生产单' : '拒绝生产单'),
    { id: id(), order_status: oneOf(['1', '-1'], '审核结果') },
    ({ id, order_status }, call) => {
      const order = call.records.need(ProductionOrders, id)
      if (order.order_status !== DECISION.waits) refuse('该生产单已经审核过了')
      call.records.change(ProductionOrders, id, { order_status: Number(order_status) })
      call.about(order.order_sn)
      return done(order_status === '1' ? '审核通过' : '已拒绝')
    },
  ),
}
