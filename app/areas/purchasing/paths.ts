export const paths = {
  menu: 'pages7-business/Procurement-invoicing-massage/Procurement-invoicing-massage',
  add: 'pages7-business/business_management/purchase_management/purchase_order_2/purchase_order_2',
  list: 'pages7-business/business_management/purchase_management/purchase_receipt_2/purchase_receipt_2',
  classicList: 'pages7-business/purchase_order_plan/purchase_order_plan',
  classicAdd: 'pages7-business/business_management/purchase_management/purchase_order/purchase_order',
  arrivals: 'pages9-logistics/logistics_management/warehouse_management/purchase_arrival/purchase_arrival',
}
