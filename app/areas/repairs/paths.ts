export const paths = {
  menu: 'pages10-maintenance/maintenance_management/maintenance_management',
  add: 'pages10-maintenance/maintenance_management/offline_maintenance_order/add_offline_maintenance_order/add_offline_maintenance_order',
  addItem: 'pages10-maintenance/maintenance_management/maintenance_goods/add_maintenance_goods/add_maintenance_goods',
  addPoint: 'pages10-maintenance/maintenance_management/maintenance_area/add_maintenance_area/add_maintenance_area',
  review: 'pages8-financial/financial_Management/document_review/offline_order_review/offline_order_review',
}
