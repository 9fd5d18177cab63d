import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const activityForm = () => import('./ActivityForm.vue')
const entryForm = () => import('./EntryForm.vue')
const categoryForm = () => import('./CategoryForm.vue')

export default {
  [paths.list]: () => import('./ActivityList.vue'),
  [paths.add]: screenWith(activityForm, { adding: true }),
  [paths.edit]: activityForm,
  [paths.entries]: () => import('./EntryList.vue'),
  [paths.addEntry]: screenWith(entryForm, { adding: true }),
  [paths.editEntry]: entryForm,
  [paths.categories]: () => import('./CategoryList.vue'),
  [paths.addCategory]: screenWith(categoryForm, { adding: true }),
  [paths.editCategory]: categoryForm,
} satisfies PageTable
