import { WRITE_DUTY_LOG } from '@/app/pickers/duty-logs/write-page'

const AUTHORITY = 'pages5-authority/authority_management'

/** The pages of one person or role take its id as `red_envelope_id`. */
export const paths = {
  rights: `${AUTHORITY}/authority_management`,
  list: `${AUTHORITY}/administrator/administrator`,
  add: `${AUTHORITY}/administrator/add_administrator/add_administrator`,
  edit: `${AUTHORITY}/administrator/edit_administrator/edit_administrator`,
  personRights: `${AUTHORITY}/administrator/edit_administrator_2/edit_administrator_2`,
  personMobileRights: `${AUTHORITY}/administrator/edit_administrator_3/edit_administrator_3`,
  roles: `${AUTHORITY}/rule/rule`,
  addRole: `${AUTHORITY}/rule/add_rule/add_rule`,
  addRoleForNewcomer: `${AUTHORITY}/rule/add_rule_2/add_rule_2`,
  addRoleForPerson: `${AUTHORITY}/rule/add_rule_3/add_rule_3`,
  editRole: `${AUTHORITY}/rule/edit_rule/edit_rule`,
  roleRights: `${AUTHORITY}/rule/edit_rule_2/edit_rule_2`,
  roleMobileRights: `${AUTHORITY}/rule/edit_rule_3/edit_rule_3`,
  departments: `${AUTHORITY}/department_management/department_management`,
  retiredDepartments: `${AUTHORITY}/department_management_2/department_management_2`,
  log: `${AUTHORITY}/operation_record/operation_record`,
  dutyMenu: 'page-duty/duty-message/duty-message',
  dutyLogs: 'page-duty/duty-record/duty-record',
  addDutyLog: WRITE_DUTY_LOG,
  editDutyLog: 'page-duty/edit-duty-record/edit-duty-record',
}
