// Which money paid for which document: receipt and payment forms, and what was settled on each document.
import type { Side } from '@/contract/books'
import type { FormPurpose, FormState } from '@/contract/finance'
import { kind } from '../../core/store'
import { LOG_COLUMNS, type LogEntry } from '../bills'

/** A receipt or payment form: money, spread over open documents. Finance passes it. Amounts are fen. */
export interface SettlementForm {
  id: number
  cash_sn: string
  party_id: number
  party_name: string
  lines: FormLine[]
  purpose: FormPurpose
  /** the way and the account as the form named them, and the account that they meant; 0 where no money moves */
  pay_type: 'cash' | 'transfer' | 'draft'
  pay_name: string
  account_id: number
  /** the money, and what it is for: the lines, with what others had settled of them before a correction */
  total_pay_price: number
  total_price: number
  /** percent and amount of a discount */
  zekou: string
  zekou_price: number
  /** taken from what was paid in advance */
  advance_price: number
  note: string
  status: FormState
  user_id: number
  user_name: string
  add_time: string
  audit_time: string
  /** why finance refused it */
  audit_note?: string
}

export interface FormLine {
  /** a code of `SETTLED_TYPE` */
  type: number
  id: number
  order_sn: string
  amount: number
}

const forms = (name: string) =>
  kind<SettlementForm>(name)({
    reviewed: true,
    columns: { cash_sn: 'text', party_id: 'whole', status: 'whole', add_time: 'text', user_id: 'whole', total_pay_price: 'whole' },
    indexes: [['status', 'add_time'], ['party_id', 'add_time', 'id', 'status'], ['add_time'], ['total_pay_price']],
  })

export const ReceiptForms = forms('receipt_forms')

export const PaymentForms = forms('payment_forms')

/** The `firstId` of return bills: some forms tell them from orders by the id alone. */
export const FIRST_BILL = 500_000_001

/** What a form, a payment or a return (the bill) changed on one document; below 0 for a credit, and when it was undone. */
export interface Settlement extends LogEntry {
  side: Side
  /** whose document it was then; entries of earlier versions lack it */
  party_id?: number
  /** 0 for debt that stands on none */
  type: number
  document_id: number
  amount: number
  /** the part of the amount that was let off: no money ever came for it */
  let_off: number
  /** by a return: what came back of the document */
  returned?: number
  account_id: number
}
export const Settlements = kind<Settlement>('settlements')({
  columns: { ...LOG_COLUMNS, side: 'text', party_id: 'whole', type: 'whole', document_id: 'whole', amount: 'whole', let_off: 'whole' },
  indexes: [
    ['document_id', 'side', 'type'],
    ['bill_kind', 'bill_id'],
    ['side', 'add_time', 'bill_kind', 'bill_id', 'party_id', 'type', 'document_id', 'amount', 'let_off'],
  ],
})
