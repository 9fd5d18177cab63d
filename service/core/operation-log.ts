// Who changed what. `Service.handle` writes an entry with every change; nothing else of a request is kept.
import type { OperationLogEntry } from '@/contract/staff'
import { clock } from './clock'
import type { Holder } from './rights'
import { kind } from './store'

export const OperationLog = kind<OperationLogEntry>('operation_log')({
  columns: { user_id: 'whole', log_time: 'text' },
  indexes: [['log_time'], ['user_id', 'log_time']],
})

const MOST_IDS = 20

/** The id or ids in a record's first field, where its name says that it holds any. */
function leadingId(record: unknown): string {
  const [name = '', value] = Object.entries(record && typeof record === 'object' ? record : {})[0] ?? []
  const ids = /(^|_)ids?$/.test(name) ? [value].flat().filter((each) => typeof each === 'number' && each) : []
  return ids.slice(0, MOST_IDS).join(',') + (ids.length > MOST_IDS ? `等${ids.length}项` : '')
}

/** Which record a change was about, where the endpoint did not say: the id that leads the reply's data, else the request. */
export const subjectOf = (sent: object, data: unknown) => leadingId(data) || leadingId(sent)

export function logDeed({ records, account }: Holder, ip_address: string, deed: string, subject: string) {
  const { user_id, user_name } = account
  records.add(OperationLog, { user_id, user_name, log_time: clock.now(), ip_address, log_info: `${deed} ${subject}`.trim() })
}
