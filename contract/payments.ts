// Receipt and payment forms as their lists show them, and what is overdue. Amounts are yuan texts; credits are below 0.
import type { UndoneForm } from './books'
import type { Reviewed } from './envelope'
import type { FormState } from './finance'
import type { OpenDocument } from './sales-orders'
import { withTones } from './states'

const CASH_FORM_STATUS: Record<string, string> = { 0: '未审核', 1: '已通过', '-1': '已拒绝', '-2': '已冲红' }
export const CASH_FORM_TAGS = withTones(CASH_FORM_STATUS, { 0: 'wait', 1: 'good', '-1': 'bad', '-2': 'off' })

/** An open document of either side with all its terms. */
export interface ListedDocument extends Omit<OpenDocument, 'type'> {
  type: number
  addtime: string
  /** on a purchase, the supplier */
  customer_name: string
  total_back_price: string
  /** days past `pay_period` */
  pay_period_day: number
  /** when the goods left or came */
  warehousing_time: string
  /** the invoice's number */
  ticket_number: string
}

/** What the forms of both sides say. */
export interface FormRow extends Reviewed {
  id: number
  cash_sn: string
  status: FormState
  /** a name of `FORM_PURPOSES` on a receipt form, a code on a payment form */
  bill_type: string
  pay_type: 'cash' | 'transfer' | 'draft'
  pay_name: string
  /** settled on documents, and the money for it */
  total_price: string
  total_pay_price: string
  zekou: string
  zekou_price: string
  /** taken from what was paid in advance */
  advance_price: string
  note: string
  /** why finance refused it */
  audit_note?: string
  /** why nobody can correct it any more */
  closed: string
  user_name: string
  add_time: string
}

/** A document of a form, as it stands now. */
export type FormDocument = Pick<ListedDocument, 'id' | 'type' | 'order_sn' | 'order_amount' | 'cash_price' | 'back_price' | 'arrears_price'>

export interface ReceiptRow extends FormRow {
  customer_id: number
  /** the customer's name */
  contacts: string
}

export interface ReceiptFormLine extends FormDocument {
  /** what this form settles on it */
  now_cash: string
}

export interface PaymentRow extends FormRow {
  suppliers_id: number
  suppliers_name: string
  order_info: PayFormLine[]
}

export interface PayFormLine extends FormDocument {
  order_type: number
  /** what this form settles on it */
  now_price_price: string
}

/** One payment on a purchase order; below 0 where it was reversed. */
export interface PurchasePayLogEntry {
  id: number
  add_time: string
  type: string
  tatol_price: string
  account_name: string
  bill_sn: string
}

export interface OverdueReceivable extends Pick<
  ListedDocument,
  'id' | 'type' | 'order_sn' | 'customer_name' | 'arrears_price' | 'pay_period' | 'pay_period_day' | 'two_pay'
> {
  /** the receipt by which a colleague has collected it: it waits for review, or was refused or reversed */
  receipt?: UndoneForm
  /** what was filed as paid ahead */
  advance_price: string
  /** whom to ask there; without a contact the customer's name */
  contacts: string
  /** what is left of the customer's credit, and its term; empty where none was granted */
  sur_price: string
  facility_time: string
}
