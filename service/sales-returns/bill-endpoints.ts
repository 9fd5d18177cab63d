// Sales return bills. The opening balances call the same records "opening sales documents" and "opening sales returns".
import { BILL_STATE, sales_return_bill_review_code as CODE } from '@/contract/sales-returns'
import { askOfRefund, CASH_BACK } from '../books/returns'
import { addOrEdit, days, done, endpoint, found, rows, writing, type WritingCall, writingOnce } from '../core/endpoints'
import { day, type Field, id, oneOf, text } from '../core/fields'
import { findInTurn, paging } from '../core/paging'
import type { Right } from '../core/rights'
import { anyHas } from '../core/store'
import { givenBackFirst } from '../finance/review'
import { linesOf, refundOf } from './lines'
import { askForChange, decideChange, deleteBill, passBill, refuseBill, whyClosed } from './road'
import { billRows, refundName } from './rows'
import { type ReturnBill, ReturnBills } from './tables'
import { billFields, saveBill } from './writing'

/** Finance corrects bills while it reviews them, and enters those of the opening balances. */
const WRITERS: Right[] = ['sales.write', 'sales.review']

const { waits, decided } = BILL_STATE

/** One list names a bill once for each line, with the line's price: "35_12.50,35_8" is bill 35. */
const billId: Field<number> = (value, name) => id('退货单')(text('退货单', { max: 200_000 })(value, name).split('_', 1)[0], name)

function tell(call: WritingCall, { order_sn }: ReturnBill, message: string) {
  call.about(order_sn)
  return done(message)
}

export default {
  '/api/beginning/beginning_sale_add': writingOnce(
    WRITERS,
    addOrEdit('销售退货单'),
    { ...billFields, ...CASH_BACK },
    ({ cash_back, ...sent }, call) => {
      const bill = saveBill(call, sent)
      const { id: bill_id, order_sn } = bill
      const agreed = askOfRefund(call.records, 'customer', refundOf(call.records, bill, linesOf(call.records, bill_id)), cash_back)
      call.records.change(ReturnBills, bill_id, { cash_back: agreed })
      call.about(order_sn)
      return done(sent.order_id ? '修改成功' : '提交成功', 0, { id: bill_id, order_sn })
    },
  ),

  '/api/beginning/beginning_sale_list': endpoint(
    'sales.read',
    {
      status: oneOf(['', '1', '-1', '2'], '审核状态'),
      page: paging(),
      goods_name: text(),
      goods_attr_value: text(),
      key: text(),
      user_id: id(),
      salesman_id: id(),
      customer_id: id(),
      start_time: day(),
      end_time: day(),
      to_writer: text(),
    },
    (sent, { records }) => {
      const where = {
        status: Number(sent.status) || undefined,
        goods_names: { has: sent.goods_name },
        attr_values: { has: sent.goods_attr_value },
        user_id: sent.user_id || undefined,
        salesman_id: sent.salesman_id || undefined,
        customer_id: sent.customer_id || undefined,
        add_time: days(sent.start_time, sent.end_time),
        any: anyHas(sent.key, 'order_sn', 'customer_name'),
      }
      const [back, others] = givenBackFirst(where)
      // Writers find what came back to them above what waits, and not among what is done.
      const groups = !sent.to_writer ? [back!, others!] : where.status === waits ? [{ ...back!, status: decided }, others!] : [others!]
      const bills = findInTurn(records, ReturnBills, groups, { order: ['-add_time', '-id'], ...sent.page })
      return rows(billRows(records, bills))
    },
  ),

  '/api/beginning/beginning_order_info': endpoint('sales.read', { order_id: id('退货单') }, ({ order_id }, { records }) => {
    const bill = records.need(ReturnBills, order_id)
    return found({ ...billRows(records, [bill])[0]!, closed: whyClosed(bill) })
  }),

  '/api/beginning/beginning_order_del': writing(WRITERS, '删除销售退货单', { order_id: billId }, ({ order_id }, call) =>
    tell(call, deleteBill(call, order_id), '删除成功'),
  ),

  '/api/beginning/beginning_sale_audit': writing(
    'sales.review',
    ({ status }) => (status === CODE.pass ? '审核销售退货单' : '拒绝销售退货单'),
    { id: id('退货单'), status: oneOf([CODE.pass, CODE.refuse], '审核结果'), note: text('拒绝原因') },
    (sent, call) => {
      if (sent.status !== CODE.pass) return tell(call, refuseBill(call, sent.id, sent.note), '已拒绝')
      const bill = passBill(call, sent.id)
      // Payments may have changed what is paid back since the reviewer read it, and the money is counted out by hand.
      const refund = bill.account_id ? `，${refundName(call.records, bill, linesOf(call.records, bill.id))}` : ''
      return tell(call, bill, `审核通过${refund}`)
    },
  ),

  '/api/beginning/beginning_order_apply': writing(WRITERS, '申请修改销售退货单', { order_id: billId }, ({ order_id }, call) =>
    tell(call, askForChange(call.records, order_id), '申请已提交'),
  ),

  '/api/finance/confirm_beginning_apply': writing(
    'sales.review',
    ({ audit_status }) => (audit_status === CODE.grantChange ? '同意修改销售退货单' : '拒绝修改销售退货单'),
    { id: id('退货单'), audit_status: oneOf([CODE.grantChange, CODE.refuseChange], '审核结果') },
    (sent, call) => {
      const grants = sent.audit_status === CODE.grantChange
      return tell(call, decideChange(call, sent.id, grants), grants ? '已同意，开单员修改后重新提交' : '已拒绝')
    },
  ),
}
