// The service's two catalogues of rights as trees, and how the forms with a rights sheet end.
import type { AfterSave } from '@/app/controls/form/after-save'
import type { TreeNode } from '@/app/controls/tree/tree'
import { pages } from '@/app/platform/page-stack'
import type { ReplyEnvelope } from '@/contract/envelope'
import type { ActionTreeNode, MobileRule } from '@/contract/staff'

export const actionTree = (nodes?: ActionTreeNode[] | null, by: 'action_id' | 'action_code' = 'action_id'): TreeNode[] =>
  (nodes ?? []).map((node) => ({ id: String(node[by]), name: node.action_name, children: actionTree(node.son, by) }))

export const mobileTree = (rules: MobileRule[]): TreeNode[] => rules.map(({ id, rule_name }) => ({ id: String(id), name: rule_name }))

/** Another service says by this very word alone that it has stored something. The form then gives way to a page; where that lies below, it keeps what was typed in it. */
export const leadingTo =
  (path: string, query = '') =>
  (reply: ReplyEnvelope): AfterSave => ({
    stored: 'stored' in reply || reply.msg === '成功' ? undefined : [],
    ms: 1800,
    open: pages.stack.at(-2)?.path === path ? undefined : path + query,
  })
