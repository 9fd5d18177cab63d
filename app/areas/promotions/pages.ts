/*
 * Maps each promotion path to a function that imports its screen, so a component is loaded only
 * once its function is called.
 */
import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.groupOrders]: () => import('./GroupOrderList.vue'),
  [paths.addGroupOrders]: () => import('./GroupOrderForm.vue'),
  [paths.lotteries]: () => import('./LotteryList.vue'),
  [paths.lotteryForm]: () => import('./LotteryForm.vue'),
  [paths.gifts]: () => import('./GiftList.vue'),
  [paths.giftForm]: () => import('./GiftForm.vue'),
} satisfies PageTable
