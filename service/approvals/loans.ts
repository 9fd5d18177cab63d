// What colleagues were lent (借支). All of it is entered as petty cash, and what they spend of it is paid from there.
import { REQUEST_KIND, REQUEST_PAY, REQUEST_STATE } from '@/contract/approvals'
import { sumOf, toFen } from '@/contract/money'
import type { Records } from '../core/store'
import { ApprovalRequests, type StoredRequest } from './tables'

const paidOn = ({ pay_log }: StoredRequest, petty = false) =>
  sumOf(pay_log, ({ is_pay, pay_type, pay_money }) => (is_pay && (!petty || pay_type === REQUEST_PAY.petty) ? toFen(pay_money) : 0))

/** Somebody wants back what he has spent. */
export const isClaim = ({ general_type }: StoredRequest) => general_type === REQUEST_KIND.expenses || general_type === REQUEST_KIND.vehicle

/** Fen that somebody was lent and has not claimed as costs. What he gave back in cash is known to nobody but the till. */
export function lentTo(records: Records, user_id: number): number {
  const approved = { state: REQUEST_STATE.approved }
  const loans = records
    .find(ApprovalRequests, { where: { ...approved, general_type: REQUEST_KIND.advance } })
    .filter(({ own }) => Number(own.borrowinger) === user_id)
  if (!loans.length) return 0
  const claims = records.find(ApprovalRequests, {
    where: { ...approved, user_id, general_type: [REQUEST_KIND.expenses, REQUEST_KIND.vehicle] },
  })
  return Math.max(0, sumOf(loans, (loan) => paidOn(loan)) - sumOf(claims, (claim) => paidOn(claim, true)))
}
