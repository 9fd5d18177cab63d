import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  sales: [
    { name: '销售开单', path: paths.add },
    { name: '线下订单', path: paths.list },
    { name: '销售发货', path: paths.toShip },
    { name: '计划单', path: paths.plans },
  ],
  stock: [{ name: '销售发货', path: paths.toShip }],
  finance: [{ name: '销售审核', path: paths.review }],
} satisfies AreaFunctions
