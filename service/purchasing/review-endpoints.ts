// Finance decides on purchase orders, on wishes to reset them, and on their arrivals.
import { PURCHASE_STATE } from '@/contract/purchasing'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { day, id, oneOf, optional, text } from '../core/fields'
import { paging } from '../core/paging'
import { waitingDocuments } from '../finance/review'
import { paysText } from './purchase-review'
import { checkArrival, decideReset, passOrder, refuseOrder, refuseOtherPayment } from './road'
import { findOrders, orderRows, reviewedRows } from './rows'
import { PurchaseOrders } from './tables'

/**
 * The answer that agrees, as the forms send it. The handlers compare with this text, not with a
 * number.
 */
const PASS = '1'
/**
 * Shared by the three endpoints that decide. oneOf lets no third answer through, so whatever is
 * not PASS is a refusal.
 */
const decision = oneOf([PASS, '-1'], '审核结果')
/**
 * Gives a function instead of a fixed text, because the name of the deed depends on the answer
 * that was sent.
 */
const deed = (passed: string, refused: string) => (sent: Record<string, unknown>) => (sent.status === PASS ? passed : refused)

export default {
  '/api/finance/purchase_all_audit': endpoint(
    'purchasing.read',
    {
      page: paging(),
      goods_info: text(),
      user_id: id(),
      key: text(),
      start: day('开始时间'),
      end: day('结束时间'),
      type: text(),
      suppliers_id: id(),
    },
    ({ page, type, suppliers_id, start, end, ...filter }, call) =>
      rows(waitingDocuments(call, 'supplier', type, { ...filter, party_id: suppliers_id, start_time: start, end_time: end }, page)),
  ),

  '/api/finance/get_list': endpoint('purchasing.read', { page: paging(5) }, ({ page }, { records }) =>
    rows(reviewedRows(records, findOrders(records, { status: PURCHASE_STATE.waits }, page))),
  ),

  // The older review list takes status 0 alone for done.
  '/api/finance/purchase_audit': writing(
    'purchasing.review',
    deed('审核采购单', '拒绝采购单'),
    { id: id('采购单'), status: decision, more: text('备注'), pays: optional(text()) },
    (sent, call) => {
      const passed = sent.status === PASS
      // Compares the payment that the reviewer saw with the present one. This must happen before
      // passOrder, which may take the goods in and pay at once. A refusal pays nothing and needs
      // no comparison.
      if (passed) refuseOtherPayment(sent.pays, paysText(call.records, call.records.need(PurchaseOrders, sent.id)))
      // Both functions take the same arguments and return the order, so a single call does for
      // either.
      const order = (passed ? passOrder : refuseOrder)(call, sent.id, sent.more)
      call.about(order.order_sn)
      // An order may arrive in the moment it is passed. A filled arrival_time tells so, and is
      // asked about first.
      return done(order.arrival_time ? '审核通过，已入库' : passed ? '审核通过' : '已拒绝', 0)
    },
  ),

  '/api/finance/purchase_confirm_refuse': writing(
    'purchasing.review',
    deed('同意重置采购单', '拒绝重置采购单'),
    { id: id('申请'), status: decision, audit_remarke: text('备注') },
    (sent, call) => {
      // The id is that of the request, not of the order; the order's number comes from what
      // decideReset returns.
      call.about(decideReset(call, sent.id, sent.status === PASS, sent.audit_remarke).order_sn)
      return done(sent.status === PASS ? '已同意，采购员修改后重新提交' : '已拒绝')
    },
  ),

  /** Arrivals that are yet to be checked. Here a row tells who booked the arrival, and when. */
  '/api/finance/get_instorge_list': endpoint('purchasing.read', { page: paging(20) }, ({ page }, { records }) => {
    // An order leaves this list when its arrival is checked, or when the arrival is taken back and
    // the status is no longer arrived.
    const where = { status: PURCHASE_STATE.arrived, arrival_checked: 0 }
    const orders = records.find(PurchaseOrders, { where, order: ['-arrival_time', '-id'], ...page })
    // Rows and orders are matched by position: the third row takes user and time from the third
    // order. orderRows and reviewedRows must therefore keep length and order. The spread comes
    // first so that the arrival's user and time replace those of the order.
    return rows(
      reviewedRows(records, orderRows(records, orders)).map((row, at) => ({
        ...row,
        salesman: orders[at]!.arrival_user,
        add_time: orders[at]!.arrival_time,
      })),
    )
  }),

  '/api/finance/instorage_audit': writing(
    'purchasing.review',
    deed('审核采购入库', '撤回采购入库'),
    { id: id('采购单'), status: decision, note: text('备注') },
    (sent, call) => {
      // A refusal takes the goods out of stock again and puts the order back among those to be
      // received.
      call.about(checkArrival(call, sent.id, sent.status === PASS, sent.note).order_sn)
      return done(sent.status === PASS ? '审核通过' : '已撤回入库')
    },
  ),
}
