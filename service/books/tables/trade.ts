// What was sold and bought, line by line.
import type { TradeKind } from '@/contract/books'
import { kind } from '../../core/store'
import { LOG_COLUMNS, type LogEntry } from '../bills'

/** A line of a sale, a purchase or a return. Freight, tax and fees are a line without goods; one without a quantity corrects the cost. */
export interface TradeLine extends LogEntry {
  kind: TradeKind
  is_return: 0 | 1
  /** the document's own date, by which it counts */
  date: string
  /** the customer, on purchases the supplier; the member of an online order; the first salesman. 0 for none */
  party_id: number
  member_id: number
  salesman_id: number
  /** of sold goods: whose they were then */
  suppliers_id?: number
  line_id: number
  goods_id: number
  goods_attr: number
  wid: number
  /** base units, fen and fen; below 0 on returns */
  quantity: number
  amount: number
  cost: number
  /** 1 on the first line of an order and -1 on its opposite: the sum is the number of orders */
  orders: number
  /** 1 on the first line of each booking, also of a return: lists of documents read these */
  head: 0 | 1
  /** on a line that corrects a cost: the movement of the goods that went back */
  corrects?: number
  /** and the movement whose worth it corrects, if it is that of some goods */
  moved?: number
}
export const TradeLines = kind<TradeLine>('trade_lines')({
  columns: {
    ...LOG_COLUMNS,
    kind: 'text',
    is_return: 'whole',
    undoes: 'whole',
    bill_sn: 'text',
    date: 'text',
    party_id: 'whole',
    member_id: 'whole',
    salesman_id: 'whole',
    suppliers_id: 'whole',
    goods_id: 'whole',
    goods_attr: 'whole',
    quantity: 'real',
    amount: 'whole',
    cost: 'whole',
    orders: 'whole',
    head: 'whole',
  },
  indexes: [
    // with all that the figures and rankings of a period add up
    ['kind', 'is_return', 'date', 'party_id', 'orders', 'amount', 'cost', 'quantity', 'goods_attr', 'salesman_id', 'member_id'],
    // with all that the lists of documents filter by
    ['head', 'date', 'kind', 'is_return', 'party_id', 'salesman_id', 'bill_kind', 'bill_id', 'bill_sn'],
    // who has ordered in a period
    ['orders', 'party_id', 'date', 'kind'],
    ['undoes'],
    // with all that is listed of what was sold of a supplier's goods
    ['suppliers_id', 'date', 'kind', 'undoes', 'goods_id', 'goods_attr', 'quantity', 'amount', 'bill_kind', 'bill_id', 'bill_sn'],
    ['party_id', 'date', 'kind', 'is_return', 'orders', 'amount', 'cost', 'quantity'],
    // with all that the documents of some goods are filtered by, and what they add up to
    ['goods_id', 'date', 'bill_kind', 'bill_id', 'kind', 'is_return', 'party_id', 'undoes', 'bill_sn', 'goods_attr', 'quantity', 'amount'],
    // with who sold a document to whom, and what it amounts to
    ['bill_kind', 'bill_id', 'id', 'salesman_id', 'party_id', 'amount', 'goods_id'],
  ],
})
