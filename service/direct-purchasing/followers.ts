// An agreed order is billed by a sales order and taken into stock by a purchase order. People write both by hand, and neither
// form says which direct order is meant: it is found here.
import { ANSWER } from '@/contract/direct-purchasing'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { isShipped, ORDER_STATE } from '@/contract/sales-orders'
import type { Follower } from '../books/followers'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import { PurchaseLines, type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import { SalesLines, SalesOrders } from '../sales-orders/tables'
import { type DirectOrder, DirectOrders } from './tables'

interface Counted {
  goods: string | number
  quantity: number
}

/** 1 where all goods and quantities agree; 0 where no more than half of what was ordered is there. */
function likeness(ordered: Counted[], written: Counted[]) {
  const met = ordered.filter(({ goods }) => written.some((line) => line.goods === goods))
  if (2 * met.length <= ordered.length) return 0
  const equal = met.filter(({ goods, quantity }) => written.some((line) => line.goods === goods && line.quantity === quantity))
  return (2 * met.length + equal.length) / (3 * Math.max(ordered.length, written.length))
}

/** The first of those with the highest score above 0. */
function likeliest(orders: DirectOrder[], score: (order: DirectOrder) => number) {
  const scores = orders.map(score)
  const best = Math.max(0, ...scores)
  return best ? orders[scores.indexOf(best)] : undefined
}

export function hasShipped(records: Records, { seller, sales_id }: DirectOrder) {
  const sale = sales_id ? records.of(seller).get(SalesOrders, sales_id) : undefined
  return !!sale && isShipped(sale.order_status)
}

function followSale(records: Records, sales_id: number) {
  const { shared } = records
  const seller = records.company!
  const before = shared.first(DirectOrders, { seller, sales_id })
  if (before) shared.change(DirectOrders, before.id, { sales_id: 0 })
  const sale = records.get(SalesOrders, sales_id)
  if (!sale || sale.order_status === ORDER_STATE.plan || sale.order_status === ORDER_STATE.refused) return

  const where = { seller, sales_id: 0, customer_id: sale.customer_id, status: ANSWER.agreed, add_time: { to: sale.written_at } }
  const unbilled = shared.find(DirectOrders, { where, order: ['id'] })
  if (!unbilled.length) return
  const sold = records.find(SalesLines, { where: { order_id: sales_id } }).map(({ goods_attr: goods, quantity }) => ({ goods, quantity }))
  const score = ({ lines }: DirectOrder) =>
    likeness(
      lines.map(({ goods_attr: goods, number: quantity }) => ({ goods, quantity })),
      sold,
    )
  const billed = unbilled.find((order) => order.id === before?.id && score(order)) ?? likeliest(unbilled, score)
  if (billed) shared.change(DirectOrders, billed.id, { sales_id })
}

const quantitiesOf = (lines: { quantity: number }[]) =>
  lines
    .map(({ quantity }) => quantity)
    .sort((one, other) => one - other)
    .join()

/**
 * A purchase has arrived. The two catalogues have only names in common, and not always those: where the buyer knows none of the
 * goods by name, it is the latest order that the seller has shipped in just these quantities.
 */
function followArrival(records: Records, { id, suppliers_id, scm_order_id }: PurchaseOrder) {
  const where = { buyer: records.company!, suppliers_id, purchase_id: 0, status: ANSWER.agreed }
  const awaited = records.shared.find(DirectOrders, { where, order: ['id'] })
  const shipped = awaited.filter((order) => hasShipped(records, order))
  const came = records.find(PurchaseLines, { where: { order_id: id } }).map(({ goods_name: goods, quantity }) => ({ goods, quantity }))
  const wanted = ({ lines }: DirectOrder) => lines.map(({ goods_name: goods, number: quantity }) => ({ goods, quantity }))
  const score = (order: DirectOrder) => likeness(wanted(order), came)
  const isNameless = (order: DirectOrder) =>
    quantitiesOf(wanted(order)) === quantitiesOf(came) &&
    !records.count(GoodsItems, { goods_name: order.lines.map((line) => line.goods_name), is_delete: 0 })
  // Goods may be at the door before the seller has said that they left; then all of them must agree.
  const arrived =
    awaited.find((order) => order.id === scm_order_id) ??
    likeliest([...shipped, ...awaited.filter((order) => score(order) === 1)], score) ??
    shipped.findLast(isNameless)
  if (arrived) records.shared.change(DirectOrders, arrived.id, { purchase_id: id })
}

function forgetArrival({ shared, company }: Records, { id, suppliers_id }: PurchaseOrder) {
  const order = shared.first(DirectOrders, { buyer: company!, suppliers_id, purchase_id: id })
  if (order) shared.change(DirectOrders, order.id, { purchase_id: 0 })
}

export default {
  sale: followSale,
  arrival(records, purchase_id) {
    const order = records.need(PurchaseOrders, purchase_id)
    if (order.status === PURCHASE_STATE.arrived) followArrival(records, order)
    else forgetArrival(records, order)
  },
} satisfies Follower
