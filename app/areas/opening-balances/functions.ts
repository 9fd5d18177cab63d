import { paths as purchaseReturnsPaths } from '@/app/areas/purchase-returns/paths'
import { paths as salesReturnsPaths } from '@/app/areas/sales-returns/paths'
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

export default {
  finance: [
    {
      name: '期初与调整',
      children: [
        { name: '期初应收款', path: paths.receivables },
        { name: '期初应付款', path: paths.payables },
        { name: '期初销售退货', path: salesReturnsPaths.openingReturns },
        { name: '期初采购退货', path: purchaseReturnsPaths.openingList },
        { name: '应收应付调整审核', path: paths.adjustments },
        { name: '账户期初审核', path: paths.accountOpenings },
      ],
    },
    {
      name: '租赁保修融资',
      children: [
        { name: '租赁审核', path: paths.leases },
        { name: '保修审核', path: paths.warranties },
        { name: '融资审核', path: paths.financing },
      ],
    },
  ],
} satisfies AreaFunctions
