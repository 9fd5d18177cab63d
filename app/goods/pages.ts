import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.list]: () => import('./GoodsList.vue'),
  [paths.information]: () => import('./GoodsInformation.vue'),
  [paths.products]: () => import('./products/ProductList.vue'),
  [paths.add]: () => import('./form/AddGoods.vue'),
  [paths.edit]: () => import('./form/EditGoods.vue'),
} satisfies PageTable
