/**
 * Sets the number of sales orders and the time goals for two invoice lists.
 */
export const sizes = { sales_orders: 100_000 }

export const requests = [
  { what: '100000 orders, by their kind of invoice', path: '/api/finance/invoice_list', goal: { median: 100 } },
  {
    what: '100000 orders, those to invoice',
    path: '/api/finance/open_invoice_list',
    // Turns walk through pages 1 to 5 and start over: turn 7 asks for page 3.
    fields: (turn) => ({ page: 1 + (turn % 5) }),
    goal: { slowest: 50 },
  },
]
