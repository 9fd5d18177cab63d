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
} satisfies PageTable
