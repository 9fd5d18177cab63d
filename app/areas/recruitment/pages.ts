import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const form = () => import('./PostForm.vue')

export default {
  [paths.menu]: () => import('./RecruitmentMenu.vue'),
  [paths.list]: () => import('./PostList.vue'),
  [paths.add]: screenWith(form, { adding: true }),
  [paths.edit]: form,
} satisfies PageTable
