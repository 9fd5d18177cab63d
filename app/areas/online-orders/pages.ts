import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.ratings]: () => import('./OrderComments.vue'),
} satisfies PageTable
