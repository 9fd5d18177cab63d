// An agreed order is billed by the seller's sales and taken into stock by the buyer's purchases. Each of them covers the order that it
// names, then what is left of the oldest ones, line by line, in the seller's base units. People write most of them by hand and name none.
// Then one with exactly the goods that an order still lacks is meant for that order: an older one may wait for goods that will never come.
// Only what was paid for and kept covers an order, and nothing has arrived that was not shipped.
import { ANSWER } from '@/contract/direct-purchasing'
import { addNumbers, lineAmount, sumOf } from '@/contract/money'
import { isShipped, ORDER_STATE } from '@/contract/sales-orders'
import { GoodsItems, Variants } from '../books/tables/goods'
import type { Records } from '../core/store'
import { allUnits } from '../goods/rows'
import { SalesLines, SalesOrders } from '../sales-orders/tables'
import { type DirectLine, type DirectOrder, DirectOrders, type DirectPart, DirectParts } from './tables'

export type Road = DirectPart['road']
export type Part = Omit<DirectPart, 'id'>

/** The document that covered the last piece is noted on the order. */
const NOTED = { sale: 'sales_id', arrival: 'purchase_id' } as const

/** A sale, or a purchase that has arrived, with its goods in the seller's base units. */
export interface Document {
  id: number
  /** an order that was placed later is not meant */
  at: string
  /** the order that it names, if it does */
  order_id?: number
  goods: { goods: string; quantity: number }[]
}

/** How many base units of the seller the line's unit holds. Lines of earlier versions do not say. */
export function ratioOf(records: Records, { seller }: DirectOrder, { unit_ratio, unit, goods_id, goods_attr }: DirectLine): number {
  if (unit_ratio) return unit_ratio
  const theirs = records.of(seller)
  const goods = theirs.get(GoodsItems, goods_id)
  const units = goods ? allUnits(goods, theirs.get(Variants, goods_attr)) : []
  return Number(units.find(({ unit_name }) => unit_name === unit)?.unit_ratio ?? 1)
}

const partsOf = ({ shared }: Records, road: Road, order_id: number) => shared.find(DirectParts, { where: { order_id, road } })

/** So much of each line. */
export const sumsOf = ({ lines }: DirectOrder, parts: Part[]) =>
  lines.map((_, at) => addNumbers(...parts.filter(({ line }) => line === at).map(({ quantity }) => quantity)))

/** What no document has covered yet of each line, in base units. */
export function leftOf(records: Records, road: Road, order: DirectOrder): number[] {
  const covered = sumsOf(order, partsOf(records, road, order.id))
  return order.lines.map((line, at) => addNumbers(line.number * ratioOf(records, order, line), -covered[at]!))
}

const wasShipped =
  (records: Records, { seller }: DirectOrder) =>
  ({ document_id }: DirectPart) => {
    const sale = records.of(seller).get(SalesOrders, document_id)
    return !!sale && isShipped(sale.order_status)
  }

/** What was shipped of each line and has not arrived, in base units. */
export function comingOf(records: Records, order: DirectOrder): number[] {
  const arrived = sumsOf(order, partsOf(records, 'arrival', order.id))
  const shipped = sumsOf(order, partsOf(records, 'sale', order.id).filter(wasShipped(records, order)))
  return shipped.map((quantity, at) => Math.max(0, addNumbers(quantity, -arrived[at]!)))
}

/** Free goods go by another name: they cover no goods that were ordered for money. */
export const named = (goods: string, { amount }: { amount: number }) => (amount ? goods : `${goods} ¥0`)

/** What covers a line. The two catalogues have only names in common; a line without a price may be billed with one. */
function goodsOf(road: Road, line: DirectLine): string[] {
  const goods = road === 'sale' ? `${line.goods_attr}` : line.goods_name
  return [...new Set([goods, named(goods, line)])]
}

