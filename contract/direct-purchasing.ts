// One company of the platform orders from another. Both see the same order, each from its side. Amounts are texts in yuan.
import type { Reviewed } from './envelope'
import type { UnitRow } from './goods'
import type { States } from './states'
import { writeRows } from './underscore-list'

/** What the seller has said to an application or an order. */
export const ANSWER = { waits: 0, agreed: 1, refused: -1 } as const
export type SellerAnswer = (typeof ANSWER)[keyof typeof ANSWER]

/** The seller's list says this in place of `ANSWER.waits`. */
export const UNANSWERED = '未审核'

export const ANSWER_TAGS: States = {
  [ANSWER.waits]: { name: '待审核', tone: 'wait' },
  [ANSWER.agreed]: { name: '已同意', tone: 'good' },
  [ANSWER.refused]: { name: '已拒绝', tone: 'bad' },
}

/** How far an order is with the seller. */
export const orderTag = ({ status, withdrawn }: { status: SellerAnswer; withdrawn?: 1 }): States[number] =>
  withdrawn ? { name: '已撤回', tone: 'off' } : ANSWER_TAGS[status]!

/** `is_open` as the buyer gets it. `goodsLack`: shipped, but the buyer's catalogue lacks some of the goods. */
export const BUYING = { unshipped: 0, shipped: 1, received: 2, goodsLack: 3 } as const

/** `is_open` as the seller gets it. */
export const BILLING = { none: 0, due: 1, billed: 2 } as const

export const SCM_LINE_FIELDS = ['goods_id', 'goods_name', 'unit', 'number', 'shop_price', 'goods_attr', 'goods_attr_value'] as const
export type ScmOrderLine = Record<(typeof SCM_LINE_FIELDS)[number], string | number>

export const writeScmLines = (lines: readonly ScmOrderLine[]) => writeRows(SCM_LINE_FIELDS, lines)

/** A line as the lists return it. Goods and specification are the seller's. */
export interface ScmLine {
  goods_id: number
  goods_name: string
  goods_sn: string
  goods_thumb: string
  /** specification, and its text */
  goods_attr: number
  goods_attr_value: string
  unit: string
  number: number
  shop_price: string
  total_price: string
}

export interface BoughtLine extends ScmLine {
  unit_list: UnitRow[]
  /** the seller's stock */
  goods_number: number
}

interface ScmOrderBase extends Reviewed {
  id: number
  order_sn: string
  add_time: string
  /** the ordering company, and its own record of the seller */
  supplier_id: number
  suppliers_id: number
  purchase_note: string
  total_price: string
  is_open: number
  /** the buyer took it back after the seller had agreed */
  withdrawn?: 1
}

/** An order as the buyer sees it. */
export interface ScmOrder extends ScmOrderBase {
  status: SellerAnswer
  suppliers_name: string
  all_total_price: string
  /** why it cannot be changed any more */
  closed: string
  /** agreed to, and not all of it is billed or has come */
  may_withdraw: boolean
  /** something of it has left: then only the rest can be withdrawn */
  under_way: boolean
  /** once it was shipped: the purchase orders that will take it in, empty for none, and whether they leave some of it */
  purchase_sn: string
  lacks_purchase: boolean
  goods_list: BoughtLine[]
}

/** The same order as the seller sees it. */
export interface ScmRequest extends ScmOrderBase {
  status: SellerAnswer | typeof UNANSWERED
  /** who orders */
  users: { suppliers_name: string }
  /** `w_name`: the warehouses that hold the goods now; `billing`: what is left to bill, where the line does not say it */
  all_goods: (ScmLine & { w_name: string; billing: string })[]
  /** the sales order that bills it, 0 for none */
  scm_order_id: number
}

export interface ScmApplication {
  id: number
  add_time: string
  /** the applying company */
  supplier_name: string
  tel: string
  address: string
  status: SellerAnswer
  /** customers of that name: whoever agrees says whether it is one of them */
  namesakes: { customer_id: number; name: string; mobile_phone: string }[]
}
