import { kind } from '../core/store'

export interface Agent {
  agent_id: number
  agent_name: string
  agent_phone: string
  /** identity card number */
  agent_info: string
  add_time: string
}
export const Agents = kind<Agent>('agents')({
  id: 'agent_id',
  label: '经办人',
  named: 'agent_name',
  columns: { agent_name: 'text', agent_phone: 'text' },
})

/** A kind of cost, as expenses and requests for money name it. They keep its name, so it can be deleted. */
export const ExpenseCategories = kind<{ id: number; cate_name: string }>('expense_categories')({
  label: '费用类别',
  named: 'cate_name',
  columns: { cate_name: 'text' },
})
