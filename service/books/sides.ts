// What differs between customers and suppliers. Debts, payments and forms are written once, for either side.
import type { Side } from '@/contract/books'
import type { Records } from '../core/store'
import { CustomerLedger, CustomerPayments, type Debts, SupplierLedger, SupplierPayments } from './tables/debts'
import { Customers, Suppliers } from './tables/parties'
import { PaymentForms, ReceiptForms } from './tables/settlement'

export const SIDES = {
  customer: {
    /** money that settles a debt comes in */
    direction: 1,
    words: { party: '客户', owed: '欠款', pay: '收款', paid: '收', advance: '预收' },
    Ledger: CustomerLedger,
    Forms: ReceiptForms,
    Payments: CustomerPayments,
    form: { kind: 'receiptForm', prefix: 'SKD' },
    payment: { kind: 'customerPayment', prefix: 'SK' },
  },
  supplier: {
    direction: -1,
    words: { party: '供货商', owed: '应付款', pay: '付款', paid: '付', advance: '预付' },
    Ledger: SupplierLedger,
    Forms: PaymentForms,
    Payments: SupplierPayments,
    form: { kind: 'paymentForm', prefix: 'FKD' },
    payment: { kind: 'supplierPayment', prefix: 'FK' },
  },
} as const

/** A customer or a supplier. */
export interface Party {
  side: Side
  id: number
}
export const customer = (id: number): Party => ({ side: 'customer', id })
export const supplier = (id: number): Party => ({ side: 'supplier', id })

/** The name and the debts of a party, or the request is refused. */
export function standingOf(records: Records, { side, id }: Party): Required<Debts> & { name: string } {
  const record = side === 'customer' ? records.need(Customers, id) : records.need(Suppliers, id)
  const { arrears, advance = 0, loose = 0 } = record
  return { name: 'name' in record ? record.name : record.suppliers_name, arrears, advance, loose }
}

export function changeDebts(records: Records, { side, id }: Party, debts: Partial<Debts>) {
  if (side === 'customer') records.change(Customers, id, debts)
  else records.change(Suppliers, id, debts)
}
