// Runs the log of some goods once more, in all warehouses at once, as if what has gone back had never come.
import { BILL_KINDS } from '@/contract/books'
import { sumOf } from '@/contract/money'
import type { Records } from '../core/store'
import { GoodsItems, purchasePrice, Variants } from './tables/goods'
import { type StockMovement, StockRows, type StoredStock } from './tables/stock'

const FIELDS = ['stock_id', 'quantity', 'value', 'bill_kind', 'undoes', 'of'] as const
export type Step = Pick<StockMovement, 'id' | (typeof FIELDS)[number]>
type Pile = Pick<Step, 'quantity' | 'value'> & {
  /** what one was worth when there last were any */
  average: number
}

export interface History {
  steps: Step[]
  /** what lay in each stock row before them */
  start: Map<number, Pile>
}

const NONE: number[] = []

/** Quantities add up without binary dust, thousands of them in no time. */
const clean = (quantity: number) => Math.round(quantity * 1e6) / 1e6

/** The movements that a step ends: the one that it undoes, or those that had brought what now goes back to its supplier. */
export function endedBy({ bill_kind, quantity, undoes, of }: Omit<Step, 'id'>): number[] {
  // The goods of a transfer that is undone only travel on.
  if (bill_kind === 'transfer') return NONE
  return undoes ? [undoes] : quantity < 0 ? (of ?? NONE) : NONE
}

function readSteps(records: Records, goods_attr: number, from: number, below: number): Step[] {
  const [found] = records.select<{ steps: string }>({
    // All in one text: as many rows would take half as long again.
    columns: `json_group_array(json_array(id, json_extract(data, ${FIELDS.map((field) => `'$.${field}'`).join()}))) AS steps`,
    from: 'stock_movements',
    // The plus keeps SQLite from reading all goods in the order of their ids.
    where: [['goods_attr = ? AND +id >= ? AND +id < ?', goods_attr, from, below]],
    order: 'id',
  })
  const steps = (JSON.parse(found!.steps) as [number, [number, number, number, Step['bill_kind'], number, number[]?]][])
    .map(([id, [stock_id, quantity, value, bill_kind, undoes, of]]) => ({ id, stock_id, quantity, value, bill_kind, undoes, of }))
    .sort((one, other) => one.id - other.id)
  // What has gone back since may have come earlier.
  const first = steps.flatMap(endedBy).reduce((one, other) => Math.min(one, other), from)
  return first < from ? [...readSteps(records, goods_attr, first, from), ...steps] : steps
}

/** What has happened to some goods from that movement on. */
export function historySince(records: Records, { gid, goods_attr }: Pick<StoredStock, 'gid' | 'goods_attr'>, from: number): History {
  const steps = readSteps(records, goods_attr, from, Number.MAX_SAFE_INTEGER)
  const average = purchasePrice(records.need(GoodsItems, gid), records.get(Variants, goods_attr))
  const rows = records.find(StockRows, { where: { goods_attr } })
  const start = new Map<number, Pile>(rows.map(({ id, goods_number: quantity, value }) => [id, { quantity, value, average }]))
  for (const { stock_id, quantity, value } of steps) {
    // The row of a deleted warehouse was empty when it went.
    const after = start.get(stock_id) ?? { quantity: 0, value: 0 }
    start.set(stock_id, { quantity: clean(after.quantity - quantity), value: after.value - value, average })
  }
  for (const pile of start.values()) remember(pile)
  return { steps, start }
}

function remember(pile: Pile) {
  if (pile.quantity > 0) pile.average = pile.value / pile.quantity
}

/** What went back and what had brought it cancel out. Where others went in its place, these count as moved to where it had come. */
function withoutReturned(log: Step[]): Step[] {
  const ends = log.filter((step) => endedBy(step).length)
  if (!ends.length) return log
  const touched = new Set(ends.flatMap((step) => [step.id, ...endedBy(step)]))
  const left = new Map(log.filter(({ id }) => touched.has(id)).map((step) => [step.id, { ...step }]))
  const inItsPlace = new Map<number, Step[]>(ends.map(({ id }) => [id, []]))
  for (const end of ends)
    for (const id of endedBy(end)) {
      const [back, came] = [left.get(end.id)!, left.get(id)]
      if (!came || came.quantity * back.quantity >= 0) continue
      const pieces = Math.sign(came.quantity) * Math.min(Math.abs(came.quantity), Math.abs(back.quantity))
      for (const [step, quantity] of [
        [came, clean(came.quantity - pieces)],
        [back, clean(back.quantity + pieces)],
      ] as const)
        Object.assign(step, { quantity, value: Math.round((step.value * quantity) / step.quantity) })
      if (came.stock_id === back.stock_id) continue
      const moved = { ...end, id: 0, bill_kind: 'transfer', of: undefined } as const
      inItsPlace.get(end.id)!.push({ ...moved, quantity: -pieces }, { ...moved, quantity: pieces, stock_id: came.stock_id })
    }
  return log.flatMap((step) =>
    touched.has(step.id) ? [left.get(step.id)!, ...(inItsPlace.get(step.id) ?? [])] : step.quantity ? step : [],
  )
}

