export const requests = [{ what: '6000 goods, a page', path: '/api/goods/goods_list', fields: (turn) => ({ page: 1 + (turn % 5) }) }]
