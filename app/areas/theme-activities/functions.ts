import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  marketing: [
    { name: '主题活动', path: `/${paths.list}` },
    { name: '主题活动分类', path: `/${paths.categories}` },
  ],
} satisfies AreaFunctions
