// What both kinds of return do with purchased goods: count them against their purchase line, and take them out of stock.
import { addNumbers, plainNumber, pricePerPiece, sumOf } from '@/contract/money'
import { leftOfBatch } from '../books/batches'
import { type Bill, entriesOf } from '../books/bills'
import { lessText } from '../books/less-than-paid'
import { turnOf } from '../books/replay'
import { beyondText, claimNewest } from '../books/returns'
import { type Move, moveStock } from '../books/stock'
import { GoodsLots, type StockMovement, StockMovements, StockRows } from '../books/tables/stock'
import type { TradedGoods } from '../books/trade'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { baseUnits, batchOf, linesOf, returnable } from '../purchasing/lines'
import { type PurchaseLine, PurchaseLines, type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import { type Claim, PurchaseReturnLines, type ReturnBill, type ReturnBillLine } from './tables'

type Count = 'returning' | 'returned'

/** Moves quantities between the counts of their purchase lines. Together these never exceed what has arrived. */
export function countOnPurchases(records: Records, claims: Pick<Claim, 'line_id' | 'quantity'>[], move: { from?: Count; to?: Count }) {
  const orders = new Set<number>()
  for (const { line_id, quantity } of claims) {
    const line = records.need(PurchaseLines, line_id)
    if (!move.from && quantity > returnable(line)) refuse(`“${line.goods_name}”最多还能退${plainNumber(returnable(line))}${line.unit}`)
    const after = (count: Count) => addNumbers(line[count], count === move.to ? quantity : count === move.from ? -quantity : 0)
    records.change(PurchaseLines, line_id, { returning: after('returning'), returned: after('returned') })
    orders.add(line.order_id)
  }
  for (const id of orders) records.change(PurchaseOrders, id, { all_returned: linesOf(records, id).some(returnable) ? 0 : 1 })
}

type NewLine = Omit<ReturnBillLine, 'id' | 'bill_id'>

/** What a bill's line counts against. */
export const claimsOf = (line: NewLine): Claim[] =>
  line.claims ?? (line.line_id ? [{ line_id: line.line_id, quantity: line.quantity, pieces: baseUnits(line, line.quantity) }] : [])

/** The same with the purchase lines that are still there: those of a refused bill may have been changed or deleted since. */
export const claimsLeft = (records: Records, line: NewLine) =>
  claimsOf(line).flatMap((claim) => {
    const bought = records.get(PurchaseLines, claim.line_id)
    return bought ? { ...claim, bought } : []
  })

/** The batches that these goods came in, which leave first. */
export function batchesOf(records: Records, line: ReturnBillLine) {
  const batches = claimsLeft(records, line).map(({ bought }) => batchOf(records.need(PurchaseOrders, bought.order_id), bought))
  return [...new Set(batches)].filter(Boolean).join('、')
}

/** The number that its goods stand under, in whichever warehouse. */
export function lotNumberOf(records: Records, line: PurchaseLine) {
  const order = records.need(PurchaseOrders, line.order_id)
  return batchOf(order, line) || order.order_sn
}

export const beyondOf = (line: ReturnBillLine) =>
  beyondText(
    line,
    line.claims?.map(({ pieces }) => pieces),
  )

type Written = Pick<ReturnBill, 'suppliers_id' | 'written_at'>

/** What of the goods was bought from this supplier by the time that a bill was written, the newest first. */
function boughtOf(records: Records, { suppliers_id, written_at = clock.now() }: Written, goods_attr: number): PurchaseLine[] {
  const wasThere = ({ arrived, order_id }: PurchaseLine) =>
    arrived.length && records.need(PurchaseOrders, order_id).arrival_time <= written_at
  return records.find(PurchaseLines, { where: { suppliers_id, goods_attr }, order: ['-id'] }).filter(wasThere)
}

/** As far as they still can go back. */
const returnableOf = (records: Records, bill: Written, goods_attr: number) =>
  boughtOf(records, bill, goods_attr)
    .filter(returnable)
    .map((line) => {
      const left = returnable(line)
      return { line, left: baseUnits(line, left), worth: (line.amount * left) / line.quantity }
    })

/** What was paid for one base unit of goods that can still go back, and with how much tax. What was free tells no price. */
export function priceBought(records: Records, suppliers_id: number, goods_attr: number) {
  const bought = returnableOf(records, { suppliers_id }, goods_attr)
  const newest = bought.find(({ worth }) => worth) ?? bought[0]
  if (!newest) return
  const { line, left, worth } = newest
  return { price: pricePerPiece(Math.round(worth), left), tax_rate: records.need(PurchaseOrders, line.order_id).tax_rate }
}

/** A line that names no purchase means the newest ones. */
function newestClaims(records: Records, bill: Written, line: NewLine): Claim[] {
  const goods = { ...line, quantity: baseUnits(line, line.quantity) }
  return claimNewest(goods, returnableOf(records, bill, line.goods_attr), '采购价').map(({ line, left, pieces }) => {
    const quantity = pieces === left ? returnable(line) : addNumbers(pieces / line.unit_ratio)
    return { line_id: line.id, quantity, pieces }
  })
}

/** Asks for the goods of a bill to go back. A line that names no purchase counts against the newest ones. */
export function claimPurchases(records: Records, bill: Written, lines: NewLine[]) {
  for (const line of [...lines].sort((one, other) => Number(!one.line_id) - Number(!other.line_id))) {
    line.claims = line.line_id || line.old ? claimsOf(line) : newestClaims(records, bill, line)
    countOnPurchases(records, line.claims, { to: 'returning' })
  }
}

/**
 * What counted against nothing does so once more when the bill is passed: another return may have let go of it since. While one still
 * waits for such goods, nobody knows whether these are the same.
 */
export function claimWhatIsLeft(records: Records, bill: ReturnBill, lines: ReturnBillLine[]) {
  const beyond = lines.filter(beyondOf)
  countOnPurchases(records, beyond.flatMap(claimsOf), { from: 'returning' })
  claimPurchases(records, bill, beyond)
  for (const { id, claims } of beyond) records.change(PurchaseReturnLines, id, { claims })
  const own = lines.flatMap(claimsOf)
  for (const { goods_attr, goods_name } of beyond.filter((line) => !line.old && beyondOf(line)))
    for (const { id, returning } of boughtOf(records, bill, goods_attr)) {
      const asked = own.filter(({ line_id }) => line_id === id).map(({ quantity }) => -quantity)
      if (addNumbers(returning, ...asked) > 0) refuse(`“${goods_name}”还有别的退货没有办完，请先审核或发货`)
    }
}

/** The purchases that a bill's goods are of. What was free bore no tax. */
function taxedOrders(records: Records, lines: NewLine[]) {
  const claims = lines.filter(({ amount }) => amount).flatMap(claimsOf)
  return claims.map(({ line_id }) => records.need(PurchaseOrders, records.need(PurchaseLines, line_id).order_id))
}

/** With more tax than its purchase bore, a return would bring more than was paid for the goods. */
export function refuseHigherTax(records: Records, tax_rate: string, lines: NewLine[]) {
  for (const order of taxedOrders(records, lines))
    if (Number(tax_rate) > Number(order.tax_rate)) refuse(`${order.order_sn}的税率是${plainNumber(order.tax_rate)}%，退货单的税率不能更高`)
}

/** With one rate for goods that bore two, a return would bring less. */
export function refuseTwoTaxes(records: Records, lines: NewLine[]) {
  const [first, ...others] = taxedOrders(records, lines)
  const other = others.find(({ tax_rate }) => Number(tax_rate) !== Number(first!.tax_rate))
  const rateOf = ({ order_sn, tax_rate }: PurchaseOrder) => `${order_sn}的税率是${plainNumber(tax_rate)}%`
  if (other) refuse(`${rateOf(first!)}，${rateOf(other)}，请分成两张退货单`)
}

/** How much less a bill asks for its goods than was paid for them, in words. */
export const lessThanPaid = (records: Records, { tax_rate }: Pick<ReturnBill, 'tax_rate'>, lines: ReturnBillLine[]) =>
  lessText(
    lines.map((line) => ({
      amount: line.amount,
      quantity: baseUnits(line, line.quantity),
      tax_rate,
      of: claimsLeft(records, line).map(({ bought, pieces }) => {
        const traded = { amount: bought.amount, quantity: baseUnits(bought, bought.quantity) }
        return { pieces, traded, tax_rate: records.need(PurchaseOrders, bought.order_id).tax_rate }
      }),
    })),
    '采购价',
  )

/** What came in without a purchase, such as the company's first stock, and what one piece of it had cost in fen. */
function enteredOf(records: Records, goods_attr: number) {
  const all = records.find(StockMovements, { where: { goods_attr, bill_kind: 'warehousing' }, order: ['id'] })
  const undone = new Set(all.map(({ undoes }) => undoes))
  const entries = all.filter(({ id, undoes }) => !undoes && !undone.has(id)).sort((one, other) => turnOf(one) - turnOf(other))
  const pieces = addNumbers(...entries.map(({ quantity }) => quantity))
  return pieces ? { of: entries.map(turnOf), price: sumOf(entries, ({ value }) => value) / pieces } : undefined
}

interface Leaving {
  line_id: number
  /** base units and fen */
  quantity: number
  amount: number
  /** the purchases whose goods these are, as far as they are known, and so many pieces of each */
  of: { bought: PurchaseLine; pieces: number }[]
  /** the stock rows that give them */
  rows: number[]
}

/** Takes a line's goods out of stock. Its parts share its amount to the fen. */
export function sendBack(call: Booker, bill: Bill, { line_id, quantity, amount, of, rows }: Leaving): TradedGoods[] {
  const { records } = call
  const parts: TradedGoods[] = []
  let gone = 0
  const there = (stock_id: number) => records.need(StockRows, stock_id).goods_number

  /** Returns how many pieces the row gave. */
  function take(stock_id: number, most: number, cost?: (pieces: number) => number, from: Pick<Move, 'lot_id' | 'lot_number' | 'of'> = {}) {
    const part = Math.min(most, there(stock_id))
    if (part <= 0) return 0
    const share = (pieces: number) => Math.round((amount * pieces) / quantity)
    const upTo = addNumbers(gone, part)
    const sent = { line_id, stock_id, amount: share(upTo) - share(gone) }
    const worth = cost?.(part)
    // A price that is rounded to the fen is no loss.
    const isWhole = worth !== undefined && Math.abs(sent.amount - worth) <= 4 + part / 2
    const paid = isWhole ? worth : sent.amount
    moveStock(call, bill, { ...sent, ...from, quantity: -part, value: worth === undefined ? undefined : -worth, paid: -paid })
    parts.push({ ...sent, quantity: part, cost: paid })
    gone = upTo
    return part
  }

  const inStock = addNumbers(...[...new Set(rows)].map(there))
  // Refused, with the goods' name and what lies there.
  if (inStock < quantity) moveStock(call, bill, { stock_id: rows[0]!, quantity: -quantity })
  for (const { bought, pieces } of of) {
    const arrivals = entriesOf(records, StockMovements, { kind: 'purchaseOrder', id: bought.order_id })
    /** The arrivals of the line, those that fit first: the goods may have gone on to another warehouse. */
    const broughtBy = (fits: (arrival: StockMovement) => boolean) => {
      const own = arrivals.filter((arrival) => arrival.line_id === bought.id)
      return [...own.filter(fits), ...own.filter((arrival) => !fits(arrival))].map(({ id }) => id)
    }
    // They leave at what they were bought for. Each return takes up where the one before ended.
    let back = baseUnits(bought, bought.returned)
    const worth = (some: number) => Math.round((bought.amount * some) / baseUnits(bought, bought.quantity))
    const cost = (some: number) => worth(addNumbers(back, some)) - worth(back)
    const all = addNumbers(back, pieces)
    const takeSome = (stock_id: number, most: number, from: Pick<Move, 'lot_id' | 'lot_number' | 'of'>) => {
      back = addNumbers(back, take(stock_id, Math.min(most, addNumbers(all, -back)), cost, from))
    }
    // Its own batches go first.
    for (const { stock_id, lot_id } of bought.arrived.filter((part) => rows.includes(part.stock_id))) {
      const brought = broughtBy(({ batches }) => batches.some((batch) => batch.lot_id === lot_id))
      const lot = records.get(GoodsLots, lot_id)
      takeSome(stock_id, lot ? leftOfBatch(records, lot, lot.goods_lot_number) : 0, { lot_id, of: brought })
    }
    const lot_number = lotNumberOf(records, bought)
    for (const stock_id of rows) takeSome(stock_id, all, { lot_number, of: broughtBy((arrival) => arrival.stock_id === stock_id) })
  }
  // The others are of no purchase.
  const entered = gone < quantity ? enteredOf(records, records.need(StockRows, rows[0]!).goods_attr) : undefined
  const cost = entered && ((pieces: number) => Math.round(entered.price * pieces))
  for (const stock_id of rows) take(stock_id, addNumbers(quantity, -gone), cost, entered && { of: entered.of })
  return parts
}
