export const paths = {
  add: 'pages7-business/purchase_return_billing/purchase_return_billing',
  list: 'pages7-business/purchase_return_billing_list/purchase_return_billing_list',
  returnable: 'pages7-business/list_of_purchases_that_can_be_returned/list_of_purchases_that_can_be_returned',
  sent: 'pages7-business/purchase_document_return_list/purchase_document_return_list',
}
