// Goods that go back to their supplier: as lines of an arrived order, or on a return bill of their own.
import type { Decision } from './books'
import { withTones } from './states'

export const RETURN_BILL = { refused: -1, waits: 0, passed: 1, shipped: 2 } as const
export type ReturnBillState = (typeof RETURN_BILL)[keyof typeof RETURN_BILL]
export const purchase_return_bill_status: Record<ReturnBillState, string> = { [-1]: '未通过', 0: '待审核', 1: '待发货', 2: '已发货' }
export const RETURN_BILL_TAGS = withTones(purchase_return_bill_status, { [-1]: 'bad', 0: 'wait', 1: 'wait', 2: 'good' })

/** What finance answers to a bill, to a wish to change it, and to a return of order lines. */
export const purchase_return_bill_review_code = { pass: '1', refuse: '-1' } as const

/** `suppliers_pay_id` of a bill. Returns of order lines have the codes of `REFUND`. */
export const SUPPLIER_REFUND = { paidBack: 1, setOff: 4 } as const
export type SupplierRefund = (typeof SUPPLIER_REFUND)[keyof typeof SUPPLIER_REFUND]
export const SUPPLIER_REFUNDS = [
  { value: SUPPLIER_REFUND.paidBack, name: '退还现款' },
  { value: SUPPLIER_REFUND.setOff, name: '冲抵往来' },
] as const

/** A returned order line on the wire. */
export const RETURN_REQUEST_FIELDS = ['id', 'back_number', 'back_type', 'pay_type', 'back_pay_accout'] as const
export type PurchaseReturnRequestLine = Record<(typeof RETURN_REQUEST_FIELDS)[number], string>

/** A line of a bill on the wire is told by its length: it names a stock row, a warehouse and a price, or also a purchase line. */
const GOODS = ['gid', 'goods_attr', 'number', 'discount', 'attr_value', 'note'] as const
export const BILL_LINE_FORMATS = {
  opening: [...GOODS, 'stock_id'],
  stock: [...GOODS, 'wid', 's_price'],
  bought: [...GOODS, 'wid', 's_price', 'purchase_id'],
} as const
export type PurchaseReturnBillLine = Record<(typeof GOODS)[number], string> &
  Partial<Record<'stock_id' | 'wid' | 's_price' | 'purchase_id', string>>

/** A goods line of a bill as the service returns it. */
export interface ReturnedGoods {
  id: number
  goods_id: number
  goods_name: string
  goods_thumb: string
  /** "null" for none */
  goods_attr_value: string
  back_number: number
  unit: string
  shop_price: string
  /** percent, 100 for no discount */
  zekou_price: string
  total_price: string
  w_name: string
  /** the numbers of its batches, as far as its purchases named them */
  goods_lot_number: string
  /** the order that had brought it, where the line names one */
  purchase_sn: string
  /** goods and quantity beyond what could still go back to the supplier; empty for none */
  beyond: string
  note: string
}

/** A bill in lists and on its page. Amounts are yuan texts above 0. */
export interface PurchaseReturnBill {
  id: number
  order_sn: string
  state: ReturnBillState
  /** the state's name */
  status: string
  /** 1 while finance has yet to decide on a wish to change it */
  change_waits: 0 | 1
  suppliers_id: number
  suppliers_name: string
  users?: { suppliers_id: number; suppliers_name: string; phone: string }
  order_goods: ReturnedGoods[]
  goods_amount: string
  tax_rate: string
  tax: string
  totalAmount: string
  suppliers_pay_id: SupplierRefund
  /** the same in words, with the money that is paid back */
  refund_name: string
  /** 1 cash, 2 draft, 3 transfer, 0 for none; and the account */
  back_type: number
  pay_name: string
  /** what the form said was owed */
  arrears_price: string
  purchase_note: string
  /** address of the attached picture or video */
  contract: string
  /** who wrote it, and who decided on it with which remark */
  salesman: string
  audit_user: string
  audit_remarke: string
  add_time: string
  /** of the last step, empty before the first */
  end_time: string
  shipping_name: string
  invoice_no: string
}

/** A return of an order line, as finance and buyers read it. */
export interface PurchaseLineReturnRow {
  id: number
  /** the return's own id and number, and the order's */
  back_id: number
  order_sn: string
  order_id: number
  purchase_sn: string
  suppliers_name: string
  goods_name: string
  goods_attr: string
  back_number: number
  unit: string
  /** with its tax */
  back_price: string
  /** how it is refunded, in words */
  refund_name: string
  apply_remarke: string
  user_name: string
  add_time: string
  is_back: Decision
  /** why it was refused */
  answer: string
}
