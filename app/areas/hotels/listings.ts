// What the lists of hotels and rooms have in common.
export const FOOTER = { more: '上拉加载更多...', end: '没有更多数据...' }
export const DELETE_QUESTION = { title: '删除', content: '是否确定删除?' }
