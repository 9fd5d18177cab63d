// Who changed what. `Service.handle` writes an entry with every change; nothing else of a request is kept.
import type { OperationLogEntry } from '@/contract/staff'
import { clock } from './clock'
import type { Holder } from './rights'
import { kind, type Store } from './store'

export const OperationLog = kind<OperationLogEntry>('operation_log')({
  columns: { user_id: 'whole', log_time: 'text' },
  indexes: [['log_time'], ['user_id', 'log_time']],
})

const MOST_IDS = 20

/** The ids in a record's first field, where its name says that it holds any; of a list of records, those that lead them. */
function leadingIds(record: unknown): number[] {
  const [name = '', value] = Object.entries(record && typeof record === 'object' ? record : {})[0] ?? []
  if (/(^|_)ids?$/.test(name)) return [value].flat().filter((each) => typeof each === 'number' && each)
  return Array.isArray(value) ? value.flatMap(leadingIds) : []
}

/** Which records a change was about, where the endpoint did not say: the ids that lead the reply's data, else the request. */
export function subjectOf(sent: object, data: unknown): string {
  const ids = [data, sent].map(leadingIds).find((each) => each.length) ?? []
  return ids.slice(0, MOST_IDS).join(',') + (ids.length > MOST_IDS ? `等${ids.length}项` : '')
}

/** Ids say nothing to people: a record that the deed speaks of and has written is called by its name. */
export function calledByName(subject: string, deed: string, { written }: Store): string {
  const names = new Map(written.filter(({ label }) => deed.includes(label)).map(({ id, name }) => [String(id), name]))
  if (!subject && names.size === 1) return [...names.values()][0]!
  return subject.replace(/(?<![^,])\d+(?![^,等])/g, (id) => names.get(id) || id)
}

export function logDeed({ records, account }: Holder, ip_address: string, deed: string, subject: string) {
  const { user_id, user_name } = account
  records.add(OperationLog, { user_id, user_name, log_time: clock.now(), ip_address, log_info: `${deed} ${subject}`.trim() })
}
