import type { PageTable } from '@/app/platform/page-stack'

const HERE = 'pages7-business/business_management'

export default {
  [`${HERE}/customer_management/customer_management`]: () => import('./CustomerManagement.vue'),
  'pages7-business/customer_management2/customer_management2': () => import('./CustomerManagement.vue'),
  [`${HERE}/grouping_settings/grouping_settings`]: () => import('./CategorySettings.vue'),
  'pages7-business/customer_management_child/customer_management_child': () => import('./CategoryCustomers.vue'),
  [`${HERE}/customer_management/add_customer/add_customer`]: () => import('./NewCustomer.vue'),
  [`${HERE}/customer_management/edit_customer/edit_customer`]: () => import('./CustomerForm.vue'),
  [`${HERE}/customer_management/edit_customer_2/edit_customer_2`]: () => import('./CustomerForm.vue'),
  [`${HERE}/customer_management/customer_pay/customer_pay`]: () => import('./CustomerPayment.vue'),
  [`${HERE}/customer_management/customer_information/customer_information`]: () => import('./CustomerInformation.vue'),
  [`${HERE}/customer_management/customer_information/arrears_integral/arrears_integral`]: () => import('./ArrearsEntries.vue'),
  'pages7-business/customer-admin-process_list/customer-admin-process_list': () => import('./FollowUps.vue'),
  'pages7-business/add-customer-admin-process/add-customer-admin-process': () => import('./NewFollowUp.vue'),
  [`${HERE}/browse_records/browse_records`]: () => import('./BrowseRecords.vue'),
} satisfies PageTable
