export const sizes = { sales_orders: 100_000 }

export const requests = [
  {
    what: '100000 orders, a filtered page',
    path: '/api/order/get_list',
    fields: (turn) => ({ order_status: String(1 + (turn % 4)), page: 1 + (turn % 5), start_time: '2020-01-01' }),
    goal: { median: 3, slowest: 15 },
  },
]
