import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const BUSINESS = 'pages7-business/business_management'
const CUSTOMERS = `${BUSINESS}/customer_management`

const management = () => import('./CustomerManagement.vue')
const form = () => import('./CustomerForm.vue')

export default {
  [paths.list]: management,
  'pages7-business/customer_management2/customer_management2': management,
  [paths.categories]: screenWith(management, { title: '客户分类', grades: false }),
  'pages7-business/customer_management_child/customer_management_child': () => import('./CategoryCustomers.vue'),
  [paths.add]: screenWith(form, { adding: true }),
  [`${CUSTOMERS}/edit_customer/edit_customer`]: form,
  [`${CUSTOMERS}/edit_customer_2/edit_customer_2`]: form,
  [paths.payment]: () => import('./CustomerPayment.vue'),
  [`${CUSTOMERS}/customer_information/customer_information`]: () => import('./CustomerInformation.vue'),
  [`${CUSTOMERS}/customer_information/arrears_integral/arrears_integral`]: () => import('./ArrearsEntries.vue'),
  'pages7-business/customer-admin-process_list/customer-admin-process_list': () => import('./FollowUps.vue'),
  'pages7-business/add-customer-admin-process/add-customer-admin-process': () => import('./NewFollowUp.vue'),
  [paths.browsed]: () => import('./BrowseRecords.vue'),
  [paths.gradePrices]: () => import('./GradePrices.vue'),
  [paths.menu]: () => import('./BusinessMenu.vue'),
} satisfies PageTable
