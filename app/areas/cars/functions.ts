import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  office: [
    { name: '车辆管理', path: paths.list },
    { name: '用车记录', path: paths.uses },
  ],
} satisfies AreaFunctions
