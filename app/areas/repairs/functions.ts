import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  service: [
    { name: '线下维修订单', path: paths.orders },
    { name: '线上维修订单', path: paths.requests },
    { name: '维修入库', path: paths.stockIns },
    { name: '设备保修', path: paths.warranties },
    { name: '线上发布设置', path: paths.catalogue },
    { name: '维修点', path: paths.points },
  ],
  finance: [{ name: '线下维修单审核', path: paths.review }],
} satisfies AreaFunctions
