// The one place where stock changes. Documents say what moved; the log says why. Quantities are base units, values are fen.
import { BILL_KINDS, type BillKind } from '@/contract/books'
import { isSameBatch, type Shelf } from '@/contract/goods'
import { addNumbers, plainNumber } from '@/contract/money'
import { MAIN_WAREHOUSE } from '@/contract/warehouses'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { deliveriesIn, deliveriesOf, freeFirst, leftIn, leftUnbatched, promisedIn, takeOff } from './batches'
import { type Bill, entriesOf, stamp } from './bills'
import { GONE, GoodsItems, purchasePrice, Variants } from './tables/goods'
import { bookRecosting, recost, valueNow } from './recosting'
import { turnOf, withinWorth } from './replay'
import {
  type BatchChange,
  type GoodsLot,
  GoodsLots,
  type StockMovement,
  StockMovements,
  StockRows,
  type StoredStock,
  Warehouses,
} from './tables/stock'

type Place = Pick<StoredStock, 'wid' | 'gid' | 'goods_attr'>

/** The stock row of a specification in a warehouse, made when there was none yet. */
export function stockRowOf(records: Records, { wid, gid, goods_attr }: Place): StoredStock {
  return (
    records.first(StockRows, { goods_attr, gid, wid }) ??
    records.add(StockRows, { wid, gid, goods_attr, goods_number: 0, reviewed_number: 0, value: 0, last_price: 0, cost_price: 0 })
  )
}

/** Goods with their specification, as messages call them. */
export const calledIn = (records: Records, { gid, goods_attr }: Pick<Place, 'gid' | 'goods_attr'>) =>
  [records.need(GoodsItems, gid).goods_name, records.get(Variants, goods_attr)?.attr_value].filter(Boolean).join(' ')

/** What is told where more is to leave than lies there: how much there is, and which other warehouse has some. */
export function lackOf(records: Records, { wid, gid, goods_attr, goods_number }: StoredStock) {
  const { unit } = records.need(GoodsItems, gid)
  const nameOf = (place: number) => records.get(Warehouses, place)?.w_name ?? ''
  const elsewhere = { gid, goods_attr, wid: { not: wid }, goods_number: { above: 0 } }
  const [most] = records.find(StockRows, { where: elsewhere, order: ['-goods_number'], limit: 1 })
  const there = most ? `；${nameOf(most.wid)}有${plainNumber(most.goods_number)}${unit}` : ''
  return `“${calledIn(records, { gid, goods_attr })}”在${nameOf(wid)}只有${plainNumber(goods_number)}${unit}，不够出库${there}`
}

/** The id of the warehouse; that of the main one where it has been deleted since: what stood there stands here. */
export const placeOf = (records: Records, wid: number) =>
  records.get(Warehouses, wid) ? wid : records.first(Warehouses, { ismain: MAIN_WAREHOUSE })!.w_id

/** The id of the stock row that goods once left; that of the main warehouse where their own has been deleted since. */
export function shelfOf(records: Records, stock_id: number, gid: number, goods_attr: number) {
  if (records.get(StockRows, stock_id)) return stock_id
  return stockRowOf(records, { wid: placeOf(records, 0), gid, goods_attr }).id
}

/** What a form tells of the shelf that a stored line takes its goods from. */
export function shelfUnder(
  records: Records,
  { stock_id, quantity, lot_number }: { stock_id: number; quantity: number; lot_number: string },
  isHeld: boolean,
): Shelf | undefined {
  const row = records.get(StockRows, stock_id)
  const own = { own_number: isHeld ? quantity : 0, own_lot: lot_number }
  return row && { goods_number: row.goods_number, reviewed_number: row.reviewed_number, ...own }
}

/** Whether any of it lies in a warehouse or is spoken for. What the figures mean cannot change then. */
export const isStocked = (records: Records, of: { gid: number } | { goods_attr: number }) =>
  records.find(StockRows, { where: of }).some((row) => row.goods_number || row.reviewed_number)

/**
 * Names a document that has not yet moved its goods into the warehouse or out of it; with a specification, one that is yet to bring that in.
 * Those that hold stock need not tell. Asked for what may lie on the shelf already, goods that are only ordered need not either.
 */
export type WaitingGoods = (records: Records, wid: number, coming?: number, onShelf?: boolean) => string | undefined

/** What still waits there, in words. Each area tells of its own documents in a file `waiting-goods.ts`. */
export const awaitedIn = (records: Records, wid: number, coming?: number, onShelf = false) =>
  collected<WaitingGoods>('waiting-goods.ts').flatMap((waits) => waits(records, wid, coming, onShelf) ?? [])

