// Staff members are the accounts of `core/session`; their roles stand in `core/rights`.
import type { DutyItem } from '@/contract/staff'
import { kind } from '../core/store'

export interface Department {
  id: number
  depart_name: string
}
export const Departments = kind<Department>('departments')({ label: '部门', named: 'depart_name', columns: { depart_name: 'text' } })

export const Duties = kind<DutyItem & { user_id: number }>('duties')({
  label: '职责',
  columns: { user_id: 'whole' },
  indexes: [['user_id']],
})

/** It keeps the duty's wording of that day, whatever becomes of the duty. */
export interface LogEntry {
  duty_id: number
  name: string
  score: number
  number: number
  note: string
}

export interface StoredDutyLog {
  id: number
  user_id: number
  job_time: string
  entries: LogEntry[]
}
export const DutyLogs = kind<StoredDutyLog>('duty_logs')({
  label: '工作记录',
  columns: { user_id: 'whole', job_time: 'text' },
  indexes: [['user_id', 'job_time']],
})
