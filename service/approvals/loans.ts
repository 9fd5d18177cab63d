// What colleagues were lent (借支). All of it is entered as petty cash, and what they spend of it is paid from there. Nobody but the till knows
// what somebody has given back in cash, so people read which loans he got, and no balance.
import { REQUEST_KIND, REQUEST_STATE } from '@/contract/approvals'
import { money } from '@/contract/money'
import type { Records } from '../core/store'
import { ApprovalRequests, type StoredRequest } from './tables'

const CLAIMS = [REQUEST_KIND.expenses, REQUEST_KIND.vehicle]
/** Somebody wants back what he has spent. */
export const isClaim = ({ general_type }: StoredRequest) => CLAIMS.some((kind) => kind === general_type)

const state = REQUEST_STATE.approved

function loansTo(records: Records, user_id: number) {
  const loans = records.find(ApprovalRequests, { where: { state, general_type: REQUEST_KIND.advance } })
  return loans
    .filter(({ own }) => Number(own.borrowinger) === user_id)
    .flatMap(({ pay_log }) => pay_log.filter(({ is_pay }) => is_pay))
    .map(({ pay_time, pay_money }) => `在${pay_time.slice(0, 10)}借支${money(pay_money)}`)
    .sort()
}

/** In words. Whoever was lent money for years has long settled the first of it. */
const latest = (loans: string[]) => loans.slice(-3).join('、')

export const latestLoans = (records: Records, user_id: number) => latest(loansTo(records, user_id))

/**
 * How many loans he has had, and what to know before his costs are paid otherwise than from petty cash. Whoever has done so all the same had
 * read of the loans until then: only later ones are told.
 */
export function loanAdvice(records: Records, user_id: number) {
  const loans = loansTo(records, user_id)
  const claims = loans.length ? records.find(ApprovalRequests, { where: { state, user_id, general_type: CLAIMS } }) : []
  const known = Math.max(0, ...claims.flatMap(({ pay_log }) => pay_log.map((line) => line.loans ?? 0)))
  const untold = latest(loans.slice(known))
  return { loans: loans.length, advice: untold && `${untold}，花掉的从“备用金”报销，不够的部分才由他另外报销` }
}
