// What was sold and bought, line by line. The workbench and every report read their sales and purchases here.
import { BILL_KINDS } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { worthOf } from '../warehouses/stock'
import { StockRows } from '../warehouses/tables'
import { type Bill, entriesOf, stamp } from './bills'
import { type TradeLine, TradeLines } from './tables'

export interface TradedGoods {
  /** the document's line, by which `soldCost` finds it again */
  line_id?: number
  stock_id: number
  /** base units and fen; both above 0 on returns too */
  quantity: number
  amount: number
  /** fen; without it the quantity at the row's average, and on purchases the amount */
  cost?: number
}

interface Trade {
  /** the document's own date */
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
    cost ??= kind === 'purchase' ? amount : worthOf(row, quantity)
    return { line_id, goods_id: row.gid, goods_attr: row.goods_attr, wid: row.wid, quantity, amount, cost }
  })
  if (fees) goods.push({ line_id: 0, goods_id: 0, goods_attr: 0, wid: 0, quantity: 0, amount: fees, cost: 0 })
  const shared = { ...stamp(call, bill), member_id: 0, salesman_id: 0, ...trade, kind, is_return: back ? 1 : 0 } as const
  goods.forEach((line, at) =>
    records.add(TradeLines, { ...shared, ...line, ...(back && opposite(line)), orders: at || back ? 0 : 1, head: at ? 0 : 1 }),
  )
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
    call.records.add(TradeLines, { ...line, ...undo, ...opposite(line), orders: -line.orders, head: 0 })
  }
}

/** What so many of a sold line had cost, in fen: they come back at that. Undefined where the sale knew no cost. */
export function soldCost(records: Records, sale: Pick<Bill, 'kind' | 'id'>, line_id: number, quantity: number): number | undefined {
  const sold = entriesOf(records, TradeLines, sale).filter((line) => line.line_id === line_id)
  const total = (field: 'cost' | 'quantity') => addNumbers(...sold.map((line) => line[field]))
  return total('cost') ? Math.round((total('cost') * quantity) / total('quantity')) : undefined
}
