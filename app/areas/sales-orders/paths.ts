const REVIEWED = 'pages8-financial/financial_Management/document_review/offline_order_review'

const LIST = 'pages7-business/business_management/offline_order/offline_order'

export const paths = {
  list: LIST,
  /** the list, on the tab of the orders that wait to be shipped */
  toShip: `${LIST}?tab=1`,
  add: 'pages7-business/business_management/offline_order/add_offline_order/add_offline_order',
  plans: 'pages7-business/business_management/offline_plan/offline_plan',
  merge: 'pages7-business/business_management/order_consolidation/order_consolidation',
  export: 'pages7-business/business_management/order_export/order_export',
  details: 'pages7-business/business_management/offline_order/offline_order_details/offline_order_details',
  edit: 'pages7-business/business_management/offline_order/edit_offline_order/edit_offline_order',
  ofCustomer: 'pages7-business/business_management/offline_order/offline_order_pay/offline_order_pay',
  warranty: 'pages7-business/business_management/offline_order/add_equipment_warranty_number/add_equipment_warranty_number',
  editPlan: 'pages7-business/business_management/offline_plan/edit_offline_plan/edit_offline_plan',
  review: 'page-integrate-finance/finance-order-audit/finance-order-audit',
  reviewDetails: `${REVIEWED}/offline_order_review_details/offline_order_review_details`,
  changeDetails: `${REVIEWED}/offline_order_review_details_2/offline_order_review_details_2`,
}
