import { kind } from '../core/store'

/** Somebody with an account in the company's web shop. A member who is a customer stands in that customer's `userid`. */
export interface Member {
  user_id: number
  user_name: string
  mobile_phone: string
  headimg: string
  /** a hash, where staff have preset the account; it signs in nowhere here */
  password?: string
  add_time: string
}
export const Members = kind<Member>('members')({
  id: 'user_id',
  label: '会员',
  columns: { user_name: 'text', mobile_phone: 'text', add_time: 'text' },
  indexes: [['mobile_phone'], ['add_time']],
  // Staff have a `user_id` too: one that is sent in a member's place names nobody.
  firstId: 100_001,
})
