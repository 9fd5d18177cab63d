export const sizes = { stock_movements: 200_000 }

export const requests = [
  {
    what: '200000 stock movements, a filtered page',
    path: '/api/warehouse/all_log',
    fields: (turn) => ({ in_out: String(1 + (turn % 2)), page: 1 + (turn % 5), start_time: '2020-01-01' }),
    goal: { median: 3, slowest: 15 },
  },
]
