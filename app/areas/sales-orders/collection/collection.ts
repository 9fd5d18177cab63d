// Collecting money from a customer: which documents it settles, and the request that says so.
import { toFen, yuan } from '@/contract/money'
import { type OpenDocument, type RECEIPT_KINDS, SETTLED_KINDS, type SettledType } from '@/contract/sales-orders'
import { writeList } from '@/contract/underscore-list'
import { inFull, type Received, type Sums } from './received'

/** An open document with the amount that is settled now. */
export interface PayRow extends Pick<OpenDocument, 'id' | 'order_sn' | 'order_amount' | 'cash_price' | 'back_price' | 'arrears_price'> {
  type: SettledType
  /** held by a receipt form that waits for review */
  two_pay?: number
  /** chosen */
  isShow: boolean
  checkout_price: string
}

export const payRow = (document: OpenDocument): PayRow => ({ ...document, isShow: false, checkout_price: document.arrears_price })

/** Over the chosen documents. */
export const sumsOf = (rows: PayRow[]): Sums => {
  const chosen = rows.filter(({ isShow }) => isShow)
  return {
    sum: chosen.reduce((sum, { checkout_price }) => sum + toFen(checkout_price), 0),
    arrears: chosen.reduce((sum, { arrears_price }) => sum + toFen(arrears_price), 0),
  }
}

/** The chosen documents of one kind, each with its amount. */
const settledList = (rows: PayRow[], type: SettledType) =>
  writeList(rows.filter((row) => row.isShow && row.type === type).map((row) => [row.id, row.checkout_price]))

export interface Receipt {
  bill_type: (typeof RECEIPT_KINDS)[number] | ''
  pay_type: 'cash' | 'draft' | 'transfer'
  pay_name: string
  received: Received
  note: string
  /** booked at once, without review */
  no_audit: boolean
}

export const newReceipt = (bill_type: Receipt['bill_type'] = '应收款', sum = 0): Receipt => ({
  bill_type,
  pay_type: 'cash',
  pay_name: '',
  received: inFull(sum),
  note: '',
  no_audit: false,
})

/** With three decimals, as receipts have always written it. */
const total = (rows: PayRow[]) => `${yuan(sumsOf(rows).sum)}0`

/** For documents of one customer. */
export const documentsRequest = (rows: PayRow[], { bill_type, pay_type, pay_name, received, note }: Receipt, customer_id: string) => ({
  pay_list: settledList(rows, 1),
  back_list: settledList(rows, 2),
  pay_name,
  total_pay_price: received.total_pay_price,
  total_price: total(rows),
  pay_type,
  bill_type,
  id: '',
  note,
  customer_id,
  zekou: received.zekou,
  zekou_price: received.zekou_price,
})

/** For orders ticked in the list: they know their customer themselves. */
export const ordersRequest = (rows: PayRow[], { bill_type, pay_type, pay_name, received, note }: Receipt) => ({
  pay_list: writeList(rows.map((row) => [row.id, row.isShow ? row.checkout_price : '0.00'])),
  pay_name,
  total_pay_price: received.total_pay_price,
  total_price: total(rows),
  pay_type,
  bill_type,
  id: '',
  note,
})

/** Everything that a receipt form can say; `id` names a waiting form that this one replaces. */
export const wholeRequest = (rows: PayRow[], receipt: Receipt, customer_id: string | number, id: string | number = '') => {
  const lists = Object.entries(SETTLED_KINDS).map(([type, { list }]) => [list, settledList(rows, Number(type) as SettledType)])
  const { bill_type, pay_type, pay_name, received, note, no_audit } = receipt
  return {
    ...Object.fromEntries(lists),
    customer_id,
    pay_name,
    pay_type,
    note,
    total_pay_price: received.total_pay_price,
    total_price: yuan(sumsOf(rows).sum),
    bill_type,
    zekou_price: received.zekou_price,
    id,
    zekou: received.zekou,
    advance_price: received.advance_price,
    no_audit: no_audit ? 1 : 0,
  }
}
