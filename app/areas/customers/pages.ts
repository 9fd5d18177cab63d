import { type PageTable, screenWith } from '@/app/platform/page-stack'

const BUSINESS = 'pages7-business/business_management'
const CUSTOMERS = `${BUSINESS}/customer_management`

const management = () => import('./CustomerManagement.vue')
const form = () => import('./CustomerForm.vue')

export default {
  [`${CUSTOMERS}/customer_management`]: management,
  'pages7-business/customer_management2/customer_management2': management,
  [`${BUSINESS}/grouping_settings/grouping_settings`]: screenWith(management, { title: '客户分类', grades: false }),
  'pages7-business/customer_management_child/customer_management_child': () => import('./CategoryCustomers.vue'),
  [`${CUSTOMERS}/add_customer/add_customer`]: screenWith(form, { adding: true }),
  [`${CUSTOMERS}/edit_customer/edit_customer`]: form,
  [`${CUSTOMERS}/edit_customer_2/edit_customer_2`]: form,
  [`${CUSTOMERS}/customer_pay/customer_pay`]: () => import('./CustomerPayment.vue'),
  [`${CUSTOMERS}/customer_information/customer_information`]: () => import('./CustomerInformation.vue'),
  [`${CUSTOMERS}/customer_information/arrears_integral/arrears_integral`]: () => import('./ArrearsEntries.vue'),
  'pages7-business/customer-admin-process_list/customer-admin-process_list': () => import('./FollowUps.vue'),
  'pages7-business/add-customer-admin-process/add-customer-admin-process': () => import('./NewFollowUp.vue'),
  [`${BUSINESS}/browse_records/browse_records`]: () => import('./BrowseRecords.vue'),
  [`${BUSINESS}/level_setting/level_setting`]: () => import('./GradePrices.vue'),
  [`${BUSINESS}/business_management`]: () => import('./BusinessMenu.vue'),
} satisfies PageTable
