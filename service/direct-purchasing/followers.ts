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
import { coverArrivals, coverSales, coverWhole, hasShipped, leftOf, named, uncover, uncoverReturned, unwantedOf } from './covering'
import { DirectOrders, DirectParts } from './tables'

const quantitiesOf = (quantities: number[]) => quantities.sort((one, other) => one - other).join()

/** Goods that the buyer calls otherwise: it is the latest order that the seller has shipped, and of which just these quantities are left. */
function takeNameless(records: Records, { id, suppliers_id }: PurchaseOrder) {
  const { shared, company } = records
  const known = new Set(
    shared.find(DirectParts, { where: { party: company!, road: 'arrival', document_id: id } }).map(({ goods }) => goods),
  )
  const came = linesOf(records, id).filter((line) => !known.has(named(line.goods_name, line)))
  if (!came.length) return
  // In the units of the order, or in pieces.
  const amounts = [came.map(({ quantity }) => quantity), came.map((line) => addNumbers(line.quantity * line.unit_ratio))].map(quantitiesOf)
  const awaited = { buyer: company!, suppliers_id, purchase_id: 0, sales_id: { above: 0 }, status: ANSWER.agreed }
  const order = shared.find(DirectOrders, { where: awaited, order: ['id'] }).findLast((each) => {
    const left = leftOf(records, 'arrival', each)
    const lines = each.lines.filter((_, at) => left[at]! > 0)
    return (
      lines.length > 0 &&
      !records.count(GoodsItems, { goods_name: lines.map(({ goods_name }) => goods_name), is_delete: 0 }) &&
      (quantitiesOf(lines.map((line) => line.number)) === amounts[0] ||
        quantitiesOf(left.filter((quantity) => quantity > 0)) === amounts[1]) &&
      hasShipped(records, each)
    )
  })
  if (order) coverWhole(records, 'arrival', order, id)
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
