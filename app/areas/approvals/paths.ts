const CENTRE = 'pages12-message/message_management/approval_management'
const DETAILS = 'approval_management_apply_details'

export const paths = {
  /** `currentTab` is the position of the tab that shows */
  list: `${CENTRE}/approval_management`,
  /** `type` is a code of `REQUEST_KIND` */
  add: 'pages12-message/add_apply/add_apply',
  /** of the colleague `admin_id`, else the user's own */
  personal: 'pages12-message/personal_apply_list/personal_apply_list',
  purchaseRequests: 'pages8-financial/financial_Management/purchase_requisition/purchase_requisition',
  /** takes the request's `id` */
  attachment: 'pages12-message/read-apply-message/read-apply-message',
  classicList: `${CENTRE}/approval_management_2/approval_management_2`,
  classicLeave: `${CENTRE}/apply_add/apply_add`,
  classicExpenses: 'pages12-message/apply_add_2/apply_add_2',
  classicGeneral: 'pages12-message/apply_add_3/apply_add_3',

  // These take a request's id as `order_information_index`. Each page of details shows any kind.
  edit: 'pages12-message/edit_apply/edit_apply',
  leaveDetails: `${CENTRE}/${DETAILS}/${DETAILS}`,
  expensesDetails: `${CENTRE}/${DETAILS}_2/${DETAILS}_2`,
  generalDetails: `${CENTRE}/${DETAILS}_3/${DETAILS}_3`,
  paymentDetails: `${CENTRE}/${DETAILS}_4/${DETAILS}_4`,
  overtimeDetails: `${CENTRE}/${DETAILS}_5/${DETAILS}_5`,
  reportDetails: `${CENTRE}/${DETAILS}_6/${DETAILS}_6`,
  classicLeaveDetails: `${CENTRE}/${DETAILS}_1_1/${DETAILS}_1_1`,
  classicExpensesDetails: `${CENTRE}/${DETAILS}_2_2/${DETAILS}_2_2`,
  classicGeneralDetails: `${CENTRE}/${DETAILS}_3_3/${DETAILS}_3_3`,
  classicLeaveEdit: `${CENTRE}/apply_edit/apply_edit`,
  classicExpensesEdit: 'pages12-message/edit_apply_add_2/edit_apply_add_2',
  classicGeneralEdit: 'pages12-message/edit_apply_add_3/edit_apply_add_3',
}
