/*
 * Answers what staff ask and do about online orders, from finding one to shipping it, deciding on
 * its refund and tracing its delivery. Handlers fetch the order first, so an unknown id ends the
 * request before anything is written. Shipping and refunds are left to road, which does the
 * booking, and rows shapes what the lists and details show. Handlers that write also name the
 * order through about.
 */
import { SHIPPED_ORDER } from '@/contract/delivery'
import { money, yuan } from '@/contract/money'
import {
  inv_payee_type_list,
  invoice_type_list,
  online_order_status,
  ONLINE_STATE,
  REFUND_DECISION,
  type ShippingTrace,
} from '@/contract/online-orders'
import { days, done, endpoint, found, nothing, rows, writing } from '../core/endpoints'
import { day, type Field, id, oneOf, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { shipmentOf } from '../delivery/shipments'
import { ShippingPoints } from '../delivery/tables'
import { DISPATCH_FIELDS, READERS } from './fields'
import { backOf, decideRefund, hasGoodsOut, shipOrder } from './road'
import { orderDetail, orderRows } from './rows'
import { OnlineOrders } from './tables'

/**
 * Checks a region as an id but keeps it as text, with an id of 0 turned into an empty text.
 */
const region: Field<string> = (value, name) => String(id('收票地区')(value, name) || '')

export default {
  '/api/supplier/order_list': endpoint(
    'online.read',
    {
      order_status: oneOf(['', 'all', ...Object.keys(online_order_status)], '订单状态'),
      page: paging(),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
      order_sn: text('订单号'),
    },
    ({ order_status, page, start_time, end_time, order_sn }, { records }) => {
      // Both '' and 'all' end as undefined, since Number gives 0 and NaN for them, so the state is
      // not filtered; '3' becomes 3. Ids break ties between orders of the same time, which keeps
      // the pages steady.
      const where = { order_status: Number(order_status) || undefined, add_time: days(start_time, end_time), order_sn: { has: order_sn } }
      return rows(orderRows(records, records.find(OnlineOrders, { where, order: ['-add_time', '-id'], ...page })))
    },
  ),

  '/api/supplier/order_info': endpoint(READERS, { order_id: id('订单') }, ({ order_id }, { records }) =>
    found(orderDetail(records, records.need(OnlineOrders, order_id))),
  ),

  '/api/order/to_shipping': writing(
    'online.write',
    '线上订单发货',
    { order_id: id('订单'), shipping_type: whole('配送方式'), ...DISPATCH_FIELDS },
    ({ order_id, ...sent }, call) => {
      const order = call.records.need(OnlineOrders, order_id)
      shipOrder(call, order, sent)
      call.about(order.order_sn)
      return done('发货成功')
    },
  ),

  '/api/supplier/audit_refund': writing(
    'online.review',
    ({ audit_status }) => (audit_status === REFUND_DECISION.agree ? '同意线上订单退款' : '拒绝线上订单退款'),
    { order_id: id('订单'), audit_status: oneOf(Object.values(REFUND_DECISION), '审核结果') },
    ({ order_id, audit_status }, call) => {
      const order = call.records.need(OnlineOrders, order_id)
      const agrees = audit_status === REFUND_DECISION.agree
      // This and the credit below are worked out before decideRefund, because the answer tells
      // what the refund found: goods still out and money not yet given back.
      const isUnderWay = order.order_status === ONLINE_STATE.shipped && hasGoodsOut(call.records, order)
      // Earlier returns were already paid back. Of an order of 103.00 with 19.00 returned, 84.00
      // is left to split, and credited is the part that goes against the customer's debts.
      const { credited } = backOf(call.records, order, order.order_amount - order.returned)
      decideRefund(call, order, agrees)
      call.about(order.order_sn)
      // The list from which it was refused no longer shows it.
      if (!agrees) return done(order.order_status === ONLINE_STATE.confirmed ? '已拒绝退款，订单仍需发货' : '已拒绝退款')
      // Each part of the answer appears just when it applies, so a plain refund before shipping
      // says no more than that it was agreed to.
      const before = order.returned ? `，此前已退的${money(yuan(order.returned))}除外` : ''
      const debts = credited ? `，其中${money(yuan(credited))}抵客户的货款` : ''
      return done(`已同意退款${before}${debts}${isUnderWay ? '，途中的商品已放回库存' : ''}`)
    },
  ),

  '/api/supplier/order_inv': writing(
    'online.write',
    '修改线上订单发票信息',
    {
      order_id: id('订单'),
      inv_type: oneOf(['', ...Object.keys(invoice_type_list)], '发票类型'),
      inv_payee_type: oneOf(['', ...Object.keys(inv_payee_type_list)], '抬头类型'),
      inv_payee: text('发票抬头', { max: 100 }),
      vat_inv_taxpayer_id: text('纳税人识别号', { max: 50 }),
      inv_consignee_phone: text('收票人电话', { max: 30 }),
      inv_consignee_province: region,
      inv_consignee_city: region,
      inv_consignee_district: region,
      inv_consignee_address: text('收票地址'),
    },
    ({ order_id, ...invoice }, { records, about }) => {
      // Looking the order up first refuses an id that is not this company's before the invoice is
      // written.
      about(records.need(OnlineOrders, order_id).order_sn)
      // The invoice is written as one value made of the form's fields, not merged here with what
      // the order held.
      records.change(OnlineOrders, order_id, { invoice })
      // Success is answered with status 0 here, unlike the 1 that shipping gives.
      return done('保存发票信息成功', 0)
    },
  ),

  /** No carrier is asked: the steps are what the delivery note knows. */
  '/api/supplier/shipping_info': endpoint(READERS, { order_id: id('订单') }, ({ order_id }, { records }) => {
    // Order ids of different kinds can be equal, so the kind of order is part of the search for
    // the delivery note.
    const note = shipmentOf(records, SHIPPED_ORDER.online, order_id)
    if (!note) return nothing('该订单还没有物流！')
    const { shipping_type, shipping_name, invoice_no } = note
    // Steps that have not happened have no time and drop out. The rest are sorted as texts, newest
    // first, so an order that was just shipped shows a single step.
    const list = [
      { jobName: '商品已退回', createDate: note.returned_time },
      { jobName: '会员已收货', createDate: note.received_time },
      { jobName: '商家已发货', createDate: note.add_time },
    ]
      .filter((step) => step.createDate)
      .sort((one, other) => other.createDate.localeCompare(one.createDate))
    // The shipping point may no longer be found, and the description is then left empty.
    const shipping_desc = records.get(ShippingPoints, note.shipping_id)?.shipping_desc ?? ''
    return found<ShippingTrace>({ shipping_type, shipping_name, invoice_no, shipping_desc, list })
  }),
}
