/*
 * Checks the tree against the real area lists and against small ones made up here. The first test
 * reads counters by position, the other two search the flattened tree.
 */
import { expect, test } from 'vitest'
import { OTHER_WORDS } from './other-words'
import { allFunctions, count, findFunctions, functionTree } from './tree'

test('counters stand at their fixed places, whatever the areas list', () => {
  const tree = functionTree()
  count(tree, { audit_number: '3', read_number: 1, my_notice: 0, plat_notice: 2, user_order_number: 5, wait_send: 144 })
  // Walks down by index: `at(1, 8, 4)` is the fifth child of the ninth node in the second group.
  const at = (...places: number[]) =>
    places.reduce((node, place) => node.second_list[place]!, { second_list: tree } as (typeof tree)[0]).num_total
  const counts = [[1], [1, 1], [1, 1, 2], [1, 1, 4], [1, 8], [1, 8, 0], [1, 8, 4], [5], [5, 0], [5, 12], [5, 12, 11]].map((place) =>
    at(...place),
  )
  // Sums go upwards: 3 + 1 makes 4 for the approvals, the notices add 2, so the group has 6; 144 +
  // 5 makes 149.
  expect(counts).toEqual([6, 4, 3, 1, 2, 0, 2, 149, 144, 5, 5])

  // Without `read_number` the approvals and their group become NaN, which is never above 0, while
  // the notices keep their 2.
  count(tree, { audit_number: 3, my_notice: 0, plat_notice: 2, user_order_number: 0, wait_send: 1 })
  expect([at(1) > 0, at(1, 1) > 0, at(1, 8) > 0]).toEqual([false, false, true])
})

test('each page stands once, and a text finds it by its name or by the names above', () => {
  const order = { name: '线下订单', path: '/pages/orders' }
  // The last list names the same page without its leading slash, so it must count as a repeat.
  const tree = functionTree([{}, { sales: [{ name: '订单', children: [order] }] }, { sales: [{ ...order, path: 'pages/orders' }] }])
  expect(tree[0]!.second_list.map(({ name }) => name)).toEqual(['订单'])
  const all = allFunctions(tree)
  for (const text of ['线下', '销售']) {
    expect(findFunctions(all, text).map(({ node, where }) => [node.name, where])).toEqual([['线下订单', '销售客户 · 订单']])
  }
  expect(findFunctions(all, '没有')).toEqual([])
})

test('what goes by another name is found too', () => {
  const all = allFunctions(functionTree())
  const names = (text: string) => findFunctions(all, text).map(({ node }) => node.name)
  expect([names('员工'), names('利润'), names('供应商付款')]).toEqual([['管理员'], ['经营年报'], ['供货商付款']])
  expect([names('添加仓库'), names('冲红')]).toEqual([names('仓库'), ['收款单审核', '付款单审核']])
  // Each key of `OTHER_WORDS` has to lead to some function; one that finds nothing is listed here.
  expect(Object.keys(OTHER_WORDS).filter((word) => !names(word).length)).toEqual([])
})
