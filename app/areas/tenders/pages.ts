import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.list]: () => import('./TenderList.vue'),
  [paths.form]: () => import('./TenderForm.vue'),
  [paths.bidders]: () => import('./BidderList.vue'),
} satisfies PageTable
