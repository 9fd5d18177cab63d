import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const olderForm = () => import('./buying/OlderOrderForm.vue')

export default {
  [paths.platformOrders]: () => import('./buying/OrderList.vue'),
  [paths.form]: () => import('./buying/OrderForm.vue'),
  [paths.withSupplier]: () => import('./buying/SupplierOrders.vue'),
  [paths.olderAdd]: screenWith(olderForm, { adding: true }),
  [paths.olderEdit]: olderForm,
  [paths.orders]: () => import('./selling/RequestList.vue'),
  [paths.applications]: () => import('./selling/ApplicationList.vue'),
} satisfies PageTable
