import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  purchasing: [
    { name: '采购开单', path: paths.add },
    { name: '采购单', path: paths.list },
    { name: '到货入库', path: `${paths.list}?tab=1` },
  ],
  finance: [
    { name: '采购审核', path: paths.review },
    { name: '采购入库审核', path: paths.arrivalReview },
  ],
} satisfies AreaFunctions
