// Whoever makes a member, or a member's shop or card, does it here.
import { byCardText, REVIEW, SETTLEMENT, VERDICT } from '@/contract/members'
import { type Customer, Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { customerOfMember } from '../customers/register'
import { CreditRequests, type Member, Members, type ShopApplication, ShopApplications } from './tables'

type NewMember = Pick<Member, 'user_name' | 'mobile_phone'> & Partial<Omit<Member, 'user_id'>>

export function addMember(records: Records, member: NewMember): Member {
  // The search covers only the records passed in, so two companies may each have a member with the
  // same number.
  if (records.first(Members, { mobile_phone: member.mobile_phone })) refuse('该手机号已经是会员')
  // `member` comes last, so a caller can bring its own add_time, as the sample data does.
  return records.add(Members, { headimg: '', add_time: clock.now(), ...member })
}

export function fileShopApplication(records: Records, { user_id, user_name, mobile_phone }: Member, shop: Partial<ShopApplication>) {
  const firm = { company_name: '', legal_person: '', office_address: '', business_scope: '', business_license: '' }
  const blank = { ...firm, dianpu_name: '', name: user_name, mobile: mobile_phone, cate: '', note: '', audit_time: '' }
  const member = { user_id, user_name, mobile_phone }
  // `shop` comes last so that a preset can replace the waiting state with an agreed one.
  return records.add(ShopApplications, { ...blank, ...member, command: SETTLEMENT.waiting, create_time: clock.now(), ...shop })
}

export const blankCard = () => ({
  ...byCardText(() => ''),
  user_id: 0,
  status: REVIEW.waiting,
  head_img: '',
  website: '',
  mp: '',
  create_time: clock.now(),
  audit_name: '',
  audit_time: '',
})

/** A member is bound once, and a customer has one member. Credit that was granted before is the customer's, unless other terms hold. */
export function bindMember(records: Records, customer_id: number, user_id: number): Customer {
  records.need(Members, user_id)
  if (customerOfMember(records, user_id)) refuse('该会员已经绑定了客户')
  const customer = records.need(Customers, customer_id)
  // The customer counts as taken only if its userid leads to an existing member.
  if (records.get(Members, customer.userid)) refuse('该客户已经绑定了会员')
  // Ordered by falling id, so the newest passed request of this member is the one found.
  const granted = records.find(CreditRequests, { where: { status: VERDICT.pass }, order: ['-id'] }).find((each) => each.user_id === user_id)
  // Granted terms are taken only when the customer has neither an amount nor a period. Blank terms
  // and a grant of 5000 over 15 give 5000 and 15, while a customer with either field set keeps
  // both of its own.
  const { facility, facility_time } = (!customer.facility && !customer.facility_time && granted) || customer
  return records.change(Customers, customer_id, { userid: user_id, facility, facility_time })!
}
