import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  purchasing: [{ name: '平台直采', path: paths.platformOrders }],
  sales: [
    { name: '客户直采订单', path: paths.orders },
    { name: '客户直采申请', path: paths.applications },
  ],
} satisfies AreaFunctions
