/*
 * Supplies finance's review with two queues of return bills: those waiting for a first decision,
 * and those whose writer asks to change them. Both come from one builder that differs only by
 * state and type, so their rows have the same shape and reuse the refund texts of the lists.
 */
import { REVIEW_TYPE } from '@/contract/books'
import { yuan } from '@/contract/money'
import { BILL_STATE, type BillState } from '@/contract/sales-returns'
import { customerNow } from '../books/tables/parties'
import { revisionOf } from '../core/revisions'
import { type ReviewKind, salesWhere } from '../finance/review'
import { beyondOf, linesOf } from './lines'
import { refundName, withLess } from './rows'
import { ReturnBills } from './tables'

const waitingIn = (status: BillState, type: ReviewKind<'customer'>['type']): ReviewKind<'customer'> => ({
  type,
  // The newest bills come first, with the id settling ties, so that `limit` cuts off the oldest.
  waiting: ({ records }, filter, limit) =>
    records.find(ReturnBills, { where: { status, ...salesWhere(filter) }, order: ['-add_time', '-id'], limit }).map((bill) => {
      // Read once per bill, since both the refund text and `beyond` need the lines.
      const lines = linesOf(records, bill.id)
      return {
        id: bill.id,
        type,
        order_id: bill.id,
        order_sn: bill.order_sn,
        customer_name: customerNow(records, bill),
        user_name: bill.user_name,
        add_time: bill.add_time,
        order_amount: yuan(-bill.order_amount),
        goods_names: bill.goods_names,
        // A change is asked for without a reason.
        note: status === BILL_STATE.waits ? bill.note : '',
        refund_name: withLess(records, refundName(records, bill, lines), lines),
        beyond: lines.flatMap((line) => beyondOf(line) || []),
        revision: revisionOf(ReturnBills, bill),
      }
    }),
})

export default [waitingIn(BILL_STATE.waits, REVIEW_TYPE.returnBill), waitingIn(BILL_STATE.changeAsked, REVIEW_TYPE.returnBillChange)]
