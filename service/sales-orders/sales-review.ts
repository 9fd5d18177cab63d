import { DECISION, REVIEW_TYPE } from '@/contract/books'
import { yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { discountOn } from '../books/discounts'
import { atOnceText } from '../books/money'
import { findDocument, orderKey } from '../books/settlement'
import { customerNow } from '../books/tables/parties'
import { revisionOf } from '../core/revisions'
import type { Records } from '../core/store'
import { type ReviewKind, salesWhere } from '../finance/review'
import { ChangeRequests, type SalesOrder, SalesOrders } from './tables'

/** What the pass books. What was paid before an order was changed stays on it, and may be all of it. Its discount comes back with the pass. */
function paysText(records: Records, order: SalesOrder) {
  const { order_amount, account_id } = order
  const document = findDocument(records, 'customer', orderKey(order))!
  const settled = order.settled - discountOn(records, { ...document, booked: true }).takenBack
  const isPaid = settled > 0 && settled >= order_amount
  return isPaid ? '已收款' : atOnceText(records, order_amount - settled, account_id) || '赊账'
}

export default [
  {
    type: REVIEW_TYPE.order,
    waiting: ({ records }, filter, limit) =>
      records
        .find(SalesOrders, { where: { order_status: ORDER_STATE.waits, ...salesWhere(filter) }, order: ['-add_time', '-id'], limit })
        .map((order) => ({
          id: order.id,
          type: REVIEW_TYPE.order,
          order_id: order.id,
          order_sn: order.order_sn,
          customer_name: customerNow(records, order),
          user_name: order.user_name,
          add_time: order.add_time,
          order_amount: yuan(order.order_amount),
          pays: paysText(records, order),
          goods_names: order.goods_names,
          note: order.note,
          revision: revisionOf(SalesOrders, order),
        })),
  },
  {
    type: REVIEW_TYPE.orderChange,
    waiting: ({ records }, filter, limit) =>
      records
        .find(ChangeRequests, { where: { status: DECISION.waits, ...salesWhere(filter) }, order: ['-add_time', '-id'], limit })
        .map((request) => ({
          id: request.id,
          type: REVIEW_TYPE.orderChange,
          order_id: request.order_id,
          order_sn: request.order_sn,
          customer_name: customerNow(records, request),
          user_name: request.user_name,
          add_time: request.add_time,
          order_amount: yuan(records.get(SalesOrders, request.order_id)?.order_amount ?? 0),
          goods_names: request.goods_names,
          note: request.apply_remarke,
          revision: revisionOf(ChangeRequests, request),
        })),
  },
] satisfies ReviewKind<'customer'>[]
