import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.add]: () => import('./entry/BillForm.vue'),
  [paths.addOpening]: () => import('./entry/OpeningForm.vue'),
  [paths.list]: () => import('./bills/BillList.vue'),
  [paths.openingList]: () => import('./bills/OpeningList.vue'),
  [paths.details]: () => import('./bills/BillDetails.vue'),
  [paths.returnable]: () => import('./order-lines/ReturnableOrders.vue'),
  [paths.review]: () => import('./order-lines/ReturnReview.vue'),
  [paths.sent]: () => import('./order-lines/SentReturns.vue'),
} satisfies PageTable
