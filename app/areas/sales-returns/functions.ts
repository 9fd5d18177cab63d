import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  sales: [
    {
      name: '销售退货',
      children: [
        { name: '退货开单', path: paths.add },
        { name: '销售退货单', path: paths.list },
        { name: '订单退货记录', path: paths.returned },
        { name: '退货申请修改', path: paths.changeReturned },
        { name: '期初退货单', path: paths.openingList },
        { name: '期初销售退货', path: paths.openingReturns },
      ],
    },
  ],
  finance: [
    { name: '订单退货审核', path: paths.reviewReturned },
    { name: '退货单审核', path: paths.review },
  ],
} satisfies AreaFunctions
