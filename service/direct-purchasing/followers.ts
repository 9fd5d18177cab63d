// Whatever the two companies sell, buy or take back may cover another part of their direct orders.
import { ANSWER } from '@/contract/direct-purchasing'
import type { Follower } from '../books/followers'
import type { Records } from '../core/store'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { coverArrivals } from './arrivals'
import { coverSales, holdsUnwanted, uncover, uncoverReturned } from './covering'
import { DirectApplications, DirectOrders, DirectParts } from './tables'

/** What the buyer has taken in may have waited for the seller to ship it, or for the rest to come back. */
function coverAnew(seller: Records, customer_id: number) {
  coverSales(seller, customer_id)
  const { shared, company } = seller
  for (const his of shared.find(DirectApplications, { where: { seller: company!, status: ANSWER.agreed } }))
    if (his.customer_id === customer_id) coverArrivals(seller.of(his.buyer), his.suppliers_id)
}

/** Read by whoever ships the sale, and by whoever still writes it. Only people know what its goods are for: it may hold more than was ordered. */
const takeOff = (which: string) => `这张单里如果有${which}的商品，请先去掉；没有别的商品就不用这张单了`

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
    const refused = shared.find(DirectOrders, { where: { seller: company!, sales_id, status: ANSWER.refused } })
    for (const order of [...refused, ...shared.find(DirectOrders, { where: { seller: company!, id: named } })]) {
      if (!holdsUnwanted(records, order, sales_id)) continue
      if (order.withdrawn) return `客户已撤回直采订单 ${order.order_sn}，${takeOff('为它开')}`
      const serves = shared.count(DirectParts, { party: company!, road: 'sale', document_id: sales_id, order_id: order.id })
      const billed = serves ? undefined : records.get(SalesOrders, order.sales_id)
      if (billed) return `直采订单 ${order.order_sn} 已由销售单 ${billed.order_sn} 开单，${takeOff('重复')}`
    }
    return ''
  },
  arrival(records, purchase_id) {
    uncover(records, 'arrival', purchase_id)
    coverArrivals(records, records.need(PurchaseOrders, purchase_id).suppliers_id)
  },
} satisfies Follower
