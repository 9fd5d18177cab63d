const ORDERS = 'pages7-business/business_management/offline_order'
const RETURNED = 'pages7-business/business_management/offline_backgoods'
const OPENING = 'pages7-business/business_management/beginning_sale_management'
const OPENING_RETURNS = 'pages6-beginning/beginning_management/Beginning_sales_returns'
const REVIEW = 'pages8-financial/financial_Management/document_review'

export const paths = {
  // Return bills.
  list: `${ORDERS}/back_billing_list/back_billing_list`,
  add: `${ORDERS}/back_billing_add/back_billing_add`,
  edit: `${ORDERS}/back_billing_edit/back_billing_edit`,
  details: `${OPENING}/beginning_sale_detail/beginning_sale_detail`,
  review: `${REVIEW}/back_billing_review/back_billing_review`,

  // The same bills under the names that the opening balances give them.
  openingList: `${OPENING}/beginning_sale_list/beginning_sale_list`,
  addOpening: `${OPENING}/beginning_sale_add/beginning_sale_add`,
  editOpening: `${OPENING}/beginning_sale_edit/beginning_sale_edit`,
  openingReturns: `${OPENING_RETURNS}/Beginning_sales_returns`,
  addOpeningReturn: `${OPENING_RETURNS}/add_Beginning_sales_returns/add_Beginning_sales_returns`,

  // Returns of an order's lines.
  ofOrder: `${ORDERS}/back_offline_order/back_offline_order`,
  returned: `${RETURNED}/offline_backgoods`,
  changeReturned: `${RETURNED}/edit_offline_backgoods/edit_offline_backgoods`,
  reviewReturned: `${REVIEW}/back_offline_order_review/back_offline_order_review`,
}
