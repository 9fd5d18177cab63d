import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const pointForm = () => import('./points/PointForm.vue')
const driverForm = () => import('./drivers/DriverForm.vue')

export default {
  [paths.settings]: () => import('./DeliverySettings.vue'),
  [paths.points]: () => import('./points/PointList.vue'),
  [paths.olderAddPoint]: screenWith(pointForm, { adding: true }),
  [paths.olderEditPoint]: pointForm,
  [paths.pickupPoints]: () => import('./points/PickupPoints.vue'),
  [paths.drivers]: () => import('./drivers/DriverList.vue'),
  [paths.driverForm]: driverForm,
  [paths.olderAddDriver]: driverForm,
  [paths.shipments]: () => import('./shipments/DeliveryNotes.vue'),
  [paths.sameCity]: () => import('./shipments/SameCityOrders.vue'),
  [paths.waybills]: () => import('./shipments/WaybillPage.vue'),
} satisfies PageTable
