// Returns of order lines: asking for them, deciding on them, and those that were agreed to.
import { DECISION } from '@/contract/books'
import { purchase_return_bill_review_code as CODE, RETURN_REQUEST_FIELDS } from '@/contract/purchase-returns'
import { done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { id, ignored, oneOf, records as listOf, text } from '../core/fields'
import { paging } from '../core/paging'
import { PurchaseLines } from '../purchasing/tables'
import { decideReturn, fileReturns } from './line-returns'
import { lineReturnRow } from './rows'
import { PurchaseLineReturns } from './tables'

export default {
  // Finance asks for it where it can no longer refuse an arrival.
  '/api/supplier_purchase/back': writingOnce(
    ['purchasing.write', 'purchasing.review'],
    '申请采购退货',
    // The lines say how many go back.
    { id: id('采购单'), back_number: ignored, back_list: listOf(RETURN_REQUEST_FIELDS, '退货商品'), apply_remarke: text('退货理由') },
    (sent, call) => {
      call.about(fileReturns(call, sent.id, sent.back_list, sent.apply_remarke))
      return done('退货申请已提交，等待财务审核')
    },
  ),

  '/api/finance/purchase_back_list': endpoint('purchasing.read', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(PurchaseLineReturns, { where: { status: DECISION.waits }, ...page }).map((each) => lineReturnRow(records, each))),
  ),

  '/api/finance/purchase_back_audit': writing(
    'purchasing.review',
    ({ status }) => (status === CODE.pass ? '同意采购退货' : '拒绝采购退货'),
    { id: id('退货申请'), status: oneOf([CODE.pass, CODE.refuse], '审核结果'), note: text('拒绝原因') },
    (sent, call) => {
      const agrees = sent.status === CODE.pass
      call.about(decideReturn(call, sent.id, agrees, sent.note).order_sn)
      return done(agrees ? '已同意退货' : '已拒绝')
    },
  ),

  /** Its list asks for one page only, and opens the purchase order by a row's `id`. */
  '/api/supplier_purchase/back_list_send': endpoint('purchasing.read', { page: paging(1000) }, ({ page }, { records }) =>
    rows(
      records
        .find(PurchaseLineReturns, { where: { status: { not: DECISION.waits } }, ...page })
        // Once a return is refused, its purchase may be changed or deleted.
        .filter(({ line_id }) => records.get(PurchaseLines, line_id))
        .map((each) => ({ ...lineReturnRow(records, each), id: each.order_id })),
    ),
  ),
}
