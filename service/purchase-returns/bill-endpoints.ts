// Purchase return bills. The opening balances call the same records "opening purchase returns".
import { CLOSED } from '@/contract/books'
import { purchase_return_bill_review_code as CODE } from '@/contract/purchase-returns'
import { askOfRefund, CASH_BACK } from '../books/returns'
import { days, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { day, id, oneOf, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { askForChange, decideBill, decideChange, linesOf, refundOf, shipBill } from './road'
import { billRows } from './rows'
import { PurchaseReturnBills } from './tables'
import { addBill, billFields } from './writing'

const decision = oneOf([CODE.pass, CODE.refuse], '审核结果')

export default {
  // Finance enters those of the opening balances.
  '/api/beginning/beginning_purchase_add': writingOnce(
    ['purchasing.write', 'purchasing.review'],
    '新增采购退货单',
    { ...billFields, ...CASH_BACK },
    ({ cash_back, ...sent }, call) => {
      const bill = addBill(call, sent)
      const agreed = askOfRefund(call.records, 'supplier', refundOf(call.records, bill, linesOf(call.records, bill.id)), cash_back)
      call.records.change(PurchaseReturnBills, bill.id, { cash_back: agreed })
      call.about(bill.order_sn)
      return done('添加成功', 0, { id: bill.id, order_sn: bill.order_sn })
    },
  ),

  '/api/beginning/beginning_purchase_list': endpoint(
    'purchasing.read',
    {
      status: oneOf(['', '-1', '0', '1', '2'], '状态'),
      page: paging(),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
      keyword: text(),
      suppliers_id: id(),
      salesman_id: id(),
    },
    (sent, { records }) => {
      const where = {
        status: sent.status ? Number(sent.status) : undefined,
        add_time: days(sent.start_time, sent.end_time),
        order_sn: { has: sent.keyword },
        suppliers_id: sent.suppliers_id || undefined,
        user_id: sent.salesman_id || undefined,
      }
      return rows(billRows(records, records.find(PurchaseReturnBills, { where, order: ['-add_time', '-id'], ...sent.page })))
    },
  ),

  '/api/beginning/beginning_purchase_info': endpoint(['purchasing.read', 'finance.read'], { order_id: id('退货单') }, (sent, { records }) =>
    found(billRows(records, [records.need(PurchaseReturnBills, sent.order_id)])[0]!),
  ),

  '/api/beginning/beginning_purchase_audit': writing(
    'purchasing.review',
    ({ status }) => (status === CODE.pass ? '审核采购退货单' : '拒绝采购退货单'),
    { id: id('退货单'), status: decision, note: text('拒绝原因') },
    (sent, call) => {
      const passes = sent.status === CODE.pass
      call.about(decideBill(call, sent.id, passes, sent.note).order_sn)
      return done(passes ? '审核通过' : '已拒绝')
    },
  ),

  // Whoever ships a bill finds out that its goods are not there.
  '/api/beginning/beginning_purchase_apply': writing(
    ['purchasing.write', 'purchasing.review', 'stock.write'],
    '申请修改采购退货单',
    { id: id('退货单'), apply_note: text('申请原因') },
    (sent, call) => {
      call.about(askForChange(call, sent.id, sent.apply_note).order_sn)
      return done('申请已提交，等待财务审核')
    },
  ),

  '/api/finance/purchase_beginning_apply': writing(
    'purchasing.review',
    ({ audit_status }) => (audit_status === CODE.pass ? '同意修改采购退货单' : '拒绝修改采购退货单'),
    { id: id('退货单'), audit_status: decision, audit_remarke: text('备注') },
    (sent, call) => {
      const grants = sent.audit_status === CODE.pass
      call.about(decideChange(call, sent.id, grants, sent.audit_remarke).order_sn)
      return done(grants ? `已同意，退货单${CLOSED}` : '已拒绝')
    },
  ),

  '/api/supplier_purchase/beginning_send_order': writing(
    ['purchasing.write', 'stock.write'],
    '采购退货发货',
    { id: id('退货单'), shipping_id: required(id('承运物流'), '承运物流'), invoice_no: required(text('物流单号'), '物流单号') },
    (sent, call) => {
      call.about(shipBill(call, sent.id, sent.shipping_id, sent.invoice_no).order_sn)
      return done('发货成功')
    },
  ),
}
