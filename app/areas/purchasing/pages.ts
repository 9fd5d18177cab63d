import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { DetailsKind } from './details'
import type { ClassicKind } from './entry/order'
import type { ListKind } from './list/tabs'
import { paths } from './paths'

const list = (kind: ListKind) => screenWith(() => import('./list/PurchaseList.vue'), { kind })
const details = (kind: DetailsKind) => screenWith(() => import('./PurchaseDetails.vue'), { kind })
const classicForm = (kind: ClassicKind) => screenWith(() => import('./entry/ClassicForm.vue'), { kind })

export default {
  [paths.menu]: () => import('./PurchasingMenu.vue'),
  [paths.add]: () => import('./entry/PurchaseForm.vue'),
  [paths.onePage]: () => import('./entry/OnePageForm.vue'),
  [paths.classicAdd]: classicForm('add'),
  [paths.classicEdit]: classicForm('edit'),
  [paths.classicSplit]: classicForm('split'),
  [paths.list]: list('current'),
  [paths.classicList]: list('classic'),
  [paths.classicReceipts]: list('receipts'),
  [paths.details]: details('current'),
  [paths.classicDetails]: details('classic'),
  [paths.reviewDetails]: details('review'),
  [paths.paymentDetails]: details('payment'),
  [paths.arrivalDetails]: details('arrival'),
  [paths.returnDetails]: details('returned'),
  [paths.arrivals]: () => import('./arrival/AwaitedOrders.vue'),
  [paths.arrive]: () => import('./arrival/ArrivalForm.vue'),
  [paths.review]: () => import('./review/PurchaseReview.vue'),
  [paths.orderReview]: () => import('./review/OrderReview.vue'),
  [paths.arrivalReview]: () => import('./review/ArrivalReview.vue'),
} satisfies PageTable
