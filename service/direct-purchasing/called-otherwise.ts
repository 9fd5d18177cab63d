// Goods that the buyer calls otherwise than the seller are known by number and price: he takes in just as many of some goods, at once or in a
// row, as were shipped, and for about as much. So 30 pieces have come with an arrival of 30, or of 20 and 10, but not with one of 40.
import { isFarFrom } from '@/contract/far-prices'
import { addNumbers } from '@/contract/money'
import { GoodsItems } from '../books/tables/goods'
import type { Records } from '../core/store'
import type { PurchaseLine } from '../purchasing/tables'
import { comingOf, type Part, ratioOf } from './covering'
import { type DirectLine, type DirectOrder, DirectParts } from './tables'

/** So many pieces of an order's line were shipped and are still to come. */
interface Coming {
  order: DirectOrder
  position: number
  line: DirectLine
  pieces: number
}
/** A line of a purchase, and when that came. */
type Came = PurchaseLine & { at: string }

/** Leaves out what goods of this company are called. */
function unknownTo<T>(records: Records, list: T[], nameOf: (each: T) => string): T[] {
  const known = records.find(GoodsItems, { where: { goods_name: [...new Set(list.map(nameOf))], is_delete: 0 } })
  const names = new Set(known.map(({ goods_name }) => goods_name))
  return list.filter((each) => !names.has(nameOf(each)))
}

/** The first lines in a row that hold just so many pieces. The same goods lie side by side. */
function justSoMany<T extends { goods_attr: number; pieces: number }>(lines: T[], wanted: number): T[] {
  let sum = 0
  /** where so many had come before */
  const before = new Map<number, number>()
  for (const [at, { goods_attr, pieces }] of lines.entries()) {
    if (goods_attr !== lines[at - 1]?.goods_attr) before.clear()
    before.set(sum, at)
    sum = addNumbers(sum, pieces)
    const first = before.get(addNumbers(sum, -wanted))
    if (first !== undefined) return lines.slice(first, at + 1)
  }
  return []
}

/** What came for one line, or for those of several orders for the same goods. */
function cameFor(buyer: Records, coming: Coming[], arrivals: Came[]) {
  const [{ order, line }] = coming as [Coming]
  const ratio = ratioOf(buyer, order, line)
  const price = line.amount / line.number / ratio
  const wanted = addNumbers(...coming.map(({ pieces }) => pieces))
  // The buyer may count in his own pieces, or in the unit that he ordered in.
  for (const ratioFor of [({ unit_ratio }: Came) => unit_ratio, () => ratio]) {
    const meant = arrivals.flatMap((each) => {
      const pieces = addNumbers(each.quantity * ratioFor(each))
      return each.at >= order.add_time && !isFarFrom(each.amount / pieces, price) ? { ...each, pieces } : []
    })
    const came = justSoMany(meant, wanted)
    if (came.length) return came
  }
  return []
}

export function byNumber(buyer: Records, awaited: DirectOrder[], purchases: { id: number; at: string; lines: PurchaseLine[] }[]): Part[] {
  const shipped = awaited.flatMap((order) =>
    comingOf(buyer, order).map((pieces, position): Coming => ({ order, position, line: order.lines[position]!, pieces })),
  )
  const coming = unknownTo(
    buyer,
    shipped.filter(({ pieces }) => pieces),
    ({ line }) => line.goods_name,
  )
  if (!coming.length) return []

  const own = { party: buyer.company!, road: 'arrival' } as const
  const noted = buyer.shared.find(DirectParts, { where: { ...own, document_id: purchases.map(({ id }) => id) } })
  const used = new Set(noted.map(({ goods }) => goods))
  const arrivals = purchases.flatMap(({ at, lines }) => lines.map((line) => ({ ...line, at }))).filter(({ id }) => !used.has(`#${id}`))
  let spare = unknownTo(buyer.of(awaited[0]!.seller), arrivals, ({ goods_name }) => goods_name)
  spare.sort((one, other) => one.goods_attr - other.goods_attr)

  // Each line by itself, then all of the same goods, since several orders may come together.
  const together = coming
    .map(({ line }) => coming.filter((each) => each.line.goods_attr === line.goods_attr))
    .filter(({ length }) => length > 1)
  return [...coming.map((one) => [one]), ...together].flatMap((load) => {
    const came = cameFor(buyer, load, spare)
    spare = spare.filter(({ id }) => came.every((each) => each.id !== id))
    return came.flatMap(({ id, order_id: document_id, pieces }) =>
      load.flatMap((one) => {
        const quantity = Math.min(pieces, one.pieces)
        pieces = addNumbers(pieces, -quantity)
        one.pieces = addNumbers(one.pieces, -quantity)
        return quantity ? { ...own, document_id, order_id: one.order.id, line: one.position, goods: `#${id}`, quantity } : []
      }),
    )
  })
}
