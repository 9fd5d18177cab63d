// What goes back to its supplier leaves the books as if it had never come. So a price that was mistyped spoils no figure for good:
// what stays on the shelf, and what was sold meanwhile, cost what they would have cost without it.
import { BILL_KINDS } from '@/contract/books'
import { addNumbers, sumOf } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { entriesOf, billOf, lineOf, stamp } from './bills'
import { historySince, replay, type Step, endedBy } from './replay'
import { type StockMovement, StockMovements, StockRows, type StoredStock } from './tables/stock'
import { type TradeLine, TradeLines } from './tables/trade'

/** Goods that a customer or a colleague brings back. */
const comesBack = ({ bill_kind }: Step) =>
  bill_kind === 'pickingReturn' || (BILL_KINDS[bill_kind].back && BILL_KINDS[bill_kind].trade !== 'purchase')

/** Staff took these goods, or they were missing: they are in no profit, and so is what corrects their worth. */
const isUnsold = ({ bill_kind }: Step) => ['picking', 'pickingReturn', 'count'].includes(bill_kind)

export interface Recosting {
  /** what the row is worth afterwards */
  value: number
  /** by how much the goods' rows in other warehouses change, in fen */
  others: { id: number; change: number }[]
  /** by how much other movements should have been worth more, in fen */
  changes: { move: StockMovement; change: number }[]
}

/** What changes when goods leave a row for good: their log is run without and with this. */
export function recost(records: Records, row: StoredStock, leaving: Omit<Step, 'id' | 'stock_id'>): Recosting | undefined {
  const { id: stock_id, goods_attr } = row
  const last = { ...leaving, stock_id, id: 0 }
  const sources = endedBy(last)
  if (!sources.length) return
  const history = historySince(records, goods_attr, Math.min(...sources))
  const [was, is] = [replay(history), replay({ ...history, steps: [...history.steps, last] })]
  const changes = new Map<number, number>()
  for (const step of history.steps) {
    const [before, price] = [was.prices.get(step.id)!, is.prices.get(step.id)!]
    // A fen here and there is not worth a line for each sale.
    if (Math.abs(price - before) * 100 > price && (step.quantity < 0 || comesBack(step) || isUnsold(step)))
      changes.set(step.id, Math.round((price - before) * step.quantity))
  }
  const changed = records.find(StockMovements, { where: { id: [...changes.keys()] }, order: ['id'] })
  const changeOf = ({ id, value }: StoredStock) => Math.max(-value, is.rows.get(id)!.value - was.rows.get(id)!.value)
  const rows = records.find(StockRows, { where: { goods_attr, id: { not: stock_id }, goods_number: { above: 0 } } })
  const others = rows.map((each) => ({ ...each, change: changeOf(each) }))
  return {
    value: addNumbers(row.goods_number, leaving.quantity) && row.value + changeOf(row),
    others: others.filter(({ change }) => Math.abs(change) >= 100),
    changes: changed.map((move) => ({ move, change: changes.get(move.id)! })),
  }
}

/** The trade line of a movement, and what all that was booked on it has cost. */
function tradeOf(records: Records, move: StockMovement) {
  const own = entriesOf(records, TradeLines, { kind: move.bill_kind, id: move.bill_id })
  // An exchange has no trade of its own: its goods cost the order, which bears the same number.
  const ofOrder = { bill_kind: 'onlineOrder', bill_sn: move.bill_sn, goods_id: move.gid }
  const trade = own.length || !['afterSale', 'exchange'].includes(move.bill_kind) ? own : records.find(TradeLines, { where: ofOrder })
  const lines = trade.filter((line) => lineOf(line) === lineOf(move))
  return { line: lines.find((each) => each.quantity), cost: sumOf(lines, (each) => each.cost) }
}

/** What a movement is worth, as that was corrected since: goods come back at it. */
export function valueNow(records: Records, move: StockMovement) {
  if (isUnsold(move)) {
    const corrections = records.find(TradeLines, { where: { bill_kind: move.bill_kind, bill_id: 0, goods_id: move.gid } })
    return move.value - sumOf(corrections, (line) => (line.moved === move.id ? line.cost : 0))
  }
  if (move.bill_kind === 'transfer') {
    // Its other half was booked just before it.
    const { prices } = replay(historySince(records, move.goods_attr, move.id - 1))
    return Math.round(prices.get(move.id)! * move.quantity)
  }
  if (!comesBack(move)) return move.value
  const { line, cost } = tradeOf(records, move)
  return line ? -cost : move.value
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
