// What colleagues were lent (借支). All of it is entered as petty cash, and what they spend of it is paid from there.
import { REQUEST_KIND, REQUEST_PAY, REQUEST_STATE } from '@/contract/approvals'
import { money, sumOf, toFen } from '@/contract/money'
import type { Records } from '../core/store'
import { ApprovalRequests, type StoredRequest } from './tables'

/** Somebody wants back what he has spent. */
export const isClaim = ({ general_type }: StoredRequest) => general_type === REQUEST_KIND.expenses || general_type === REQUEST_KIND.vehicle

const paymentsOn = (requests: StoredRequest[]) =>
  requests.flatMap(({ id, pay_log }) => pay_log.filter(({ is_pay }) => is_pay).map((line) => ({ ...line, id })))

/**
 * What somebody was lent, until as much has been claimed from petty cash since. What he gave back in cash is known to nobody but the till, so
 * nobody can tell what he still has of it.
 */
export function openLoans(records: Records, user_id: number) {
  const approved = { state: REQUEST_STATE.approved }
  const loans = records.find(ApprovalRequests, { where: { ...approved, general_type: REQUEST_KIND.advance }, order: ['id'] })
  const lent = paymentsOn(loans.filter(({ own }) => Number(own.borrowinger) === user_id))
  if (!lent.length) return
  const claims = paymentsOn(
    records.find(ApprovalRequests, { where: { ...approved, user_id, general_type: [REQUEST_KIND.expenses, REQUEST_KIND.vehicle] } }),
  )
  const petty = claims.filter(({ pay_type }) => pay_type === REQUEST_PAY.petty)
  const since = (time: string, lines: typeof lent) => sumOf(lines, ({ pay_time, pay_money }) => (pay_time >= time ? toFen(pay_money) : 0))
  const open = lent.filter(({ pay_time }) => since(pay_time, lent) > since(pay_time, petty))
  // Whoever paid him otherwise since had read of these, and nobody is asked again.
  const known = Math.max(0, ...claims.map(({ loan_id = 0 }) => loan_id))
  const unknown = open.filter(({ id }) => id > known)
  const told = unknown.length ? unknown : open.slice(-1)
  if (!told.length) return
  const text = told.map(({ pay_time, pay_money }) => `在${pay_time.slice(0, 10)}借支${money(pay_money)}`).join('、')
  return {
    id: told.at(-1)!.id,
    text,
    advice: `${text}，花掉的从“备用金”报销，超出他手里的钱才补给他`,
    isKnown: !unknown.length,
  }
}
