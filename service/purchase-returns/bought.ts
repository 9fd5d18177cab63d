// What both kinds of return do with purchased goods: count them against their purchase line, and take them out of stock.
import { addNumbers, plainNumber } from '@/contract/money'
import { type Bill, entriesOf } from '../books/bills'
import { beyondText, claimNewest } from '../books/returns'
import { type Move, moveStock } from '../books/stock'
import { GoodsLots, type StockMovement, StockMovements, StockRows } from '../books/tables/stock'
import type { TradedGoods } from '../books/trade'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { baseUnits, linesOf, returnable } from '../purchasing/lines'
import { type PurchaseLine, PurchaseLines, PurchaseOrders } from '../purchasing/tables'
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

export const beyondOf = (line: ReturnBillLine) =>
  beyondText(
    line,
    line.claims?.map(({ pieces }) => pieces),
  )

type Written = Pick<ReturnBill, 'suppliers_id' | 'written_at'>

/** The newest purchases of the goods from this supplier, as far as they still can go back. What has arrived since the bill was written is not on it. */
function newestClaims(records: Records, { suppliers_id, written_at = clock.now() }: Written, line: NewLine): Claim[] {
  const bought = records.find(PurchaseLines, { where: { suppliers_id, goods_attr: line.goods_attr }, order: ['-id'] })
  const wasThere = ({ order_id }: PurchaseLine) => records.need(PurchaseOrders, order_id).arrival_time <= written_at
  const traded = bought
    .filter((each) => returnable(each) && wasThere(each))
    .map((each) => {
      const left = returnable(each)
      // A third of a box comes to whole pieces again.
      return { line: each, left: Number(baseUnits(each, left).toFixed(3)), worth: (each.amount * left) / each.quantity }
    })
  const goods = { ...line, quantity: baseUnits(line, line.quantity) }
  return claimNewest(goods, traded, '采购价').map(({ line, left, pieces }) => {
    const quantity = pieces === left ? returnable(line) : addNumbers(pieces / line.unit_ratio)
    return { line_id: line.id, quantity, pieces }
  })
}

/** Asks for the goods of a bill to go back. A line that names no purchase counts against the newest ones. */
export function claimPurchases(records: Records, bill: Written, lines: NewLine[]) {
  for (const line of [...lines].sort((one, other) => Number(!one.line_id) - Number(!other.line_id))) {
    line.claims = line.line_id ? claimsOf(line) : newestClaims(records, bill, line)
    countOnPurchases(records, line.claims, { to: 'returning' })
  }
}

/** What counted against nothing does so once more when the bill is passed: another return may have let go of it since. */
export function claimWhatIsLeft(records: Records, bill: ReturnBill, lines: ReturnBillLine[]) {
  const beyond = lines.filter(beyondOf)
  countOnPurchases(records, beyond.flatMap(claimsOf), { from: 'returning' })
  claimPurchases(records, bill, beyond)
  for (const { id, claims } of beyond) records.change(PurchaseReturnLines, id, { claims })
}

/** With more tax than its purchase bore, a return would bring more than was paid for the goods. */
export function refuseHigherTax(records: Records, tax_rate: string, lines: NewLine[]) {
  for (const { line_id } of lines.filter(({ amount }) => amount).flatMap(claimsOf)) {
    const order = records.need(PurchaseOrders, records.need(PurchaseLines, line_id).order_id)
    if (Number(tax_rate) > Number(order.tax_rate)) refuse(`${order.order_sn}的税率是${plainNumber(order.tax_rate)}%，退货单的税率不能更高`)
  }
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
  function take(stock_id: number, most: number, cost?: (pieces: number) => number, from: Pick<Move, 'lot_id' | 'of'> = {}) {
    const part = Math.min(most, there(stock_id))
    if (part <= 0) return 0
    const share = (pieces: number) => Math.round((amount * pieces) / quantity)
    const upTo = addNumbers(gone, part)
    const sent = { line_id, stock_id, amount: share(upTo) - share(gone) }
    const worth = cost?.(part)
    // Rounding is no loss.
    const isWhole = worth !== undefined && Math.abs(sent.amount - worth) <= Math.max(100, worth / 100)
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
    const takeSome = (stock_id: number, most: number, from: Pick<Move, 'lot_id' | 'of'>) => {
      back = addNumbers(back, take(stock_id, Math.min(most, addNumbers(all, -back)), cost, from))
    }
    // Its own batches go first.
    for (const { stock_id, lot_id } of bought.arrived.filter((part) => rows.includes(part.stock_id))) {
      const brought = broughtBy(({ batches }) => batches.some((batch) => batch.lot_id === lot_id))
      takeSome(stock_id, records.get(GoodsLots, lot_id)?.surplus_number ?? 0, { lot_id, of: brought })
    }
    for (const stock_id of rows) takeSome(stock_id, all, { of: broughtBy((arrival) => arrival.stock_id === stock_id) })
  }
  for (const stock_id of rows) take(stock_id, addNumbers(quantity, -gone))
  return parts
}
