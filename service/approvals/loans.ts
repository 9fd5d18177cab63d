// What colleagues were lent (借支). All of it is entered as petty cash, and what they spend of it is paid from there.
import { REQUEST_KIND, REQUEST_PAY, REQUEST_STATE } from '@/contract/approvals'
import { sumOf, toFen } from '@/contract/money'
import type { Records } from '../core/store'
import { ApprovalRequests, type StoredRequest } from './tables'

const paidOn = ({ pay_log }: StoredRequest, petty = false) =>
  sumOf(pay_log, ({ is_pay, pay_type, pay_money }) => (is_pay && (!petty || pay_type === REQUEST_PAY.petty) ? toFen(pay_money) : 0))

/** Somebody wants back what he has spent. */
export const isClaim = ({ general_type }: StoredRequest) => general_type === REQUEST_KIND.expenses || general_type === REQUEST_KIND.vehicle

const approved = { state: REQUEST_STATE.approved }
const loansTo = (records: Records, user_id: number) =>
  records
    .find(ApprovalRequests, { where: { ...approved, general_type: REQUEST_KIND.advance } })
    .filter(({ own }) => Number(own.borrowinger) === user_id)
const claimsOf = (records: Records, user_id: number) =>
  records.find(ApprovalRequests, { where: { ...approved, user_id, general_type: [REQUEST_KIND.expenses, REQUEST_KIND.vehicle] } })

/** Fen that somebody was lent and has not claimed as costs. What he gave back in cash is known to nobody but the till. */
export function lentTo(records: Records, user_id: number): number {
  const loans = loansTo(records, user_id)
  if (!loans.length) return 0
  return Math.max(0, sumOf(loans, (loan) => paidOn(loan)) - sumOf(claimsOf(records, user_id), (claim) => paidOn(claim, true)))
}

/** Whether he was paid otherwise since his last loan, by somebody who had read this sum: he has given it back, and nobody is asked again. */
export function isKnownLent(records: Records, user_id: number, lent: string): boolean {
  const last = Math.max(...loansTo(records, user_id).map(({ id }) => id))
  return claimsOf(records, user_id).some(({ id, pay_log }) => id > last && pay_log.some((line) => line.lent === lent))
}
