// Standing duties, and the log that everybody writes against them, one a day.
import { addNumbers, readNumber } from '@/contract/money'
import { type DutyItem, type DutyLog, type DutyLogRow, TOP_SCORE } from '@/contract/staff'
import { yesterdayText } from '@/contract/time'
import { clock } from '../core/clock'
import { collected } from '../core/collected'
import { addOrEdit, type Call, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { day, id, number, refuse, required, texts, type Values, whole } from '../core/fields'
import { paging } from '../core/paging'
import { demand } from '../core/rights'
import { Accounts } from '../core/session'
import { accountInReach } from './reach'
import { Duties, DutyLogs, type LogEntry, type StoredDutyLog } from './tables'

/**
 * The sort values are stored as text, so they are compared as numbers: "10" comes after "9". One
 * that can't be read counts as 0, and equal ones stay in the order of their ids, because the sort
 * is stable.
 */
const dutiesOf = ({ records }: Call, user_id: number): DutyItem[] =>
  records
    .find(Duties, { where: { user_id }, order: ['id'] })
    .map(({ id, name, sort }) => ({ id, name, sort }))
    .sort((a, b) => (readNumber(a.sort) ?? 0) - (readNumber(b.sort) ?? 0))

/** The ids of lists that run side by side; 0 stands for a new duty. */
function idsBeside(duty_id: string[], ...lists: string[][]) {
  if (lists.some(({ length }) => length !== duty_id.length)) refuse('职责数据格式不对')
  // Only 0 may repeat. Ids 5, 0, 0 pass as one stored duty and two new ones, while 5, 0, 5 is
  // refused, since the second 5 is first found at position 0.
  const read = duty_id.map((each) => whole('职责')(each, ''))
  return read.some((each, at) => each && read.indexOf(each) !== at) ? refuse('职责不能重复') : read
}

const dutyLists = { name: texts('职责明细'), duty_id: texts('职责'), sort: texts('排序') }

/** The list is saved as a whole. Duties that stay keep their ids, which logs point at. */
function saveDuties(call: Call, user_id: number, { name, duty_id, sort }: Values<typeof dutyLists>) {
  const sent = idsBeside(duty_id, name, sort)
  // Only this person's duties are in this list, so an id that belongs to somebody else is refused
  // on the next line just like one that is gone. Without that check the save below could write
  // over another person's duty.
  const before = dutiesOf(call, user_id).map(({ id }) => id)
  if (sent.some((id) => id && !before.includes(id))) refuse('职责已被修改，请重新打开')
  // With 4, 5 and 6 stored and 5, 0 sent, this removes 4 and 6, and the loop below changes 5 and
  // adds one duty.
  for (const id of before) if (!sent.includes(id)) call.records.remove(Duties, id)
  for (const [at, id] of sent.entries())
    call.records.save(Duties, id, { user_id, name: name[at] || refuse(`请填写第${at + 1}项职责明细`), sort: sort[at]! })
  return done('保存成功')
}

const logLists = { duty_id: texts('职责'), today_job: texts('自评'), number: texts('数量'), note: texts('备注') }

/** `wordings` has the duties that the log may name. */
function entriesOf(sent: Values<typeof logLists>, wordings: Map<number, string>): LogEntry[] {
  if (!sent.duty_id.length) refuse('请先添加职责')
  // The lists are paired by position, so idsBeside first makes sure that they are equally long.
  return idsBeside(sent.duty_id, sent.today_job, sent.number, sent.note).map((duty_id, at) => {
    const score = number('自评')(sent.today_job[at], '') ?? 0
    const count = number('数量')(sent.number[at], '') ?? 0
    if (score < 0 || score > TOP_SCORE) refuse(`自评必须在0到${TOP_SCORE}之间`)
    if (count < 0) refuse('数量不能小于0')
    // The wording is copied into the entry, so a log still reads the same after its duty is
    // renamed or removed. A duty_id of 0 has no wording and is refused here.
    return { duty_id, name: wordings.get(duty_id) ?? refuse('职责已被修改，请重新打开'), score, number: count, note: sent.note[at]! }
  })
}

/** A duty that was reworded counts as another one. */
const keyOf = ({ duty_id, name }: LogEntry) => `${duty_id} ${name}`

/**
 * Puts the entries of one log under the given columns. For duties A, B and C, a log with 90 for A
 * and 0 for C gives the scores 90, '', 0: a blank means that the duty is not in the log, which
 * differs from a score of 0.
 */
function linedUp({ id, job_time, entries }: StoredDutyLog, duties: LogEntry[]): DutyLog {
  const own = new Map(entries.map((entry) => [keyOf(entry), entry]))
  const lines = duties.map((duty) => own.get(keyOf(duty)))
  return {
    id,
    job_time,
    today_job: lines.map((line) => line?.score ?? ''),
    number: lines.map((line) => line?.number ?? ''),
    note: lines.map((line) => line?.note ?? ''),
  }
}

/** Whoever reads what a log was written for reads it too. An area says so in a file `duty-log-readers.ts`. */
export type DutyLogReader = (call: Call, log: StoredDutyLog) => boolean

/**
 * One reader that says yes is enough, and with none registered the answer is no.
 */
const mayReadLog = (call: Call, log: StoredDutyLog) => collected<DutyLogReader>('duty-log-readers.ts').some((reads) => reads(call, log))

export default {
  '/api/admin/duty_info_new': endpoint('staff.read', { admin_id: id('员工') }, ({ admin_id }, call) =>
    found(dutiesOf(call, call.records.need(Accounts, admin_id).user_id)),
  ),

  '/api/admin/duty_edit_new': writing('staff.write', '修改员工职责', { uid: id('员工'), ...dutyLists }, (sent, call) => {
    // The caller must reach the account first; saveDuties itself does not check whose duties it
    // changes.
    const { user_id, user_name } = accountInReach(call, sent.uid)
    call.about(user_name)
    return saveDuties(call, user_id, sent)
  }),

  '/api/admin/duty_info': endpoint('anyone', {}, (_, call) => found(dutiesOf(call, call.account.user_id))),

  '/api/admin/duty_edit': writing('anyone', '修改本人职责', dutyLists, (sent, call) => saveDuties(call, call.account.user_id, sent)),

  '/api/admin/duty_log_add': writingOnce(
    'anyone',
    addOrEdit('工作记录'),
    { id: id('工作记录'), job_time: required(day('日期'), '日期'), ...logLists },
    ({ id, job_time, ...sent }, call) => {
      const {
        records,
        account: { user_id },
      } = call
      // This holds for changes as well as for new logs, so a log can no longer be edited once its
      // day lies before yesterday.
      if (![clock.today(), yesterdayText(clock.time())].includes(job_time)) refuse('只能填写今天或昨天的工作')
      const before = records.first(DutyLogs, { user_id, job_time })
      // Keeps one log for each person and day. If log 12 is stored for the day, id 12 edits it, 0
      // is refused as already written and 9 as not found; if none is stored, only 0 passes. This
      // also keeps an edit from moving a log to another day or touching somebody else's.
      if (id !== (before?.id ?? 0)) refuse(id ? '没有找到工作记录' : '这一天的工作已经填写过了')
      const wordings = new Map(dutiesOf(call, user_id).map((duty) => [duty.id, duty.name]))
      // The wordings in the stored log go in last and win over the present ones. So an edited log
      // keeps the names it was written with, and duties removed since then can still be sent.
      for (const { duty_id, name } of before?.entries ?? []) wordings.set(duty_id, name)
      const saved = records.save(DutyLogs, id, { user_id, job_time, entries: entriesOf(sent, wordings) })
      return done('提交成功', 1, { id: saved.id })
    },
  ),

  '/api/admin/duty_log_info': endpoint('anyone', { duty_id: id('工作记录') }, ({ duty_id }, call) => {
    const log = call.records.need(DutyLogs, duty_id)
    // The writer and the readers that an area names get in without a right; only the others need
    // office.read.
    if (log.user_id !== call.account.user_id && !mayReadLog(call, log)) demand(call, 'office.read')
    // The log is lined up with its own entries, so it has no blanks, and duty and duty_id follow
    // the same order.
    return found({
      ...linedUp(log, log.entries),
      duty: log.entries.map(({ name }) => name),
      duty_id: log.entries.map((each) => each.duty_id),
    })
  }),

  '/api/admin/duty_log_list': endpoint(
    'anyone',
    { admin_id: id('填写人'), start_time: day('开始时间'), end_time: day('结束时间') },
    ({ admin_id, start_time, end_time }, call) => {
      if (admin_id && admin_id !== call.account.user_id) demand(call, 'office.read')
      const where = { user_id: admin_id, job_time: { from: start_time, to: end_time } }
      const logs = call.records.find(DutyLogs, { where, order: ['-job_time'] })
      // Collects the columns for all the logs together. The newest log comes first and a Map keeps
      // the place where a key was first set, so its duties lead and older ones follow. A duty
      // reworded in between takes two columns, one for each wording.
      const duties = [...new Map(logs.flatMap(({ entries }) => entries.map((entry) => [keyOf(entry), entry] as const))).values()]
      return found({ duty: duties.map(({ name }) => name), log: logs.map((log) => linedUp(log, duties)) })
    },
  ),

  '/api/notice/duty_log_list': endpoint(
    'anyone',
    { page: paging(20), check_date: day('日期') },
    ({ page, check_date }, { records, account }) =>
      rows(
        records
          .find(DutyLogs, { where: { user_id: account.user_id, job_time: check_date || undefined }, order: ['-job_time'], ...page })
          .map(({ id, job_time, entries }): DutyLogRow => ({ id, job_time, amount: addNumbers(...entries.map((entry) => entry.number)) })),
      ),
  ),
}
