import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  stock: [
    { name: '发货单', path: paths.shipments },
    { name: '同城订单', path: paths.sameCity },
    { name: '配送设置', path: paths.settings },
    { name: '自提点', path: paths.pickupPoints },
  ],
} satisfies AreaFunctions