/** What the documents cover of the orders that are due. */
export function matched(records: Records, road: Road, due: DirectOrder[], documents: Document[]): Part[] {
  const { shared, company } = records
  const open = due.map((order) => ({ order, left: road === 'sale' ? leftOf(records, road, order) : comingOf(records, order) }))
  const noted = shared.find(DirectParts, { where: { party: company!, road, document_id: documents.map(({ id }) => id) } })
  const parts: Part[] = []
  for (const { id, at, order_id, goods } of documents) {
    const spare = new Map<string, number>()
    const add = (name: string, quantity: number) => spare.set(name, addNumbers(spare.get(name), quantity))
    for (const line of goods) add(line.goods, line.quantity)
    for (const part of noted) if (part.document_id === id) add(part.goods, -part.quantity)

    const spareFor = (line: DirectLine) => addNumbers(...goodsOf(road, line).map((name) => Math.max(0, spare.get(name) ?? 0)))
    const isJust = ({ order, left }: (typeof open)[number]) =>
      order.lines.every((line, position) => !left[position] || left[position] === spareFor(line))
    // First the order that it names, then one that lacks just these goods, then the oldest.
    const meant = open
      .filter(({ order, left }) => order.add_time <= at && left.some((quantity) => quantity > 0))
      .map((each) => ({ ...each, rank: each.order.id === order_id ? 0 : isJust(each) ? 1 : 2 }))
    for (const { order, left } of meant.sort((one, other) => one.rank - other.rank))
      order.lines.forEach((line, position) => {
        for (const name of goodsOf(road, line)) {
          const quantity = Math.min(left[position]!, spare.get(name) ?? 0)
          if (quantity <= 0) continue
          add(name, -quantity)
          left[position] = addNumbers(left[position], -quantity)
          parts.push({ party: company!, road, document_id: id, order_id: order.id, line: position, goods: name, quantity })
        }
      })
  }
  return parts
}

export function cover(records: Records, road: Road, parts: Part[]) {
  const { shared } = records
  for (const part of parts) shared.add(DirectParts, part)
  for (const [order_id, document_id] of new Map(parts.map((part) => [part.order_id, part.document_id])))
    if (leftOf(records, road, shared.need(DirectOrders, order_id)).every((quantity) => quantity <= 0))
      shared.change(DirectOrders, order_id, { [NOTED[road]]: document_id })
}

/** A document that changes or goes covers nothing any more. Gives the orders that it had covered. */
export function uncover({ shared, company }: Records, road: Road, document_id: number): DirectOrder[] {
  const own = { party: company!, road, document_id }
  const ids = new Set(shared.find(DirectParts, { where: own }).map(({ order_id }) => order_id))
  const orders = [...ids].flatMap((id) => shared.get(DirectOrders, id) ?? [])
  for (const { id: order_id } of orders) {
    shared.removeAll(DirectParts, { ...own, order_id })
    shared.change(DirectOrders, order_id, { [NOTED[road]]: 0 })
  }
  return orders
}

/** Goods of a sale came back, which are due again. What the buyer had taken in, and gives back later, is not. */
export function uncoverReturned(records: Records, document_id: number): boolean {
  const { shared, company } = records
  let isDue = false
  for (const { id, order_id, line, quantity } of shared.find(DirectParts, { where: { party: company!, road: 'sale', document_id } })) {
    const order = shared.get(DirectOrders, order_id)
    if (!order || order.purchase_id) continue
    const coming = comingOf(records, order)[line]!
    if (!coming) continue
    isDue = true
    if (coming < quantity) shared.change(DirectParts, id, { quantity: addNumbers(quantity, -coming) })
    else shared.remove(DirectParts, id)
    shared.change(DirectOrders, order_id, { sales_id: 0 })
  }
  return isDue
}

const ordersOf = (lines: { order_id: number }[]) => [...new Set(lines.map(({ order_id }) => order_id))]

/** Bills what the seller has sold to a customer since he ordered. */
export function coverSales(seller: Records, customer_id: number) {
  const where = { seller: seller.company!, sales_id: 0, customer_id, status: ANSWER.agreed }
  const due = seller.shared.find(DirectOrders, { where, order: ['id'] })
  if (!due.length) return
  const goods_attr = due.flatMap(({ lines }) => lines.map((line) => line.goods_attr))
  const lines = seller.find(SalesLines, { where: { goods_attr, customer_id } })
  const sales = seller
    .find(SalesOrders, { where: { id: ordersOf(lines) }, order: ['id'] })
    .filter(({ order_status, written_at }) => written_at >= due[0]!.add_time && order_status !== ORDER_STATE.plan)
    .filter(({ order_status }) => order_status !== ORDER_STATE.refused)
  const documents = sales.map(({ id, written_at: at, scm_order_id }) => {
    const sold = lines.filter(({ order_id }) => order_id === id)
    const goods = sold.map((line) => ({ goods: named(`${line.goods_attr}`, line), quantity: addNumbers(line.quantity, -line.returned) }))
    return { id, at, order_id: scm_order_id, goods }
  })
  cover(seller, 'sale', matched(seller, 'sale', due, documents))
}

