import type { ClockInRecord, ClockPoint } from '@/contract/field-work'
import { Customers } from '../books/tables/parties'
import { kind } from '../core/store'

export const ClockPoints = kind<ClockPoint>('clock_points')({ label: '打卡点', named: 'name' })

/** `words` are the texts that a search reads. */
export const ClockIns = kind<ClockInRecord & { words: string }>('clock_ins')({
  label: '打卡记录',
  columns: { admin_id: 'whole', customer_id: 'whole', type: 'whole', add_time: 'text', words: 'text' },
  called: { customer_id: [Customers, 'words'] },
  indexes: [['add_time'], ['admin_id', 'add_time']],
})
