// What lies there of each batch. A batch is its number, however many deliveries have brought it: whoever names one of these names
// them all. `stock` alone changes them.
import { isSameBatch, lacksBatch } from '@/contract/goods'
import { addNumbers, plainNumber } from '@/contract/money'
import { cleanText } from '@/contract/underscore-list'
import { collected } from '../core/collected'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type BatchChange, type GoodsLot, GoodsLots, StockMovements, type StoredStock } from './tables/stock'

type Place = Pick<StoredStock, 'wid' | 'goods_attr'>

/** The deliveries of which something is left, the oldest first. */
export const deliveriesIn = (records: Records, { wid, goods_attr }: Place) =>
  records.find(GoodsLots, { where: { goods_attr, wid, surplus_number: { above: 0 } }, order: ['id'] })

export const leftIn = (lots: GoodsLot[]) => addNumbers(...lots.map((lot) => lot.surplus_number))

/** Those that brought one batch: the one that somebody has named gives first. */
export const deliveriesOf = (records: Records, place: Place, number: string, named = 0) =>
  deliveriesIn(records, place)
    .filter((lot) => isSameBatch(lot.goods_lot_number, number))
    .sort((one, other) => Number(other.id === named) - Number(one.id === named))

/** Deliveries whose batch nobody has named yet: they may turn out to be of this one. */
export const unnamedIn = (records: Records, place: Place, number: string) =>
  lacksBatch(number) ? [] : deliveriesIn(records, place).filter((lot) => lacksBatch(lot.goods_lot_number))

/** What lies there without a batch: a count of all of them has found it, or it came back without one. With such deliveries, these too. */
export const leftUnbatched = (records: Records, { goods_attr, wid, goods_number }: StoredStock, unnamed: GoodsLot[] = []) =>
  addNumbers(goods_number, -records.sum(GoodsLots, 'surplus_number', { goods_attr, wid }), leftIn(unnamed))

export const leftOfBatch = (records: Records, place: Place, number: string) => leftIn(deliveriesOf(records, place, number))

/** In all warehouses: goods take the number of their batch along. */
export const leftAnywhere = (records: Records, goods_attr: number, number: string) =>
  leftIn(records.find(GoodsLots, { where: { goods_attr } }).filter((lot) => isSameBatch(lot.goods_lot_number, number)))

/** What each of them gives of so many. */
export function takeOff(lots: GoodsLot[], missing: number): BatchChange[] {
  return lots.flatMap(({ id, surplus_number }) => {
    const taken = Math.min(missing, surplus_number)
    missing = addNumbers(missing, -taken)
    return taken > 0 ? [{ lot_id: id, quantity: -taken }] : []
  })
}

/** For a document that is being written: the first delivery of that batch, if it holds as many as the document takes. */
export function batchWith(records: Records, place: Place, number: string, quantity: number): GoodsLot {
  const lots = deliveriesOf(records, place, number)
  if (!lots[0] || leftIn(lots) < quantity) return refuse(`批号${number}只剩${plainNumber(leftIn(lots))}`)
  return lots[0]
}

/** Quantities by the number of their batch, however that is written. */
function countBatches() {
  const counted = new Map<string, number>()
  const of = (number: string) => counted.get(cleanText(number)) ?? 0
  return { of, add: (number: string, quantity: number) => counted.set(cleanText(number), addNumbers(of(number), quantity)) }
}

const shelfName = ({ wid, goods_attr }: Place) => `${wid} ${goods_attr}`

/** What is left of each batch, where many lines name batches of one shelf. */
export function leftOfBatches(records: Records) {
  const shelves = new Map<string, ReturnType<typeof countBatches>>()
  return (place: Place, number: string) => {
    let left = shelves.get(shelfName(place))
    if (!left) {
      shelves.set(shelfName(place), (left = countBatches()))
      for (const lot of deliveriesIn(records, place)) left.add(lot.goods_lot_number, lot.surplus_number)
    }
    return left.of(number)
  }
}

interface Promised {
  lot_number: string
  quantity: number
}

/** For the lines of one document, in their order: how many its batch lacks of each. Lines without a batch lack nothing. */
export function lackInBatches(records: Records, leftOf = leftOfBatches(records)) {
  const drawn = countBatches()
  return ({ lot_number, quantity, ...place }: Place & Promised) => {
    if (!lot_number) return 0
    const batch = `${shelfName(place)} ${lot_number}`
    const left = Math.max(0, addNumbers(leftOf(place, lot_number), -drawn.of(batch)))
    drawn.add(batch, quantity)
    return Math.max(0, addNumbers(quantity, -left))
  }
}

/** The goods of a specification in a warehouse that an area's documents hold, where their batch is known. */
export type PromisedBatches = (records: Records, place: Place) => Promised[]

/** How many of each batch are promised. Each area tells of its own documents in a file `promised-batches.ts`. */
export const promisedIn = (records: Records, place: Place) =>
  collected<PromisedBatches>('promised-batches.ts').flatMap((promised) => promised(records, place))

/** What is free of each delivery, in their order, and then what is promised. */
export function freeFirst(lots: GoodsLot[], promised: Promised[]): GoodsLot[] {
  const open = countBatches()
  for (const { lot_number, quantity } of promised) open.add(lot_number, quantity)
  const kept = lots.map((lot) => {
    const surplus_number = Math.min(lot.surplus_number, open.of(lot.goods_lot_number))
    open.add(lot.goods_lot_number, -surplus_number)
    return { ...lot, surplus_number }
  })
  const free = lots.map((lot, at) => ({ ...lot, surplus_number: addNumbers(lot.surplus_number, -kept[at]!.surplus_number) }))
  return [...free, ...kept]
}

/** How many of a batch may be promised: all that documents hold there and that are of no other batch. */
export const heldOfBatch = (records: Records, row: StoredStock, number: string) =>
  addNumbers(
    row.reviewed_number,
    ...promisedIn(records, row).flatMap((each) => (isSameBatch(each.lot_number, number) ? [] : -each.quantity)),
  )

/**
 * The batches to choose from, each once: those with something left come first, the oldest of them on top. Where the row's last movement
 * is told, they hold what they held after that one.
 */
export function batchesOffered(records: Records, place: Place, moved = 0) {
  const { wid, goods_attr } = place
  const promised = promisedIn(records, place)
  const since = moved ? records.find(StockMovements, { where: { goods_attr, wid, id: { above: moved } } }) : []
  const changes = since.flatMap(({ batches }) => batches)
  const deliveries = records.find(GoodsLots, { where: { goods_attr, wid }, order: ['id'] }).map((lot) => {
    const changed = changes.filter(({ lot_id }) => lot_id === lot.id).map(({ quantity }) => -quantity)
    return { ...lot, surplus_number: addNumbers(lot.surplus_number, ...changed) }
  })
  const inOrder = deliveries.sort((one, other) => Number(other.surplus_number > 0) - Number(one.surplus_number > 0))
  const batches = new Map<string, GoodsLot[]>()
  for (const lot of inOrder) {
    const number = cleanText(lot.goods_lot_number)
    batches.set(number, [...(batches.get(number) ?? []), lot])
  }
  return [...batches].map(([number, lots]) => ({
    ...lots[0]!,
    surplus_number: leftIn(lots),
    reviewed_number: addNumbers(...promised.filter((each) => isSameBatch(each.lot_number, number)).map(({ quantity }) => quantity)),
  }))
}
