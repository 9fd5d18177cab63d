import { REQUEST_KIND } from '@/contract/approvals'
import type { DutyLogReader } from '../staff/duty-endpoints'
import { mayRead, withPeople } from './road'
import { ApprovalRequests } from './tables'

/** Whoever reads a work report reads the log that comes with it. */
export default ((call, { id, user_id, job_time }) =>
  call.records
    .find(ApprovalRequests, { where: { user_id, general_type: REQUEST_KIND.report, add_time: { from: job_time } } })
    .some((report) => report.own.duty_id === String(id) && mayRead(call, withPeople(call.records, report)))) satisfies DutyLogReader
