export const paths = {
  list: 'pages12-message/message_management/approval_management/approval_management',
  add: 'pages12-message/add_apply/add_apply',
  personal: 'pages12-message/personal_apply_list/personal_apply_list',
  classicList: 'pages12-message/message_management/approval_management/approval_management_2/approval_management_2',
  purchaseRequests: 'pages8-financial/financial_Management/purchase_requisition/purchase_requisition',
}
