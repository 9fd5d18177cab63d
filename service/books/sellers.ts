// Whose sale it is. That is stored with each sale: a customer who gets another salesman leaves what he bought before with the former one.
import type { Records } from '../core/store'
import { Accounts } from '../core/session'
import { Customers } from './tables/parties'

interface Sale {
  customer_id: number
  /** whom its writer chose: an id, or a comma list whose first one gets all of it */
  salesman_id: number | string
  /** whose sale it is */
  seller_id?: number
}

/** Whoever looks after the customer, unless his account is stopped; else whoever did what it is about. */
export function servedBy(records: Records, customer_id: number, writer = 0): number {
  const salesman = records.get(Accounts, records.get(Customers, customer_id)?.salesman_id ?? 0)
  return salesman?.is_enabled ? salesman.user_id : writer
}

/** A plan without a customer waits for one, and an order that is given to another customer follows him. */
export function sellerOf(records: Records, sale: Sale, writer: number, before?: Sale): number {
  const chosen = ({ salesman_id }: Sale) => parseInt(String(salesman_id)) || 0
  if (chosen(sale) || !sale.customer_id) return chosen(sale)
  const stays = before && !chosen(before) && before.customer_id === sale.customer_id
  return (stays && before.seller_id) || servedBy(records, sale.customer_id, writer)
}
