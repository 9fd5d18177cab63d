// Who owes, and who is owed: customers and suppliers.
import type { Side } from '@/contract/books'
import type { CustomerBase } from '@/contract/customers'
import type { SupplierBase } from '@/contract/suppliers'
import { kind, type Records } from '../../core/store'
import type { Debts } from './debts'

export interface Customer extends CustomerBase, Debts {
  /** ids of customer categories; empty for 未分类 */
  cat_ids: number[]
  add_time: string
}
export const Customers = kind<Customer>('customers')({
  id: 'customer_id',
  label: '客户',
  named: 'name',
  columns: {
    name: 'text',
    contacts: 'text',
    mobile_phone: 'text',
    customer_code: 'text',
    c_rank_id: 'whole',
    salesman_id: 'whole',
    arrears: 'whole',
    loose: 'whole',
    userid: 'whole',
    facility_time: 'text',
  },
  indexes: [
    // with all that searches read
    ['name', 'contacts', 'mobile_phone', 'customer_code', 'salesman_id'],
    ['c_rank_id'],
    ['arrears'],
    ['salesman_id'],
    ['userid'],
    ['mobile_phone'],
    ['facility_time'],
  ],
})

export interface Supplier extends SupplierBase, Debts {}
export const Suppliers = kind<Supplier>('suppliers')({
  id: 'suppliers_id',
  label: '供货商',
  named: 'suppliers_name',
  columns: {
    suppliers_name: 'text',
    suppliers_code: 'text',
    contact: 'text',
    phone: 'text',
    arrears: 'whole',
    loose: 'whole',
    cat_id: 'whole',
  },
  indexes: [['suppliers_name'], ['arrears'], ['cat_id']],
})

// Documents keep the name that their customer or supplier had when they were written. Lists show what people call them now.
export const customerNow = (records: Records, { customer_id, customer_name }: { customer_id: number; customer_name: string }) =>
  records.get(Customers, customer_id)?.name ?? customer_name

export const supplierNow = (records: Records, { suppliers_id, suppliers_name }: { suppliers_id: number; suppliers_name: string }) =>
  records.get(Suppliers, suppliers_id)?.suppliers_name ?? suppliers_name

/** Of a receipt form, or with `supplier` of a payment form, and of an entry of their debts. */
export const partyNow = (records: Records, side: Side, { party_id, party_name }: { party_id: number; party_name: string }) =>
  side === 'customer'
    ? customerNow(records, { customer_id: party_id, customer_name: party_name })
    : supplierNow(records, { suppliers_id: party_id, suppliers_name: party_name })
