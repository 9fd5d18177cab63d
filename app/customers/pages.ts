import type { PageTable } from '@/app/platform/page-stack'

const HERE = 'pages7-business/business_management'

export default {
  [`${HERE}/customer_management/customer_management`]: () => import('./CustomerManagement.vue'),
  'pages7-business/customer_management2/customer_management2': () => import('./CustomerManagement.vue'),
  [`${HERE}/grouping_settings/grouping_settings`]: () => import('./CategorySettings.vue'),
  'pages7-business/customer_management_child/customer_management_child': () => import('./CategoryCustomers.vue'),
} satisfies PageTable
