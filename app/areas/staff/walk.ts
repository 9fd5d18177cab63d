import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const person = { red_envelope_id: (await ask('/api/admin/admin_list', { user_name: '李想' })).data[0]!.user_id }
  const role = { red_envelope_id: (await ask('/api/admin/role_list')).data[0]!.role_id }
  const { id } = (await ask('/api/notice/duty_log_list')).data[0]!
  return {
    [paths.edit]: person,
    [paths.personRights]: person,
    [paths.personMobileRights]: person,
    [paths.addRoleForPerson]: person,
    [paths.editRole]: role,
    [paths.roleRights]: role,
    [paths.roleMobileRights]: role,
    [paths.editDutyLog]: { id, type: 'yesterday' },
  }
}) satisfies SampleQueries
