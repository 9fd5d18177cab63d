// Orders and after-sale requests as the app reads them.
import { SHIPPED_ORDER } from '@/contract/delivery'
import { plainNumber, yuan } from '@/contract/money'
import {
  AFTER_SALE_KINDS,
  afterSaleTag,
  type AfterSaleDetail,
  type AfterSaleRequest,
  type Dispatch,
  type OnlineOrder,
  type OnlineOrderDetail,
  type OnlineOrderGoodsLine,
} from '@/contract/online-orders'
import { Warehouses } from '../books/tables/stock'
import type { Records } from '../core/store'
import { shippingText } from '../delivery/points'
import { shipmentOf } from '../delivery/shipments'
import { regionText } from '../regions/regions'
import { awaitsNewGoods, backOf, linesOf, stateOf } from './road'
import { type AfterSale, type OnlineLine, OnlineLines, OnlineOrders, RefundRequests, type StoredDispatch, type WebOrder } from './tables'

/** Two decimals, or all where there are more. */
const quantityText = (quantity: number) => (Number(quantity.toFixed(2)) === quantity ? quantity.toFixed(2) : plainNumber(quantity))

/**
 * The stored goods_attr, by which returned goods find their shelf, stays out of the row; the app
 * gets the readable attr_value under that name.
 */
const goodsOf = ({ goods_id, goods_name, attr_value, goods_thumb }: OnlineLine) => ({
  goods_id,
  goods_name,
  goods_attr: attr_value,
  goods_thumb,
})

/**
 * A quantity of 3 reads "3.00", while back_number stays a plain number. A warehouse that is not
 * found gives an empty name, so the row can still be shown.
 */
const lineRow = (records: Records, line: OnlineLine): OnlineOrderGoodsLine => ({
  id: line.id,
  rec_id: line.id,
  order_id: line.order_id,
  ...goodsOf(line),
  goods_price: yuan(line.price),
  goods_number: quantityText(line.quantity),
  back_number: line.returned,
  w_id: line.wid,
  w_name: records.get(Warehouses, line.wid)?.w_name ?? '',
  is_warranty: line.is_warranty,
})

/**
 * The lines of all orders are fetched in one query and shared out by order_id below. They arrive
 * sorted by line id within each order, and the filter keeps that order.
 */
export function orderRows(records: Records, orders: WebOrder[]): OnlineOrder[] {
  const ids = orders.map((order) => order.order_id)
  const lines = linesOf(records, ids)
  return orders.map(({ order_id, order_sn, order_status, add_time, user_id, user_name, pay_name, refund_id, total_num }, at) => {
    const order = orders[at]!
    // Once an order is refunded, status_desc says so whatever its order_status. A refund_id of 0
    // skips the look-up and gives an empty reason; since decideRefund sets it to 0, the reason
    // shows only while the request waits.
    return {
      order_id,
      order_sn,
      order_status,
      shipping_status: order.dispatch ? 1 : 0,
      status_desc: stateOf(order),
      add_time,
      customer_name: user_name,
      user_id,
      users: { user_id, user_name },
      pay_name,
      order_amount: yuan(order.order_amount),
      back_price: yuan(order.returned),
      shipping_fee: yuan(order.shipping_fee),
      money_paid: yuan(order.money_paid),
      surplus: yuan(order.surplus),
      integral_money: yuan(order.integral_money),
      bonus: yuan(order.bonus),
      discount: yuan(order.discount),
      refund_id,
      refund_reason: (refund_id && records.get(RefundRequests, refund_id)?.reason) || '',
      total_num,
      goods_info: lines.filter((line) => line.order_id === order_id).map((line) => lineRow(records, line)),
    }
  })
}

/**
 * Without a dispatch the texts are empty, the fee too, so "nothing sent" can be told from a fee of
 * zero.
 */
const dispatchRow = (sent?: StoredDispatch): Dispatch => ({
  shipping_name: shippingText(sent),
  invoice_no: sent?.invoice_no ?? '',
  shipping_time: sent?.shipping_time ?? '',
  self_shipping_fee: sent ? yuan(sent.self_shipping_fee) : '',
  note: sent?.note ?? '',
  shipping_img: sent?.shipping_img ?? '',
})

/** A same-city order may have been given to another driver since it was shipped. */
function dispatchNow(records: Records, { order_id, dispatch }: WebOrder) {
  // An order without a dispatch is not looked up among the shipments.
  const note = dispatch && shipmentOf(records, SHIPPED_ORDER.online, order_id)
  // Only the name comes from the shipment; number, time, fee and note stay as they were at
  // dispatch. The result is a copy, so the stored order does not change.
  return note ? { ...dispatch, shipping_name: note.shipping_name } : dispatch
}

const receiverAndInvoice = ({ consignee, mobile_phone, address, invoice }: WebOrder) => ({
  consignee,
  mobile_phone,
  address,
  ...invoice,
  inv_region: regionText(invoice.inv_consignee_province, invoice.inv_consignee_city, invoice.inv_consignee_district),
})

/**
 * Later spreads win where keys meet. The `!` holds because one order in gives exactly one row out.
 */
export const orderDetail = (records: Records, order: WebOrder): OnlineOrderDetail => ({
  ...orderRows(records, [order])[0]!,
  ...receiverAndInvoice(order),
  ...dispatchRow(dispatchNow(records, order)),
  goods_amount: yuan(order.goods_amount),
  arrears_price: yuan(order.open),
  pay_time: order.pay_time,
  postscript: order.postscript,
  froms: order.froms,
})

/**
 * The split of the refund is worked out at each reading from the order's present open, money_paid
 * and paid_back, and nothing is written. With 5000 asked back, no discount, 3000 open and 2000
 * paid, paid_back is 2000 and credited 3000.
 */
export function afterSaleRow(records: Records, request: AfterSale): AfterSaleRequest {
  const { id, order_id, order_sn, user_name, goods_name, reason, status_back } = request
  const line = records.need(OnlineLines, request.line_id)
  const order = records.need(OnlineOrders, order_id)
  // These are the conditions shipExchange checks before it looks at the dispatch: a passed
  // exchange, nothing sent yet, and an order that was not refunded. Change them together.
  const to_ship = awaitsNewGoods(request) && !order.refunded
  const { paidBack, credited } = backOf(records, order, request.amount)
  return {
    id,
    apply_time: request.add_time,
    order_sn,
    user_name,
    goods_name,
    goods_attr_name: line.attr_value,
    price: yuan(line.price),
    number: request.quantity,
    type_desc: AFTER_SALE_KINDS[request.kind],
    refund_amount: yuan(request.amount),
    paid_back: yuan(paidBack),
    credited: yuan(credited),
    reason,
    status_back,
    status_desc: afterSaleTag({ status_back, to_ship }).name,
    to_ship,
  }
}

/**
 * The dispatch shown here is the request's own, that of the new goods in an exchange, and not the
 * order's shipment. The goods price is the line's price before anything was taken off the order,
 * so price times quantity can exceed the refund.
 */
export function afterSaleDetail(records: Records, request: AfterSale): AfterSaleDetail {
  const { order_id, back_account, action_note } = request
  const order = records.need(OnlineOrders, order_id)
  const line = records.need(OnlineLines, request.line_id)
  return {
    ...afterSaleRow(records, request),
    ...receiverAndInvoice(order),
    ...dispatchRow(request.dispatch),
    order_id,
    back_account,
    action_note,
    goods_info: [{ ...goodsOf(line), back_goods_price: yuan(line.price), back_goods_number: quantityText(request.quantity) }],
  }
}
