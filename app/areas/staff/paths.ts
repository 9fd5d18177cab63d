export const paths = {
  rights: 'pages5-authority/authority_management/authority_management',
  dutyMenu: 'page-duty/duty-message/duty-message',
  addDutyLog: 'page-duty/add-duty-record/add-duty-record',
  editDutyLog: 'page-duty/edit-duty-record/edit-duty-record',
}
