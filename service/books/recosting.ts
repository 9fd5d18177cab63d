// What goes back to its supplier leaves the shelves as if it had never come. A price that was mistyped spoils no figure for good: what
// was sold meanwhile costs what it would have cost without it, too.
import { BILL_KINDS, type BillKind } from '@/contract/books'
import { addNumbers, sumOf } from '@/contract/money'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { entriesOf, billOf, lineOf, stamp } from './bills'
import { endedBy, historySince, replay, type Step, turnOf } from './replay'
import { type StockMovement, StockMovements, StockRows, type StoredStock } from './tables/stock'
import { type TradeLine, TradeLines } from './tables/trade'

const EXCHANGING: BillKind[] = ['afterSale', 'exchange']

/** Staff took these goods, or they were missing: they count in no profit, and neither does what corrects their worth. */
const isUnsold = ({ bill_kind }: Step) => !BILL_KINDS[bill_kind].trade

/** Goods that were sold or used, and not bought. A transfer only takes them elsewhere. */
const hasLeft = ({ bill_kind }: Step) => bill_kind !== 'transfer' && BILL_KINDS[bill_kind].trade !== 'purchase'

export interface Recosting {
  /** what the row is worth afterwards */
  value: number
  /** by how much the goods' rows in other warehouses change, in fen */
  others: { id: number; change: number }[]
  /** what the goods' empty rows remember as the worth of one */
  emptied: Pick<StoredStock, 'id' | 'cost_price'>[]
  /** what other movements should have been worth, in fen */
  changes: { move: StockMovement; worth: number }[]
}

/**
 * Prices rise and fall, and what a right purchase did to the figures of the past stays. Fruit that doubles and then goes on promotion is
 * six times apart; a price that is out by more than seven times was mistyped. Free goods are no mistake, and say nothing about others.
 */
const isMistyped = (price: number, usual: number) => Math.min(price, usual) > 0 && Math.max(price, usual) > 7 * Math.min(price, usual)

/** A fen here and there is not worth a line for each sale. */
const isOff = (figure: number, right: number) => Math.abs(figure - right) * 100 > Math.abs(right)

/** What was sold or used since at another price than these, or was corrected before. */
function offIn(records: Records, { gid, goods_attr }: StoredStock, steps: Step[], prices: Map<number, number>, since: number) {
  const corrections = records.find(TradeLines, { where: { goods_id: gid, goods_attr, quantity: 0 } })
  const corrected = new Set(corrections.map(({ moved }) => moved))
  return steps
    .filter((step) => hasLeft(step) && prices.has(step.id))
    .filter(({ id, value, quantity }) => corrected.has(id) || (id > since && isOff(value / quantity, prices.get(id)!)))
    .map(({ id }) => id)
}

/** What changes when goods leave a row for good: their log is run once more with this. */
export function recost(records: Records, row: StoredStock, leaving: Omit<Step, 'id' | 'stock_id'>): Recosting | undefined {
  const { id: stock_id, goods_attr } = row
  const last = { ...leaving, stock_id, id: 0 }
  const sources = endedBy(last)
  if (!sources.length) return
  const came = Math.min(...sources)
  const history = historySince(records, row, came)
  const { prices, usual, rows } = replay({ ...history, steps: [...history.steps, last] }, came)
  const left = addNumbers(row.goods_number, leaving.quantity)
  const worth = (id: number) => Math.max(0, rows.get(id)!.value)
  const others = records.find(StockRows, { where: { goods_attr, id: { not: stock_id } } })
  const empty = [...others, { ...row, goods_number: left }].filter(({ goods_number }) => !goods_number)
  // Entries without a purchase are undone only by somebody who says that their price was wrong.
  const isWrong = leaving.bill_kind === 'warehousing' || isMistyped(leaving.value / leaving.quantity, usual)
  const since = Math.min(...history.steps.filter(({ id }) => sources.includes(id)).map(turnOf))
  // What nobody sold is in no profit, and so it is corrected whatever the price was.
  const changed = offIn(records, row, isWrong ? history.steps : history.steps.filter(isUnsold), prices, since)
  return {
    value: left && worth(stock_id),
    others: others
      .filter(({ goods_number }) => goods_number)
      .map(({ id, value }) => ({ id, change: worth(id) - value }))
      .filter(({ change }) => Math.abs(change) >= 100),
    emptied: empty
      .filter(({ id }) => history.steps.some((step) => step.stock_id === id))
      .map(({ id }) => ({ id, cost_price: Math.round(rows.get(id)!.average) })),
    changes: records
      .find(StockMovements, { where: { id: changed }, order: ['id'] })
      .map((move) => ({ move, worth: Math.round(prices.get(move.id)! * move.quantity) })),
  }
}

/** What was booked on a movement's trade line, or where it has none, to correct what the goods were worth. */
function tradeOf(records: Records, move: StockMovement) {
  // What nobody sold is booked on no document, so that undoing one leaves it.
  const own = entriesOf(records, TradeLines, { kind: move.bill_kind, id: isUnsold(move) ? 0 : move.bill_id })
  // An exchange has no trade of its own: its goods cost the order, which bears the same number.
  const ofOrder = { bill_kind: 'onlineOrder', bill_sn: move.bill_sn, goods_id: move.gid }
  const trade = own.length || !EXCHANGING.includes(move.bill_kind) ? own : records.find(TradeLines, { where: ofOrder })
  return trade.filter((line) => (line.moved || isUnsold(move) ? line.moved === move.id : lineOf(line) === lineOf(move)))
}

/** What a movement is worth, as that was corrected since: goods come back at it. */
export function valueNow(records: Records, move: StockMovement) {
  if (move.bill_kind === 'transfer') {
    // Its other half was booked just before it.
    const { prices } = replay(historySince(records, move, move.id - 1))
    return Math.round(prices.get(move.id)! * move.quantity)
  }
  const corrections = tradeOf(records, move).filter((line) => line.corrects)
  return move.value - sumOf(corrections, (line) => line.cost)
}

/** Books what the shelf did not give back of the value that `left` with the goods: it corrects the cost of what was sold since. */
export function bookRecosting(call: Booker, left: StockMovement, value: number, changes: Recosting['changes'] = []) {
  const { records } = call
  const blank = { quantity: 0, amount: 0, orders: 0, head: 0, corrects: left.id } as const
  const { gid: goods_id, goods_attr, wid } = left
  function correctUnsold(of: StockMovement, cost: number, more: Pick<TradeLine, 'kind' | 'moved'>) {
    const nobody = { party_id: 0, member_id: 0, salesman_id: 0, line_id: 0 }
    const own = { is_return: 0, date: clock.now(), goods_id, goods_attr, wid, cost, ...more } as const
    records.add(TradeLines, { ...stamp(call, { ...billOf(of), id: 0 }), ...nobody, ...own, ...blank })
  }
  let rest = value - left.value
  for (const { move, worth } of changes) {
    const line = tradeOf(records, move).find((each) => each.quantity)
    const change = worth - valueNow(records, move)
    if (!isOff(worth - change, worth)) continue
    if (line) records.add(TradeLines, { ...line, ...stamp(call, billOf(line)), ...blank, cost: -change, moved: move.id })
    // Booked as a purchase, since the cost of purchases counts in no profit.
    else if (isUnsold(move)) correctUnsold(move, -change, { kind: 'purchase', moved: move.id })
    else continue
    rest += change
  }
  if (rest) correctUnsold(left, rest, { kind: 'offline' })
}
