import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  office: [
    { name: '合同', path: paths.list },
    { name: '合同审核', path: paths.approval },
  ],
} satisfies AreaFunctions
