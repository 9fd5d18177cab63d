import { kind } from '../core/store'
import type { Debts } from '../finance/tables'

export interface Supplier extends Debts {
  suppliers_id: number
  suppliers_name: string
  contact: string
  phone: string
  tel: string
  address: string
  suppliers_code: string
  fax: string
  email: string
  suppliers_desc: string
  /** credit limit and term, as typed */
  facility: string
  facility_time: string
  /** province, city and district ids, joined by "," */
  area: string
  cat_id: number
  /** direct purchasing: 0 not asked for, 1 asked, 2 agreed, -1 refused */
  is_scm: number
  /** the company of this platform that the supplier is, for direct purchasing; 0 for none */
  to_supplier_id: number
  add_time: string
}
export const Suppliers = kind<Supplier>('suppliers')({
  id: 'suppliers_id',
  label: '供货商',
  columns: { suppliers_name: 'text', arrears: 'whole' },
  indexes: [['suppliers_name'], ['arrears']],
})
