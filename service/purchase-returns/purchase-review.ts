import { CHANGE_WISH, REVIEW_TYPE } from '@/contract/books'
import { yuan } from '@/contract/money'
import { RETURN_BILL } from '@/contract/purchase-returns'
import { revisionOf } from '../core/revisions'
import type { Where } from '../core/store'
import { purchaseWhere, type ReviewKind } from '../finance/review'
import { reviewHead } from '../purchasing/purchase-review'
import { beyondOf } from './bought'
import { linesOf } from './road'
import { refundName } from './rows'
import { PurchaseReturnBills } from './tables'

type Kind = ReviewKind<'supplier'>

const waiting = (type: Kind['type'], where: Where<typeof PurchaseReturnBills>, note: 'purchase_note' | 'apply_note'): Kind => ({
  type,
  waiting: ({ records }, filter, limit) =>
    records.find(PurchaseReturnBills, { where: { ...where, ...purchaseWhere(filter) }, order: ['-add_time', '-id'], limit }).map((bill) => {
      const lines = linesOf(records, bill.id)
      return {
        ...reviewHead(records, type, bill),
        order_id: bill.id,
        order_amount: yuan(-bill.order_amount),
        note: bill[note],
        refund_name: refundName(records, bill, lines),
        beyond: lines.flatMap((line) => beyondOf(line) || []),
        revision: revisionOf(PurchaseReturnBills, bill),
      }
    }),
})

export default [
  waiting(REVIEW_TYPE.returnBill, { status: RETURN_BILL.waits }, 'purchase_note'),
  waiting(REVIEW_TYPE.returnBillChange, { apply_edit: CHANGE_WISH.waits }, 'apply_note'),
]
