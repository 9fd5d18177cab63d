/**
 * Times a filtered purchase list over a large table, against goals.
 */
export const sizes = { purchase_orders: 100_000 }

export const requests = [
  {
    what: '100000 purchase orders, a filtered page',
    path: '/api/supplier_purchase/get_list',
    // Status runs over 1 to 4 and page over 1 to 5, so a pair comes back after 20 turns.
    fields: (turn) => ({ status: String(1 + (turn % 4)), page: 1 + (turn % 5), start_time: '2020-01-01' }),
    goal: { median: 3, slowest: 15 },
  },
]
