import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  finance: [
    { name: '客户收款', path: paths.receipt },
    { name: '供货商付款', path: paths.payment },
    { name: '收款单审核', path: paths.receiptReview },
    { name: '付款单审核', path: paths.paymentReview },
    { name: '逾期应收', path: paths.overdue },
    { name: '手填收款单（旧版）', path: paths.receiptByHand },
  ],
} satisfies AreaFunctions
