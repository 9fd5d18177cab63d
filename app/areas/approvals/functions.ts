// The centre and the form carry counters, and so stand in the tree that `home/functions.ts` lays out.
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  messages: [
    {
      name: '旧版审批',
      children: [
        { name: '审批（旧版）', path: paths.classicList },
        { name: '请假（旧版）', path: paths.classicLeave },
        { name: '报销（旧版）', path: paths.classicExpenses },
        { name: '通用申请（旧版）', path: paths.classicGeneral },
      ],
    },
  ],
  finance: [{ name: '采购请款单', path: paths.purchaseRequests }],
} satisfies AreaFunctions
