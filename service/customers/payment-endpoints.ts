/*
 * Takes payments from customers and lists the entries that make up their debt. The booking itself
 * is left to `collectFromCustomer`; the list is read from the customer ledger, whose amounts are
 * in fen and leave here as yuan.
 */
import { yuan } from '@/contract/money'
import { collectFromCustomer, PAYMENT_FIELDS, SEEN_FIELDS } from '../books/payments'
import { CustomerLedger } from '../books/tables/debts'
import { bookingOnce, days, done, endpoint, rows } from '../core/endpoints'
import { dayAndTime, id, required } from '../core/fields'
import { paging } from '../core/paging'

export default {
  '/api/custom/pay': bookingOnce(
    'finance.write',
    '直接收款',
    { customer_id: required(id('客户'), '客户'), ...PAYMENT_FIELDS, ...SEEN_FIELDS },
    ({ customer_id, ...sent }, call) => {
      // The payment has to be booked first, because its number, which `about` receives, comes from
      // the booking.
      call.about(collectFromCustomer(call, customer_id, sent).payment_sn)
      return done('付款成功')
    },
  ),

  /** How the debt came about, the newest first. */
  '/api/custom/arrears_log': endpoint(
    ['customers.read', 'finance.read'],
    { customer_id: id(), start_time: dayAndTime('开始时间'), end_time: dayAndTime('结束时间'), page: paging(20) },
    ({ customer_id, start_time, end_time, page }, { records }) => {
      const entries = records.find(CustomerLedger, {
        where: { party_id: customer_id, add_time: days(start_time, end_time) },
        ...page,
      })
      // A discount is shown within the type and without its sign, so -500 fen reads as 5 yuan.
      // `price` is the entry's own amount and `tatol_price` the balance.
      return rows(
        entries.map(({ id: entry, amount, balance, reason, discount, bill_sn, note, add_time }) => ({
          id: entry,
          type: discount ? `${reason}（含折扣${yuan(Math.abs(discount))}）` : reason,
          price: yuan(amount),
          tatol_price: yuan(balance),
          integral: 0,
          account_name: bill_sn,
          marke: note,
          add_time,
        })),
      )
    },
  ),
}
