import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  finance: [
    { name: '费用开单', path: paths.add },
    { name: '费用支出列表', path: paths.list },
    { name: '费用类别', path: paths.categories },
  ],
} satisfies AreaFunctions
