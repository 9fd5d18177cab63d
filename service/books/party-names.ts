// Documents keep the name that their customer or supplier had when they were written. Lists show what people call them now.
import type { Records } from '../core/store'
import { Customers, Suppliers } from './tables/parties'

export const customerNow = (records: Records, { customer_id, customer_name }: { customer_id: number; customer_name: string }) =>
  records.get(Customers, customer_id)?.name ?? customer_name

export const supplierNow = (records: Records, { suppliers_id, suppliers_name }: { suppliers_id: number; suppliers_name: string }) =>
  records.get(Suppliers, suppliers_id)?.suppliers_name ?? suppliers_name
