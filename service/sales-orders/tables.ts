import type { ChangeWish, Decision } from '@/contract/books'
import type { OrderState, OrderTerms } from '@/contract/sales-orders'
import type { Settling } from '../books/settlement'
import { renamedTo } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { among, kind } from '../core/store'

/** A staff-entered sales order. Amounts are fen; `order_amount` is lines and freight. */
export interface SalesOrder extends OrderTerms, Settling {
  id: number
  order_sn: string
  order_status: OrderState
  customer_id: number
  /** as of the last save, to search by */
  goods_names: string
  /** who wrote it */
  user_id: number
  user_name: string
  /** whose sale it is (see `books/sellers`) */
  seller_id: number
  add_time: string

  note: string
  shipping_id: number
  wid: number
  /** 1 cash, 2 money order, 3 transfer */
  cash_way: '' | '1' | '2' | '3'

  shipping_fee: number
  self_shipping_fee: number
  advance_price: number
  total_num: number
  /** the account that an order paid at once goes to, else 0; and the part of `settled` that it got */
  account_id: number
  paid_at_once: number

  apply_edit: ChangeWish
  back_count: number
  /** the direct order that it was written for, where it names one */
  scm_order_id?: number

  /** `add_time` is the day that the salesman chose */
  written_at: string
}

export const SalesOrders = kind<SalesOrder>('sales_orders')({
  reviewed: true,
  label: '订单',
  columns: {
    order_sn: 'text',
    contract_sn: 'text',
    order_status: 'whole',
    apply_edit: 'whole',
    customer_id: 'whole',
    customer_name: 'text',
    goods_names: 'text',
    user_id: 'whole',
    add_time: 'text',
    order_amount: 'whole',
    returned: 'whole',
    settled: 'whole',
    open: 'whole',
    invoice_type: 'text',
    salesman_id: 'text',
    pay_period: 'text',
  },
  called: { customer_id: [Customers, 'customer_name'] },
  present: { goods_names: (word) => ({ id: among(SalesLines, 'order_id', renamedTo(word)) }) },
  indexes: [
    ['order_status', 'add_time'],
    ['order_status', 'settled', 'customer_id'],
    ['customer_id'],
    ['customer_id', 'add_time', 'id', 'open'],
    ['customer_id', 'order_status', 'add_time'],
    ['salesman_id', 'add_time', 'open'],
    ['open', 'pay_period', 'customer_id', 'add_time'],
    // with what a search and the lists of invoices read, so that it need not open every order
    [
      'add_time',
      'id',
      'order_sn',
      'customer_name',
      'customer_id',
      'goods_names',
      'order_status',
      'invoice_type',
      'order_amount',
      'returned',
    ],
  ],
})

/** A goods line. What describes the goods is kept as it was when the line was written. */
export interface SalesLine {
  id: number
  order_id: number
  customer_id: number
  /** the stock row that the goods leave from */
  stock_id: number
  wid: number
  goods_id: number
  goods_name: string
  /** specification, and its text */
  goods_attr: number
  attr_value: string
  goods_thumb: string
  unit: string
  is_warranty: 0 | 1
  quantity: number
  /** unit price in yuan and discount in percent, with the digits that were typed */
  price: string
  rate: string
  /** fen */
  amount: number
  note: string
  lot_id: number
  lot_number: string
  isgift: 0 | 1
  /** what the customer paid for it the last time */
  last_price: string
  /** came back; asked to come back */
  returned: number
  returning: number
  is_back: Decision | null
}

/** Stock rows stay far below: a form sends either id in the same place. */
export const FIRST_LINE = 1_000_000_001
export const SalesLines = kind<SalesLine>('sales_lines')({
  namesGoods: true,
  reviewed: true,
  firstId: FIRST_LINE,
  columns: { order_id: 'whole', customer_id: 'whole', goods_attr: 'whole', goods_id: 'whole', lot_number: 'text' },
  indexes: [['order_id'], ['customer_id'], ['goods_attr', 'customer_id'], ['goods_attr', 'lot_number'], ['goods_id']],
})

/** A request to take goods of a shipped order back. */
export interface LineReturn {
  id: number
  order_id: number
  order_sn: string
  customer_id: number
  customer_name: string
  line_id: number
  goods_name: string
  attr_value: string
  quantity: number
  price: string
  /** fen */
  amount: number
  /** 1 the customer gets the money back, 5 it is set off */
  back_type: '1' | '5'
  wid: number
  cash_way: string
  account: string
  /** the account that pays it back, 0 where it is set off */
  account_id: number
  apply_remarke: string
  status: Decision
  /** a wish to change it after it was agreed to */
  apply_edit: ChangeWish
  /** why it was refused or closed */
  answer?: string
  user_name: string
  add_time: string
}
export const LineReturns = kind<LineReturn>('line_returns')({
  columns: {
    order_id: 'whole',
    line_id: 'whole',
    status: 'whole',
    apply_edit: 'whole',
    customer_id: 'whole',
    order_sn: 'text',
    customer_name: 'text',
    goods_name: 'text',
    add_time: 'text',
  },
  called: { customer_id: [Customers, 'customer_name'] },
  present: { goods_name: (word) => ({ line_id: among(SalesLines, 'id', renamedTo(word)) }) },
  indexes: [['line_id'], ['status'], ['order_id']],
})

/** Somebody wants to change an order that finance has passed. */
export interface ChangeRequest {
  id: number
  order_id: number
  order_sn: string
  customer_id: number
  customer_name: string
  goods_names: string
  apply_remarke: string
  audit_remarke: string
  status: Decision
  user_id: number
  user_name: string
  add_time: string
}
export const ChangeRequests = kind<ChangeRequest>('order_change_requests')({
  reviewed: true,
  columns: {
    order_id: 'whole',
    order_sn: 'text',
    status: 'whole',
    customer_id: 'whole',
    customer_name: 'text',
    goods_names: 'text',
    user_id: 'whole',
    add_time: 'text',
  },
  called: { customer_id: [Customers, 'customer_name'] },
  present: { goods_names: (word) => ({ order_id: among(SalesLines, 'order_id', renamedTo(word)) }) },
  indexes: [['status'], ['order_id']],
})

/** The number of a sold machine and the end of its warranty. */
export interface EquipmentWarranty {
  id: number
  /** the order line */
  oog_id: number
  warranty_sn: string
  end_time: string
  goods_name: string
  goods_attr: string
  goods_number: number
  contacts: string
  mobile_phone: string
  address: string
  add_time: string
  /** 1 once all that was sold on its line came back */
  returned?: 0 | 1
}
export const EquipmentWarranties = kind<EquipmentWarranty>('equipment_warranties')({
  columns: {
    oog_id: 'whole',
    warranty_sn: 'text',
    mobile_phone: 'text',
    goods_name: 'text',
    contacts: 'text',
    goods_attr: 'text',
    returned: 'whole',
  },
  indexes: [['oog_id'], ['warranty_sn']],
})
