import { kind } from '../core/store'

export interface Supplier {
  suppliers_id: number
  suppliers_name: string
  contact: string
  phone: string
  tel: string
  address: string
  /** fen: what is owed to the supplier */
  arrears: number
}
export const Suppliers = kind<Supplier>('suppliers', {
  id: 'suppliers_id',
  columns: { suppliers_name: 'text', arrears: 'whole' },
  indexes: [['suppliers_name']],
})
