import type { PageTable } from '@/app/platform/page-stack'
import { paths } from './paths'

const form = () => import('./CarForm.vue')

export default {
  [paths.list]: () => import('./CarList.vue'),
  [paths.add]: form,
  [paths.edit]: form,
  [paths.uses]: () => import('./CarUses.vue'),
} satisfies PageTable
