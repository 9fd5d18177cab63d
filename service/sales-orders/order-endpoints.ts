import { CHANGE_WISH, DECISION } from '@/contract/books'
import { isShipped, isSold, LINE_FIELDS, ORDER_STATE, SAVED_LINE_FIELDS } from '@/contract/sales-orders'
import { saleWarning } from '../books/followers'
import { clock } from '../core/clock'
import { days, done, endpoint, found, nothing, rows, writing, writingOnce } from '../core/endpoints'
import { agreedTo, askFirst, fewAlike, given, id, oneOf, optional, records as listOf, refuse, text } from '../core/fields'
import { demandOrder } from '../core/one-order'
import { findInTurn, paging } from '../core/paging'
import { anyHas } from '../core/store'
import { orderOf, receiveOrder, shipOrder, whyClosed } from './road'
import { orderDetail, orderRows } from './rows'
import { ChangeRequests, SalesOrders } from './tables'
import { addOrder, editOrder, orderFields, removeOrder } from './writing'

export default {
  // A new line names its stock row in the place where a stored one repeats its id.
  '/api/order/add': writingOnce(
    'sales.write',
    '新增销售单',
    { goods_list: fewAlike(listOf(LINE_FIELDS, '商品'), 'place'), ...orderFields, warned: agreedTo(text()) },
    ({ goods_list, warned, ...sent }, call) => {
      const { id: order_id, order_sn } = addOrder(
        call,
        sent,
        goods_list.map((line) => ({ ...line, id: line.place })),
      )
      const warning = warned === undefined ? '' : saleWarning(call.records, order_id)
      if (warning && warned !== warning) askFirst(`${warning}。仍要提交吗？`, { warned: warning })
      call.about(order_sn)
      return done('保存成功', 1, { id: order_id, order_sn })
    },
  ),

  '/api/order/edit': writing(
    'sales.write',
    '修改销售单',
    { id: id('订单'), goods_list: fewAlike(listOf(SAVED_LINE_FIELDS, '商品'), 'goods_id', 'goods_attr'), ...orderFields },
    (sent, call) => {
      const { id: order_id, goods_list, ...fields } = sent
      const { order_sn } = editOrder(call, order_id, fields, goods_list)
      call.about(order_sn)
      return done('保存成功', 1, { id: order_id, order_sn })
    },
  ),

  '/api/order/del': writing('sales.write', '删除销售单', { id: id('订单') }, ({ id: order_id }, call) => {
    call.about(removeOrder(call, order_id).order_sn)
    return done('删除成功')
  }),

  // An empty state asks for all of them, plans and refused orders included.
  '/api/order/get_list': endpoint(
    'sales.read',
    {
      order_status: oneOf(['', '0', '1', '2', '3', '4', '-1'], '订单状态'),
      page: paging(),
      customerid: id(),
      start_time: text(),
      end_time: text(),
      goods_name: text(),
    },
    ({ order_status, page, customerid, start_time, end_time, goods_name }, { records }) => {
      const where = {
        order_status: order_status ? Number(order_status) : undefined,
        customer_id: customerid || undefined,
        add_time: days(start_time, end_time),
        // one field of the list looks for all three
        any: anyHas(goods_name, 'goods_names', 'customer_name', 'order_sn'),
      }
      // Those that were refused or given back wait for their writer, and stand above those that wait for finance.
      const waiting = [
        { order_status: ORDER_STATE.refused },
        { order_status: ORDER_STATE.passed, apply_edit: CHANGE_WISH.granted },
        { order_status: ORDER_STATE.waits },
      ]
      const groups = where.order_status === ORDER_STATE.waits ? waiting : [{}]
      const orders = findInTurn(
        records,
        SalesOrders,
        groups.map((group) => ({ ...where, ...group })),
        { order: ['-add_time', '-id'], ...page },
      )
      const reply = rows(orderRows(records, orders))
      // The first page of those that wait to be shipped says how many there are.
      return order_status === '2' && !page.offset && !goods_name ? { ...reply, count: records.count(SalesOrders, where) } : reply
    },
  ),

  '/api/order/order_detail': endpoint('anyone', { order_id: id() }, ({ order_id }, call) => {
    demandOrder(call, 'customer', order_id, ['sales.read', 'finance.read'])
    const order = call.records.get(SalesOrders, order_id)
    return order ? found({ ...orderDetail(call.records, order), closed: whyClosed(order) }) : nothing('没有找到这张订单')
  }),

  '/api/order/send_order': writing(
    'sales.ship',
    '销售单发货',
    {
      id: id('订单'),
      invoice_no: text('快递单号', { max: 100 }),
      shipping_id: optional(id('配送方式')),
      address: optional(text('地址')),
      note: optional(text('备注')),
    },
    ({ id: order_id, ...sent }, call) => {
      shipOrder(call, order_id, given(sent))
      call.about(orderOf(call.records, order_id).order_sn)
      return done('发货成功')
    },
  ),

  '/api/order/confirm_order': writing(
    ['sales.write', 'sales.ship', 'delivery.write', 'delivery.deliver'],
    '销售单确认收货',
    { id: id('订单') },
    ({ id: order_id }, call) => {
      receiveOrder(call, order_id)
      call.about(orderOf(call.records, order_id).order_sn)
      return done('确认收货成功')
    },
  ),

  /** Asks finance to let a passed order be changed. Whoever ships it finds out that its goods are not there. */
  '/api/order/apply_edit': writing(
    ['sales.write', 'sales.ship', 'sales.review'],
    '申请修改销售单',
    { id: id('订单'), apply_remarke: text('申请原因') },
    ({ id: order_id, apply_remarke }, { records, account, about }) => {
      const order = orderOf(records, order_id)
      if (!isSold(order.order_status)) refuse('订单还没有审核通过，可以直接编辑')
      if (isShipped(order.order_status)) refuse('订单已经发货，不能修改')
      if (order.apply_edit) refuse(order.apply_edit === CHANGE_WISH.waits ? '已经提交过申请，请等待处理' : '申请已经通过，可以直接编辑')
      records.change(SalesOrders, order_id, { apply_edit: CHANGE_WISH.waits })
      const { order_sn, customer_id, customer_name, goods_names } = order
      records.add(ChangeRequests, {
        order_id,
        order_sn,
        customer_id,
        customer_name,
        goods_names,
        apply_remarke,
        audit_remarke: '',
        status: DECISION.waits,
        user_id: account.user_id,
        user_name: account.user_name,
        add_time: clock.now(),
      })
      about(order_sn)
      return done('申请已提交')
    },
  ),
}
