import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.description]: () => import('./DescriptionEditor.vue'),
} satisfies PageTable
