export const paths = {
  list: 'pages7-business/business_management/offline_order/offline_order',
  add: 'pages7-business/business_management/offline_order/add_offline_order/add_offline_order',
  plans: 'pages7-business/business_management/offline_plan/offline_plan',
  merge: 'pages7-business/business_management/order_consolidation/order_consolidation',
  export: 'pages7-business/business_management/order_export/order_export',
}
