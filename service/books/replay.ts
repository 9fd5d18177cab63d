// What would the goods have cost without those that went back to their supplier? This runs their log once more without these, in all
// warehouses at once.
import { BILL_KINDS } from '@/contract/books'
import { sumOf } from '@/contract/money'
import type { Records } from '../core/store'
import { GoodsItems, purchasePrice, Variants } from './tables/goods'
import { type StockMovement, StockRows, type StoredStock } from './tables/stock'

const FIELDS = ['stock_id', 'quantity', 'value', 'bill_kind', 'undoes', 'of', 'instead'] as const
export type Step = Pick<StockMovement, 'id' | (typeof FIELDS)[number]>
type Pile = Pick<Step, 'quantity' | 'value'> & {
  /** what one was worth when there last were any */
  average: number
  /** whether there ever were: else the average is the price on the goods' card */
  held?: boolean
}

export interface History {
  steps: Step[]
  /** what lay in each stock row before them */
  start: Map<number, Pile>
}

const NONE: number[] = []

/** Goods whose price was corrected have cost the right one from the day on which they came. */
export const turnOf = ({ id, instead }: Pick<Step, 'id' | 'instead'>) => instead ?? id

/** Rounds off what binary fractions leave behind. `addNumbers` is too slow for thousands of movements. */
const clean = (quantity: number) => Math.round(quantity * 1e6) / 1e6

/** The movements that a step ends: the one that it undoes, or those that had brought what now goes back to its supplier. */
export function endedBy({ bill_kind, quantity, undoes, of }: Omit<Step, 'id'>): number[] {
  // Undoing a transfer only moves the goods once more.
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
  type Fields = [number, number, number, Step['bill_kind'], number, number[]?, number?]
  const steps = (JSON.parse(found!.steps) as [number, Fields][]).map(([id, fields]) => {
    const [stock_id, quantity, value, bill_kind, undoes, of, instead] = fields
    return { id, stock_id, quantity, value, bill_kind, undoes, of, instead }
  })
  // What these steps end may have come before `from`: then the log is read from there on.
  const first = steps.flatMap(endedBy).reduce((one, other) => Math.min(one, other), from)
  return first < from ? [...readSteps(records, goods_attr, first, from), ...steps] : steps
}

/** What has happened to some goods from that movement on. */
export function historySince(records: Records, { gid, goods_attr }: Pick<StoredStock, 'gid' | 'goods_attr'>, from: number): History {
  const steps = readSteps(records, goods_attr, from, Number.MAX_SAFE_INTEGER)
  steps.sort((one, other) => turnOf(one) - turnOf(other) || one.id - other.id)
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
  if (pile.quantity <= 0) return
  pile.average = pile.value / pile.quantity
  pile.held = true
}

/** The log without returned goods: an arrival and its return cancel out, piece by piece. */
function withoutReturned(log: Step[]): Step[] {
  const ends = log.filter((step) => endedBy(step).length)
  if (!ends.length) return log
  // Where a price was corrected, the entry at the wrong one is cancelled first: what went back to the supplier comes off the one in its place.
  ends.sort((one, other) => Number(!one.undoes) - Number(!other.undoes))
  const anew = log.filter(({ instead }) => instead)
  const brought = (end: Step) => endedBy(end).flatMap((id) => [id, ...anew.filter(({ instead }) => instead === id).map((step) => step.id)])
  const touched = new Set(ends.flatMap((step) => [step.id, ...brought(step)]))
  const left = new Map(log.filter(({ id }) => touched.has(id)).map((step) => [step.id, { ...step }]))
  const ways = waysBack(log)
  for (const end of ends)
    for (const id of brought(end)) {
      const [back, came] = [left.get(end.id)!, left.get(id)]
      if (!came || came.quantity * back.quantity >= 0) continue
      const pieces = Math.sign(came.quantity) * Math.min(Math.abs(came.quantity), Math.abs(back.quantity))
      for (const [step, quantity] of [
        [came, clean(came.quantity - pieces)],
        [back, clean(back.quantity + pieces)],
      ] as const)
        Object.assign(step, { quantity, value: Math.round((step.value * quantity) / step.quantity) })
      if (came.stock_id !== back.stock_id) ways.takeBack(end, came, pieces)
    }
  return log.flatMap((step) => (step.quantity ? [left.get(step.id) ?? step, ...(ways.after.get(step.id) ?? [])] : []))
}

/**
 * Goods came into warehouse A, went on to B, and went back to their supplier from there. Without them, fewer would have gone on: so right after
 * the transfer that had brought them, as many go from B back to A, at its price. What no transfer had brought were others in their place, and
 * they count as transferred to A on the day of the return.
 */
