import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  purchasing: [
    { name: '供货商列表', path: paths.list },
    { name: '添加供货商', path: paths.add },
    { name: '供货商分类', path: paths.categories },
  ],
} satisfies AreaFunctions
