// What was sold and bought, line by line, and what the sold goods cost. The workbench and every report read their sales and purchases here.
import { BILL_KINDS, SELLING } from '@/contract/books'
import { addNumbers, sumOf } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { type Bill, entriesOf, lineOf, stamp } from './bills'
import { batchNumbered, type Move, moveStock, worthOf } from './stock'
import { GoodsItems } from './tables/goods'
import { type BatchChange, GoodsLots, type StockMovement, StockMovements, StockRows, type StoredStock } from './tables/stock'
import { type TradeLine, TradeLines } from './tables/trade'

export interface TradedGoods {
  /** the document's line, by which `soldCost` finds it again */
  line_id?: number
  stock_id: number
  /** base units and fen; both above 0 on returns too */
  quantity: number
  amount: number
  /** fen; without it an estimate from the row, and on purchases the amount */
  cost?: number
}

interface Trade {
  /** the document's own date; a return's is `noEarlier` than that of what it gives back */
  date: string
  /** the customer or supplier; 0 for a member who is no customer */
  party_id: number
  member_id?: number
  /** the first salesman, or the buyer */
  salesman_id?: number
  lines: TradedGoods[]
  /** fen: freight, tax and fees; below 0 for what is taken off the whole document */
  fees?: number
}

/** Books a sale, a purchase or a return; the kind of the bill says which. */
export function bookTrade(call: Booker, bill: Bill, { lines, fees = 0, ...trade }: Trade) {
  const { records } = call
  const { trade: kind, back } = BILL_KINDS[bill.kind]
  if (!kind) throw new Error(`${bill.kind} is no trade`)
  const goods = lines.map(({ line_id = 0, stock_id, quantity, amount, cost }) => {
    const row = records.need(StockRows, stock_id)
    cost ??= kind === 'purchase' ? amount : worthOf(records, row, quantity)
    const suppliers_id = kind === 'purchase' ? undefined : suppliedBy(records, row.gid, back ? trade.party_id : 0)
    return { line_id, goods_id: row.gid, goods_attr: row.goods_attr, wid: row.wid, quantity, amount, cost, suppliers_id }
  })
  if (fees) goods.push({ line_id: 0, goods_id: 0, goods_attr: 0, wid: 0, quantity: 0, amount: fees, cost: 0, suppliers_id: undefined })
  const shared = { ...stamp(call, bill), member_id: 0, salesman_id: 0, ...trade, kind, is_return: back ? 1 : 0 } as const
  goods.forEach((line, at) =>
    records.add(TradeLines, { ...shared, ...line, ...(back && opposite(line)), orders: at || back ? 0 : 1, head: at ? 0 : 1 }),
  )
}

/** Goods may get another supplier. What comes back from a customer is the former one's, if he bought it from that one. */
function suppliedBy(records: Records, goods_id: number, from: number) {
  const sold = from ? records.first(TradeLines, { goods_id, party_id: from, kind: SELLING, is_return: 0 }) : undefined
  return sold?.suppliers_id ?? records.get(GoodsItems, goods_id)?.suppliers_id
}

const opposite = ({ quantity, amount, cost }: Pick<TradeLine, 'quantity' | 'amount' | 'cost'>) => ({
  quantity: -quantity,
  amount: -amount,
  cost: -cost,
})

/** The opposite lines bear the document's date, so that it vanishes from the month in which it counted. */
export function unbookTrade(call: Booker, bill: Bill) {
  for (const line of entriesOf(call.records, TradeLines, bill)) {
    const undo = stamp(call, { ...bill, party_name: line.party_name }, line.id)
    call.records.add(TradeLines, { ...line, ...undo, ...opposite(line), orders: -line.orders, head: 0, corrects: undefined })
  }
}

/** The latest of these dates. A document may be dated ahead, and what comes back of it never counts before it. */
export const noEarlier = (date: string, ...others: string[]) => others.reduce((latest, each) => (each > latest ? each : latest), date)