/** An empty row is worth nothing. What stays in one is worth something, unless it came for nothing. */
export function withinWorth({ value }: Pick<Pile, 'value'>, change: number, average: number, balance: number) {
  if (!balance) return -value
  return change < 0 && value + change <= 0 ? average : change
}

/** Where goods had been before, in a warehouse or with a customer or colleague: they come at what they cost there. */
function cameFrom({ bill_kind, quantity, undoes, of }: Step, before?: Step): number[] {
  // A transfer is booked as two movements in a row.
  if (bill_kind === 'transfer' && quantity > 0) return before?.quantity === -quantity ? [before.id] : NONE
  return undoes ? [undoes] : quantity > 0 ? (of ?? NONE) : NONE
}

const isBought = ({ bill_kind, quantity, undoes, of }: Step) => quantity > 0 && bill_kind !== 'transfer' && !undoes && !of

/** What one piece of each movement cost, by its id, and what lies in each stock row in the end; also the `usual` price when some `came`. */
export function replay({ steps: log, start }: History, came?: number) {
  const steps = withoutReturned(log)
  const prices = new Map<number, number>()
  const rows = new Map([...start].map(([id, pile]) => [id, { ...pile }]))
  const bought = steps.filter(isBought)
  let usual = 0
  let arrived = 0

  /** Without the others there may be too few. Then the next that are bought were taken, or else some that lie in any warehouse. */
  function priceOfMissing(pieces: number) {
    const taken = { quantity: 0, value: 0 }
    for (const { quantity, value } of arrived < bought.length ? bought.slice(arrived) : rows.values()) {
      taken.quantity += quantity
      taken.value += value
      if (taken.quantity >= pieces) break
    }
    return taken.quantity > 0 ? taken.value / taken.quantity : undefined
  }
  /** What went on to another warehouse was only lent: no others were taken for it. */
  function worthOf({ quantity, value, bill_kind }: Step, row: Pile) {
    const [pieces, there] = [-quantity, Math.max(0, row.quantity)]
    const used = bill_kind === 'transfer' ? 0 : pieces
    const missing = clean(there ? Math.max(0, used - there) : used || pieces)
    if (!missing) return Math.round(row.average * pieces)
    const price = priceOfMissing(missing) ?? value / quantity
    return Math.round(((row.average * there + price * missing) / (there + missing)) * pieces)
  }

  let before: Step | undefined
  for (const step of steps) {
    const { id, stock_id, quantity, bill_kind, undoes, of } = step
    if (step === bought[arrived]) arrived++
    const row = rows.get(stock_id)!
    if (id === came) usual = row.average || (priceOfMissing(1) ?? 0)
    if (!quantity && !step.value) continue
    const balance = clean(row.quantity + quantity)
    const from = cameFrom(step, before)
    const isKnown = from.length > 0 && from.every((other) => prices.has(other))
    let value = isKnown ? Math.round((quantity * sumOf(from, (other) => prices.get(other)!)) / from.length) : step.value
    if (quantity < 0) {
      const average = -worthOf(step, row)
      const hasPrice = isKnown || undoes || BILL_KINDS[bill_kind].trade === 'purchase'
      value = withinWorth(row, hasPrice ? value : average, average, balance)
    } else if (of?.length === 0) value = Math.round(row.average * quantity)
    prices.set(id, value / quantity)
    // What fills up a row brings only what is left over.
    row.value = row.quantity < 0 && balance >= 0 ? Math.round((value / quantity) * balance) : row.value + value
    row.quantity = balance
    remember(row)
    before = step
  }
  return { prices, usual, rows }
}
