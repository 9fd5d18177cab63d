// Whatever the two companies sell, buy or take back may cover another part of their direct orders.
import { ANSWER } from '@/contract/direct-purchasing'
import { PURCHASE_STATE } from '@/contract/purchasing'
import type { Follower } from '../books/followers'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import { linesOf } from '../purchasing/lines'
import { type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { coverArrivals, coverSales, coverWhole, hasShipped, uncover } from './covering'
import { DirectOrders, DirectParts } from './tables'

const quantitiesOf = (quantities: number[]) => quantities.sort((one, other) => one - other).join()

/** Where the buyer knows none of the goods by name, it is the latest order that the seller has shipped in just these quantities. */
function takeNameless(records: Records, { id, suppliers_id }: PurchaseOrder) {
  const { shared, company } = records
  if (shared.first(DirectParts, { party: company!, road: 'arrival', document_id: id })) return
  const came = quantitiesOf(linesOf(records, id).map(({ quantity }) => quantity))
  const awaited = { buyer: company!, suppliers_id, purchase_id: 0, sales_id: { above: 0 }, status: ANSWER.agreed }
  const order = shared
    .find(DirectOrders, { where: awaited, order: ['id'] })
    .filter(({ lines }) => quantitiesOf(lines.map(({ number }) => number)) === came)
    .filter(({ lines }) => !records.count(GoodsItems, { goods_name: lines.map(({ goods_name }) => goods_name), is_delete: 0 }))
    .findLast((each) => hasShipped(records, each))
  if (order) coverWhole(records, 'arrival', order, id)
}

export default {
  sale(records, sales_id) {
    const customers = uncover(records, 'sale', sales_id).map(({ customer_id }) => customer_id)
    const sale = records.get(SalesOrders, sales_id)
    for (const customer_id of new Set([...customers, sale?.customer_id ?? 0])) if (customer_id) coverSales(records, customer_id)
  },
  arrival(records, purchase_id) {
    uncover(records, 'arrival', purchase_id)
    const order = records.need(PurchaseOrders, purchase_id)
    coverArrivals(records, order.suppliers_id)
    if (order.status === PURCHASE_STATE.arrived) takeNameless(records, order)
  },
} satisfies Follower
