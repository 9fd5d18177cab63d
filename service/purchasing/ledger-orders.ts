/*
 * Turns a purchase order and its lines into the order that finance's ledger shows. The buyer's
 * name stands as consignee, the purchase note as best_time and the bill's mark as postscript.
 * Address and shipping name stay empty, and amounts kept in fen leave as yuan texts.
 */
import { TRADING_TYPE } from '@/contract/finance'
import { lineAmount, yuan } from '@/contract/money'
import { PURCHASE_STATUS } from '@/contract/purchasing'
import type { LedgerOrders } from '../finance/ledger-endpoints'
import { PurchaseLines, PurchaseOrders } from './tables'

export default {
  bill_kind: 'purchaseOrder',
  type: TRADING_TYPE.purchase,
  // An unknown id gives undefined. A line shows the price of one unit after its rate, so 120 at 90
  // is 108.00, and a gift shows 0.00.
  order(records, id) {
    const order = records.get(PurchaseOrders, id)
    if (!order) return
    return {
      consignee: order.user_name,
      address: '',
      best_time: order.purchase_note,
      status_desc: PURCHASE_STATUS[order.status],
      shipping_name: '',
      goods_info: records.find(PurchaseLines, { where: { order_id: id }, order: ['id'] }).map((line) => ({
        goods_thumb: line.goods_thumb,
        goods_name: line.goods_name,
        goods_attr: line.attr_value,
        goods_price: yuan(line.isgift ? 0 : lineAmount(1, line.price, line.rate)),
        goods_number: line.quantity,
      })),
      // The page has no row for the tax.
      goods_amount: yuan(order.goods_amount + order.tax),
      shipping_fee: yuan(order.shipping_fee),
      bonus: yuan(0),
      order_amount: yuan(order.order_amount),
      order_sn: order.order_sn,
      add_time: order.add_time,
      froms: `采购开单（${order.suppliers_name}）`,
      postscript: order.bill_marke,
    }
  },
} satisfies LedgerOrders
