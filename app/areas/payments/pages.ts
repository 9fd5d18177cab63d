import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { Side } from '@/contract/books'
import { paths } from './paths'

const settling = (side: Side) => screenWith(() => import('./forms/OpenDocuments.vue'), { side })
const review = (side: Side) => screenWith(() => import('./forms/FormReview.vue'), { side })

export default {
  [paths.receipt]: settling('customer'),
  [paths.payment]: settling('supplier'),
  [paths.receiptReview]: review('customer'),
  [paths.paymentReview]: review('supplier'),
  [paths.overdue]: () => import('./receipts/OverdueList.vue'),
  [paths.receiptDetails]: () => import('./receipts/ReceiptDetails.vue'),
  [paths.receiptEdit]: () => import('./receipts/ReceiptEditor.vue'),
  [paths.receiptByHand]: () => import('./receipts/ReceiptByHand.vue'),
  [paths.payOrder]: () => import('./purchases/OrderPayment.vue'),
  [paths.payLog]: () => import('./purchases/PayLog.vue'),
  [paths.singlePayment]: () => import('./purchases/SinglePayment.vue'),
} satisfies PageTable
