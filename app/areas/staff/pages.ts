import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const account = () => import('./accounts/StaffForm.vue')
const role = () => import('./rights/RoleForm.vue')
const quickRole = () => import('./rights/QuickRoleForm.vue')
const mobile = () => import('./rights/MobileRights.vue')
const departments = () => import('./departments/DepartmentList.vue')
const dutyLog = () => import('./duties/DutyLogForm.vue')

export default {
  [paths.rights]: () => import('./AuthorityHub.vue'),
  [paths.list]: () => import('./accounts/StaffList.vue'),
  [paths.add]: screenWith(account, { adding: true }),
  [paths.edit]: account,
  [paths.personRights]: () => import('./rights/PersonRights.vue'),
  [paths.personMobileRights]: screenWith(mobile, { of: 'person' }),
  [paths.roles]: () => import('./rights/RoleList.vue'),
  [paths.addRole]: screenWith(role, { adding: true }),
  [paths.addRoleForNewcomer]: screenWith(quickRole, { staffForm: paths.add }),
  [paths.addRoleForPerson]: screenWith(quickRole, { staffForm: paths.edit }),
  [paths.editRole]: role,
  [paths.roleRights]: screenWith(role, { rightsOnly: true }),
  [paths.roleMobileRights]: screenWith(mobile, { of: 'role' }),
  [paths.departments]: departments,
  [paths.retiredDepartments]: screenWith(departments, { retired: true }),
  [paths.log]: () => import('./OperationLog.vue'),
  [paths.dutyMenu]: () => import('./duties/DutyMenu.vue'),
  [paths.dutyLogs]: () => import('./duties/DutyLogs.vue'),
  [paths.addDutyLog]: screenWith(dutyLog, { adding: true }),
  [paths.editDutyLog]: dutyLog,
} satisfies PageTable
