export const sizes = { purchase_return_bills: 20_000 }

export const requests = [
  {
    what: '20000 purchase return bills, a page of one state',
    path: '/api/beginning/beginning_purchase_list',
    fields: (turn) => ({ status: String((turn % 4) - 1), page: 1 + (turn % 5) }),
    goal: { median: 3, slowest: 15 },
  },
  {
    what: '20000 purchases, the goods that one supplier can take back',
    path: '/api/beginning/search_back_goods',
    fields: (turn) => ({ suppliers_id: 1, goods_name: ['', '香菇 5kg', '大米'][turn % 3], page: 1 + (turn % 5) }),
    goal: { slowest: 15 },
  },
]