/** What so many are worth at the row's average. An empty row remembers its last one; a new one goes by the purchase price. */
export function worthOf(records: Records, { goods_number, value, cost_price, gid, goods_attr }: StoredStock, quantity: number) {
  if (goods_number > 0) return Math.round((value * quantity) / goods_number)
  return Math.round((cost_price || purchasePrice(records.need(GoodsItems, gid), records.get(Variants, goods_attr))) * quantity)
}

/**
 * Goods that leave without the number of a batch are taken off the oldest: batches never hold more than lies there. What documents promise by
 * its number leaves last.
 */
function oldestBatches(records: Records, row: StoredStock, balance: number): BatchChange[] {
  const where = { goods_attr: row.goods_attr, wid: row.wid, surplus_number: { above: 0 } }
  const missing = addNumbers(records.sum(GoodsLots, 'surplus_number', where), -balance)
  if (missing <= 0) return []
  const promised = row.reviewed_number ? promisedIn(records, row) : []
  if (promised.length) return takeOff(freeFirst(deliveriesIn(records, row), promised), missing)
  // Goods can lie there in thousands of batches, and each line of a document asks.
  for (let limit = 16; ; limit *= 4) {
    const lots = records.find(GoodsLots, { where, order: ['id'], limit })
    if (lots.length < limit || leftIn(lots) >= missing) return takeOff(lots, missing)
  }
}

/**
 * Returns what each delivery of the batch gave. More than all of them hold is refused, except for goods that had come `back`: other batches
 * may give the rest of these.
 */
function changeBatch(records: Records, row: StoredStock, { lot_id, quantity, back }: BatchChange): BatchChange[] {
  const lot = records.get(GoodsLots, lot_id)
  if (lot?.wid !== row.wid || lot.goods_attr !== row.goods_attr) return refuse('没有找到批次')
  // It nearly always holds as many itself. Goods can lie there in thousands of deliveries, and each that gives some would read them all.
  const deliveries = lot.surplus_number >= -quantity ? [lot] : deliveriesOf(records, row, lot.goods_lot_number, lot_id)
  if (quantity < 0 && !back && leftIn(deliveries) < -quantity) refuse(`批号${lot.goods_lot_number}只剩${plainNumber(leftIn(deliveries))}`)
  const changes = quantity < 0 ? takeOff(deliveries, -quantity) : [{ lot_id, quantity, back }]
  for (const change of changes) {
    const { surplus_number } = records.need(GoodsLots, change.lot_id)
    records.change(GoodsLots, change.lot_id, { surplus_number: addNumbers(surplus_number, change.quantity) })
  }
  return changes
}

export interface Move {
  stock_id: number
  /** above 0 comes in, below 0 goes out */
  quantity: number
  /** the batch that it belongs to, 0 for none */
  lot_id?: number
  /** in its place, for goods that leave: the number that their batches bear */
  lot_number?: string
  /** in its place, for goods that come back: the batches that they had left */
  batches?: BatchChange[]
  /** what they are worth together, with the sign of the quantity; without it, the row's average */
  value?: number
  /** what is got back for it, where that may be less than its value: the rest is lost, and so a cost */
  paid?: number
  /** what the document asks for all of it, where that is not its value: the log shows the price of one */
  amount?: number
  /** the document's line, where lines are undone one by one */
  line_id?: number
  /** of goods that go back to where they came from: the movements that had brought them, or taken them away; none where they enter at the average */
  of?: number[]
  /** of goods whose price is corrected: the first movement that had brought them */
  instead?: number
}

type Entry = Pick<StockMovement, 'quantity' | 'value'> & Partial<StockMovement>

/** Changes a row, and says so in the log. */
function write(call: Booker, bill: Bill, stock_id: number, { undoes, ...entry }: Entry): StockMovement {
  const { records } = call
  const { wid, gid, goods_attr, ...row } = records.need(StockRows, stock_id)
  const balance = addNumbers(row.goods_number, entry.quantity)
  const value = row.value + entry.value
  const cost_price = balance ? Math.round(value / balance) : row.cost_price
  const place = { stock_id, wid, gid, goods_attr, balance }
  const blank = { bill_type: BILL_KINDS[bill.kind].stock!, line_id: 0, batches: [], price: 0 }
  const movement = records.add(StockMovements, { ...stamp(call, bill, undoes), ...blank, ...entry, ...place })
  records.change(StockRows, stock_id, { goods_number: balance, value, cost_price, moved: entry.quantity ? movement.id : row.moved })
  return movement
}

