import { endpoint, found, pageOf, rows } from '../core/endpoints'
import { id, text, whole } from '../core/fields'
import { Accounts } from '../core/session'
import { Departments, Roles } from './tables'

export default {
  '/api/admin/admin_list': endpoint(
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
        // Page 0 asks for the whole staff.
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

  '/api/admin/depart_list': endpoint({}, (_, { records }) => found(records.find(Departments, { order: ['id'] }))),
}
