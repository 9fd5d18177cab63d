/*
 * Serves the staff accounts: the list, a single account, adding, editing, and disabling or
 * restoring. Adding and editing share the form fields and checkForm, while changes to a stored
 * account first pass accountInReach. After a write, the answer can carry warnings that don't stop
 * it, such as a shared phone number, customers left with somebody who can no longer sell, or work
 * that waits for a disabled person.
 */
import { servedText } from '@/contract/staff'
import { Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import { done, endpoint, found, rows, writing } from '../core/endpoints'
import { flag, given, id, ignored, optional, refuse, required, text, type Values, whole } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { newPassword, type Password } from '../core/passwords'
import { grantsOf, type Holder, isOwner, may, Roles } from '../core/rights'
import { type Account, Accounts } from '../core/session'
import { anyHas, type Records } from '../core/store'
import { endSignIns, TAKEN_BACK, typedOver } from '../sign-in/identity'
import { accountInReach, refuseGranting } from './reach'
import { Departments } from './tables'

/** What the forms for a new and for a stored account share. */
const form = {
  user_name: required(text('用户名', { max: 50 }), '用户名'),
  password: newPassword('密码', { needed: false }),
  password_c: text(),
  role_id: id('角色'),
}

/** Tells of what would wait for somebody in vain; each area does so in a file `waiting-work.ts`. */
export type WaitingWork = (records: Records, user_id: number) => string

/**
 * Each text that isn't empty gets its own full stop in front, so the result can be put straight
 * after a message: A and B become 。A。B, and nothing to tell becomes an empty string.
 */
const waitingFor = (records: Records, user_id: number) =>
  collected<WaitingWork>('waiting-work.ts')
    .map((tell) => tell(records, user_id))
    .filter(Boolean)
    .map((text) => `。${text}`)
    .join('')

/** A line too far in a list of numbers, and a code for the one colleague opens the other's account. */
function sharedNumber(records: Records, { user_id, mobile_phone }: Account) {
  // An empty number never counts as shared, and neither does one whose other holder is disabled.
  const other = mobile_phone && records.first(Accounts, { mobile_phone, is_enabled: 1, id: { not: user_id } })
  return other ? `。手机号和${other.user_name}的相同，请核对` : ''
}

/**
 * Without before the form is for a new account. With it, name, department and role are checked
 * only where they differ from what is stored, so an edit of something else is not stopped by them.
 */
function checkForm(call: Holder, sent: Values<typeof form> & { depart_id?: number }, before?: Account) {
  const { records } = call
  const { user_name, depart_id, role_id } = sent
  if (sent.password.typed !== sent.password_c) refuse('两次密码输入不一样，请重新输入！')
  const namesake = { user_name: { called: user_name }, id: { not: before?.user_id } }
  if (user_name !== before?.user_name && records.first(Accounts, namesake)) refuse(`登入账户“${user_name}”已有人用，请换一个`)
  if (depart_id && depart_id !== before?.depart_id && !records.get(Departments, depart_id)) refuse('没有找到部门')
  // The caller must hold all that the role grants. For a new account before is undefined, so even
  // a role_id of 0 differs and is looked up, which is where the message about an empty role comes
  // from.
  if (role_id !== before?.role_id) refuseGranting(call, records.need(Roles, role_id, '角色不能为空').actions)
}

export default {
  '/api/admin/admin_list': endpoint(
    'anyone',
    { is_enabled: text(), depart_id: id(), user_name: text(), page: pagingOrAll(10, '0') },
    ({ is_enabled, depart_id, user_name, page }, { records }) => {
      // Names are read once into maps, so that the rows below need no lookup of their own.
      const departments = new Map(records.find(Departments).map((each) => [each.id, each.depart_name]))
      const roles = new Map(records.find(Roles).map((each) => [each.role_id, each.role_name]))
      const accounts = records.find(Accounts, {
        where: {
          is_enabled: is_enabled === '' ? undefined : Number(is_enabled),
          depart_id: depart_id || undefined,
          any: anyHas(user_name, 'user_name', 'mobile_phone'),
        },
        calledFirst: [user_name, 'user_name'],
        ...page,
      })
      // Counts customers only for the accounts on this page. Somebody without customers has no
      // entry in the map and is shown with 0.
      const served = records.totals(Customers, { where: { salesman_id: accounts.map(({ user_id }) => user_id) }, by: ['salesman_id'] })
      const customers = new Map(served.map(({ salesman_id, count }) => [salesman_id, count]))
      return rows(
        accounts.map((account) => ({
          user_id: account.user_id,
          user_name: account.user_name,
          headimg: account.headimg,
          depart_name: departments.get(account.depart_id) ?? '',
          role_name: roles.get(account.role_id) ?? (account.role_id ? '' : '超级管理员'),
          is_enabled: account.is_enabled,
          last_login: account.last_login ?? '',
          customers: customers.get(account.user_id) ?? 0,
          action_list: grantsOf({ account, records }).actions.join(','),
        })),
      )
    },
  ),

  '/api/admin/admin_info': endpoint('staff.read', { admin_id: id('员工') }, ({ admin_id }, call) => {
    // The fields are picked by name, so that the password hash and the rest of the row stay out of
    // the answer.
    const { user_id, user_name, email = '', mobile_phone, depart_id, role_id, is_enabled, headimg } = call.records.need(Accounts, admin_id)
    return found({ user_id, user_name, email, mobile_phone, depart_id, role_id, is_enabled, headimg })
  }),

  '/api/admin/add_admin': writing(
    'staff.write',
    '新增员工',
    {
      ...form,
      password: newPassword(),
      // A new account follows its role.
      action_list: ignored,
      email: text('邮箱', { max: 100 }),
      mobile_phone: text('手机号', { max: 20 }),
      depart_id: id('部门'),
      nickname: text('昵称', { max: 50 }),
      description: text('备注'),
      headimg: text(),
      is_enabled: optional(whole()),
      is_online: whole(),
    },
    ({ password, password_c, is_enabled = 1, ...account }, call) => {
      checkForm(call, { ...account, password, password_c })
      // The hash is made for the name and the phone number together with the password. Any
      // is_enabled other than 0 is stored as 1, and one that isn't sent counts as 1.
      const added = call.records.add(Accounts, {
        ...account,
        is_enabled: is_enabled ? 1 : 0,
        password: password.hashFor(account.user_name, account.mobile_phone),
        add_time: clock.now(),
        named_at: clock.time(),
      })
      return done(`添加成功${sharedNumber(call.records, added)}`, 0, { user_id: added.user_id })
    },
  ),

  // An empty password leaves the present one.
  '/api/admin/edit_admin': writing(
    'staff.write',
    ({ password }) => ((password as Password).typed ? '修改员工资料和密码' : '修改员工资料'),
    {
      user_id: id('员工'),
      ...form,
      email: optional(text('邮箱', { max: 100 })),
      mobile_phone: optional(text('手机号', { max: 20 })),
      depart_id: optional(id('部门')),
      app_token: text(),
    },
    ({ user_id, password, password_c, app_token, ...sent }, call) => {
      const before = accountInReach(call, user_id)
      // A number that isn't sent counts as unchanged.
      const otherNumber = (sent.mobile_phone ?? before.mobile_phone) !== before.mobile_phone
      // Has to come before checkForm, so that a role sent for the owner is dropped and not checked
      // or stored.
      if (isOwner(before)) sent.role_id = 0
      checkForm(call, { ...sent, password, password_c }, before)
      const isOwn = user_id === call.account.user_id
      // Later spreads win over earlier ones, and a condition that is false adds nothing. On one's
      // own account only a new number brings in typedOver; on another's, a new number or password
      // brings in TAKEN_BACK. A new role clears the person's own actions and mobile list, which
      // were set under the old role. The hash uses the name and number as they will be after the
      // change.
      const account = call.records.change(Accounts, user_id, {
        ...given(sent),
        ...(isOwn ? otherNumber && typedOver(before) : (otherNumber || password.typed) && TAKEN_BACK),
        ...((otherNumber || sent.user_name !== before.user_name) && { named_at: clock.time() }),
        ...(sent.role_id !== before.role_id && { actions: undefined, mobile: undefined }),
        ...(password.typed && { password: password.hashFor(sent.user_name, sent.mobile_phone ?? before.mobile_phone) }),
      })!
      if (password.typed) endSignIns(call.service, account, app_token)
      // True only when this edit takes away the right to sell, for example through a new role.
      // Somebody who couldn't sell before gets no message about customers.
      const sellsNoMore = may({ ...call, account: before }, 'sales.write') && !may({ ...call, account }, 'sales.write')
      const served = sellsNoMore ? servedText({ ...account, customers: call.records.count(Customers, { salesman_id: user_id }) }) : ''
      const next = isOwn && otherNumber && before.phone_proved ? '，请用新手机号重设一次密码' : ''
      return done(`修改成功${next}${otherNumber ? sharedNumber(call.records, account) : ''}${served && `。${served}`}`)
    },
  ),

  '/api/admin/admin_enabled': writing(
    'staff.write',
    ({ is_enabled }) => (is_enabled ? '恢复员工' : '停用员工'),
    { user_id: id('员工'), is_enabled: flag },
    ({ user_id, is_enabled }, call) => {
      // Restoring oneself isn't refused here, only disabling.
      if (!is_enabled && user_id === call.account.user_id) refuse('不能停用自己的账号')
      accountInReach(call, user_id)
      const account = call.records.change(Accounts, user_id, { is_enabled, ...(!is_enabled && TAKEN_BACK) })!
      // A lost phone stays shut out when its owner is let in again.
      if (!is_enabled) endSignIns(call.service, account)
      // A restored account is compared again because sharedNumber skips disabled ones: somebody
      // else may have been given the number in the meantime without a warning about this account.
      return done(is_enabled ? `已恢复${sharedNumber(call.records, account)}` : `已停用${waitingFor(call.records, user_id)}`)
    },
  ),
}