/**
 * A sale costs what its goods were worth when they left. Until then it counts an estimate; this books the difference, on the sale's
 * own date. After an exchange it is that between the goods which it brought back and sent.
 */
export function bookCost(call: Booker, sale: Bill, exchanged?: StockMovement[]) {
  const { records } = call
  const sold = entriesOf(records, TradeLines, sale).filter((line) => line.goods_id && !line.corrects)
  const moved = exchanged ?? [...entriesOf(records, StockMovements, sale), ...sold.map((line) => ({ ...line, value: line.cost }))]
  const missing = new Map<string, number>()
  for (const each of moved) missing.set(lineOf(each), (missing.get(lineOf(each)) ?? 0) - each.value)
  for (const line of sold) {
    const cost = missing.get(lineOf(line))
    missing.delete(lineOf(line))
    if (cost) records.add(TradeLines, { ...line, ...stamp(call, sale), quantity: 0, amount: 0, cost, orders: 0, head: 0 })
  }
}

/** So many pieces of a line that was sold; `back` is how many of them had come back before. */
export interface SoldGoods {
  sale: Pick<Bill, 'kind' | 'id'>
  line_id: number
  goods_attr: number
  quantity: number
  back: number
}

const movesOf = (records: Records, goods: SoldGoods) =>
  entriesOf(records, StockMovements, goods.sale).filter((move) => lineOf(move) === lineOf(goods))

/** What they had cost, in fen: they come back at that. Each return takes up where the one before ended. */
export function soldCost(records: Records, goods: SoldGoods): number {
  const { sale, quantity, back } = goods
  const sold = entriesOf(records, TradeLines, sale).filter((line) => lineOf(line) === lineOf(goods))
  let [cost, all] = [sumOf(sold, (line) => line.cost), sumOf(sold, (line) => line.quantity)]
  // Sales that were shipped before `bookCost` was there may know no cost of goods that had one.
  if (!cost && !sold.some((line) => line.corrects))
    for (const move of movesOf(records, goods)) [cost, all] = [cost - move.value, all || -move.quantity]
  const upTo = (pieces: number) => (all ? Math.round((cost * pieces) / all) : 0)
  return upTo(addNumbers(back, quantity)) - upTo(back)
}

/** The batches that they had left, the last one first. In another warehouse they go into those of the same number. */
function batchesOf(records: Records, goods: SoldGoods, to: StoredStock): BatchChange[] {
  let [before, open] = [goods.back, goods.quantity]
  const left = movesOf(records, goods).flatMap((move) => [...move.batches].reverse())
  return left.flatMap(({ lot_id, quantity }) => {
    const passed = Math.min(before, -quantity)
    const some = Math.min(open, addNumbers(-quantity, -passed))
    ;[before, open] = [addNumbers(before, -passed), addNumbers(open, -some)]
    const lot = records.get(GoodsLots, lot_id)
    // The batches of a deleted warehouse went with it.
    if (!lot || some <= 0) return []
    return [{ lot_id: lot.wid === to.wid ? lot_id : batchNumbered(records, to, lot.goods_lot_number), quantity: some, back: 1 }]
  })
}

/** Goods come back on a shelf: at what they had cost, and into their batches. Those of no known sale come at the row's average. */
export function bringBack(call: Booker, bill: Bill, of: SoldGoods[], move: Omit<Move, 'value' | 'of'>): StockMovement {
  const { records } = call
  const row = records.need(StockRows, move.stock_id)
  const unknown = addNumbers(move.quantity, ...of.map(({ quantity }) => -quantity))
  return moveStock(call, bill, {
    ...move,
    value: worthOf(records, row, unknown) + sumOf(of, (goods) => soldCost(records, goods)),
    batches: of.flatMap((goods) => batchesOf(records, goods, row)),
    of: of.flatMap((goods) => movesOf(records, goods).map(({ id }) => id)),
  })
}
