import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

export default {
  [paths.list]: () => import('./ExpenseList.vue'),
  [paths.add]: () => import('./ExpenseForm.vue'),
  [paths.categories]: () => import('./ExpenseCategories.vue'),
} satisfies PageTable
