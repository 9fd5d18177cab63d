import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const form = () => import('./SupplierForm.vue')
const category = () => import('./CategoryForm.vue')
const account = () => import('./AccountForm.vue')
const report = () => import('./SupplierReport.vue')

export default {
  [paths.list]: () => import('./SupplierList.vue'),
  [paths.add]: screenWith(form, { adding: true }),
  [paths.edit]: form,
  [paths.categories]: () => import('./CategoryList.vue'),
  [paths.addCategory]: screenWith(category, { adding: true }),
  [paths.editCategory]: category,
  [paths.accounts]: () => import('./AccountList.vue'),
  [paths.addAccount]: screenWith(account, { adding: true }),
  [paths.editAccount]: account,
  [paths.payment]: () => import('./SupplierPayment.vue'),
  [paths.fundLog]: () => import('./FundLog.vue'),
  [paths.purchaseSummary]: screenWith(report, { kind: 'purchaseSummary' }),
  [paths.purchaseDetails]: screenWith(report, { kind: 'purchaseDetails' }),
  [paths.salesSummary]: screenWith(report, { kind: 'salesSummary' }),
  [paths.salesDetails]: screenWith(report, { kind: 'salesDetails' }),
} satisfies PageTable
