import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  purchasing: [
    {
      name: '采购退货',
      children: [
        { name: '采购退货开单', path: paths.add },
        { name: '采购退货单', path: `${paths.list}?tab=1` },
        { name: '退货发货', path: `${paths.list}?tab=2` },
        { name: '可退货的采购', path: paths.returnable },
        { name: '采购退货记录', path: paths.sent },
        { name: '期初采购退货', path: paths.openingList },
      ],
    },
  ],
  finance: [{ name: '采购退货审核', path: paths.review }],
} satisfies AreaFunctions
