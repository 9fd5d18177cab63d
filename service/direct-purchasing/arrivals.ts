// What the buyer takes in of his direct orders. The two catalogues have only names in common. Goods whose name the other company lacks are
// known by their quantity: what has come of them in a row is just what the seller has billed of a line, or of all such lines.
import { ANSWER } from '@/contract/direct-purchasing'
import { addNumbers } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import { linesOf } from '../purchasing/lines'
import { type PurchaseLine, PurchaseOrders } from '../purchasing/tables'
import { cover, hasShipped, leftOf, matched, named, type Part, ratioOf, sumsOf } from './covering'
import { type DirectOrder, DirectOrders, DirectParts } from './tables'

interface Purchase {
  id: number
  order_sn: string
  /** when it arrived, or the end of the day on which it was written: no later order is meant */
  at: string
  order_id: number
  lines: PurchaseLine[]
}
type Match = (buyer: Records, awaited: DirectOrder[], purchases: Purchase[]) => Part[]

const byName: Match = (buyer, awaited, purchases) => {
  const ordered = awaited.flatMap((order) => order.lines.map((line) => ({ ...line, unit_ratio: ratioOf(buyer, order, line) })))
  const documents = purchases.map(({ lines, ...purchase }) => {
    const goods = lines.map((line) => {
      const { goods_name, unit, unit_ratio, quantity } = line
      // The buyer may count in 袋 what the seller counts in 斤.
      const same = ordered.find((each) => each.goods_name === goods_name && each.unit === unit)
      return { goods: named(goods_name, line), quantity: addNumbers(quantity * (same?.unit_ratio ?? unit_ratio)) }
    })
    return { ...purchase, goods }
  })
  return matched(buyer, 'arrival', awaited, documents)
}

const hasGoods = (records: Records, goods_name: string) => records.count(GoodsItems, { goods_name, is_delete: 0 }) > 0

/** What came in a row of some goods and is just so much: in pieces, or in the units of the order. */
function justSoMuch(lines: PurchaseLine[], pieces: number, ratio: number) {
  for (const attr of new Set(lines.map(({ goods_attr }) => goods_attr)))
    for (const unit of [0, ratio]) {
      const came = lines
        .filter(({ goods_attr }) => goods_attr === attr)
        .map(({ id, order_id, quantity, unit_ratio }) => ({ id, order_id, quantity: addNumbers(quantity * (unit || unit_ratio)) }))
      const sums = [0]
      for (const { quantity } of came) {
        const sum = addNumbers(sums.at(-1), quantity)
        const first = sums.indexOf(addNumbers(sum, -pieces))
        if (first >= 0) return came.slice(first, sums.length)
        sums.push(sum)
      }
    }
  return []
}

/** What the seller has billed and the buyer has not taken in of goods whose name he lacks. */
const unnamed = (buyer: Records, order: DirectOrder) => {
  const toBill = leftOf(buyer, 'sale', order)
  return leftOf(buyer, 'arrival', order).flatMap((toCome, position) => {
    const line = order.lines[position]!
    const left = addNumbers(toCome, -toBill[position]!)
    return left > 0 && !hasGoods(buyer, line.goods_name) ? { order, line, position, left } : []
  })
}

