/**
 * Holds addresses of customer pages under short names. The function entries, the links and the
 * page table read them from here, so a link and the screen it opens agree on one string.
 */
export const paths = {
  menu: 'pages7-business/business_management/business_management',
  list: 'pages7-business/business_management/customer_management/customer_management',
  add: 'pages7-business/business_management/customer_management/add_customer/add_customer',
  categories: 'pages7-business/business_management/grouping_settings/grouping_settings',
  gradePrices: 'pages7-business/business_management/level_setting/level_setting',
  browsed: 'pages7-business/business_management/browse_records/browse_records',
  payment: 'pages7-business/business_management/customer_management/customer_pay/customer_pay',
}
