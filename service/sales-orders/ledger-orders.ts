import { TRADING_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { OFFLINE_ORDER_STATUS, soldPrice } from '@/contract/sales-orders'
import { ShippingPoints } from '../delivery/tables'
import type { LedgerOrders } from '../finance/ledger-endpoints'
import { linesOf } from './lines'
import { SalesOrders } from './tables'

export default {
  bill_kind: 'salesOrder',
  type: TRADING_TYPE.sale,
  order(records, id) {
    const order = records.get(SalesOrders, id)
    if (!order) return
    return {
      consignee: order.contacts || order.customer_name,
      address: order.address,
      best_time: order.note,
      status_desc: OFFLINE_ORDER_STATUS[order.order_status],
      shipping_name: records.get(ShippingPoints, order.shipping_id)?.shipping_name ?? '',
      goods_info: linesOf(records, id).map(({ goods_thumb, goods_name, attr_value, price, rate, quantity }) => ({
        goods_thumb,
        goods_name,
        goods_attr: attr_value,
        goods_price: yuan(soldPrice({ shop_price: price, zekou: rate })),
        goods_number: quantity,
      })),
      goods_amount: yuan(order.order_amount - order.shipping_fee),
      shipping_fee: yuan(order.shipping_fee),
      bonus: yuan(0),
      order_amount: yuan(order.order_amount),
      order_sn: order.order_sn,
      add_time: order.add_time,
      froms: '销售开单',
      postscript: order.bill_marke,
    }
  },
} satisfies LedgerOrders