const byQuantity: Match = (buyer, awaited, purchases) => {
  const billed = awaited.flatMap((order) => unnamed(buyer, order))
  if (!billed.length) return []
  const own = { party: buyer.company!, road: 'arrival' } as const
  const noted = buyer.shared.find(DirectParts, { where: { ...own, document_id: purchases.map(({ id }) => id) } })
  const seller = buyer.of(awaited[0]!.seller)
  let spare = purchases
    .flatMap(({ at, lines }) => lines.map((line) => ({ ...line, at })))
    .filter(({ id, goods_name }) => !noted.some(({ goods }) => goods === `#${id}`) && !hasGoods(seller, goods_name))

  const parts: Part[] = []
  // Each line by itself, then all of the same goods, since several orders may come together.
  const together = billed.map(({ line }) => billed.filter((each) => each.line.goods_attr === line.goods_attr))
  for (const wanted of [...billed.map((one) => [one]), ...together]) {
    const meant = spare.filter(({ at, amount }) => wanted.some(({ order, line }) => at >= order.add_time && (amount || !line.amount)))
    const { order, line } = wanted[0]!
    const taken = justSoMuch(meant, addNumbers(...wanted.map(({ left }) => left)), ratioOf(buyer, order, line))
    spare = spare.filter(({ id }) => taken.every((each) => each.id !== id))
    for (const { id, order_id: document_id, quantity } of taken) {
      let rest = quantity
      for (const one of wanted) {
        const covered = Math.min(rest, one.left)
        const part = { ...own, document_id, order_id: one.order.id, line: one.position, goods: `#${id}`, quantity: covered }
        if (covered > 0) parts.push(part)
        rest = addNumbers(rest, -covered)
        one.left = addNumbers(one.left, -covered)
      }
    }
  }
  return parts
}

/** The orders that wait for a supplier's goods, first those that he has shipped, and the purchases that have arrived from him, or are to. */
function bothSides(buyer: Records, suppliers_id: number, isHere: boolean): [DirectOrder[], Purchase[]] {
  const where = { buyer: buyer.company!, suppliers_id, purchase_id: 0, status: ANSWER.agreed }
  const orders = buyer.shared.find(DirectOrders, { where, order: ['id'] })
  if (!orders.length) return [[], []]
  const state = isHere
    ? { status: PURCHASE_STATE.arrived, arrival_time: { from: orders[0]!.add_time } }
    : { status: [PURCHASE_STATE.waits, PURCHASE_STATE.passed] }
  const purchases = buyer.find(PurchaseOrders, { where: { suppliers_id, ...state }, order: ['arrival_time', 'id'] })
  // Who writes no purchases may wait for thousands of orders.
  if (!purchases.length) return [[], []]
  const shipped = orders.filter((order) => hasShipped(buyer, order))
  return [
    [...shipped, ...orders.filter((order) => !shipped.includes(order))],
    purchases.map(({ id, order_sn, arrival_time, written_at, scm_order_id: order_id }) => {
      return { id, order_sn, at: arrival_time || `${written_at.slice(0, 10)} 24`, order_id, lines: linesOf(buyer, id) }
    }),
  ]
}

/** Takes in what has arrived from a supplier since it was ordered. */
export function coverArrivals(buyer: Records, suppliers_id: number) {
  const sides = bothSides(buyer, suppliers_id, true)
  for (const match of [byName, byQuantity]) cover(buyer, 'arrival', match(buyer, ...sides))
}

/** What purchases that are still to arrive will take in of an order: their numbers, and whether more has to be bought for the rest. */
export function awaitedBy(buyer: Records) {
  // Worked out once for all orders of a list.
  const suppliers = new Map<number, { purchases: Purchase[]; parts: Part[] }>()
  function from(suppliers_id: number) {
    const [awaited, purchases] = bothSides(buyer, suppliers_id, false)
    const found = { purchases, parts: [byName, byQuantity].flatMap((match) => match(buyer, awaited, purchases)) }
    suppliers.set(suppliers_id, found)
    return found
  }
  return (order: DirectOrder) => {
    const { purchases, parts } = suppliers.get(order.suppliers_id) ?? from(order.suppliers_id)
    const its = parts.filter(({ order_id }) => order_id === order.id)
    const covered = sumsOf(order, its)
    return {
      purchase_sn: purchases.flatMap(({ id, order_sn }) => (its.some((part) => part.document_id === id) ? order_sn : [])).join('、'),
      lacks_purchase: leftOf(buyer, 'arrival', order).some((quantity, at) => quantity > covered[at]!),
    }
  }
}
