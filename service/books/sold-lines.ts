// What customers were sold, by whichever document. Every road that takes goods back counts on these lines, so that they come back once.
// An area that sells goods says in a file `sold-goods.ts` how its lines are found and counted: it exports a `SoldKind` by default.
import { addNumbers, plainNumber } from '@/contract/money'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import type { Priced } from './returns'
import type { DocumentKey } from './settlement'
import type { SoldGoods } from './trade'

/** A line of an order whose goods have left. Its amount is what was really asked for them. */
export interface SoldLine extends Priced {
  id: number
  order: DocumentKey
  /** when it was ordered, and when the goods left */
  add_time: string
  moved: string
  goods_name: string
  unit: string
  /** base units: what came back, what is asked back, and what still can be */
  returned: number
  returning: number
  left: number
  /** fen of all goods of the order that have not come back */
  goodsLeft: number
  /** by what the logs know it */
  booked: Omit<SoldGoods, 'quantity'>
}

/** One line, those of an order, or what a customer got of a specification. */
export type SoldWhere = { id: number } | { order_id: number } | { customer_id: number; goods_attr: number }

export type BackCounts = Pick<SoldLine, 'returning' | 'returned'>

export interface SoldKind {
  /** a code of `SETTLED_TYPE`: that of its orders */
  type: number
  /** the newest first */
  find(records: Records, where: SoldWhere): SoldLine[]
  /** adds to the counts of a line, and takes off them */
  count(records: Records, id: number, more: BackCounts): void
}

/** So many base units of a sold line. */
export interface Claim {
  /** a code of `SETTLED_TYPE` */
  type: number
  sold_id: number
  quantity: number
}

const kinds = () => collected<SoldKind>('sold-goods.ts')
const kindOf = (type: number) => kinds().find((kind) => kind.type === type)!

export const soldLine = (records: Records, { type, sold_id }: Pick<Claim, 'type' | 'sold_id'>): SoldLine =>
  kindOf(type).find(records, { id: sold_id })[0] ?? refuse('没有找到原销售单')

export const soldLinesOf = (records: Records, { type, id }: DocumentKey) => kindOf(type).find(records, { order_id: id })

/** What a customer had got of a specification by then, the newest first. Nobody gives back what he has bought since. */
export const soldTo = (records: Records, customer_id: number, goods_attr: number, until = clock.now()): SoldLine[] =>
  kinds()
    .flatMap((kind) => kind.find(records, { customer_id, goods_attr }))
    .filter(({ moved }) => moved <= until)
    .sort((one, other) => other.add_time.localeCompare(one.add_time))

export function refuseBeyondLeft({ goods_name, unit, left, ...sold }: SoldLine, quantity: number) {
  const others = left < sold.quantity ? '，其余已经退回或正在退货' : ''
  if (quantity > left) refuse(`“${goods_name}”最多还能退${plainNumber(left)}${unit}${others}`)
}

/** Moves goods between the two counts of their line, onto one or off one. */
export function countBack(records: Records, claim: Claim, { from, to }: { from?: keyof BackCounts; to?: keyof BackCounts }) {
  const { type, sold_id, quantity } = claim
  if (!from) refuseBeyondLeft(soldLine(records, claim), quantity)
  const more = (count: keyof BackCounts) => addNumbers(count === to ? quantity : 0, count === from ? -quantity : 0)
  kindOf(type).count(records, sold_id, { returning: more('returning'), returned: more('returned') })
}
