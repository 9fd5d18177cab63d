// Staff members are the accounts of `core/session`; their roles stand in `core/rights`.
import { kind } from '../core/store'

export interface Department {
  id: number
  depart_name: string
}
export const Departments = kind<Department>('departments')({ label: '部门', columns: { depart_name: 'text' } })
