// Roles, and the two lists of rights of a role or a person. The forms take only the very word "成功" for success.
import type { ActionTreeNode, MobileRule } from '@/contract/staff'
import { addOrEdit, done, endpoint, found, writing } from '../core/endpoints'
import { type Field, id, optional, refuse, required, text } from '../core/fields'
import {
  actionName,
  type Group,
  GROUPS,
  grantsOf,
  groupName,
  type Holder,
  isOwner,
  type Right,
  RIGHTS,
  rightsIn,
  Roles,
  usable,
} from '../core/rights'
import { Accounts } from '../core/session'
import { accountInReach, refuseGranting, refuseOpening, roleInReach } from './reach'

/**
 * The id doubles as the code, so the ticked nodes that a form sends back are the names of groups
 * and rights themselves.
 */
const node = (action_id: string, action_name: string, son: ActionTreeNode[] = []) => ({
  action_id,
  action_code: action_id,
  action_name,
  son,
})
/**
 * Built once and shared by all answers, so nothing may change it in place.
 */
const TREE: ActionTreeNode[] = GROUPS.map((group) =>
  node(
    group,
    groupName(group),
    rightsIn(group).map((right) => node(right, actionName(right))),
  ),
)

/** The tree with its ticked nodes. A group is ticked above its ticked actions, and reading beside them. */
function tree(actions?: Right[]) {
  const held = usable({ actions })
  // A group whose reading isn't held adds nothing, neither itself nor its actions.
  const now = GROUPS.flatMap((group) => (held.has(`${group}.read`) ? [group, ...rightsIn(group).filter((right) => held.has(right))] : []))
  return { now, all: TREE }
}

/**
 * A missing mobile list means that all groups are open, while an empty one shuts them all.
 */
const rules = (mobile = GROUPS) =>
  GROUPS.map((group): MobileRule => ({ id: group, rule_name: groupName(group), have: mobile.includes(group) ? 1 : 0 }))

/** A comma list of ticked nodes, of which only those of `counting` count. A group that is ticked alone means that it may be read. */
const ticked =
  <T extends string>(counting: T[]): Field<T[]> =>
  (value, name) => {
    // An empty text splits into one empty item, which the next check lets through and nothing
    // matches, so it clears the list.
    const sent = text('权限', { max: 2000 })(value, name).split(/\s*,\s*/)
    const unknown = sent.find((each) => each && ![...GROUPS, ...counting].includes(each as T))
    if (unknown) refuse(`没有这项权限：${unknown}`)
    const alone = GROUPS.filter((group) => sent.includes(group) && !rightsIn(group).some((right) => sent.includes(right)))
    // A lone "staff" gives staff.read, while "staff,staff.write" gives just staff.write, because
    // the group no longer stands alone. Filtering counting and not sent leaves out group nodes and
    // duplicates and keeps a fixed order.
    return counting.filter((each) => sent.includes(each) || alone.some((group) => each === `${group}.read`))
  }
const [action_list, rule] = [ticked<Right>(RIGHTS), ticked<Group>(GROUPS)]

const grantsOfPerson = (call: Holder, user_id: number) => grantsOf({ records: call.records, account: call.records.need(Accounts, user_id) })

/** A person whose rights the caller may change. */
function grantee(call: Holder, user_id: number) {
  // Owners can reach their own account, so being in reach isn't enough and the owner has to be
  // refused separately.
  const account = accountInReach(call, user_id)
  return isOwner(account) ? refuse('超级管理员始终拥有全部权限') : account
}

