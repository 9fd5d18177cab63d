// Staff members are the accounts of `core/session`.
import { kind } from '../core/store'

export interface Department {
  id: number
  depart_name: string
}
export const Departments = kind<Department>('departments', { columns: { depart_name: 'text' } })

export interface Role {
  role_id: number
  role_name: string
}
export const Roles = kind<Role>('roles', { id: 'role_id', columns: { role_name: 'text' } })
