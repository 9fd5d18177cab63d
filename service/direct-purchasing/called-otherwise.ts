// Goods that the buyer calls otherwise than the seller are known by their number: just as many of some goods came, at once or in a row, as he
// was billed. So 30 pieces have come with an arrival of 30, or of 20 and 10, but not with one of 40: that was something else.
import { addNumbers } from '@/contract/money'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import type { PurchaseLine } from '../purchasing/tables'
import { comingOf, type Part, ratioOf } from './covering'
import { type DirectLine, type DirectOrder, DirectParts } from './tables'

/** A line of a purchase, and when that came. */
type Came = PurchaseLine & { at: string }

/** So many pieces of an order's line were billed and are still to come. */
interface Billed {
  order: DirectOrder
  position: number
  line: DirectLine
  pieces: number
}

const hasGoods = (records: Records, goods_name: string) => records.count(GoodsItems, { goods_name, is_delete: 0 }) > 0

const billedOf = (buyer: Records, order: DirectOrder): Billed[] =>
  comingOf(buyer, order)
    .map((pieces, position) => ({ order, position, line: order.lines[position]!, pieces }))
    .filter(({ line, pieces }) => pieces > 0 && !hasGoods(buyer, line.goods_name))

/** The arrivals in a row, of the same goods, that bring just as many pieces as were billed. `came` has the same goods side by side. */
function justAsMany(came: Came[], billed: Billed[], ratio: number) {
  const meant = came.filter(({ at, amount }) => billed.some(({ order, line }) => at >= order.add_time && (amount || !line.amount)))
  // The buyer may count in his own pieces, or in the unit that he ordered in.
  for (const piecesOf of [(line: Came) => line.quantity * line.unit_ratio, (line: Came) => line.quantity * ratio])
    for (const first of meant.keys()) {
      const row = []
      let missing = addNumbers(...billed.map(({ pieces }) => pieces))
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
  const billed = awaited.flatMap((order) => billedOf(buyer, order))
  if (!billed.length) return []
  const seller = buyer.of(awaited[0]!.seller)
  const own = { party: buyer.company!, road: 'arrival' } as const
  const noted = buyer.shared.find(DirectParts, { where: { ...own, document_id: purchases.map(({ id }) => id) } })
  let spare = purchases
    .flatMap(({ at, lines }) => lines.map((line) => ({ ...line, at })))
    .filter(({ id, goods_name }) => !noted.some(({ goods }) => goods === `#${id}`) && !hasGoods(seller, goods_name))
    .sort((one, other) => one.goods_attr - other.goods_attr)

  // Each line by itself, then all of the same goods, since several orders may come together.
  const together = billed.map(({ line }) => billed.filter((each) => each.line.goods_attr === line.goods_attr))
  return [...billed.map((one) => [one]), ...together].flatMap((load) => {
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
