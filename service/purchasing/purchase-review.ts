/*
 * Collects the purchase documents that wait for finance: orders not yet decided on, and requests
 * to reset an order. Each kind searches its own table, newest first and up to the limit, and
 * starts its rows with reviewHead. The revision marks the state of the document that was shown.
 * paysText words the payment, and the endpoint that passes an order compares the same words again.
 */
import { DECISION, REVIEW_TYPE } from '@/contract/books'
import { yuan } from '@/contract/money'
import { ARRIVES, PURCHASE_REVIEW_NAMES, PURCHASE_STATE, type PurchaseReviewRow } from '@/contract/purchasing'
import { supplierNow } from '../books/tables/parties'
import { revisionOf } from '../core/revisions'
import type { Records } from '../core/store'
import { purchaseWhere, type ReviewKind } from '../finance/review'
import { paysAtArrival } from './road'
import { farPricesIn } from './rows'
import { type PurchaseOrder, PurchaseOrders, PurchaseResets } from './tables'

/** What is paid when the goods arrive, which may be at once. */
export function paysText(records: Records, order: PurchaseOrder) {
  // With no payment due, an account on an order that costs something means that money paid ahead
  // covers it; otherwise the goods are on credit. An order of 200 with 150 paid ahead still pays
  // out 50.
  const paid = paysAtArrival(records, order)
  if (!paid) return order.account_id && order.order_amount ? '用余款抵扣' : '赊账'
  return `${order.order_type === ARRIVES.later ? '到货时' : '通过后'}付出 ${paid}`
}

type Waiting = Omit<PurchaseReviewRow, 'type' | 'type_name' | 'order_id' | 'order_amount' | 'note' | 'revision'>

/** What every kind of waiting document has under the same names. */
export const reviewHead = (
  records: Records,
  type: PurchaseReviewRow['type'],
  { id, order_sn, user_name, add_time, goods_names, ...party }: Waiting & { suppliers_id: number },
) => ({
  id,
  type,
  type_name: PURCHASE_REVIEW_NAMES[type],
  order_sn,
  suppliers_name: supplierNow(records, party),
  user_name,
  add_time,
  goods_names,
})

export default [
  {
    type: REVIEW_TYPE.order,
    waiting({ records }, filter, limit) {
      // Made once for the whole list; the function it returns then serves each order.
      const farPricesOf = farPricesIn(records)
      const where = { status: PURCHASE_STATE.waits, ...purchaseWhere(filter) }
      return records.find(PurchaseOrders, { where, order: ['-add_time', '-id'], limit }).map((order) => ({
        ...reviewHead(records, REVIEW_TYPE.order, order),
        order_id: order.id,
        order_amount: yuan(order.order_amount),
        pays: paysText(records, order),
        far_prices: farPricesOf(order),
        note: order.purchase_note,
        revision: revisionOf(PurchaseOrders, order),
      }))
    },
  },
  {
    type: REVIEW_TYPE.orderChange,
    // Here id is the request's, which the decision needs, and order_id is the order's. The amount
    // is read from the order as it stands now, and is 0 if there is no such order.
    waiting: ({ records }, filter, limit) =>
      records
        .find(PurchaseResets, { where: { status: DECISION.waits, ...purchaseWhere(filter) }, order: ['-add_time', '-id'], limit })
        .map((request) => ({
          ...reviewHead(records, REVIEW_TYPE.orderChange, request),
          order_id: request.order_id,
          order_amount: yuan(records.get(PurchaseOrders, request.order_id)?.order_amount ?? 0),
          note: request.refuse_note,
          revision: revisionOf(PurchaseResets, request),
        })),
  },
] satisfies ReviewKind<'supplier'>[]
