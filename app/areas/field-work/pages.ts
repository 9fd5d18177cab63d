import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const pointForm = () => import('./ClockPointForm.vue')

export default {
  [paths.menu]: () => import('./ClockMenu.vue'),
  [paths.clockIn]: () => import('./ClockIn.vue'),
  [paths.records]: () => import('./ClockRecords.vue'),
  [paths.chooseStaff]: () => import('./StaffChooser.vue'),
  [paths.points]: () => import('./ClockPoints.vue'),
  [paths.addPoint]: screenWith(pointForm, { adding: true }),
  [paths.editPoint]: pointForm,
} satisfies PageTable
