/**
 * Holds the path of each report page in one place; the function tree, the page table and the tests
 * refer to pages by these keys. The values have no leading slash and no query, which is added when
 * a page is opened.
 */
const STATISTICS = 'pages15-report/report_statistics'
/**
 * Builds on the line above, so `sales` becomes
 * "pages15-report/report_statistics/sale_statistics/sale_statistics": the folder, then the page of
 * the same name.
 */
const SALES = `${STATISTICS}/sale_statistics`
/**
 * A separate root, not below `STATISTICS`; a change here moves the online lists, the account
 * details, the business flow and the transactions together.
 */
const LISTS = 'pages-report-manager'

/**
 * A value cannot be worked out from its key, as hyphens and underscores both occur and the words
 * differ: `bestGoods` ends in "star-goods". The values are plain strings to the type checker, so a
 * wrong key is an error while a changed value passes unnoticed.
 */
export const paths = {
  menu: `${STATISTICS}/report_statistics`,
  members: `${STATISTICS}/member_statistics/member_statistics`,
  orders: `${STATISTICS}/order_statistics/order_statistics`,
  goods: `${STATISTICS}/goods_statistics/goods_statistics`,
  afterSales: `${STATISTICS}/after_sale_statistics/after_sale_statistics`,
  sales: `${SALES}/sale_statistics`,
  /** with `customer_id`, `start_time` and `end_time` */
  salesPreview: `${SALES}/see_sale_statistics/see_sale_statistics`,
  /** with `filePath` */
  keptFile: `${SALES}/see_fileList/see_fileList`,
  lastYear: 'pages17-years-report/last_years_report/last_years_report',
  year: 'pages17-years-report/years-report/years-report',
  stock: 'pages17-years-report/years_in_out_report/years_in_out_report',
  expenses: 'pages17-years-report/years-expenses-report/years-expenses-report',
  receipts: 'pages17-years-report/years-cash-report/years-cash-report',
  payments: 'pages17-years-report/years_pay_report/years_pay_report',
  customerArrears: 'pages17-years-report/customer-arrears-list/customer-arrears-list',
  supplierArrears: 'pages17-years-report/suppliers-arrears-list/suppliers-arrears-list',
  bestGoods: 'pages20-report-customer/star-goods/star-goods',
  worstGoods: 'pages20-report-customer/low-goods/low-goods',
  bestSalesmen: 'pages20-report-customer/star-saleman/star-saleman',
  worstSalesmen: 'pages20-report-customer/low-saleman/low-saleman',
  bestCustomers: 'pages20-report-customer/customer-years-total-offline/customer-years-total-offline',
  onlineCustomers: 'pages20-report-customer/customer-month-total-online/customer-month-total-online',
  classicCustomers: 'pages17-years-report/customer-month-otal/customer-month-otal',
  onlineRanking: `${LISTS}/online-sales-ranking/online-sales-ranking`,
  onlineLines: `${LISTS}/online-sales-details/online-sales-details`,
  payables: `${LISTS}/accounts-payable-details/accounts-payable-details`,
  receivables: `${LISTS}/accounts-receivable-details/accounts-receivable-details`,
  flow: `${LISTS}/business-flow-details/business-flow-details`,
  customerTransactions: `${LISTS}/summary-of-customer-transactions/summary-of-customer-transactions`,
  supplierTransactions: `${LISTS}/summary-of-supplier-transactions/summary-of-supplier-transactions`,
}
