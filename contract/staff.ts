// Staff, departments, roles, rights, duties and the operation log, as the service sends them.

/** Who leaves or changes the job stays a salesman of these: what is sold to them from now on counts for whoever writes it. */
export const servedText = ({ user_name, customers }: { user_name: string; customers: number }) =>
  customers ? `${user_name}是${customers}个客户的业务员。请在“客户列表”搜索“${user_name}”，逐个编辑，换成别人。` : ''

export interface DepartmentRow {
  id: number
  depart_name: string
  admin_num: number
  admin_list: { user_id: number; user_name: string; is_enabled: number }[]
}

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

/** One of a person's standing duties. */
export interface DutyItem {
  id: number
  name: string
  sort: string
}

export const TOP_SCORE = 100

/** A day's log. Its lists run beside a list of duties; they hold "" for a duty that was not part of that day. */
export interface DutyLog {
  id: number
  job_time: string
  today_job: (number | '')[]
  number: (number | '')[]
  note: string[]
}

/** A log as its picker shows it. */
export interface DutyLogRow {
  id: number
  job_time: string
  amount: number
}
