// Applications for credit and for shipping. Each is decided once.
import { APPLICATION_TAGS, APPLICATION_WAITS, REQUEST_FILTERS, VERDICT } from '@/contract/members'
import { Customers } from '../books/tables/parties'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, refuse } from '../core/fields'
import type { Kind, Records } from '../core/store'
import { customerOfMember } from '../customers/register'
import { decision, decisionDeed, stateFilter } from './fields'
import { CreditRequests, ShippingRequests } from './tables'

type Requests<T> = Kind<T, 'id', 'id' | 'status'>

/**
 * The parsed parameters serve directly as the filter, so a field added to them would also narrow
 * the search.
 */
const listOf = <T extends { status: number }>(kind: Requests<T>) =>
  endpoint('members.read', { status: stateFilter(REQUEST_FILTERS) }, (where, { records }) =>
    rows(records.find(kind, { where }).map((each) => ({ ...each, status_type: APPLICATION_TAGS[each.status]!.name }))),
  )

/**
 * Shared by credit and shipping. It returns the changed request, from which the credit endpoint
 * reads the terms.
 */
function decide<T extends { status: number }>(records: Records, kind: Requests<T>, id: number, status: number): T {
  const before = records.need(kind, id).status
  // A request leaves the waiting state once and never returns to it here, so a second decision is
  // refused with the name of the first.
  if (before !== APPLICATION_WAITS) refuse(`该申请已${APPLICATION_TAGS[before]!.name}，不能重复审核`)
  return records.change(kind, id, { status } as Partial<T>)!
}

export default {
  '/api/custom/facility_apply': listOf(CreditRequests),

  '/api/custom/facility_apply_audit': writing(
    'members.review',
    ({ status }) => decisionDeed(status, '额度申请'),
    { id: id(), status: decision },
    ({ id, status }, { records }) => {
      // The decision is stored before the verdict is looked at, so a refusal is recorded as well.
      const { user_id, facility, facility_time } = decide(records, CreditRequests, id, status)
      if (status === VERDICT.refuse) return done('已拒绝')
      const customer = customerOfMember(records, user_id)
      // Nothing is lost without a customer: the request stays passed, and bindMember looks for it
      // when the member is bound.
      if (!customer) return done('已通过；该会员成为客户后，额度自动写入')
      // This replaces whatever terms the customer had, unlike bindMember, which leaves existing
      // terms alone.
      records.change(Customers, customer.customer_id, { facility, facility_time })
      return done('已通过，客户的授信额度已更新')
    },
  ),

  '/api/custom/shipping_apply': listOf(ShippingRequests),

  // This decision travels in `audit_note`.
  '/api/custom/shipping_apply_audit': writing(
    'members.review',
    ({ audit_note }) => decisionDeed(audit_note, '配送申请'),
    { id: id(), audit_note: decision },
    ({ id, audit_note }, { records }) => {
      // If the request was already decided, this throws and no answer of success is given.
      decide(records, ShippingRequests, id, audit_note)
      return done(audit_note === VERDICT.pass ? '已通过' : '已拒绝')
    },
  ),
}
