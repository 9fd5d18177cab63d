import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const list = () => import('./ContractList.vue')
const form = () => import('./ContractForm.vue')

export default {
  [paths.menu]: () => import('./ContractMenu.vue'),
  [paths.list]: list,
  [paths.approval]: screenWith(list, { approval: true }),
  [paths.add]: screenWith(form, { adding: true }),
  [paths.edit]: form,
  [paths.details]: () => import('./ContractDetails.vue'),
} satisfies PageTable
