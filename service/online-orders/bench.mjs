/**
 * Sets how many online orders to time the paged order list on, and the median and slowest times to
 * reach.
 */
export const sizes = { online_orders: 100_000 }

export const requests = [
  {
    what: '100000 online orders, a page of a tab',
    path: '/api/supplier/order_list',
    // Turns walk through states 1 to 7 and pages 1 to 5: turn 9 asks for state 3, page 5.
    fields: (turn) => ({ order_status: String(1 + (turn % 7)), page: 1 + (turn % 5) }),
    goal: { median: 3, slowest: 15 },
  },
]
