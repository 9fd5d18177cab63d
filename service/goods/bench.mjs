/**
 * Requests to time on goods lists, with `turn` cycling through pages 1 to 5.
 */
export const requests = [
  { what: '6000 goods, a page', path: '/api/goods/goods_list', fields: (turn) => ({ page: 1 + (turn % 5) }) },
  {
    what: '6000 goods, a page of those that run short',
    path: '/api/goods/goods_lack',
    fields: (turn) => ({ page: 1 + (turn % 5) }),
    goal: { slowest: 15 },
  },
]
