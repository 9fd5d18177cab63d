/*
 * Lets staff look through members' after-sale requests, decide on them and send out the new goods
 * of an exchange. Each handler fetches the request by its id and leaves the booking to the
 * functions of road, while rows shapes what is shown. An exchange takes two calls: the request is
 * passed first, and its new goods are shipped afterwards.
 */
import { AFTER_SALE, after_sale_list_type } from '@/contract/online-orders'
import { done, endpoint, found, rows, writing } from '../core/endpoints'
import { entryOf, id, oneOf, text } from '../core/fields'
import { paging } from '../core/paging'
import { DISPATCH_FIELDS } from './fields'
import { decideAfterSale, shipExchange } from './road'
import { afterSaleDetail, afterSaleRow } from './rows'
import { AfterSales } from './tables'

/**
 * Forms send the decision as text, so the numeric states are turned into texts to be compared with
 * it.
 */
const [PASS, REFUSE] = [String(AFTER_SALE.passed), String(AFTER_SALE.refused)]

export default {
  '/api/after_sale/back_list': endpoint(
    'online.read',
    { page: paging(), goods_info: text('商品名称'), key: text('订单号'), type: entryOf(after_sale_list_type, '状态') },
    ({ page, goods_info, key, type }, { records }) => {
      const where = { status_back: type, goods_name: { has: goods_info }, order_sn: { has: key } }
      return rows(records.find(AfterSales, { where, ...page }).map((request) => afterSaleRow(records, request)))
    },
  ),

  '/api/after_sale/order_detail': endpoint('online.read', { back_id: id('售后申请') }, ({ back_id }, { records }) =>
    found(afterSaleDetail(records, records.need(AfterSales, back_id))),
  ),

  '/api/after_sale/agree_refuse': writing(
    'online.review',
    ({ status_back }) => (status_back === PASS ? '通过售后申请' : '拒绝售后申请'),
    { back_id: id('售后申请'), status_back: oneOf([PASS, REFUSE], '审核结果'), action_note: text('备注') },
    ({ back_id, status_back, action_note }, call) => {
      const request = call.records.need(AfterSales, back_id)
      decideAfterSale(call, request, status_back === PASS, action_note)
      call.about(request.order_sn)
      return done(status_back === PASS ? '已通过' : '已拒绝')
    },
  ),

  /** Sends the new goods of an exchange. Here `order_id` is the request's id. */
  '/api/supplier/shipping_order': writing(
    'online.write',
    '换货发货',
    { order_id: id('售后申请'), ...DISPATCH_FIELDS },
    ({ order_id, ...sent }, call) => {
      const request = call.records.need(AfterSales, order_id)
      // The form has no shipping_type, unlike that of a whole order, so 0 is filled in for
      // shipExchange.
      shipExchange(call, request, { ...sent, shipping_type: 0 })
      call.about(request.order_sn)
      return done('发货成功')
    },
  ),
}
