// What customers owe and what is owed to suppliers: every change of it, and the payments outside any form.
import { kind } from '../../core/store'
import { LOG_COLUMNS, type LogEntry } from '../bills'

/** What customers and suppliers store of their debts, in fen. */
export interface Debts {
  /** what the customer owes, or what is owed to the supplier */
  arrears: number
  /** paid in advance */
  advance?: number
  /** the part of `arrears` that stands on no document; below 0 it is money of theirs, which pays whatever they owe next */
  loose?: number
}

/** A change of what a customer owes, or of what is owed to a supplier. Amounts are fen. */
export interface DebtEntry extends LogEntry {
  party_id: number
  /** who looked after the customer that paid it; on documents of trade the trade says whose it is */
  salesman_id?: number
  /** above 0 when the debt grew; and what was owed afterwards */
  amount: number
  balance: number
  /** of a payment: the money (below 0 paid back) and its account, what was let off, and how the advance changed */
  money: number
  account_id: number
  discount: number
  advance: number
  /** the part of the amount that stands on no document; earlier versions told it by the kind alone */
  loose?: number
  /** 1 for what settles an earlier debt; all else is newly owed */
  collected: 0 | 1
  /** what it was, such as "销售单" or "收款" */
  reason: string
  note: string
}

const ledger = (name: string) =>
  kind<DebtEntry>(name)({
    columns: {
      ...LOG_COLUMNS,
      party_id: 'whole',
      salesman_id: 'whole',
      amount: 'whole',
      money: 'whole',
      discount: 'whole',
      collected: 'whole',
    },
    indexes: [
      ['party_id'],
      ['party_id', 'add_time', 'collected', 'amount'],
      ['add_time', 'collected', 'amount', 'party_id', 'money', 'bill_kind', 'bill_id', 'salesman_id'],
      ['bill_kind', 'bill_id', 'salesman_id'],
    ],
  })

export const CustomerLedger = ledger('customer_ledger')

export const SupplierLedger = ledger('supplier_ledger')

/** Money from a customer or to a supplier outside any form. */
export interface PlainPayment {
  id: number
  payment_sn: string
  party_id: number
  /** fen: what was paid, and what was let off */
  price: number
  discount_price: number
  account_id: number
  marke: string
  user_id: number
  add_time: string
}

const payments = (name: string) =>
  kind<PlainPayment>(name)({ columns: { party_id: 'whole', add_time: 'text', price: 'whole' }, indexes: [['party_id'], ['add_time']] })

export const CustomerPayments = payments('customer_payments')

export const SupplierPayments = payments('supplier_payments')
