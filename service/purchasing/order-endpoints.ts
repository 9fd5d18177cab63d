/*
 * Answers the requests about purchase orders: saving, removing, listing, reading one, asking for a
 * reset and taking goods in. The handlers turn sent fields into arguments; saveOrder and the
 * functions from the road change the orders, and those from rows shape what is read. Each writing
 * handler gives the order's number to call.about before it answers.
 */
import { readNumber } from '@/contract/money'
import { ALL_PURCHASES, ARRIVAL_FIELDS, PURCHASE_LINE_FIELDS } from '@/contract/purchasing'
import { addOrEdit, done, endpoint, found, nothing, rows, writing, writingOnce } from '../core/endpoints'
import { fewAlike, id, ignored, oneOf, optional, records as listOf, text } from '../core/fields'
import { demandOrder } from '../core/one-order'
import type { Records } from '../core/store'
import { askForReset, receiveOrder, removeOrder, whyClosed } from './road'
import { findOrders, orderDetail, orderDraft, orderFilter, orderWhere } from './rows'
import { type PurchaseOrder, PurchaseOrders } from './tables'
import { orderFields, saveOrder } from './writing'

/**
 * Makes an endpoint from a function that reads one order. The endpoint itself is open to anyone,
 * so demandOrder must stay ahead of the reading: it is what asks for the rights. An id without an
 * order gets an answer of nothing.
 */
const oneOrder = <T>(read: (records: Records, order: PurchaseOrder) => T) =>
  endpoint('anyone', { order_id: id() }, ({ order_id }, call) => {
    demandOrder(call, 'supplier', order_id, ['purchasing.read', 'finance.read'])
    const order = call.records.get(PurchaseOrders, order_id)
    return order ? found(read(call.records, order)) : nothing('没有找到这张采购单')
  })

export default {
  '/api/supplier_purchase/add_edit': writingOnce(
    'purchasing.write',
    addOrEdit('采购单'),
    {
      purchase_id: id('采购单'),
      is_add: ignored,
      goods_list: fewAlike(listOf(PURCHASE_LINE_FIELDS, '商品'), 'gid', 'goods_attr'),
      ...orderFields,
    },
    ({ purchase_id, is_add: _, goods_list, ...sent }, call) => {
      // is_add has been dropped from the fields by now: purchase_id alone tells an edit from a new
      // order, in the answer too.
      const order = saveOrder(call, purchase_id, sent, goods_list)
      call.about(order.order_sn)
      return done(purchase_id ? '已保存' : '添加成功', 1, { id: order.id, order_sn: order.order_sn })
    },
  ),

  '/api/supplier_purchase/del': writing('purchasing.write', '删除采购单', { id: id('采购单') }, (sent, call) => {
    call.about(removeOrder(call, sent.id).order_sn)
    return done('已删除')
  }),

  '/api/supplier_purchase/get_list': endpoint(
    'purchasing.read',
    { status: oneOf(['', ALL_PURCHASES, '0', '1', '2', '3', '4'], '订单状态'), ...orderFilter },
    (sent, { records }) => {
      // An empty status and ALL_PURCHASES both leave the status open. '0' is a text that isn't
      // empty, so it passes the test and asks for status 0.
      const status = sent.status && sent.status !== ALL_PURCHASES ? Number(sent.status) : undefined
      return rows(findOrders(records, { status, ...orderWhere(sent) }, sent.page))
    },
  ),

  '/api/supplier_purchase/order_detail': oneOrder(orderDetail),
  '/api/supplier_purchase/one_detail': oneOrder((records, order) => ({ ...orderDraft(records, order), closed: whyClosed(order) })),

  /** Asks finance to reset an order that it has decided on. Whoever counts the goods finds out that other ones came. */
  '/api/supplier_purchase/confirm_refuse': writing(
    ['purchasing.write', 'stock.write'],
    '申请重置采购单',
    { id: id('采购单'), refuse_note: text('重置原因') },
    (sent, call) => {
      // This just files the request. The order can be changed once decideReset has agreed to it.
      call.about(askForReset(call, sent.id, sent.refuse_note).order_sn)
      return done('申请已提交，财务同意后可以修改')
    },
  ),

  '/api/supplier_purchase/instorage': writing(
    ['stock.write', 'purchasing.write'],
    '采购到货入库',
    { id: id('采购单'), pays: optional(text()), goods_list: listOf(ARRIVAL_FIELDS, '入库商品') },
    (sent, call) => {
      const parts = sent.goods_list.map(({ line_id, wid, quantity }) => ({
        line_id: Number(line_id),
        wid: id('仓库')(wid, 'wid'),
        quantity: readNumber(quantity) ?? 0,
      }))
      // pays is the payment that the sender saw. If it has changed since, the arrival is refused.
      call.about(receiveOrder(call, sent.id, parts, sent.pays).order_sn)
      return done('入库成功')
    },
  ),
}
