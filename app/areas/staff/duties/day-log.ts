// What the form of a day's log stands on: the writer's duties, and the logs that are written already.
import { type Answered, askService, type Data } from '@/app/shell/request'
import { REFUSED } from '@/contract/envelope'
import type { DutyItem } from '@/contract/staff'

export type WrittenLog = Data<'/api/admin/duty_log_info'>

export interface LogLine {
  duty_id: number
  name: string
  self_assessment: string
  number: string
  note: string
}

/** The log with this id. Without one the writer's last two: today's and yesterday's are among them, if they are written. */
export async function askLogs(id: string) {
  const [duties, last] = await Promise.all([
    askService('/api/admin/duty_info'),
    id ? undefined : askService('/api/notice/duty_log_list', { page: 1, check_date: '', limit: 2 }),
  ])
  const ids = last ? (last.data || []).map((log) => log.id) : [id]
  const logs = await Promise.all(ids.map((duty_id) => askService('/api/admin/duty_log_info', { duty_id })))
  const replies: Answered[] = [duties, ...(last ? [last] : []), ...logs]
  const { status, msg } = replies.find((reply) => reply.status === REFUSED) ?? duties
  const asRead = () => replies.map((reply) => reply.asRead!()).join()
  return { status, msg, data: { duties: duties.data, logs: logs.map(({ data }) => data) }, asRead }
}

/** The lines of a written log, then an empty one for each duty that it lacks. */
export function linesOf(duties: DutyItem[], log?: WrittenLog): LogLine[] {
  const written = (log?.duty_id ?? []).map((duty_id, at) => ({
    duty_id,
    name: log!.duty[at]!,
    self_assessment: String(log!.today_job[at]),
    number: String(log!.number[at]),
    note: log!.note[at]!,
  }))
  const lacking = duties.filter(({ id }) => !log?.duty_id.includes(id))
  return [...written, ...lacking.map(({ id, name }) => ({ duty_id: id, name, self_assessment: '', number: '', note: '' }))]
}

export const isFilled = ({ self_assessment, number, note }: LogLine) => !!(self_assessment || number || note)
