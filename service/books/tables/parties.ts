// Who owes, and who is owed: customers and suppliers.
import type { CustomerBase } from '@/contract/customers'
import type { SupplierBase } from '@/contract/suppliers'
import { kind } from '../../core/store'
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
  },
  indexes: [
    // with all that searches read
    ['name', 'contacts', 'mobile_phone', 'customer_code', 'salesman_id'],
    ['c_rank_id'],
    ['arrears'],
    ['salesman_id'],
    ['userid'],
    ['mobile_phone'],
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
