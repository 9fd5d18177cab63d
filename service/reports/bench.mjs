/**
 * Describes a load test of the reports: how many records of each sort to have, and which requests
 * to send with the time goals they have to meet.
 */
export const sizes = {
  sales_orders: 100_000,
  trade_lines: 200_000,
  stock_movements: 200_000,
  customer_ledger: 100_000,
  money_ledger: 50_000,
}

/**
 * Builds a request for a report by name, asking for page 1 unless `fields` says otherwise.
 */
const report = (name, fields) => ({
  what: name,
  path: `/api/report/${name}`,
  fields: () => ({ page: 1, ...fields }),
  goal: { median: 100, first: 100 },
})

export const requests = [
  { what: '200000 trade lines, the workbench', path: '/api/supplier/get_info', goal: { median: 15, first: 100 } },
  {
    what: '200000 trade lines, a page of transactions',
    path: '/api/report/customer_transactions',
    // Cycles through pages 1 to 5, so turn 7 asks for page 3 and successive requests differ.
    fields: (turn) => ({ page: 1 + (turn % 5), start_time: '2020-01-01' }),
    goal: { slowest: 15 },
  },
  ...[
    'years_report',
    'years_cash_report',
    'years_in_out_report',
    'customer_arrears_list',
    'suppliers_arrears_list',
    'customer_years_total_offline',
    'star_goods',
    'star_saleman',
    'star_saleman_line',
    'user_ranking',
    'online_goods_sale_detail',
    'payable_report',
    'all_sale',
  ].map((name) => report(name)),
  report('customer_transactions', { goods_info: '米' }),
]
