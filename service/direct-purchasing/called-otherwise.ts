// Goods that the buyer calls otherwise than the seller are known by their number: he takes in just as many of some goods, at once or in a row,
// as were shipped. So 30 pieces have come with an arrival of 30, or of 20 and 10, but not with one of 40: that was something else.
import { addNumbers } from '@/contract/money'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import type { PurchaseLine } from '../purchasing/tables'
import { comingOf, type Part, ratioOf } from './covering'
import { type DirectLine, type DirectOrder, DirectParts } from './tables'

/** So many pieces of an order's line were shipped and have not come by the seller's name. */
interface Coming {
  order: DirectOrder
  position: number
  line: DirectLine
  pieces: number
}
/** A line of a purchase, and when that came. */
type Came = PurchaseLine & { at: string }

const hasGoods = (records: Records, goods_name: string) => records.count(GoodsItems, { goods_name, is_delete: 0 }) > 0

/** The first row of arrivals of the same goods, which lie side by side, that brings just as many pieces as are coming. */
function justAsMany(arrivals: Came[], coming: Coming[], ratio: number) {
  const meant = arrivals.filter(({ at, amount }) => coming.some(({ order, line }) => at >= order.add_time && (amount || !line.amount)))
  // The buyer may count in his own pieces, or in the unit that he ordered in.
  for (const piecesOf of [(line: Came) => line.quantity * line.unit_ratio, (line: Came) => line.quantity * ratio])
    for (const first of meant.keys()) {
      const row = []
      let missing = addNumbers(...coming.map(({ pieces }) => pieces))
      for (let at = first; missing > 0 && meant[at]?.goods_attr === meant[first]!.goods_attr; at++) {
        const pieces = addNumbers(piecesOf(meant[at]!))
        row.push({ ...meant[at]!, pieces })
        missing = addNumbers(missing, -pieces)
      }
      if (!missing) return row
    }
  return []
}

export function byNumber(buyer: Records, awaited: DirectOrder[], purchases: { id: number; at: string; lines: PurchaseLine[] }[]): Part[] {
  const coming = awaited.flatMap((order): Coming[] =>
    comingOf(buyer, order)
      .map((pieces, position) => ({ order, position, line: order.lines[position]!, pieces }))
      .filter(({ line, pieces }) => pieces && !hasGoods(buyer, line.goods_name)),
  )
  if (!coming.length) return []
  const seller = buyer.of(awaited[0]!.seller)
  const own = { party: buyer.company!, road: 'arrival' } as const
  const noted = buyer.shared.find(DirectParts, { where: { ...own, document_id: purchases.map(({ id }) => id) } })
  let spare = purchases
    .flatMap(({ at, lines }) => lines.map((line) => ({ ...line, at })))
    .filter(({ id, goods_name }) => !noted.some(({ goods }) => goods === `#${id}`) && !hasGoods(seller, goods_name))
    .sort((one, other) => one.goods_attr - other.goods_attr)

  // Each line by itself, then all of the same goods, since several orders may come together.
  const together = coming.map(({ line }) => coming.filter((each) => each.line.goods_attr === line.goods_attr))
  return [...coming.map((one) => [one]), ...together].flatMap((load) => {
    const row = justAsMany(spare, load, ratioOf(buyer, load[0]!.order, load[0]!.line))
    spare = spare.filter(({ id }) => row.every((each) => each.id !== id))
    return row.flatMap(({ id, order_id: document_id, pieces }) =>
      load.flatMap((one) => {
        const quantity = Math.min(pieces, one.pieces)
        pieces = addNumbers(pieces, -quantity)
        one.pieces = addNumbers(one.pieces, -quantity)
        return quantity ? { ...own, document_id, order_id: one.order.id, line: one.position, goods: `#${id}`, quantity } : []
      }),
    )
  })
}
