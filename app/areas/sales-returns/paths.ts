export const paths = {
  add: 'pages7-business/business_management/offline_order/back_billing_add/back_billing_add',
  ofOrder: 'pages7-business/business_management/offline_order/back_offline_order/back_offline_order',
  openingList: 'pages7-business/business_management/beginning_sale_management/beginning_sale_list/beginning_sale_list',
  addOpening: 'pages7-business/business_management/beginning_sale_management/beginning_sale_add/beginning_sale_add',
}