/** Goods that went on to another warehouse had taken a price along that was corrected since: their value alone moves back. */
function moveValue(call: Booker, sn: string, from: number, to: number, value: number) {
  for (const [stock_id, change] of [
    [from, -value],
    [to, value],
  ] as const)
    write(call, { kind: 'transfer', id: 0, sn }, stock_id, { quantity: 0, value: change })
}

function enter(call: Booker, bill: Bill, move: Move & { batches: BatchChange[]; undoes?: number }): StockMovement {
  const { records } = call
  const { stock_id, quantity, line_id = 0, undoes = 0, of, instead } = move
  if (!BILL_KINDS[bill.kind].stock) throw new Error(`${bill.kind} moves no stock`)
  if (!quantity) refuse('数量不能为0')
  const row = records.need(StockRows, stock_id)
  const balance = addNumbers(row.goods_number, quantity)
  if (balance < 0) refuse(lackOf(records, row))

  // A transfer that is undone gives its value to the other row. Other goods that go back leave the books as if they had never come.
  const goesBack = quantity < 0 && bill.kind !== 'transfer' && move.value !== undefined
  const average = worthOf(records, row, quantity)
  const recosting = goesBack ? recost(records, row, { quantity, value: move.value!, bill_kind: bill.kind, undoes, of }) : undefined
  for (const { id, change } of recosting?.others ?? []) moveValue(call, bill.sn, id, stock_id, -change)
  for (const { id, cost_price } of recosting?.emptied ?? []) records.change(StockRows, id, { cost_price })
  const value = recosting
    ? recosting.value - records.need(StockRows, stock_id).value
    : withinWorth(row, move.value ?? average, average, balance)

  const change = (batches: BatchChange[]) => batches.flatMap((batch) => changeBatch(records, row, batch))
  const named = change(move.batches)
  const batches = [...named, ...change(quantity < 0 ? oldestBatches(records, row, balance) : [])]
  // Goods that were deleted for good are found in the bin again once some of them come back.
  if (quantity > 0 && records.first(GoodsItems, { id: row.gid, is_delete: GONE })) records.change(GoodsItems, row.gid, { is_delete: 1 })

  const price = Math.round(Math.abs((move.amount ?? value) / quantity))
  const movement = write(call, bill, stock_id, { quantity, value, price, line_id, undoes, of, instead, batches })
  const paid = move.paid ?? (goesBack ? move.value : undefined)
  if (paid !== undefined) bookRecosting(call, movement, paid, recosting?.changes)
  return movement
}

/**
 * Books a movement. More than lies there cannot leave. A batch gives what is left of it, the delivery that was named first, and the
 * other batches the rest: which one it was may have changed since the document was written.
 */
export function moveStock(call: Booker, bill: Bill, { lot_id, lot_number, batches, ...move }: Move): StockMovement {
  const { records } = call
  const { stock_id, quantity } = move
  if (quantity > 0) return enter(call, bill, { ...move, batches: lot_id ? [{ lot_id, quantity }] : (batches ?? []) })
  const row = records.need(StockRows, stock_id)
  const number = lot_number || (lot_id && records.get(GoodsLots, lot_id)?.goods_lot_number)
  const lots = number ? deliveriesOf(records, row, number, lot_id) : []
  return enter(call, bill, { ...move, batches: takeOff(lots, -quantity) })
}

/** Reserves stock for a document that is on its way, or frees it again with a negative quantity. */
export function holdStock(records: Records, stock_id: number, quantity: number) {
  const row = records.get(StockRows, stock_id)
  if (row) records.change(StockRows, stock_id, { reviewed_number: Math.max(0, addNumbers(row.reviewed_number, quantity)) })
}

const addBatch = (records: Records, { wid, gid, goods_attr }: Place, goods_lot_number: string) =>
  records.add(GoodsLots, { wid, gid, goods_attr, goods_lot_number, surplus_number: 0, add_time: clock.now() }).id

/** The id of the batch with this number, made when the place has none yet. */
export function batchNumbered(records: Records, place: Place, goods_lot_number: string) {
  const there = records.find(GoodsLots, { where: { goods_attr: place.goods_attr, wid: place.wid } })
  return there.find((lot) => isSameBatch(lot.goods_lot_number, goods_lot_number))?.id ?? addBatch(records, place, goods_lot_number)
}

/** Goods that lie there without a batch, or in one that nobody has named, turn out to be of this one: so many, or what is still there. */
export function putInBatch(records: Records, row: StoredStock, number: string, quantity: number, unnamed: GoodsLot[]) {
  const found = Math.min(quantity, leftUnbatched(records, row, unnamed))
  if (found <= 0) return
  for (const change of takeOff(unnamed, addNumbers(found, -leftUnbatched(records, row)))) changeBatch(records, row, change)
  changeBatch(records, row, { lot_id: batchNumbered(records, row, number), quantity: found })
}

