// The one place where what a customer owes changes.
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { CustomerLedger, Customers } from './tables'

/**
 * Books an amount in fen on a customer: above 0 the debt grows, below 0 it shrinks. `collected` says that it settles what was
 * owed before, and is no part of what is newly owed.
 */
export function bookArrears(
  { records, account }: Booker,
  customer_id: number,
  amount: number,
  { reason, bill_sn = '', collected = 0 }: { reason: string; bill_sn?: string; collected?: 0 | 1 },
) {
  if (!amount) return
  const customer = records.get(Customers, customer_id) ?? refuse('客户不存在')
  const balance = customer.arrears + amount
  records.change(Customers, customer_id, { arrears: balance })
  const { user_name } = account
  records.add(CustomerLedger, { customer_id, amount, balance, reason, bill_sn, collected, user_name, add_time: clock.now() })
}
