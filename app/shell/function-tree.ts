/** The top level of the function tree, in its order on the screen. Counters and badge rely on the second and the sixth. */
export const FUNCTION_GROUPS = {
  sales: '销售客户',
  messages: '消息审批',
  purchasing: '采购供应',
  stock: '商品仓储',
  finance: '财务管理',
  online: '订单会员',
  marketing: '营销推广',
  reports: '报表统计',
  store: '店铺资讯',
  office: '行政人事',
  service: '售后维修',
} as const

export interface FunctionNode {
  name: string
  /** the page it opens, with a query where it needs one; a node with children opens those */
  path?: string
  children?: FunctionNode[]
  /** binds the node to one of the counters that the badge of the tab sums; without one, a node adds up what is below it */
  counter?: 'plat_notice' | 'my_notice' | 'audit_number' | 'read_number' | 'user_order_number' | 'wait_send'
}

/**
 * What an area's `functions.ts` exports by default: its nodes, by group, the most used first. Nodes with a counter stand at
 * fixed places, which `app/areas/home/functions.ts` lays out; a page that it names already in a group need not be listed there again.
 */
export type AreaFunctions = Partial<Record<keyof typeof FUNCTION_GROUPS, FunctionNode[]>>
