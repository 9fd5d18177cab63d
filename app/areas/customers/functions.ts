/*
 * Puts the customer pages into the function tree under `sales`. The grade entry opens the ordinary
 * list, told apart by `key` in its query.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  sales: [
    { name: '客户列表', path: paths.list },
    { name: '新增客户', path: paths.add },
    { name: '客户分类', path: paths.categories },
    { name: '客户等级', path: `${paths.list}?key=isShow_level` },
    { name: '等级价格比例', path: paths.gradePrices },
    { name: '今日浏览', path: paths.browsed },
  ],
} satisfies AreaFunctions
