// Goods that customers give back: on a return bill of their own, or against the lines of an order.
import { DECISION, type Decision } from './books'
import type { Reviewed } from './envelope'
import type { States } from './states'
import { writeList } from './underscore-list'

/** A bill is `decided` whether finance passed or refused it; `is_back` tells which. */
export const BILL_STATE = { waits: 1, decided: 2, changeAsked: -1 } as const
export type BillState = (typeof BILL_STATE)[keyof typeof BILL_STATE]
export const sales_return_bill_status: Record<BillState, string> = { 1: '待退货审核', '-1': '待修改审核', 2: '已完成' }

/** Finance's words for a bill and for a wish to change one. They are no states: a refused bill is `decided`. */
export const sales_return_bill_review_code = { pass: '1', refuse: '-1', grantChange: '1', refuseChange: '2' } as const

/** The same for a return of order lines. */
export const sales_return_request_review_code = { pass: '1', refuse: '-1', grantChange: '0', refuseChange: '-3' } as const

export const RETURN_TAGS: States = {
  [DECISION.waits]: { name: '待审核', tone: 'wait' },
  [DECISION.passed]: { name: '已同意退货', tone: 'good' },
  [DECISION.refused]: { name: '拒绝退货', tone: 'bad' },
}

export const billTag = ({ status, is_back }: Pick<SalesReturnBill, 'status' | 'is_back'>) =>
  status === BILL_STATE.changeAsked ? { name: sales_return_bill_status[status], tone: 'wait' as const } : RETURN_TAGS[is_back]

/** The `pay_type` of a bill: forms send the value, the service answers with the word. */
export const BILL_REFUND = { paidBack: '1', setOff: '2' } as const
export type BillRefund = (typeof BILL_REFUND)[keyof typeof BILL_REFUND]
export const BILL_REFUNDS = [
  { value: BILL_REFUND.paidBack, name: '退还现款', word: '现金' },
  { value: BILL_REFUND.setOff, name: '冲抵往来', word: '赊账' },
] as const

export const refundOf = ({ pay_type }: Pick<SalesReturnBill, 'pay_type'>) => BILL_REFUNDS.find(({ word }) => word === pay_type)

/** Agreed to, a change waits for the writer. A refused bill says so itself. */
export const isToChange = ({ given_back, is_back }: Pick<SalesReturnBill, 'given_back' | 'is_back'>) =>
  !!given_back && is_back !== DECISION.refused

export const CHANGE_REFUSED = '修改申请已拒绝'

/** What every line on the wire begins with. */
const SHARED_FIELDS = ['goods_id', 'piece_number', 'rate', 'goods_attr', 'attr_value', 'model', 'id', 'unit_price'] as const
const SHORT_LINE = [...SHARED_FIELDS, 'lot_number'] as const
/** Beside the line of the daily form there is one with a batch id, its unit and the sold line that comes back. */
const LONG_LINE = [...SHARED_FIELDS, 'lot_number_id', 'unit', 'product_ratio', 'oog_id'] as const
/** This one also has its own id in the stored bill. */
const STORED_LINE = [...LONG_LINE, 'open_id'] as const
export const LINE_FORMATS = { short: SHORT_LINE, long: LONG_LINE, stored: STORED_LINE }
export type LineFormat = keyof typeof LINE_FORMATS

/** `id` is the stock row. */
export type ReturnBillLine = Record<(typeof SHORT_LINE | typeof STORED_LINE)[number], string | number>

export const writeBillLines = (lines: readonly ReturnBillLine[], format: LineFormat) =>
  writeList(lines.map((line) => LINE_FORMATS[format].map((field) => line[field])))

/** A goods line of a bill as the service returns it. */
export interface BillGoods {
  id: number
  /** the bill */
  order_id: number
  goods_id: number
  goods_name: string
  goods_thumb: string
  /** specification text, and its id */
  goods_attr: string
  goods_attr_id: number
  /** in `unit`, which holds `product_ratio` base units */
  goods_number: number
  unit: string
  product_ratio: string
  shop_price: string
  /** percent, 100 for no discount */
  zekou: string
  total_price: string
  note: string
  /** the stock row, and its warehouse */
  wid: number
  w_id: number
  w_name: string
  /** the batch: its id, 0 for none or a new one, and its number */
  instorage_log_id: number
  goods_lot_number: string
  /** the sold line that comes back, and the number of its order; empty for none */
  oog_id: number | ''
  sale_sn: string
  /** what the customer had paid the last time */
  last_price: string
  /** goods and quantity beyond what the customer could still return; empty for none */
  beyond: string
  is_back: Decision
}

/** What is stored of a bill as forms send it. */
export interface BillTerms {
  note: string
  address: string
  order_contacts: string
  mobile_phone: string
  tax_rate: string
  /** how it is paid back: a code of `CASH_WAYS`, 0 for none; and the account's name */
  back_type: number
  pay_name: string
  bill_title_marke: string
}

/** Amounts are yuan texts, above 0. */
export interface SalesReturnBill extends BillTerms, Reviewed {
  id: number
  order_sn: string
  status: BillState
  is_back: Decision
  /** 1 while its writer has it back to change, since finance refused it or agreed to a change */
  given_back: 0 | 1
  /** why finance refused it */
  audit_note: string
  customerid: number
  /** the customer's name */
  contacts: string
  salesman_id: number | ''
  salesman_name: string
  /** who wrote it */
  user_name: string
  add_time: string
  /** a word of `BILL_REFUNDS` */
  pay_type: string
  order_amount: string
  /** how it is settled, with the money that is paid back */
  refund_name: string
  /** the part of it that is set off: all or nothing */
  arrears_price: string
  /** whether the money has been paid back; null where none is to be */
  confirm_pay: 0 | 1 | null
  /** the money that the customer has got, in words; empty for none */
  paid_back: string
  order_goods: BillGoods[]
}

/** A return of an order's line in a list. */
export interface LineReturnRow {
  id: number
  order_id: number
  order_sn: string
  add_time: string
  /** the customer's name */
  contacts: string
  goods_name: string
  goods_attr: string
  back_number: number
  order_amount: string
  /** set off, or paid back from which account */
  refund_name: string
  /** the money that the customer has got, in words; empty for none */
  paid_back: string
  w_name: string
  apply_remarke: string
  user_name: string
  is_back: Decision
  /** 1 while finance thinks about a wish to change it */
  change_waits: 0 | 1
  /** why it was refused or closed, or that it may not be changed */
  answer: string
}
