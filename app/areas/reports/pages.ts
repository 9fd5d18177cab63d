/*
 * Binds each report path to the component that shows it. Components are imported inside functions,
 * so their code is loaded when a page is asked for and not with this table. Where several paths
 * share a component, `screenWith` hands it the settings that tell them apart, such as a table name
 * or a side.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'
import type { TableName } from './tables/tables'

/**
 * Shared by the statistics of orders, goods and after-sales, which differ only in `of`.
 */
const counts = () => import('./statistics/CountStatistics.vue')
const account = () => import('./lists/AccountLog.vue')
const transactions = () => import('./lists/TransactionList.vue')
/**
 * `name` must be a key of `TABLES`, so a table that is renamed or removed there shows up here as a
 * type error.
 */
const table = (name: TableName) => screenWith(() => import('./tables/TableReport.vue'), { name })

export default {
  [paths.menu]: () => import('./statistics/ReportMenu.vue'),
  [paths.members]: () => import('./statistics/MemberStatistics.vue'),
  [paths.orders]: screenWith(counts, { of: 'orders' }),
  [paths.goods]: screenWith(counts, { of: 'goods' }),
  [paths.afterSales]: screenWith(counts, { of: 'afterSales' }),
  [paths.sales]: () => import('./export/SalesExport.vue'),
  [paths.salesPreview]: () => import('./export/ExportPreview.vue'),
  [paths.keptFile]: () => import('./export/KeptFile.vue'),
  [paths.year]: table('year'),
  [paths.lastYear]: table('lastYear'),
  // Stock has a component of its own instead of going through `table`, although `TABLES` has an
  // entry for it.
  [paths.stock]: () => import('./tables/StockReport.vue'),
  [paths.receipts]: table('receipts'),
  [paths.payments]: table('payments'),
  [paths.expenses]: table('expenses'),
  [paths.customerArrears]: table('customerArrears'),
  [paths.supplierArrears]: table('supplierArrears'),
  [paths.onlineCustomers]: table('monthCustomers'),
  [paths.bestCustomers]: table('yearCustomers'),
  [paths.classicCustomers]: table('classicCustomers'),
  [paths.bestGoods]: table('bestGoods'),
  [paths.worstGoods]: table('worstGoods'),
  [paths.bestSalesmen]: table('bestSalesmen'),
  [paths.worstSalesmen]: table('worstSalesmen'),
  [paths.onlineRanking]: () => import('./lists/OnlineRanking.vue'),
  [paths.onlineLines]: () => import('./lists/OnlineLines.vue'),
  [paths.receivables]: screenWith(account, { side: 'customer' }),
  [paths.payables]: screenWith(account, { side: 'supplier' }),
  [paths.flow]: () => import('./lists/BusinessFlow.vue'),
  [paths.customerTransactions]: screenWith(transactions, { side: 'customer' }),
  [paths.supplierTransactions]: screenWith(transactions, { side: 'supplier' }),
} satisfies PageTable