export default {
  '/api/admin/role_list': endpoint('anyone', {}, (_, { records }) =>
    found(
      records.find(Roles, { order: ['id'] }).map(({ role_id, role_name, role_describe = '', actions = [] }) => ({
        role_id,
        role_name,
        role_describe,
        action_list: actions.join(','),
      })),
    ),
  ),

  // Without an id it answers for a role that is about to be added.
  '/api/admin/role_info': endpoint('staff.read', { role_id: id('角色') }, ({ role_id }, call) => {
    // Role 0 isn't looked up; the empty object makes all the defaults apply.
    const { role_name = '', role_describe = '', actions = [] } = role_id ? call.records.need(Roles, role_id) : {}
    return found({ role_id, role_name, role_describe, ...tree(actions), action_list: TREE })
  }),

  '/api/admin/edit_role_priv': writing(
    'staff.write',
    addOrEdit('角色'),
    {
      role_id: id('角色'),
      role_name: required(text('角色名称', { max: 30 }), '角色名称'),
      role_describe: optional(text('角色描述')),
      action_list,
    },
    ({ role_id, role_name, role_describe, action_list: actions }, call) => {
      const { records } = call
      // Both the stored role and the new list must lie within the caller's rights: this line
      // covers what the role holds now, the next what it would hold.
      const before = role_id ? roleInReach(call, role_id) : undefined
      refuseGranting(call, actions)
      if (role_name !== before?.role_name && records.count(Roles, { role_name })) refuse(`角色“${role_name}”已存在`)
      // A description that isn't sent leaves the stored one, while an empty one clears it.
      const role = { role_name, role_describe: role_describe ?? before?.role_describe ?? '', actions }
      const saved = records.save(Roles, role_id, role)
      return done('成功', 1, { role_id: saved.role_id })
    },
  ),

  '/api/admin/role_del': writing('staff.write', '删除角色', { role_id: id('角色') }, ({ role_id }, call) => {
    roleInReach(call, role_id)
    // Disabled accounts count too, so no account is left pointing at a removed role.
    const holders = call.records.count(Accounts, { role_id })
    if (holders) refuse(`还有${holders}位员工属于该角色，不能删除`)
    call.records.remove(Roles, role_id)
    return done('删除成功')
  }),

  '/api/admin/role_rule_info': endpoint('staff.read', { role_id: id('角色') }, ({ role_id }, call) =>
    found(rules(call.records.need(Roles, role_id).mobile)),
  ),

  '/api/admin/edit_role_mobile_priv': writing(
    'staff.write',
    '修改角色手机权限',
    { role_id: id('角色'), rule },
    ({ role_id, rule: mobile }, call) => {
      // Only groups that the list gains are checked, so any group may be shut. A role without a
      // list has all groups open already and can't gain one.
      refuseOpening(call, mobile, roleInReach(call, role_id).mobile ?? GROUPS)
      // The list also opens and shuts the actions that its followers hold in person.
      for (const person of call.records.find(Accounts, { where: { role_id } })) if (!person.mobile) accountInReach(call, person.user_id)
      call.records.change(Roles, role_id, { mobile })
      return done('成功')
    },
  ),

  '/api/admin/user_priv': endpoint('staff.read', { user_id: id('员工') }, ({ user_id }, call) =>
    found({ ...tree(grantsOfPerson(call, user_id).actions), user_name: call.records.need(Accounts, user_id).user_name }),
  ),

  '/api/admin/edit_admin_priv': writing(
    'staff.write',
    '修改员工权限',
    { user_id: id('员工'), action_list },
    ({ user_id, action_list: actions }, call) => {
      grantee(call, user_id)
      // Runs after grantee, so the person's present rights and the new ones are both held against
      // the caller's.
      refuseGranting(call, actions)
      call.records.change(Accounts, user_id, { actions })
      return done('成功')
    },
  ),

  '/api/admin/admin_rule_info': endpoint('staff.read', { user_id: id('员工') }, ({ user_id }, call) =>
    found(rules(grantsOfPerson(call, user_id).mobile)),
  ),

  '/api/admin/edit_admin_mobile_priv': writing(
    'staff.write',
    '修改员工手机权限',
    { user_id: id('员工'), rule },
    ({ user_id, rule: mobile }, call) => {
      // The arguments are worked out first, so grantee refuses an owner or somebody out of reach
      // before the groups are compared.
      refuseOpening(call, mobile, grantsOf({ records: call.records, account: grantee(call, user_id) }).mobile)
      // From here on the person has a list of their own, even if it is empty, and later changes to
      // the role's list pass them by.
      call.records.change(Accounts, user_id, { mobile })
      return done('成功')
    },
  ),
}
