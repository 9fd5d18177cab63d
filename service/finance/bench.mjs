/**
 * Sets up a speed measurement of the ledger's list: how many entries, which requests, which goals.
 */
export const sizes = { money_ledger: 100_000 }

export const requests = [
  {
    what: '100000 money transactions, a filtered page',
    path: '/api/finance/trading_list',
    // Even turns send no account, odd ones cash; pages run from 1 to 5.
    fields: (turn) => ({ pay_account: turn % 2 ? '现金' : '', page: 1 + (turn % 5), start_time: '2020-01-01' }),
    goal: { median: 3, slowest: 15 },
  },
]
