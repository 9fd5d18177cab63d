// Nobody promotes themselves: a caller grants only what the caller can use, and changes only roles and accounts that hold no more.
import { refuse } from '../core/fields'
import { type Group, grantsOf, groupName, type Holder, isOwner, type Right, rightName, Roles, usable } from '../core/rights'
import { Accounts } from '../core/session'

/** Also what the holder's mobile list keeps shut counts: it may be opened later. */
function beyond(caller: Holder, actions: Right[] = []) {
  const held = usable(grantsOf(caller))
  return actions.find((right) => !held.has(right))
}

export function refuseGranting(caller: Holder, actions?: Right[]) {
  const right = beyond(caller, actions)
  if (right) refuse(`不能授予自己没有的权限：${rightName(right)}`)
}

/** The same for the groups that a mobile list gains. */
export function refuseOpening(caller: Holder, groups: Group[], before: Group[]) {
  const { mobile } = grantsOf(caller)
  const group = groups.find((each) => !before.includes(each) && !mobile.includes(each))
  if (group) refuse(`不能授予自己没有的手机权限：${groupName(group)}`)
}

/** An account that the caller may change. */
export function accountInReach(caller: Holder, user_id: number) {
  const account = caller.records.need(Accounts, user_id)
  if (isOwner(account) && user_id !== caller.account.user_id) refuse('超级管理员只能由本人修改')
  if (beyond(caller, grantsOf({ account, records: caller.records }).actions)) refuse(`${account.user_name}有您没有的权限，不能修改`)
  return account
}

/** A role that the caller may change. */
export function roleInReach(caller: Holder, role_id: number) {
  const role = caller.records.need(Roles, role_id)
  return beyond(caller, role.actions) ? refuse(`角色${role.role_name}有您没有的权限，不能修改`) : role
}
