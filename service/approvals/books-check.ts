import { toFen } from '@/contract/money'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { MoneyLedger } from '../books/tables/money'
import { ApprovalRequests } from './tables'

export default (({ records, equal }) => {
  const entriesOf = grouped(records.find(MoneyLedger, { where: { bill_kind: 'moneyRequest' } }), (entry) => entry.bill_id)
  // What is paid to a supplier stands in the books as a supplier payment.
  for (const { id, pay_log } of records.find(ApprovalRequests, { where: { suppliers_id: 0 } })) {
    const paid = sum(pay_log, ({ is_pay, pay_money }) => is_pay * toFen(pay_money))
    equal(`money paid for request ${id}`, paid + sum(entriesOf(id), ({ amount }) => amount), 0)
  }
}) satisfies AreaCheck
