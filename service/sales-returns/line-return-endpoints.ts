// Returns of order lines, listed for staff and for finance. They are filed and decided in sales-orders.
import { CHANGE_WISH, CLOSED, DECISION } from '@/contract/books'
import { CHANGE_REFUSED, sales_return_request_review_code as CODE } from '@/contract/sales-returns'
import { days, done, endpoint, rows, writing } from '../core/endpoints'
import { day, id, oneOf, refuse, text, type Values } from '../core/fields'
import { paging } from '../core/paging'
import { anyHas, type Records, type Where } from '../core/store'
import { closeReturn } from '../sales-orders/returns'
import { LineReturns } from '../sales-orders/tables'
import { lineReturnRows } from './rows'

const search = { goods_name: text(), start_time: day(), end_time: day(), keyword: text(), page: paging() }

function returnsOf(
  records: Records,
  { goods_name, start_time, end_time, keyword, page }: Values<typeof search>,
  kind: Where<typeof LineReturns>,
) {
  const where = {
    ...kind,
    goods_name: { has: goods_name },
    add_time: days(start_time, end_time),
    any: anyHas(keyword, 'order_sn', 'customer_name'),
  }
  return lineReturnRows(records, records.find(LineReturns, { where, ...page }))
}

const listOf = (kind: Where<typeof LineReturns>) =>
  endpoint('sales.read', search, (sent, { records }) => rows(returnsOf(records, sent, kind)))

export default {
  // The app turns each page of this list round, so the newest row comes last.
  '/api/order/offline_order_sn_list': endpoint('sales.read', search, (sent, { records }) =>
    rows(returnsOf(records, sent, { status: { not: DECISION.waits } }).reverse()),
  ),
  '/api/order/offline_order_apply_list': listOf({ status: DECISION.passed, apply_edit: { not: CHANGE_WISH.waits } }),
  '/api/finance/audit_back_list': listOf({ status: DECISION.waits }),
  '/api/finance/offline_order_apply_audit_list': listOf({ status: DECISION.passed, apply_edit: CHANGE_WISH.waits }),

  '/api/order/offline_order_apply': writing('sales.write', '申请修改销售退货', { id: id('退货') }, (sent, { records, about }) => {
    const request = records.need(LineReturns, sent.id, '没有找到这次退货')
    if (request.status !== DECISION.passed) refuse('只有已同意的退货才能申请修改')
    if (request.apply_edit) refuse('已经申请过修改，请等待审核')
    records.change(LineReturns, request.id, { apply_edit: CHANGE_WISH.waits, answer: '' })
    about(request.order_sn)
    return done('申请已提交')
  }),

  '/api/finance/confirm_back_apply': writing(
    'sales.review',
    ({ audit_status }) => (audit_status === CODE.grantChange ? '同意修改销售退货' : '拒绝修改销售退货'),
    { id: id('申请'), audit_status: oneOf([CODE.grantChange, CODE.refuseChange], '审核结果') },
    (sent, call) => {
      const request = call.records.get(LineReturns, sent.id)
      if (!request?.apply_edit) return refuse('没有待处理的修改申请')
      const grants = sent.audit_status === CODE.grantChange
      call.records.change(LineReturns, request.id, { apply_edit: CHANGE_WISH.none, answer: CHANGE_REFUSED })
      if (grants) closeReturn(call, request)
      call.about(request.order_sn)
      return done(grants ? `已同意，这次退货${CLOSED}` : '已拒绝')
    },
  ),
}
