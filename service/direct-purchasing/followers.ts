// Whatever the two companies sell, buy or take back may cover another part of their direct orders.
import { ANSWER } from '@/contract/direct-purchasing'
import type { Follower } from '../books/followers'
import type { Records } from '../core/store'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { coverArrivals } from './arrivals'
import { coverSales, uncover, uncoverReturned, unwantedOf } from './covering'
import { DirectApplications, DirectOrders, DirectParts } from './tables'

/** What the buyer has taken in may have waited for the seller to ship it, or for the rest to come back. */
function coverAnew(seller: Records, customer_id: number) {
  coverSales(seller, customer_id)
  const { shared, company } = seller
  for (const his of shared.find(DirectApplications, { where: { seller: company!, status: ANSWER.agreed } }))
    if (his.customer_id === customer_id) coverArrivals(seller.of(his.buyer), his.suppliers_id)
}

export default {
  sale(records, sales_id) {
    const customers = uncover(records, 'sale', sales_id).map(({ customer_id }) => customer_id)
    const sale = records.get(SalesOrders, sales_id)
    for (const customer_id of new Set([...customers, sale?.customer_id ?? 0])) if (customer_id) coverAnew(records, customer_id)
  },
  shipped(records, sales_id) {
    coverAnew(records, records.need(SalesOrders, sales_id).customer_id)
  },
  back(records, sales_id) {
    if (uncoverReturned(records, sales_id)) coverAnew(records, records.need(SalesOrders, sales_id).customer_id)
  },
  warning(records, sales_id) {
    const { shared, company } = records
    const named = records.get(SalesOrders, sales_id)?.scm_order_id ?? 0
    const withdrawn = shared.find(DirectOrders, { where: { seller: company!, sales_id, status: ANSWER.refused } })
    for (const order of [...withdrawn, ...shared.find(DirectOrders, { where: { seller: company!, id: named } })]) {
      const unwanted = unwantedOf(records, order, sales_id)
      if (unwanted && order.withdrawn)
        return `客户已撤回直采订单 ${order.order_sn}，请${unwanted === 'all' ? '不要' : '减去它的商品再'}发货`
      const serves = shared.count(DirectParts, { party: company!, road: 'sale', document_id: sales_id, order_id: order.id })
      const billed = serves ? undefined : records.get(SalesOrders, order.sales_id)
      if (unwanted && billed)
        return `直采订单 ${order.order_sn} 已由销售单 ${billed.order_sn} 开单，请${unwanted === 'all' ? '不要重复' : '减去重复的商品再'}发货`
    }
    return ''
  },
  arrival(records, purchase_id) {
    uncover(records, 'arrival', purchase_id)
    coverArrivals(records, records.need(PurchaseOrders, purchase_id).suppliers_id)
  },
} satisfies Follower
