// Filing a request and changing it.
import { DRAFT, LEAVE_KINDS, REQUEST_KINDS, REQUEST_STATE } from '@/contract/approvals'
import { DECISION } from '@/contract/books'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { type Account, Accounts } from '../core/session'
import type { Records } from '../core/store'
import { Departments } from '../staff/tables'
import { kindOf, matterOf, type SentRequest } from './matters'
import { followSteps, halt, needsOthers, type Request, sendAnew, tellReaders, withPeople } from './road'
import { ApprovalCopies, ApprovalRequests, ApprovalSteps } from './tables'

const MOST_PICTURES = 9

/** Somebody who can no longer sign in would hold the request up for good. */
export function approver(records: Records, user_id: number) {
  const account = records.need(Accounts, user_id, '没有找到审批人')
  return account.is_enabled ? account : refuse(`审批人${account.user_name}的账号已停用`)
}

/** Gives a copy to those who have none yet. */
export function addCopies(records: Records, request_id: number, people: number[]) {
  for (const user_id of people) {
    if (records.first(ApprovalCopies, { request_id, user_id })) continue
    records.add(ApprovalCopies, { request_id, user_id, user_name: records.need(Accounts, user_id, '没有找到抄送人').user_name, is_read: 0 })
  }
}

function setApprovers(records: Records, request_id: number, people: Account[]) {
  records.removeAll(ApprovalSteps, { request_id })
  for (const { user_id, user_name, depart_id } of people) {
    const depart_name = records.get(Departments, depart_id)?.depart_name ?? ''
    records.add(ApprovalSteps, { request_id, user_id, user_name, depart_name, decision: DECISION.waits, audit_ps: '', audit_time: '' })
  }
}

const distinct = (people: number[]) => [...new Set(people.filter(Boolean))]
const same = (people: number[], stored: { user_id: number }[] = []) => people.join() === stored.map(({ user_id }) => user_id).join()

/** A request that was withdrawn or refused stays so until it is sent again. */
export function saveRequest(call: Booker, sent: SentRequest, before?: Request) {
  const { records, account } = call
  const { user_id, user_name } = account
  const { reson, image } = sent
  const [approvers, readers] = [distinct(sent.audit_id), distinct(sent.read_id)]
  if (!approvers.length) refuse('请选择审批人')
  const deciding = approvers.map((each) => approver(records, each))
  if (image.length > MOST_PICTURES) refuse(`图片不能超过${MOST_PICTURES}张`)

  const general_type = kindOf(sent, before)
  const matter = matterOf(general_type, sent, call, before)
  const { own, costs } = matter
  const words = [
    [user_name, REQUEST_KINDS[general_type], reson, LEAVE_KINDS[matter.qj_type], matter.ty_type, matter.qk_type, matter.customer_name],
    [own.suppliers_name, own.car_number, own.borrowinger_name, own.now_report, own.future_report],
    costs.map(({ cate_name }) => cate_name),
    own.orders?.map(({ order_sn }) => order_sn),
  ]
  const saved = records.save(
    ApprovalRequests,
    before?.id ?? 0,
    { ...matter, general_type, reson, image: image.filter(Boolean), words: words.flat().filter(Boolean).join('\n') },
    { user_id, user_name, state: REQUEST_STATE.draft, add_time: clock.now(), file: null, waits_for: 0, pay_log: [], unpaid: 0 },
  )
  const { id, state } = saved
  const obstacle = needsOthers(records, saved, approvers)
  if (obstacle) refuse(obstacle)

  const otherApprovers = !same(approvers, before?.steps)
  if (otherApprovers) setApprovers(records, id, deciding)
  if (!same(readers, before?.copies)) {
    records.removeAll(ApprovalCopies, { request_id: id })
    addCopies(records, id, readers)
  }

  const keptAsDraft = sent.status === DRAFT || (sent.status === undefined && before?.state === REQUEST_STATE.draft)
  if (keptAsDraft) halt(records, id, REQUEST_STATE.draft)
  else if (state === REQUEST_STATE.draft) sendAnew(records, withPeople(records, saved))
  else if (state === REQUEST_STATE.open) {
    followSteps(records, id)
    tellReaders(records, id)
  }
  // The refusal has gone with its approver.
  else if (otherApprovers) halt(records, id, REQUEST_STATE.withdrawn)
  return id
}
