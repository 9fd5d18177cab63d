import type { ChangeWish, Decision } from '@/contract/books'
import type { PurchaseState, PurchaseTerms } from '@/contract/purchasing'
import type { Settling } from '../books/settlement'
import { renamedTo } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { among, kind } from '../core/store'

/** What the company buys from a supplier. Amounts are fen; `order_amount` is lines, tax and freight. */
export interface PurchaseOrder extends PurchaseTerms, Settling {
  id: number
  order_sn: string
  status: PurchaseState
  /** as of the last save, to search by */
  suppliers_name: string
  goods_names: string
  /** who wrote it */
  user_id: number
  user_name: string

  /** the lines' quantities, each in its own unit */
  total_num: number
  goods_amount: number
  tax: number
  shipping_fee: number
  /** what a form sent as `arrears_price`; only stored, the books say what is open */
  stated_arrears: string
  /** the account that pays at the arrival, 0 on credit; and the part of `settled` that it paid */
  account_id: number
  paid_at_once: number

  /** who decided, and the remark */
  audit_user: string
  more: string
  /** the wish to reset it */
  apply_edit: ChangeWish
  /** empty until the goods have arrived */
  arrival_time: string
  arrival_user: string
  arrival_checked: 0 | 1
  /** 1 after finance took the arrival back, until the goods arrive anew: `more` says why */
  taken_back?: 0 | 1
  /** why that was; finance reads it at the next arrival too */
  refused_arrival?: string
  /** 1 while nothing is left of it that could go back */
  all_returned?: 0 | 1
  written_at: string
}

export const PurchaseOrders = kind<PurchaseOrder>('purchase_orders')({
  reviewed: true,
  label: '采购单',
  columns: {
    order_sn: 'text',
    status: 'whole',
    suppliers_id: 'whole',
    suppliers_name: 'text',
    goods_names: 'text',
    user_id: 'whole',
    buyer_id: 'whole',
    add_time: 'text',
    order_amount: 'whole',
    returned: 'whole',
    open: 'whole',
    form_id: 'whole',
    arrival_checked: 'whole',
    arrival_time: 'text',
    all_returned: 'whole',
    apply_edit: 'whole',
  },
  called: { suppliers_id: [Suppliers, 'suppliers_name'] },
  present: { goods_names: (word) => ({ id: among(PurchaseLines, 'order_id', renamedTo(word)) }) },
  indexes: [
    ['status', 'add_time', 'id', 'order_sn', 'goods_names'],
    ['suppliers_id', 'add_time', 'id', 'open', 'status'],
    ['user_id', 'add_time', 'id', 'status'],
    ['buyer_id', 'add_time'],
    ['status', 'arrival_checked', 'arrival_time'],
    ['apply_edit', 'add_time'],
    ['apply_edit', 'status', 'add_time'],
    // with what a search and the lists of invoices read, so that it need not open every order
    ['add_time', 'id', 'order_sn', 'suppliers_name', 'suppliers_id', 'goods_names', 'status', 'order_amount', 'returned'],
  ],
})

/** A goods line. What describes the goods is kept as it was when the line was written. */
export interface PurchaseLine {
  id: number
  order_id: number
  suppliers_id: number
  goods_id: number
  goods_name: string
  goods_thumb: string
  /** specification, and its text */
  goods_attr: number
  attr_value: string
  /** where the goods shall go, 0 for the main warehouse */
  wid: number
  /** in the line's unit, which holds `unit_ratio` base units */
  quantity: number
  unit: string
  unit_ratio: number
  /** unit price in yuan and discount in percent, with the digits that were typed */
  price: string
  rate: string
  /** fen, without tax; 0 for a gift */
  amount: number
  isgift: 0 | 1
  note: string
  lot_number: string
  /** quality-check number and cost price, as typed; only stored */
  q_number: string
  cost_price: string
  /** where it went, in the line's unit, each part as a batch of its own; empty until then */
  arrived: { wid: number; stock_id: number; lot_id: number; quantity: number }[]
  /** in the line's unit: went back; asked to go back, by line returns and return bills together */
  returned: number
  returning: number
}

export const PurchaseLines = kind<PurchaseLine>('purchase_lines')({
  namesGoods: true,
  label: '采购商品',
  columns: { order_id: 'whole', suppliers_id: 'whole', goods_id: 'whole', goods_attr: 'whole', goods_name: 'text', attr_value: 'text' },
  // The first holds what searches read.
  indexes: [['order_id', 'goods_name', 'attr_value'], ['suppliers_id'], ['goods_attr', 'suppliers_id'], ['goods_id']],
})

/** A buyer's wish to have a decided order back for changing. What a search reads of the order is kept with it. */
export interface PurchaseReset extends Pick<PurchaseOrder, 'order_sn' | 'suppliers_id' | 'suppliers_name' | 'goods_names'> {
  id: number
  order_id: number
  refuse_note: string
  audit_remarke: string
  status: Decision
  user_id: number
  user_name: string
  add_time: string
}

export const PurchaseResets = kind<PurchaseReset>('purchase_resets')({
  reviewed: true,
  label: '申请',
  columns: {
    order_id: 'whole',
    status: 'whole',
    order_sn: 'text',
    suppliers_id: 'whole',
    suppliers_name: 'text',
    goods_names: 'text',
    user_id: 'whole',
    add_time: 'text',
  },
  called: { suppliers_id: [Suppliers, 'suppliers_name'] },
  present: { goods_names: (word) => ({ order_id: among(PurchaseLines, 'order_id', renamedTo(word)) }) },
  indexes: [['status', 'add_time'], ['order_id']],
})
