import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const list = () => import('./debts/DebtList.vue')
const form = () => import('./debts/DebtForm.vue')

export default {
  [paths.menu]: () => import('./OpeningMenu.vue'),
  [paths.payables]: screenWith(list, { side: 'supplier' }),
  [paths.addPayable]: screenWith(form, { side: 'supplier' }),
  [paths.receivables]: screenWith(list, { side: 'customer' }),
  [paths.addReceivable]: screenWith(form, { side: 'customer' }),
  [paths.accountOpenings]: () => import('./audits/AccountOpenings.vue'),
  [paths.adjustments]: () => import('./audits/AdjustmentList.vue'),
  [paths.attachment]: () => import('./audits/AdjustmentFile.vue'),
  [paths.warranties]: () => import('./audits/WarrantyList.vue'),
  [paths.leases]: () => import('./audits/LeaseList.vue'),
  [paths.financing]: () => import('./audits/FinancingList.vue'),
} satisfies PageTable
