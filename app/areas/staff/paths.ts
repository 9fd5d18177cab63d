import { WRITE_DUTY_LOG } from '@/app/pickers/duty-logs/write-page'

export const paths = {
  rights: 'pages5-authority/authority_management/authority_management',
  dutyMenu: 'page-duty/duty-message/duty-message',
  addDutyLog: WRITE_DUTY_LOG,
  editDutyLog: 'page-duty/edit-duty-record/edit-duty-record',
}