function waysBack(log: Step[]) {
  /** the transfers from B back to A that follow a step, by its id */
  const after = new Map<number, Step[]>()
  /** Transfers that were taken back brought nothing, and neither did their taking back. */
  const undone = new Set(log.flatMap(({ id, undoes }) => (undoes ? [id, undoes] : [])))
  const places = new Map(log.map(({ id }, at) => [id, at]))

  /** So many pieces came into A with the step `came`, and left B with `end`. */
  function takeBack(end: Step, came: Step, pieces: number) {
    let open = pieces
    function follow(step: Step, some: number) {
      const moved = { ...end, id: 0, bill_kind: 'transfer', undoes: step === end ? 0 : step.id, of: undefined } as const
      // Two movements in a row, as any transfer is booked: the second takes over the price of the first.
      const both = [
        { ...moved, quantity: -some },
        { ...moved, quantity: some, stock_id: came.stock_id },
      ]
      after.set(step.id, [...(after.get(step.id) ?? []), ...both])
      open = clean(open - some)
    }
    // Where A has been closed since, a corrected price is entered in the main one.
    const hasBrought = ({ id, bill_kind, instead }: Step) =>
      instead === came.id || (bill_kind === 'transfer' && id > turnOf(came) && !undone.has(id))
    const [from, to] = [places.get(came.id)!, places.get(end.id)!]
    // Other goods may have come to B from a third warehouse: those that came straight from A go back before them.
    for (const straight of [true, false])
      for (let at = from + 1; open && at < to; at++) {
        const step = log[at]!
        if (step.stock_id !== end.stock_id || step.quantity <= 0 || !hasBrought(step)) continue
        if (straight && log[at - 1]?.stock_id !== came.stock_id) continue
        const gone = (after.get(step.id) ?? []).filter(({ stock_id }) => stock_id === step.stock_id)
        const some = Math.min(open, clean(step.quantity + sumOf(gone, ({ quantity }) => quantity)))
        if (some) follow(step, some)
      }
    if (open) follow(end, open)
  }
  return { after, takeBack }
}

/**
 * By how much a row's value changes. An emptied row ends at 0. Goods that stay must keep some value, so where `change` would take all of it,
 * the others leave at the average.
 */
export function withinWorth({ value }: Pick<Pile, 'value'>, change: number, average: number, balance: number) {
  if (!balance) return -value
  return change < 0 && value + change <= 0 ? average : change
}

/** The movements whose price a step takes over: what is transferred, undone or given back is worth what it was before. */
function cameFrom({ bill_kind, quantity, undoes, of }: Step, before?: Step): number[] {
  // A transfer is booked as two movements in a row.
  if (bill_kind === 'transfer' && quantity > 0) return before?.quantity === -quantity ? [before.id] : NONE
  return undoes ? [undoes] : quantity > 0 ? (of ?? NONE) : NONE
}

const isBought = ({ bill_kind, quantity, value, undoes, of }: Step) =>
  quantity > 0 && value > 0 && bill_kind !== 'transfer' && !undoes && !of

/**
 * Returns what one piece cost in each movement, by its id, and what lies in each stock row in the end. `usual` is what one was worth just
 * before the movement `came`.
 */
export function replay({ steps: log, start }: History, came?: number) {
  const steps = withoutReturned(log)
  const prices = new Map<number, number>()
  const rows = new Map([...start].map(([id, pile]) => [id, { ...pile }]))
  const bought = steps.filter(isBought)
  let usual = 0
  let arrived = 0

  /**
   * Without the returned goods, more may leave a row than it holds. What is missing costs what the next purchases cost, or where there are
   * none, what lies in the warehouses.
   */
  function priceOfMissing(pieces: number) {
    const taken = { quantity: 0, value: 0 }
    for (const { quantity, value } of arrived < bought.length ? bought.slice(arrived) : rows.values()) {
      taken.quantity += quantity
      taken.value += value
      if (taken.quantity >= pieces) break
    }
    return taken.quantity > 0 ? taken.value / taken.quantity : undefined
  }
  /** A transfer uses nothing up: as long as the row holds any goods, all of it goes at their average. */
  function worthOf({ quantity, value, bill_kind }: Step, row: Pile) {
    const [pieces, there] = [-quantity, Math.max(0, row.quantity)]
    const missing = there && bill_kind === 'transfer' ? 0 : clean(Math.max(0, pieces - there))
    if (!missing) return Math.round(row.average * pieces)
    const price = priceOfMissing(missing) ?? value / quantity
    return Math.round(((row.average * there + price * missing) / (there + missing)) * pieces)
  }

  let before: Step | undefined
  for (const step of steps) {
    const { id, stock_id, quantity, bill_kind, undoes, of } = step
    if (step === bought[arrived]) arrived++
    const row = rows.get(stock_id)!
    // The card's price may be years old: it tells only where no other goods do.
    if (id === came) usual = (row.held && row.average) || (priceOfMissing(1) ?? row.average)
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
    // A row below 0 is filled up first: only the pieces that are left then are worth something.
    row.value = row.quantity < 0 && balance >= 0 ? Math.round((value / quantity) * balance) : row.value + value
    row.quantity = balance
    remember(row)
    before = step
  }
  return { prices, usual, rows }
}
