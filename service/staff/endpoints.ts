import { clock } from '../core/clock'
import { done, endpoint, found, pageOf, rows, writing } from '../core/endpoints'
import { id, refuse, required, text, whole, ignored } from '../core/fields'
import { Roles } from '../core/rights'
import { newPassword } from '../core/passwords'
import { Accounts } from '../core/session'
import { Departments } from './tables'

export default {
  '/api/admin/admin_list': endpoint(
    'anyone',
    { is_enabled: text(), depart_id: id(), user_name: text(), page: text(), limit: whole() },
    ({ is_enabled, depart_id, user_name, page, limit }, { records }) => {
      const departments = new Map(records.find(Departments).map((each) => [each.id, each.depart_name]))
      const roles = new Map(records.find(Roles).map((each) => [each.role_id, each.role_name]))
      const accounts = records.find(Accounts, {
        where: {
          is_enabled: is_enabled === '' ? undefined : Number(is_enabled),
          depart_id: depart_id || undefined,
          user_name: { has: user_name },
        },
        // Slice 0 asks for the whole staff.
        ...(page !== '0' && pageOf(Number(page) || 1, limit || 10)),
      })
      return rows(
        accounts.map((account) => ({
          user_id: account.user_id,
          user_name: account.user_name,
          headimg: account.headimg,
          depart_name: departments.get(account.depart_id) ?? '',
          role_name: roles.get(account.role_id) ?? (account.role_id ? '' : '超级管理员'),
          is_enabled: account.is_enabled,
          last_login: account.last_login ?? '',
          action_list: '',
        })),
      )
    },
  ),

  '/api/admin/depart_list': endpoint('anyone', {}, (_, { records }) => found(records.find(Departments, { order: ['id'] }))),

  '/api/admin/role_list': endpoint('anyone', {}, (_, { records }) =>
    found(records.find(Roles, { order: ['id'] }).map((role) => ({ ...role, action_list: '' }))),
  ),

  '/api/admin/add_admin': writing(
    'staff.write',
    '新增员工',
    {
      user_name: required(text('用户名', { max: 50 }), '用户名'),
      password: newPassword(),
      password_c: text(),
      action_list: ignored,
      email: text('邮箱', { max: 100 }),
      mobile_phone: text('手机号', { max: 20 }),
      depart_id: id('部门'),
      role_id: id('角色'),
      nickname: text('昵称', { max: 50 }),
      description: text('备注'),
      headimg: text(),
      is_enabled: whole(),
      is_online: whole(),
    },
    ({ password, password_c, ...account }, { records }) => {
      if (password.typed !== password_c) refuse('两次密码输入不一样，请重新输入！')
      if (records.first(Accounts, { user_name: account.user_name })) refuse('用户名已存在')
      if (account.depart_id && !records.get(Departments, account.depart_id)) refuse('部门不存在')
      if (!records.get(Roles, account.role_id)) refuse('角色不能为空')
      const { user_id } = records.add(Accounts, { ...account, password: password.hash, person: 0, add_time: clock.now() })
      records.change(Accounts, user_id, { person: user_id })
      return done('添加成功', 0, { user_id })
    },
  ),
}
