import type { ChangeWish, Decision } from '@/contract/books'
import type { BillRefund, BillState, BillTerms } from '@/contract/sales-returns'
import type { Settling } from '../books/settlement'
import type { Claim } from '../books/sold-lines'
import { FIRST_BILL } from '../books/tables/settlement'
import { renamedTo } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { among, kind } from '../core/store'

/** A sales return bill. It is a credit: `order_amount` is fen below 0, and so is `settled` once it is paid back or set off. */
export interface ReturnBill extends BillTerms, Settling {
  id: number
  order_sn: string
  status: BillState
  /** what finance decided; a passed bill is in the books, also while a change of it is asked for */
  is_back: Decision
  /** granted while finance has refused it or given it back, until its writer has saved it; a wish that waits is a state */
  apply_edit?: ChangeWish
  /** why finance refused it */
  audit_note?: string
  customer_id: number
  /** as of the last save, to search by */
  customer_name: string
  goods_names: string
  attr_values: string
  salesman_id: number
  /** who wrote it */
  user_id: number
  user_name: string
  add_time: string
  /** when somebody wrote it, whatever day it bears; bills of earlier versions lack this */
  written_at?: string
  /** when it was last passed, and its goods came in */
  passed_time?: string
  refund: BillRefund
  /** the account that pays it back, 0 where it is set off */
  account_id: number
  /** fen: the most that goes back in money, where its writer was told that it is not all */
  cash_back?: number
}

export const ReturnBills = kind<ReturnBill>('sales_return_bills')({
  reviewed: true,
  label: '退货单',
  firstId: FIRST_BILL,
  columns: {
    order_sn: 'text',
    status: 'whole',
    apply_edit: 'whole',
    customer_id: 'whole',
    customer_name: 'text',
    goods_names: 'text',
    attr_values: 'text',
    salesman_id: 'whole',
    user_id: 'whole',
    add_time: 'text',
    open: 'whole',
  },
  called: { customer_id: [Customers, 'customer_name'] },
  present: { goods_names: (word) => ({ id: among(BillLines, 'bill_id', renamedTo(word)) }) },
  indexes: [
    ['status'],
    ['status', 'add_time'],
    ['apply_edit', 'add_time'],
    ['apply_edit', 'status', 'add_time'],
    ['customer_id', 'add_time', 'id', 'open'],
    ['salesman_id', 'add_time', 'open'],
    ['add_time'],
  ],
})

/** A goods line. What describes the goods is kept as it was when the line was written. */
export interface BillLine {
  id: number
  bill_id: number
  /** the stock row that takes the goods */
  stock_id: number
  wid: number
  goods_id: number
  goods_name: string
  goods_thumb: string
  /** specification, and its text */
  goods_attr: number
  attr_value: string
  /** in `unit`, which holds `unit_ratio` base units */
  quantity: number
  unit: string
  unit_ratio: number
  /** unit price in yuan and discount in percent, with the digits that were typed */
  price: string
  rate: string
  /** fen */
  amount: number
  note: string
  /** a number without an id names a batch that is made when the goods come in */
  lot_id: number
  lot_number: string
  /** the sold line that comes back, 0 for none, and the number of its order */
  sold_id: number
  sale_sn: string
  /** sold before the company moved in: it counts against no sale */
  old?: boolean
  /** what the customer had paid the last time */
  last_price: string
  /** the sold lines that it counts against, also where it names none; bills of earlier versions lack them */
  claims?: (Omit<Claim, 'type'> & Partial<Claim>)[]
}

export const BillLines = kind<BillLine>('sales_return_lines')({
  namesGoods: true,
  columns: { bill_id: 'whole', goods_attr: 'whole' },
  indexes: [['bill_id'], ['goods_attr']],
})
