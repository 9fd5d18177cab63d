// Whatever the two companies sell, buy or take back may cover another part of their direct orders.
import { ANSWER } from '@/contract/direct-purchasing'
import { addNumbers } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import type { Follower } from '../books/followers'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import { linesOf } from '../purchasing/lines'
import { type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { coverArrivals, coverLines, coverSales, loadsOf, named, ratioOf, uncover, uncoverReturned, unwantedOf } from './covering'
import { DirectOrders, DirectParts } from './tables'

const quantitiesOf = (quantities: number[]) =>
  quantities
    .filter((quantity) => quantity > 0)
    .sort((one, other) => one - other)
    .join()

/** Goods that the buyer calls otherwise are known by their quantities: all that is on its way of the latest order, or one load of it. */
function takeNameless(records: Records, { id, suppliers_id }: PurchaseOrder) {
  const { shared, company } = records
  const known = new Set(
    shared.find(DirectParts, { where: { party: company!, road: 'arrival', document_id: id } }).map(({ goods }) => goods),
  )
  const came = linesOf(records, id).filter((line) => !known.has(named(line.goods_name, line)))
  if (!came.length) return
  // In the units of the order, or in pieces.
  const amounts = [came.map(({ quantity }) => quantity), came.map((line) => addNumbers(line.quantity * line.unit_ratio))].map(quantitiesOf)
  const awaited = { buyer: company!, suppliers_id, purchase_id: 0, status: ANSWER.agreed }
  for (const order of shared.find(DirectOrders, { where: awaited, order: ['-id'] })) {
    const isNameless = order.lines.map(({ goods_name }) => !records.count(GoodsItems, { goods_name, is_delete: 0 }))
    const inUnits = (quantity: number, at: number) => addNumbers(quantity / ratioOf(records, order, order.lines[at]!))
    const load = loadsOf(records, order)
      .map((quantities) => quantities.map((quantity, at) => (isNameless[at] ? quantity : 0)))
      .find((quantities) => quantitiesOf(quantities.map(inUnits)) === amounts[0] || quantitiesOf(quantities) === amounts[1])
    if (load) return coverLines(records, 'arrival', order, id, load)
  }
}

export default {
  sale(records, sales_id) {
    const customers = uncover(records, 'sale', sales_id).map(({ customer_id }) => customer_id)
    const sale = records.get(SalesOrders, sales_id)
    for (const customer_id of new Set([...customers, sale?.customer_id ?? 0])) if (customer_id) coverSales(records, customer_id)
  },
  back(records, sales_id) {
    if (uncoverReturned(records, sales_id)) coverSales(records, records.need(SalesOrders, sales_id).customer_id)
  },
  warning(records, sales_id) {
    const { shared, company } = records
    const withdrawn = shared.first(DirectOrders, { seller: company!, sales_id, status: ANSWER.refused })
    const unwanted = withdrawn && unwantedOf(records, withdrawn)
    return unwanted ? `客户已撤回直采订单 ${withdrawn.order_sn}，请${unwanted === 'all' ? '不要' : '减去它的商品再'}发货` : ''
  },
  arrival(records, purchase_id) {
    uncover(records, 'arrival', purchase_id)
    const order = records.need(PurchaseOrders, purchase_id)
    coverArrivals(records, order.suppliers_id)
    if (order.status === PURCHASE_STATE.arrived) takeNameless(records, order)
  },
} satisfies Follower
