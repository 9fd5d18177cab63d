/*
 * Serves repair orders over the API: writing, listing, reading, deciding, shipping, completing and
 * deleting them, plus a search of equipment warranties. The handlers check the form and then leave
 * each change of an order to the functions in `./orders`, which hold the rules on its state. Those
 * functions return the order, whose number goes to `call.about`. Reading runs through `orderRow`,
 * which `wholeOrder` extends for a single order.
 */
import { yuan } from '@/contract/money'
import {
  type OfflineRepairOrder,
  REPAIR_STEP,
  REPAIR_TEXTS,
  type RepairOrderRow,
  type RepairTexts,
  UNPASSED_REPAIRS,
} from '@/contract/repairs'
import { holdsGoods, isShipped, ORDER_STATE } from '@/contract/sales-orders'
import { lackInBatches } from '../books/batches'
import { atOnceText } from '../books/money'
import { placeOf, shelfUnder } from '../books/stock'
import { customerNow } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { addOrEdit, done, endpoint, found, nothing, rows, writing, writingOnce } from '../core/endpoints'
import { id, ignored, oneOf, required, text } from '../core/fields'
import { findInTurn, paging } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { SHIPPING_KINDS, ShippingPoints } from '../delivery/tables'
import { EquipmentWarranties } from '../sales-orders/tables'
import { completeOrder, orderFields, passOrder, refuseOrder, removeOrder, shipOrder, whyClosed, writeOrder } from './orders'
import { type RepairOrder, RepairOrders, RepairPoints } from './tables'

/**
 * Amounts go out as yuan text, and the customer's name is asked of `customerNow` instead of being
 * read from the order. `pays` is worked out from what is not settled yet: an amount of 7250 with
 * 2250 settled asks about 5000.
 */
function orderRow(records: Records, order: RepairOrder): RepairOrderRow {
  const { order_sn, order_status, add_time, type_model, cash_type } = order
  const point = records.get(ShippingPoints, order.shipping_id)
  const lacking = lackInBatches(records)
  return {
    id: order.id,
    revision: revisionOf(RepairOrders, order),
    order_sn,
    order_status,
    audit_note: order.audit_note ?? '',
    add_time,
    type_model,
    cash_type,
    contacts: customerNow(records, order),
    repair_cost: yuan(order.repair_cost),
    order_amount: yuan(order.order_amount),
    arrears_price: yuan(order.open),
    pays: atOnceText(records, order.order_amount - order.settled, order.account_id),
    shipping_name: point ? `${SHIPPING_KINDS[point.shipping_type - 1]} - ${point.shipping_name}` : '',
    order_goods: order.lines.map(({ goods_id, goods_name, goods_thumb, unit, note, ...line }) => {
      // The warehouse in which the goods are now to be found; it can differ from the one that the
      // line was written for.
      const ws_id = placeOf(records, line.wid)
      // The batches of a deleted warehouse went with it.
      const hasBatch = ws_id === line.wid || isShipped(order_status)
      // A shipped order goes on showing its batch. For others the number is blanked once the place
      // has changed, and `lacking` below gets the blanked number too, so that no shortage is
      // reckoned against a batch that is gone.
      const lot_number = hasBatch ? line.lot_number : ''
      // Mind the names: `wid` carries the id of the stock row here, and the warehouse goes out as
      // `ws_id`.
      return {
        goods_id,
        goods_name,
        goods_thumb,
        unit,
        note,
        goods_attr_id: line.goods_attr,
        goods_attr: line.attr_value,
        goods_number: line.quantity,
        shop_price: line.price,
        zekou: line.rate,
        instorage_log_id: (hasBatch && line.lot_id) || '',
        goods_lot_number: lot_number,
        lot_lacks: holdsGoods(order_status) ? lacking({ ...line, lot_number }) : 0,
        wid: line.stock_id,
        ws_id,
        w_name: records.need(Warehouses, ws_id).w_name,
      }
    }),
  }
}

/**
 * The order of the spreads matters: `order_goods` has to follow `orderRow` to replace its plain
 * lines with those that have a shelf. Pairing by index holds because `orderRow` makes one line for
 * each stored line, in the same sequence. Ids that are not set go out as an empty string.
 */
const wholeOrder = (records: Records, order: RepairOrder): OfflineRepairOrder => ({
  ...(Object.fromEntries(Object.keys(REPAIR_TEXTS).map((name) => [name, order[name as keyof RepairTexts]])) as RepairTexts),
  ...orderRow(records, order),
  order_goods: orderRow(records, order).order_goods.map((line, at) => ({
    ...line,
    shelf: shelfUnder(records, order.lines[at]!, holdsGoods(order.order_status)),
  })),
  customerid: order.customer_id,
  shipping_id: order.shipping_id,
  invoice_no: order.invoice_no,
  cash_way: order.cash_way,
  salesman_id: order.salesman_id || '',
  salesman_name: records.get(Accounts, order.salesman_id)?.user_name ?? '',
  repair_address_id: order.repair_address_id || '',
  repair_address_name: records.get(RepairPoints, order.repair_address_id)?.shop_name ?? '',
  shipping_fee: yuan(order.shipping_fee),
  self_shipping_fee: yuan(order.self_shipping_fee),
  whether: order.whether,
})

