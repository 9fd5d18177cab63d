export const sizes = { sales_return_bills: 20_000 }

export const requests = [
  {
    what: '20000 return bills, a page of one state',
    path: '/api/beginning/beginning_sale_list',
    fields: (turn) => ({ status: ['1', '-1', '2'][turn % 3], page: 1 + (turn % 5) }),
    goal: { median: 3, slowest: 15 },
  },
]
