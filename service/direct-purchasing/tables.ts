// These records belong to two companies at once, so they lie in `records.shared`: every query names its `buyer` or `seller`.
import type { ScmApplication, ScmLine, SellerAnswer } from '@/contract/direct-purchasing'
import { kind } from '../core/store'

interface Between {
  /** the two companies */
  buyer: number
  seller: number
  /** the buyer's record of the seller, and the seller's of the buyer (0 until it has agreed) */
  suppliers_id: number
  customer_id: number
}

/** The company is called here as it called itself when it applied. Its number is told as it is now. */
export type DirectApplication = Omit<ScmApplication, 'tel' | 'namesakes'> & Between
export const DirectApplications = kind<DirectApplication>('direct_applications')({
  label: '直采申请',
  columns: { buyer: 'whole', seller: 'whole', suppliers_id: 'whole', status: 'whole' },
  indexes: [['seller'], ['buyer', 'suppliers_id']],
})

/** What describes the goods is kept as it was when the line was written. `amount` is fen. */
export type DirectLine = Omit<ScmLine, 'total_price'> & {
  amount: number
  /** base units of the seller in the line's unit */
  unit_ratio?: number
}

/** It books nothing: the seller's sales order and the buyer's purchase order do. */
export interface DirectOrder extends Between {
  id: number
  order_sn: string
  status: SellerAnswer
  /** 1 once the seller has agreed or refused; those without stand first in its list */
  answered: 0 | 1
  purchase_note: string
  lines: DirectLine[]
  /** names and specifications, to search by */
  goods_names: string
  /** fen */
  amount: number
  /** 1 where the buyer took it back after the seller had agreed; it is refused then */
  withdrawn?: 1
  /** the sales order that billed the last of it and the purchase order that took that into stock; 0 while some is left */
  sales_id: number
  purchase_id: number
  add_time: string
}

export const DirectOrders = kind<DirectOrder>('direct_orders')({
  reviewed: true,
  label: '直采订单',
  columns: {
    buyer: 'whole',
    seller: 'whole',
    suppliers_id: 'whole',
    customer_id: 'whole',
    status: 'whole',
    answered: 'whole',
    sales_id: 'whole',
    purchase_id: 'whole',
    order_sn: 'text',
    purchase_note: 'text',
    goods_names: 'text',
    add_time: 'text',
  },
  indexes: [
    ['buyer'],
    ['buyer', 'suppliers_id', 'purchase_id'],
    ['seller', 'status'],
    ['seller', 'answered'],
    ['seller', 'sales_id', 'customer_id'],
  ],
})

/** So much of an order's line, in base units of the seller, that one of his sales bills or that the buyer took in. */
export interface DirectPart {
  id: number
  /** the company whose document it is */
  party: number
  road: 'sale' | 'arrival'
  document_id: number
  order_id: number
  /** the position of the line in its order */
  line: number
  /** as the document knows them: the specification on a sale, the name on an arrival, or its line where the seller has no such name */
  goods: string
  quantity: number
}
export const DirectParts = kind<DirectPart>('direct_parts')({
  columns: { party: 'whole', road: 'text', document_id: 'whole', order_id: 'whole' },
  indexes: [['order_id'], ['party', 'document_id']],
})
