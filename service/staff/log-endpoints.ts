/*
 * Lists the operation log for holders of staff.read, newest first and in pages, narrowed by days
 * and person.
 */
import { days, endpoint, rows } from '../core/endpoints'
import { id, text } from '../core/fields'
import { OperationLog } from '../core/operation-log'
import { paging } from '../core/paging'

export default {
  '/api/admin/log_list': endpoint(
    'staff.read',
    { page: paging(), start_time: text('开始时间'), end_time: text('结束时间'), user_id: id('员工') },
    ({ page, start_time, end_time, user_id }, { records }) => {
      const where = { user_id: user_id || undefined, log_time: days(start_time, end_time) }
      // The id settles the order of entries with the same time, so that pages don't overlap.
      return rows(records.find(OperationLog, { where, order: ['-log_time', '-id'], ...page }))
    },
  ),
}
