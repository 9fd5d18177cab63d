import type { Decision } from '@/contract/books'
import type {
  AccountOpeningBalance,
  ContactType,
  FinancingRequest,
  LeaseDocument,
  OpeningDebt,
  WarrantyChange,
} from '@/contract/opening-balances'
import { kind } from '../core/store'

/** The amount is fen. */
export type StoredDebt = Omit<OpeningDebt, 'amount' | 'contact_name' | 'suppliers_name' | 'customer_name'> & { amount: number }

export const OpeningDebts = kind<StoredDebt>('opening_debts')({
  label: '期初记录',
  columns: { type: 'whole', type1: 'whole', status: 'whole', contact_id: 'whole', user_id: 'whole', note: 'text', add_time: 'text' },
  indexes: [['status', 'type']],
})

/** The amount is fen. */
export type AccountOpening = Omit<AccountOpeningBalance, 'amount'> & { account_id: number; amount: number; status: Decision }

export const AccountOpenings = kind<AccountOpening>('account_openings')({
  label: '账户期初',
  columns: { status: 'whole', type: 'text', account: 'text', note: 'text', user_name: 'text', add_time: 'text' },
  indexes: [['status']],
})

export type StoredWarranty = Omit<WarrantyChange, 'type_name'> & { type: number; contact_type: ContactType; contact_id: number }

export const WarrantyChanges = kind<StoredWarranty>('warranty_changes')({
  columns: {
    type: 'whole',
    contact_type: 'whole',
    contact_id: 'whole',
    goods_name: 'text',
    goods_attr: 'text',
    warranty_sn: 'text',
    new_warranty_sn: 'text',
    add_time: 'text',
  },
})

export const LeaseDocuments = kind<LeaseDocument>('lease_documents')({
  label: '租赁单据',
  columns: {
    order_sn: 'text',
    type: 'whole',
    status: 'whole',
    contact_type: 'whole',
    contact_id: 'whole',
    contact_name: 'text',
    goods_name: 'text',
    goods_attr_name: 'text',
    note: 'text',
    user_id: 'whole',
    add_time: 'text',
  },
  indexes: [['status']],
})

export const FinancingRequests = kind<FinancingRequest & { status: Decision }>('financing_requests')({
  label: '融资申请',
  columns: { status: 'whole', suppliers_id: 'whole', contacts: 'text' },
  indexes: [['status']],
})
