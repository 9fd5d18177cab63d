import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const movement = () => import('./log/MovementRecord.vue')

export default {
  [paths.movements]: () => import('./log/MovementLog.vue'),
  [paths.stockIn]: movement,
  [paths.stockOut]: screenWith(movement, { out: true }),
  [paths.countingTitle]: () => import('./log/CountingTitle.vue'),
} satisfies PageTable
