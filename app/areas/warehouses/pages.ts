import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const movement = () => import('./log/MovementRecord.vue')

export default {
  [paths.list]: () => import('./places/WarehouseList.vue'),
  [paths.intakes]: () => import('./intakes/IntakeList.vue'),
  [paths.addIntake]: () => import('./intakes/IntakeForm.vue'),
  [paths.transfers]: () => import('./transfers/TransferList.vue'),
  [paths.addTransfer]: () => import('./transfers/TransferForm.vue'),
  [paths.pickings]: () => import('./pickings/PickingList.vue'),
  [paths.addPicking]: () => import('./pickings/PickingForm.vue'),
  [paths.counts]: () => import('./counts/CountList.vue'),
  [paths.countReview]: () => import('./counts/CountReview.vue'),
  [paths.addCount]: () => import('./counts/CountForm.vue'),
  [paths.editCount]: () => import('./counts/CountEdit.vue'),
  [paths.shortages]: () => import('./shortages/ShortageList.vue'),
  [paths.addShortage]: () => import('./shortages/ShortageForm.vue'),
  [paths.movements]: () => import('./log/MovementLog.vue'),
  [paths.stockIn]: movement,
  [paths.stockOut]: screenWith(movement, { out: true }),
  [paths.countingTitle]: () => import('./log/CountingTitle.vue'),
} satisfies PageTable
