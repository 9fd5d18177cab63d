/*
 * Puts the dealer and distribution pages into the function tree under `marketing`.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  marketing: [
    { name: '经销商', path: paths.list },
    { name: '经销商分组', path: paths.groups },
    { name: '分销商品', path: paths.goods },
    { name: '分销配置', path: paths.split },
  ],
} satisfies AreaFunctions
