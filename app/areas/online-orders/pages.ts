import type { PageTable } from '@/app/platform/page-stack'

export default {
  'pages-after-sales-management/after-sale-order-comment/after-sale-order-comment': () => import('./OrderComments.vue'),
} satisfies PageTable
