import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { FormKind } from './entry/bill'
import { paths } from './paths'

const billForm = (kind: FormKind, adding: boolean) => screenWith(() => import('./entry/BillForm.vue'), { kind, adding })
const returnList = (changing: boolean) => screenWith(() => import('./order-lines/ReturnList.vue'), { changing })
const billReview = () => import('./bills/BillReview.vue')

export default {
  [paths.list]: () => import('./bills/BillList.vue'),
  [paths.add]: billForm('bill', true),
  [paths.edit]: billForm('bill', false),
  [paths.details]: () => import('./bills/BillDetails.vue'),
  [paths.review]: billReview,
  'pages8-financial/back_billing_review/back_billing_review': billReview,

  [paths.openingList]: () => import('./bills/OpeningList.vue'),
  [paths.addOpening]: billForm('opening', true),
  [paths.editOpening]: billForm('opening', false),
  'pages7-business/business_management/beginning_sale_management/new-beginning-sale-add-edit/new-beginning-sale-add-edit': () =>
    import('./entry/EmptyForm.vue'),
  [paths.openingReturns]: () => import('./bills/OpeningReturns.vue'),
  [paths.addOpeningReturn]: billForm('openingReturn', true),

  [paths.ofOrder]: () => import('./order-lines/OrderReturn.vue'),
  [paths.returned]: returnList(false),
  [paths.changeReturned]: returnList(true),
  [paths.reviewReturned]: () => import('./order-lines/ReturnReview.vue'),
} satisfies PageTable