interface StockEntry extends Place, Pick<Move, 'quantity' | 'value' | 'line_id' | 'instead'> {
  /** the number of the new batch; the document's own where it is empty */
  goods_lot_number?: string
}

/** Books goods that arrive, as a batch of their own; with `wid` 0 in the main warehouse. Those whose price is corrected stay in theirs. */
export function receiveStock(call: Booker, bill: Bill, { wid, gid, goods_attr, goods_lot_number, ...move }: StockEntry) {
  const { records } = call
  const warehouse = records.first(Warehouses, wid ? { id: wid } : { ismain: MAIN_WAREHOUSE }) ?? refuse('没有找到仓库')
  const row = stockRowOf(records, { wid: warehouse.w_id, gid, goods_attr })
  const batch = move.instead ? batchNumbered : addBatch
  const lot_id = batch(records, row, goods_lot_number || bill.sn)
  const movement = moveStock(call, bill, { ...move, stock_id: row.id, lot_id })
  if (move.value) records.change(StockRows, row.id, { last_price: movement.price })
  return { ...movement, lot_id }
}

const ARRIVALS: BillKind[] = ['purchaseOrder', 'warehousing', 'repairStockIn']

/** What one cost at the last arrival that is still in the books, or at the last but this one; 0 where there is none. */
export function lastPriceOf(records: Records, stock_id: number, but_sn = '') {
  const moves = records.find(StockMovements, { where: { stock_id, bill_kind: ARRIVALS }, order: ['-id'], limit: 50 })
  const undone = new Set(moves.map(({ undoes }) => undoes))
  moves.sort((one, other) => turnOf(other) - turnOf(one))
  return moves.find(({ id, undoes, value, bill_sn }) => !undoes && !undone.has(id) && value > 0 && bill_sn !== but_sn)?.price ?? 0
}

/** Moves goods to another warehouse. They keep their value and their batch numbers. Returns the movement that brought them. */
export function transferStock(call: Booker, bill: Bill, { to_wid, ...move }: Omit<Move, 'value'> & { to_wid: number }): StockMovement {
  const { records } = call
  const from = records.need(StockRows, move.stock_id)
  const target = records.need(Warehouses, to_wid)
  if (to_wid === from.wid) refuse('转入仓库不能与转出仓库相同')
  if (move.quantity <= 0) refuse('调拨数量必须大于0')
  const out = moveStock(call, { ...bill, party_name: target.w_name }, { ...move, quantity: -move.quantity })
  const to = stockRowOf(records, { ...from, wid: to_wid })
  const batches = out.batches.map(({ lot_id, quantity }) => {
    const number = records.get(GoodsLots, lot_id)!.goods_lot_number
    return { lot_id: batchNumbered(records, to, number), quantity: -quantity }
  })
  const party_name = records.get(Warehouses, from.wid)?.w_name
  return enter(call, { ...bill, party_name }, { ...move, stock_id: to.id, value: -out.value, batches })
}

/**
 * Reverses what a document moved, or one of its lines: the same batches, the same value. Refused once the goods have left.
 * With `as` it is no undo but a step of its own, under that kind of bill; the caller sees to it that it is taken once.
 */
export function unbookStock(call: Booker, bill: Bill, line_id?: number, as?: BillKind): StockMovement[] {
  const { records } = call
  // What a transfer's target gives back is what its source gets.
  let given = 0
  const moves = entriesOf(records, StockMovements, bill)
  return moves
    .filter((moved) => line_id === undefined || moved.line_id === line_id)
    .map((moved) => {
      const stock_id = shelfOf(records, moved.stock_id, moved.gid, moved.goods_attr)
      // The batches of a deleted warehouse went with it.
      const brought = stock_id === moved.stock_id ? moved.batches : []
      // What a customer keeps after all may be taken from any batch, unless its return had named one.
      const batches = brought.map(({ lot_id, quantity, back }) => ({ lot_id, quantity: -quantity, back }))
      const back = enter(
        call,
        { ...bill, kind: as ?? bill.kind, party_name: moved.party_name },
        {
          stock_id,
          line_id: moved.line_id,
          quantity: -moved.quantity,
          value: bill.kind === 'transfer' && moved.quantity < 0 ? given : -valueNow(records, moved),
          amount: moved.price * moved.quantity,
          batches,
          ...(as ? { of: [moved.id] } : { undoes: moved.id }),
        },
      )
      given = -back.value
      if (!as && ARRIVALS.includes(bill.kind)) records.change(StockRows, stock_id, { last_price: lastPriceOf(records, stock_id) })
      return back
    })
}
