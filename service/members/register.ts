// Whoever makes a member does it here.
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { type Member, Members } from './tables'

type NewMember = Pick<Member, 'user_name' | 'mobile_phone'> & Partial<Omit<Member, 'user_id'>>

export function addMember(records: Records, member: NewMember): Member {
  if (records.first(Members, { mobile_phone: member.mobile_phone })) refuse('该手机号已经是会员')
  return records.add(Members, { headimg: '', add_time: clock.now(), ...member })
}
