/*
 * Pays a dealer: checks the amounts, finds the account, stores the payment and then books the
 * money.
 */
import { accountFor, bookMoney } from '../books/money'
import type { PAYMENT_FIELDS } from '../books/payments'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse, type Values } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { DealerPayments, Dealers } from './tables'

/** What is paid is an expense. Nothing is ever owed to a dealer, so the discount is only logged. */
export function payDealer(call: Booker, dealer_id: number, { pay_name, ...sent }: Values<typeof PAYMENT_FIELDS>) {
  const { records } = call
  const party_name = records.need(Dealers, dealer_id).suppliers_name
  // Zero is refused as well, so a payment cannot consist of a discount alone.
  if (sent.price <= 0) refuse('实付金额必须大于0')
  if (sent.discount_price < 0) refuse('折扣金额不能小于0')
  const account_id = accountFor(records, { name: pay_name }).id
  const payment_sn = nextNumber(records, 'JX')
  const payment = records.add(DealerPayments, { ...sent, dealer_id, payment_sn, account_id, account_name: pay_name, add_time: clock.now() })
  // The payment is stored first because the booking refers to its id. Money leaves the account,
  // hence the minus: a price of 10000 fen is booked as -10000, and the discount does not enter
  // into it.
  bookMoney(call, { kind: 'dealerPayment', id: payment.id, sn: payment_sn, party_name }, account_id, -sent.price, { party: 'expense' })
  return payment
}
