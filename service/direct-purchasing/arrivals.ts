// What the buyer has taken in of his direct orders, and what he has written to take in. The two catalogues have only names in common.
import { ANSWER } from '@/contract/direct-purchasing'
import { addNumbers } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import type { Records } from '../core/store'
import { linesOf } from '../purchasing/lines'
import { type PurchaseLine, type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import { byNumber } from './called-otherwise'
import { cover, leftOf, matched, named, type Part, ratioOf, sumsOf } from './covering'
import { type DirectOrder, DirectOrders } from './tables'

interface Purchase extends Pick<PurchaseOrder, 'id' | 'order_sn' | 'arrival_time'> {
  /** when it arrived, or the end of the day on which it was written: no later order is meant */
  at: string
  order_id: number
  lines: PurchaseLine[]
}

/** The orders that wait for a supplier's goods, and what has come from him since, then what is `written` to come. */
function bothSides(buyer: Records, suppliers_id: number, written = false): [DirectOrder[], Purchase[]] {
  const where = { buyer: buyer.company!, suppliers_id, purchase_id: 0, status: ANSWER.agreed }
  const orders = buyer.shared.find(DirectOrders, { where, order: ['id'] })
  if (!orders.length) return [[], []]
  const find = (state: object, limit?: number) =>
    buyer.find(PurchaseOrders, { where: { suppliers_id, ...state }, order: ['-arrival_time', '-id'], limit }).reverse()
  const toCome = written ? find({ status: [PURCHASE_STATE.waits, PURCHASE_STATE.passed] }) : []
  // A buyer who writes no purchases may have thousands of orders waiting.
  if (written && !toCome.length) return [[], []]
  // Beside what is to come, only the latest arrivals matter: they may be the first part of the same goods.
  const arrived = find({ status: PURCHASE_STATE.arrived, arrival_time: { from: orders[0]!.add_time } }, written ? 50 : undefined)
  const found = [...arrived, ...toCome]
  if (!found.length) return [[], []]
  const purchases = found.map(({ id, order_sn, arrival_time, written_at, scm_order_id: order_id }): Purchase => {
    return { id, order_sn, arrival_time, at: arrival_time || `${written_at.slice(0, 10)} 24`, order_id, lines: [] }
  })
  const byId = new Map(purchases.map((purchase) => [purchase.id, purchase]))
  for (const line of linesOf(buyer, [...byId.keys()])) byId.get(line.order_id)!.lines.push(line)
  return [orders, purchases]
}

function byName(buyer: Records, awaited: DirectOrder[], purchases: Purchase[]): Part[] {
  const ordered = awaited.flatMap((order) => order.lines.map((line) => ({ ...line, unit_ratio: ratioOf(buyer, order, line) })))
  // The buyer may count in 袋 what the seller counts in 斤.
  const piecesOf = ({ goods_name, unit, unit_ratio, quantity }: PurchaseLine) =>
    addNumbers(quantity * (ordered.find((line) => line.goods_name === goods_name && line.unit === unit)?.unit_ratio ?? unit_ratio))
  const documents = purchases.map(({ id, at, order_id, lines }) => {
    return { id, at, order_id, goods: lines.map((line) => ({ goods: named(line.goods_name, line), quantity: piecesOf(line) })) }
  })
  return matched(buyer, 'arrival', awaited, documents)
}

/** Takes in what has arrived from a supplier since it was ordered. */
export function coverArrivals(buyer: Records, suppliers_id: number) {
  const sides = bothSides(buyer, suppliers_id)
  for (const match of [byName, byNumber]) cover(buyer, 'arrival', match(buyer, ...sides))
}

/** What purchases that are still to arrive will take in of an order: their numbers, and whether more has to be bought for the rest. */
export function awaitedBy(buyer: Records) {
  // Worked out once for all orders of a list.
  const suppliers = new Map<number, { purchases: Purchase[]; parts: Part[] }>()
  function from(suppliers_id: number) {
    const [awaited, purchases] = bothSides(buyer, suppliers_id, true)
    const found = { purchases, parts: [byName, byNumber].flatMap((match) => match(buyer, awaited, purchases)) }
    suppliers.set(suppliers_id, found)
    return found
  }
  return (order: DirectOrder) => {
    const { purchases, parts } = suppliers.get(order.suppliers_id) ?? from(order.suppliers_id)
    const its = parts.filter(({ order_id }) => order_id === order.id)
    const covered = sumsOf(order, its)
    const toCome = purchases.filter(({ id, arrival_time }) => !arrival_time && its.some(({ document_id }) => document_id === id))
    return {
      purchase_sn: toCome.map(({ order_sn }) => order_sn).join('、'),
      lacks_purchase: leftOf(buyer, 'arrival', order).some((quantity, at) => quantity > covered[at]!),
    }
  }
}
