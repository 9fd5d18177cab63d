// Roles, rights and the operation log, as the service sends them.

/** A group of rights, or one of its actions. Id and code are the same text, such as "sales" or "sales.review". */
export interface ActionTreeNode {
  action_id: string
  action_code: string
  action_name: string
  son: ActionTreeNode[]
}

/** A group of rights, and whether it may be used from the phone. */
export interface MobileRule {
  id: string
  rule_name: string
  have: 0 | 1
}

export interface OperationLogEntry {
  id: number
  user_id: number
  user_name: string
  log_time: string
  ip_address: string
  log_info: string
}
