import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  sales: [
    { name: '销售开单', path: paths.add },
    { name: '线下订单', path: paths.list },
    { name: '计划单', path: paths.plans },
  ],
  finance: [{ name: '销售审核', path: paths.review }],
} satisfies AreaFunctions
