export const sizes = { goods: 20_000 }

export const requests = [{ what: '20000 goods, a page', path: '/api/goods/goods_list', fields: (turn) => ({ page: 1 + (turn % 5) }) }]
