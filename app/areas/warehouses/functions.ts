import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  stock: [{ name: '出入库记录', path: paths.movements }],
} satisfies AreaFunctions
