// A tree of things to tick. What is ticked is a list of ids in the tree's order, a node before its children.

export interface TreeNode {
  id: string
  name: string
  children?: TreeNode[]
}

/**
 * What a ticked parent says. `some`: it is ticked along with any child, and stays so. `all`: it stands for all of its
 * children, and is unticked along with any of them.
 */
export type ParentRule = 'some' | 'all'

export const flattened = (nodes: TreeNode[]): TreeNode[] => nodes.flatMap((node) => [node, ...flattened(node.children ?? [])])

/** The ticks after a tap on a node. All under it follow the node. */
export function toggled(tree: TreeNode[], ticked: string[], node: TreeNode, rule: ParentRule): string[] {
  const on = !ticked.includes(node.id)
  const all = flattened(tree)
  const above = on === (rule === 'some') ? all.filter((each) => flattened([each]).includes(node)) : []
  const changed = [...above, ...flattened([node])]
  return all.filter((each) => (changed.includes(each) ? on : ticked.includes(each.id))).map(({ id }) => id)
}
