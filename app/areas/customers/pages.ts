/*
 * Ties customer addresses to functions that import their screens, so a screen's code is loaded
 * when its function is called. Several addresses share one screen, and `screenWith` adds the
 * values in which they differ.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

/**
 * Kept as one function because the list and the categories page both use it, the latter with its
 * own title and `grades` off.
 */
const management = () => import('./CustomerManagement.vue')
const form = () => import('./CustomerForm.vue')

export default {
  [paths.list]: management,
  'pages7-business/customer_management2/customer_management2': management,
  [paths.categories]: screenWith(management, { title: '客户分类', grades: false }),
  [paths.ofCategory]: () => import('./CategoryCustomers.vue'),
  [paths.add]: screenWith(form, { adding: true }),
  [paths.edit]: form,
  [paths.classicEdit]: form,
  [paths.payment]: () => import('./CustomerPayment.vue'),
  [paths.information]: () => import('./CustomerInformation.vue'),
  [paths.arrears]: () => import('./ArrearsEntries.vue'),
  [paths.visits]: () => import('./FollowUps.vue'),
  [paths.addVisit]: () => import('./NewFollowUp.vue'),
  [paths.browsed]: () => import('./BrowseRecords.vue'),
  [paths.gradePrices]: () => import('./GradePrices.vue'),
  [paths.menu]: () => import('./BusinessMenu.vue'),
} satisfies PageTable
