// What several screens of the repair service say alike.
export const FOOTER = { more: '上拉加载更多', end: '没有更多了' }
export const NO_ID = 'id为空，请返回上一页再次进来'
