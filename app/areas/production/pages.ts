import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

// These two modules have a name and nothing in them; no menu leads there.
const bare = () => import('@/app/controls/page-frame/PageFrame.vue')

export default {
  [paths.review]: () => import('./ProductionReview.vue'),
  [paths.productionRoot]: screenWith(bare, { title: '生产管理' }),
  [paths.marketRoot]: screenWith(bare, { title: '市场管理' }),
} satisfies PageTable
