import { paths as onlineOrdersPaths } from '@/app/areas/online-orders/paths'
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { FormKind } from './entry/order'
import { paths } from './paths'

const orderForm = (kind: FormKind) => screenWith(() => import('./entry/OrderForm.vue'), { kind })

export default {
  [paths.list]: () => import('./list/OfflineOrderList.vue'),
  [paths.details]: () => import('./OrderDetails.vue'),
  [paths.ofCustomer]: () => import('./list/CustomerOrders.vue'),
  [paths.warranty]: () => import('./EquipmentWarranty.vue'),
  [onlineOrdersPaths.warranty]: () => import('./EquipmentWarranty.vue'),
  [paths.merge]: () => import('./OrderMerge.vue'),
  [paths.export]: () => import('./OrderExport.vue'),
  [paths.review]: () => import('./review/SalesReview.vue'),
  [paths.reviewDetails]: () => import('./review/ReviewedOrder.vue'),
  [paths.changeDetails]: () => import('./review/ReviewedOrder.vue'),
  [paths.add]: orderForm('add'),
  [paths.edit]: orderForm('edit'),
  [paths.plans]: () => import('./plans/PlanList.vue'),
  [paths.editPlan]: orderForm('plan'),
} satisfies PageTable
