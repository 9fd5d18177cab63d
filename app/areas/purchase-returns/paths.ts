const OPENING = 'pages6-beginning/beginning_management/beginning_purchase_returns'

export const paths = {
  add: 'pages7-business/purchase_return_billing/purchase_return_billing',
  /** `tab` 1 opens it on the bills that wait, 2 on those to ship */
  list: 'pages7-business/purchase_return_billing_list/purchase_return_billing_list',
  /** takes the bill's id as `order_information_index` */
  details: 'pages7-business/purchase_return_billing_list_detail/purchase_return_billing_list_detail',
  returnable: 'pages7-business/list_of_purchases_that_can_be_returned/list_of_purchases_that_can_be_returned',
  sent: 'pages7-business/purchase_document_return_list/purchase_document_return_list',
  review: 'pages8-financial/financial_Management/financial_management/purchase_back/purchase_back',
  openingList: `${OPENING}/beginning_purchase_returns`,
  addOpening: `${OPENING}/add_beginning_purchase_returns/add_beginning_purchase_returns`,
}
