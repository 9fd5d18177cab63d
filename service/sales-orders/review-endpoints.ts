// Finance decides on sales documents.
import { CHANGE_WISH, DECISION } from '@/contract/books'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, oneOf, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { waitingDocuments } from '../finance/review'
import { orderOf, passOrder, refuseOrder } from './road'
import { ChangeRequests, SalesOrders } from './tables'

export default {
  '/api/finance/order_audit': endpoint(
    'sales.read',
    {
      page: paging(),
      goods_info: text(),
      user_id: id(),
      key: text(),
      start_time: text(),
      end_time: text(),
      type: text(),
      customer_id: id(),
    },
    ({ page, type, customer_id, ...filter }, call) =>
      rows(waitingDocuments(call, 'customer', type, { ...filter, party_id: customer_id }, page)),
  ),

  '/api/finance/offline_audit': writing(
    'sales.review',
    ({ status }) => (status === '2' ? '审核销售单' : '拒绝销售单'),
    { id: id('订单'), status: oneOf(['2', '-1'], '审核结果'), note: text('备注') },
    ({ id: order_id, status, note }, call) => {
      if (status === '2') passOrder(call, order_id, note)
      else refuseOrder(call, order_id, note)
      call.about(orderOf(call.records, order_id).order_sn)
      return done(status === '2' ? '审核通过' : '已拒绝')
    },
  ),

  /** Agreeing lets the order be changed once; it is reviewed again after that. */
  '/api/finance/apply_edit': writing(
    'sales.review',
    ({ audit_status }) => (audit_status === '1' ? '同意修改销售单' : '拒绝修改销售单'),
    { id: id('申请'), audit_status: oneOf(['1', '-1'], '审核结果'), audit_remarke: text('备注') },
    ({ id: request_id, audit_status, audit_remarke }, { records, about }) => {
      const request = records.need(ChangeRequests, request_id, '没有找到这个申请')
      if (request.status) refuse('这个申请已经处理过')
      const passed = audit_status === '1'
      records.change(ChangeRequests, request_id, { status: passed ? DECISION.passed : DECISION.refused, audit_remarke })
      records.change(SalesOrders, request.order_id, { apply_edit: passed ? CHANGE_WISH.granted : CHANGE_WISH.none })
      about(request.order_sn)
      return done(passed ? '已同意修改' : '已拒绝')
    },
  ),
}