/**
 * Shared by the title and the handler of the audit, so that both read a status alike, whether it
 * comes as '2' or as 2.
 */
const passes = (status: unknown) => Number(status) === ORDER_STATE.passed

export default {
  '/api/after_sale/repair_insert_edit': writingOnce('repairs.write', addOrEdit('维修单'), orderFields, (sent, call) => {
    // An id in the form means a change, none a new order. The same new order sent twice yields one
    // order, and both answers carry its id.
    const order = writeOrder(call, sent)
    call.about(order.order_sn)
    return done(sent.id ? '修改成功' : '提交成功', 0, { id: order.id })
  }),

  '/api/after_sale/offline_repair_list': endpoint(
    'repairs.read',
    { page: paging(), order_status: oneOf(['', UNPASSED_REPAIRS, '1', '2', '3', '4', '-1'], '订单状态') },
    ({ page, order_status }, { records }) => {
      // A choice can stand for several states, parted by commas, and each becomes a group of its
      // own. '1' gives one group with state 1. An empty choice also gives one group, but with
      // `undefined`, which filters nothing.
      const groups = order_status.split(',').map((state) => ({ order_status: Number(state) || undefined }))
      return rows(findInTurn(records, RepairOrders, groups, { order: ['-id'], ...page }).map((order) => orderRow(records, order)))
    },
  ),

  '/api/after_sale/offline_repair_info': endpoint(['repairs.read', 'finance.read'], { id: id('维修单') }, (sent, { records }) => {
    // `closed` is empty while the order may still be changed, and otherwise tells why not.
    const order = records.get(RepairOrders, sent.id)
    return order ? found({ ...wholeOrder(records, order), closed: whyClosed(order) }) : nothing('没有找到维修单')
  }),

  '/api/finance/offline_repair_audit': writing(
    'repairs.review',
    ({ status }) => (passes(status) ? '审核维修单' : '拒绝维修单'),
    { id: id('维修单'), status: oneOf(['2', '-1'], '审核结果'), note: text('拒绝原因') },
    (sent, call) => {
      // Both functions demand an order that still waits, so a second decision is refused. The note
      // is kept for a refusal alone.
      call.about((passes(sent.status) ? passOrder(call, sent.id) : refuseOrder(call, sent.id, sent.note)).order_sn)
      return done('操作成功', 0)
    },
  ),

  '/api/after_sale/offline_repair_send': writing(
    'repairs.write',
    '维修单发货',
    { id: id('维修单'), shipping_id: required(id('配送方式'), '配送方式'), invoice_no: text('运单号', { max: 100 }) },
    ({ id: order_id, ...sent }, call) => {
      // The id is split off first, because `shipOrder` spreads the rest of the form into the
      // stored order.
      call.about(shipOrder(call, order_id, sent).order_sn)
      return done('发货成功', 0)
    },
  ),

  '/api/after_sale/offline_repair_confirm': writing(
    'repairs.write',
    ({ status_back }) => (status_back === REPAIR_STEP.remove ? '删除维修单' : '完成维修单'),
    { id: id('维修单'), status_back: oneOf(Object.values(REPAIR_STEP), '操作') },
    (sent, call) => {
      // The same path completes a shipped order and deletes an undecided one; the step that was
      // sent decides which.
      const removes = sent.status_back === REPAIR_STEP.remove
      // `removeOrder` returns the order that it read before deleting, so its number is still at
      // hand.
      call.about((removes ? removeOrder : completeOrder)(call, sent.id).order_sn)
      return done(removes ? '成功删除了' : '成功完成了', 0)
    },
  ),

  // The end of a warranty is free text, so none has a `state`.
  '/api/after_sale/warranty_list': endpoint(
    'repairs.read',
    {
      page: paging(),
      warranty_sn: text('机器编号'),
      mobile_phone: text('手机号'),
      goods_name: text('商品名'),
      contacts: text('客户名'),
      goods_attr: text('规格'),
      state: ignored,
    },
    ({ page, state: _, ...wanted }, { records }) => {
      // The names of the form fields must be columns of the table, as they are used unchanged: `{
      // contacts: 'Li' }` becomes `{ contacts: { has: 'Li' } }`. `page` and `state` are taken out
      // beforehand, or they would be searched as columns.
      const where = Object.fromEntries(Object.entries(wanted).map(([column, has]) => [column, { has }]))
      // Warranties marked as returned are left out, whatever else was searched for.
      return rows(records.find(EquipmentWarranties, { where: { ...where, returned: { not: 1 } }, order: ['-id'], ...page }))
    },
  ),
}
