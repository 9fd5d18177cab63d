// The one place where what a customer owes changes.
import { clock } from '../core/clock'
import type { Booking } from '../core/endpoints'
import { refuse } from '../core/fields'
import { CustomerLedger, Customers } from './tables'

/** Books an amount in fen on a customer: above 0 the debt grows, below 0 it shrinks. */
export function bookArrears(
  { records, account }: Booking,
  customer_id: number,
  amount: number,
  { reason, bill_sn = '' }: { reason: string; bill_sn?: string },
) {
  if (!amount) return
  const customer = records.get(Customers, customer_id) ?? refuse('客户不存在')
  const balance = customer.arrears + amount
  records.change(Customers, customer_id, { arrears: balance })
  records.add(CustomerLedger, { customer_id, amount, balance, reason, bill_sn, user_name: account.user_name, add_time: clock.now() })
}
