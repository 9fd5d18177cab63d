const ROOT = 'pages10-maintenance/maintenance_management'

export const paths = {
  menu: `${ROOT}/maintenance_management`,

  orders: `${ROOT}/offline_maintenance_order/offline_maintenance_order`,
  add: `${ROOT}/offline_maintenance_order/add_offline_maintenance_order/add_offline_maintenance_order`,
  edit: `${ROOT}/offline_maintenance_order/edit_offline_maintenance_order/edit_offline_maintenance_order`,
  details: `${ROOT}/offline_maintenance_order/offline_maintenance_order_details/offline_maintenance_order_details`,
  review: 'pages8-financial/financial_Management/document_review/offline_order_review/offline_order_review',
  warranties: `${ROOT}/equipment_warranty/equipment_warranty`,

  requests: `${ROOT}/maintenance_order/maintenance_order`,
  request: `${ROOT}/maintenance_order/maintenance_order_details/maintenance_order_details`,
  addQuote: `${ROOT}/maintenance_order/add_maintenance_price_order/add_maintenance_price_order`,
  editQuote: `${ROOT}/maintenance_order/edit_maintenance_price_order/edit_maintenance_price_order`,

  catalogue: `${ROOT}/maintenance_goods/maintenance_goods`,
  addItem: `${ROOT}/maintenance_goods/add_maintenance_goods/add_maintenance_goods`,
  editItem: `${ROOT}/maintenance_goods/edit_maintenance_goods/edit_maintenance_goods`,

  points: `${ROOT}/maintenance_area/maintenance_area`,
  addPoint: `${ROOT}/maintenance_area/add_maintenance_area/add_maintenance_area`,
  editPoint: `${ROOT}/maintenance_area/edit_maintenance_area/edit_maintenance_area`,

  stockIns: 'pages-after-sales-management/repair-in/repair-in',
  stockIn: 'pages-after-sales-management/add-repair-instorage/add-repair-instorage',
}
