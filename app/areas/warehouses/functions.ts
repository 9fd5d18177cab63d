import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  stock: [
    { name: '仓库库存', path: paths.list },
    { name: '产品入库', path: paths.intakes },
    { name: '库存盘点', path: paths.counts },
    { name: '仓库调拨', path: paths.transfers },
    { name: '领料退料', path: paths.pickings },
    { name: '出入库记录', path: paths.movements },
    { name: '仓库缺货登记', path: paths.shortages },
    { name: '盘点审核', path: paths.countReview },
  ],
} satisfies AreaFunctions
