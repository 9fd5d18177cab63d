import { yuan } from '@/contract/money'
import type { SupplierFundEntry } from '@/contract/suppliers'
import { accountName } from '../books/money'
import { PAYMENT_FIELDS, paySupplier, SEEN_FIELDS } from '../books/payments'
import { SupplierLedger } from '../books/tables/debts'
import { bookingOnce, done, endpoint, rows } from '../core/endpoints'
import { id, required } from '../core/fields'
import { paging } from '../core/paging'

export default {
  '/api/suppliers/pay': bookingOnce(
    'finance.write',
    '直接付款',
    { suppliers_id: required(id('供货商'), '供货商'), ...PAYMENT_FIELDS, ...SEEN_FIELDS },
    ({ suppliers_id, ...sent }, call) => {
      call.about(paySupplier(call, suppliers_id, sent).payment_sn)
      return done('付款成功')
    },
  ),

  /** What was paid, paid back or let off, by whatever document; the newest first. */
  '/api/suppliers/log_list': endpoint(
    ['purchasing.read', 'finance.read'],
    { suppliers_id: id('供货商'), page: paging(20) },
    ({ suppliers_id, page }, { records }) => {
      const entries = records.find(SupplierLedger, {
        where: { party_id: suppliers_id, any: [{ money: { not: 0 } }, { discount: { not: 0 } }] },
        ...page,
      })
      return rows(
        entries.map(({ id: entry, add_time, reason, account_id, bill_sn, money, discount, note }): SupplierFundEntry => ({
          id: entry,
          add_time,
          type: reason,
          account_name: accountName(records, account_id),
          bill_sn,
          price: yuan(money),
          discount_price: yuan(discount),
          tatol_price: yuan(money + discount),
          marke: note,
        })),
      )
    },
  ),
}