/** All of an order is covered by this document, as earlier versions noted. */
export function coverWhole(records: Records, road: Road, order: DirectOrder, document_id: number) {
  const { shared, company } = records
  const left = leftOf(records, road, order)
  order.lines.forEach((line, at) => {
    const part = { party: company!, road, document_id, order_id: order.id, line: at, goods: goodsOf(road, line)[0]! }
    if (left[at]! > 0) shared.add(DirectParts, { ...part, quantity: left[at]! })
  })
  shared.change(DirectOrders, order.id, { [NOTED[road]]: document_id })
}

/** All of it has left. */
export const hasShipped = (records: Records, order: DirectOrder) =>
  order.sales_id > 0 && partsOf(records, 'sale', order.id).every(wasShipped(records, order))

/** Some of it has left, or has even arrived. */
export const isUnderWay = (records: Records, order: DirectOrder) =>
  partsOf(records, 'sale', order.id).some(wasShipped(records, order)) || partsOf(records, 'arrival', order.id).length > 0

/** What of each line neither a sale nor an arrival has covered, in base units. */
export function restOf(records: Records, order: DirectOrder): number[] {
  const toCome = leftOf(records, 'arrival', order)
  return leftOf(records, 'sale', order).map((toBill, at) => Math.max(0, Math.min(toBill, toCome[at]!)))
}

/** Once something has left, the buyer can still take back the rest: else later orders would wait for it too. */
export function withdrawRest(records: Records, order: DirectOrder) {
  const { shared } = records
  const rest = restOf(records, order)
  const lines = order.lines.map((line, at) => {
    if (!rest[at]) return line
    // Rounded down, so that what is covered covers all of it.
    const number = Math.floor((line.number - rest[at] / ratioOf(records, order, line)) * 1e6) / 1e6
    return { ...line, number, amount: lineAmount(number, line.shop_price) }
  })
  const shorter = shared.edit(DirectOrders, order.id, { lines, amount: sumOf(lines, ({ amount }) => amount) })!
  for (const road of ['sale', 'arrival'] as const)
    if (leftOf(records, road, shorter).every((quantity) => quantity <= 0))
      shared.change(DirectOrders, order.id, { [NOTED[road]]: partsOf(records, road, order.id)[0]!.document_id })
}

/** Whether a sale still holds goods of an order that does not want them any more, perhaps beside those of others. */
export function holdsUnwanted(seller: Records, order: DirectOrder, sales_id = order.sales_id): boolean {
  const sale = seller.get(SalesOrders, sales_id)
  if (!sale || isShipped(sale.order_status) || sale.order_status === ORDER_STATE.refused) return false
  /** what it holds for orders that do want it */
  const wanted = seller.shared.find(DirectParts, { where: { party: seller.company!, road: 'sale', document_id: sales_id } })
  return order.lines.some((line) => {
    const names = goodsOf('sale', line)
    const lines = seller.find(SalesLines, { where: { order_id: sales_id, goods_attr: line.goods_attr } })
    const sold = lines.filter((each) => names.includes(named(`${each.goods_attr}`, each))).map(({ quantity }) => quantity)
    const served = wanted.filter(({ goods }) => names.includes(goods)).map(({ quantity }) => -quantity)
    return addNumbers(...sold, ...served) > 0
  })
}

/** The buyer takes it back. The seller still sees it, with the sale that he has written for it. */
export function withdraw(records: Records, order: DirectOrder) {
  const { shared } = records
  const sales_id = order.sales_id || (partsOf(records, 'sale', order.id)[0]?.document_id ?? 0)
  shared.removeAll(DirectParts, { order_id: order.id })
  shared.edit(DirectOrders, order.id, { status: ANSWER.refused, withdrawn: 1, sales_id })
  coverSales(records.of(order.seller), order.customer_id)
}
