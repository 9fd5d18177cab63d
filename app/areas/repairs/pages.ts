import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const order = () => import('./orders/RepairOrderForm.vue')
const quote = () => import('./requests/QuoteForm.vue')
const item = () => import('./catalogue/CatalogueForm.vue')
const point = () => import('./points/PointForm.vue')

export default {
  [paths.menu]: () => import('./RepairMenu.vue'),
  [paths.orders]: () => import('./orders/RepairOrderList.vue'),
  [paths.add]: screenWith(order, { adding: true }),
  [paths.edit]: order,
  [paths.details]: () => import('./orders/RepairOrderDetails.vue'),
  [paths.review]: () => import('./orders/RepairReview.vue'),
  [paths.warranties]: () => import('./WarrantyList.vue'),
  [paths.requests]: () => import('./requests/RequestList.vue'),
  [paths.request]: () => import('./requests/RequestDetails.vue'),
  [paths.addQuote]: screenWith(quote, { first: true }),
  [paths.editQuote]: quote,
  [paths.catalogue]: () => import('./catalogue/CatalogueList.vue'),
  [paths.addItem]: screenWith(item, { adding: true }),
  [paths.editItem]: item,
  [paths.points]: () => import('./points/PointList.vue'),
  [paths.addPoint]: screenWith(point, { adding: true }),
  [paths.editPoint]: point,
  [paths.stockIns]: () => import('./stock-in/StockInList.vue'),
  [paths.stockIn]: () => import('./stock-in/StockInForm.vue'),
} satisfies PageTable
