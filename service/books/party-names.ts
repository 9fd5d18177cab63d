// Documents keep the name that their customer or supplier had when they were written. Lists show what people call them now.
import type { Side } from '@/contract/books'
import type { Records } from '../core/store'
import { Customers, Suppliers } from './tables/parties'
import type { SettlementForm } from './tables/settlement'

export const customerNow = (records: Records, { customer_id, customer_name }: { customer_id: number; customer_name: string }) =>
  records.get(Customers, customer_id)?.name ?? customer_name

export const supplierNow = (records: Records, { suppliers_id, suppliers_name }: { suppliers_id: number; suppliers_name: string }) =>
  records.get(Suppliers, suppliers_id)?.suppliers_name ?? suppliers_name

/** Of a receipt form, or with `supplier` of a payment form, and of an entry of their debts. */
export const partyNow = (records: Records, side: Side, { party_id, party_name }: Pick<SettlementForm, 'party_id' | 'party_name'>) =>
  side === 'customer'
    ? customerNow(records, { customer_id: party_id, customer_name: party_name })
    : supplierNow(records, { suppliers_id: party_id, suppliers_name: party_name })
