// What no screen of this app writes. The caller stands for whoever wrote it elsewhere.
import { DECISION } from '@/contract/books'
import { ACCOUNT_TYPE } from '@/contract/finance'
import { CONTACT_TYPE, type FinancingRequest, type LeaseDocument } from '@/contract/opening-balances'
import { PayAccounts } from '../books/tables/money'
import { clock } from '../core/clock'
import type { Booker, Call } from '../core/endpoints'
import type { SentFile } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { addDebt, contactName, type NewDebt } from './debts'
import { AccountOpenings, FinancingRequests, LeaseDocuments, type StoredWarranty, WarrantyChanges } from './tables'

/** A debt that a count or a reconciliation has found, with the paper that shows it. */
export const addAdjustment = (call: Call, debt: NewDebt, file?: SentFile) =>
  addDebt(call, { ...debt, file_url: file ? call.service.documents.keep(file) : '' })

/** The amount is fen. */
export function addAccountOpening({ records, account: { user_name } }: Booker, account_id: number, amount: number, note: string) {
  const { pay_type, pay_name, account_number, payment_account } = records.need(PayAccounts, account_id)
  const named = { type: pay_type === ACCOUNT_TYPE.bank ? '银行账户' : pay_name, account: account_number || payment_account || pay_name }
  return records.add(AccountOpenings, { ...named, account_id, amount, note, status: DECISION.waits, user_name, add_time: clock.now() })
}

export function addWarrantyChange({ records }: Booker, change: Omit<StoredWarranty, 'id' | 'contacts'>) {
  return records.add(WarrantyChanges, { ...change, contacts: contactName(records, change.contact_type, change.contact_id) })
}

type NewLease = Omit<LeaseDocument, 'id' | 'order_sn' | 'contact_name' | 'user_id' | 'user_name' | 'add_time'>

export function addLeaseDocument({ records, account: { user_id, user_name } }: Booker, lease: NewLease) {
  const contact_name = contactName(records, lease.contact_type, lease.contact_id)
  return records.add(LeaseDocuments, {
    ...lease,
    order_sn: nextNumber(records, 'ZL'),
    contact_name,
    user_id,
    user_name,
    add_time: clock.now(),
  })
}

export function addFinancingRequest({ records }: Booker, request: Omit<FinancingRequest, 'id' | 'suppliers_name' | 'add_time'>) {
  const suppliers_name = contactName(records, CONTACT_TYPE.supplier, request.suppliers_id)
  return records.add(FinancingRequests, { ...request, suppliers_name, status: DECISION.waits, add_time: clock.now() })
}
