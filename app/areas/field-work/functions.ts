import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  office: [
    { name: '定位打卡', path: paths.clockIn },
    { name: '打卡记录', path: paths.records },
    { name: '打卡点', path: paths.points },
  ],
} satisfies AreaFunctions
