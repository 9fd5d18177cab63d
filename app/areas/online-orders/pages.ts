import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const details = () => import('./orders/OrderDetails.vue')
const logistics = () => import('./orders/OrderLogistics.vue')
const reviews = () => import('./comments/OrderReviews.vue')
const comments = () => import('./comments/OrderComments.vue')
const empty = (title: string) => screenWith(() => import('@/app/controls/page-frame/PageFrame.vue'), { title })

export default {
  [paths.list]: () => import('./orders/OnlineOrderList.vue'),
  [paths.details]: details,
  [paths.logistics]: logistics,
  [paths.orderReviews]: reviews,
  [paths.noteDetails]: screenWith(details, { ofNote: true }),
  [paths.noteLogistics]: screenWith(logistics, { ofNote: true }),
  [paths.noteReviews]: screenWith(reviews, { ofNote: true }),
  [paths.afterSalesMenu]: () => import('./after-sales/AfterSalesMenu.vue'),
  [paths.refunds]: () => import('./after-sales/AfterSaleList.vue'),
  [paths.refundDetails]: () => import('./after-sales/AfterSaleDetails.vue'),
  [paths.ratings]: comments,
  [paths.reviews]: screenWith(comments, { paged: true }),
  [paths.comments]: () => import('./comments/GoodsComments.vue'),
  [paths.complaints]: () => import('./comments/ComplaintList.vue'),
  [paths.complaintDetails]: () => import('./comments/ComplaintDetails.vue'),
  [paths.shares]: () => import('./comments/SharedPosts.vue'),
  // Older links may still open these.
  [paths.emptyEvaluation]: empty('评价'),
  [paths.emptyComplaint]: empty('投诉'),
} satisfies PageTable
