// What goes back to its supplier leaves the books as if it had never come. So a price that was mistyped spoils no figure for good:
// what stays on the shelf, and what was sold meanwhile, cost what they would have cost without it.
import { BILL_KINDS } from '@/contract/books'
import { addNumbers, sumOf } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { entriesOf, billOf, lineOf, stamp } from './bills'
import { type StockMovement, StockMovements, type StoredStock } from './tables/stock'
import { type TradeLine, TradeLines } from './tables/trade'

type Worth = Pick<StoredStock, 'goods_number' | 'value'>

/** Goods that a customer or a colleague brings back. */
const comesBack = ({ bill_kind }: StockMovement) =>
  bill_kind === 'pickingReturn' || (BILL_KINDS[bill_kind].back && BILL_KINDS[bill_kind].trade !== 'purchase')

/** The movement that had brought goods which leave again, or 0. */
const sourceOf = (move: StockMovement) => move.undoes || (comesBack(move) ? 0 : (move.of?.[0] ?? 0))

/** From that movement on, or from an earlier one whose goods have gone back since. */
function movesSince(records: Records, stock_id: number, id: number): StockMovement[] {
  const moves = records.find(StockMovements, { where: { stock_id, id: { from: id } }, order: ['id'] })
  const first = Math.min(id, ...moves.map((move) => sourceOf(move) || id))
  return first < id ? movesSince(records, stock_id, first) : moves
}

interface Replay extends Worth {
  /** what each movement is worth, by its id */
  worth: Map<number, number>
}

/** What the row and its movements are worth without the pieces that have `gone` back of each; `before`, some of these were there. */
function replay({ goods_number, value }: Worth, moves: StockMovement[], gone: Map<number, number>, before?: Replay): Replay {
  const worth = new Map<number, number>()
  /** What comes back is worth what it cost when it left. */
  function rateOf({ of = [] }: StockMovement) {
    const rates = of.map((id) => (before?.worth.get(id) ? worth.get(id)! / before.worth.get(id)! : 1))
    return rates.length ? sumOf(rates, (rate) => rate) / rates.length : 1
  }
  for (const move of moves) {
    const quantity = addNumbers(move.quantity, -(gone.get(move.id) ?? 0))
    if (sourceOf(move) || quantity * move.quantity <= 0) continue
    if (quantity > 0) {
      const came = Math.round(move.value * (comesBack(move) ? rateOf(move) : quantity / move.quantity))
      worth.set(move.id, came)
      ;[goods_number, value] = [addNumbers(goods_number, quantity), value + came]
      continue
    }
    // Without the others there may have been too few: those that lacked keep their cost.
    const there = Math.max(quantity, -goods_number)
    const lacked = Math.round((move.value * (quantity - there)) / move.quantity)
    const average = there + goods_number ? Math.round((value * there) / goods_number) : -value
    const left = BILL_KINDS[move.bill_kind].trade === 'purchase' ? Math.max(move.value, -value) : average
    worth.set(move.id, left + lacked)
    ;[goods_number, value] = [addNumbers(goods_number, there), value + left]
  }
  return { worth, goods_number, value }
}

export interface Recosting {
  /** what the row is worth afterwards */
  value: number
  /** by how much other movements should have been worth more, in fen */
  changes: { move: StockMovement; change: number }[]
}

/** The trade line of a movement, and what all that was booked on it has cost. */
function tradeOf(records: Records, move: StockMovement) {
  const lines = entriesOf(records, TradeLines, { kind: move.bill_kind, id: move.bill_id }).filter((line) => lineOf(line) === lineOf(move))
  return { line: lines.find((each) => each.quantity), cost: sumOf(lines, (each) => each.cost) }
}

/** Staff took these goods, or they were missing: they are in no profit, and so is what corrects their worth. */
const isUnsold = ({ bill_kind }: StockMovement) => ['picking', 'pickingReturn', 'count'].includes(bill_kind)

/** What a movement is worth, as that was corrected since: goods come back at it. */
export function valueNow(records: Records, move: StockMovement) {
  if (isUnsold(move)) {
    const corrections = records.find(TradeLines, { where: { bill_kind: move.bill_kind, bill_id: 0, goods_id: move.gid } })
    return move.value - sumOf(corrections, (line) => (line.moved === move.id ? line.cost : 0))
  }
  if (!comesBack(move)) return move.value
  const { line, cost } = tradeOf(records, move)
  return line ? -cost : move.value
}

/** What changes when so many pieces (below 0) leave the row, which that movement had brought. It has not where others go in their place. */
export function recost(records: Records, row: StoredStock, brought_by: number, quantity: number): Recosting | undefined {
  const booked = movesSince(records, row.id, brought_by)
  const before = addNumbers(booked[0]!.balance, -booked[0]!.quantity)
  const start = { goods_number: before, value: row.value - sumOf(booked, (move) => move.value) }
  const moves = booked.map((move) => ({ ...move, value: valueNow(records, move) }))
  const gone = new Map<number, number>()
  const takeBack = (source: number, pieces: number) => gone.set(source, addNumbers(gone.get(source), -pieces))
  for (const move of moves) if (sourceOf(move)) takeBack(sourceOf(move), move.quantity)
  const was = replay(start, moves, gone)
  takeBack(brought_by, quantity)
  if (gone.get(brought_by)! > booked.find(({ id }) => id === brought_by)!.quantity) return
  const is = replay(start, moves, gone, was)
  const left = addNumbers(row.goods_number, quantity)
  return {
    value: left && is.goods_number ? Math.round((is.value * left) / is.goods_number) : 0,
    changes: moves
      .map((move) => ({ move, change: (is.worth.get(move.id) ?? 0) - (was.worth.get(move.id) ?? 0) }))
      .filter(({ move }) => move.id !== brought_by && (move.quantity < 0 || comesBack(move)))
      // A fen here and there is not worth a line for each sale.
      .filter(({ move, change }) => Math.abs(change) * 100 > Math.abs(move.value)),
  }
}

/** Books what the shelf did not give back of the value that `left` with the goods: it corrects the cost of what was sold since. */
export function bookRecosting(call: Booker, left: StockMovement, value: number, changes: Recosting['changes'] = []) {
  const { records } = call
  const blank = { quantity: 0, amount: 0, orders: 0, head: 0, corrects: left.id } as const
  const { gid: goods_id, goods_attr, wid } = left
  /** What nobody sold is on no document, so that none takes it back. */
  function correctUnsold(of: StockMovement, cost: number, more: Pick<TradeLine, 'kind' | 'moved'>) {
    const nobody = { party_id: 0, member_id: 0, salesman_id: 0, line_id: 0 }
    const own = { is_return: 0, date: clock.now(), goods_id, goods_attr, wid, cost, ...more } as const
    records.add(TradeLines, { ...stamp(call, { ...billOf(of), id: 0 }), ...nobody, ...own, ...blank })
  }
  let rest = value - left.value
  for (const { move, change } of changes) {
    const { line } = tradeOf(records, move)
    if (line) records.add(TradeLines, { ...line, ...stamp(call, billOf(line)), ...blank, cost: -change })
    // No profit counts what a purchase costs.
    else if (isUnsold(move)) correctUnsold(move, -change, { kind: 'purchase', moved: move.id })
    else continue
    rest += change
  }
  if (rest) correctUnsold(left, rest, { kind: 'offline' })
}
