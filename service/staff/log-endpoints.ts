import { endpoint, rows } from '../core/endpoints'
import { id, text } from '../core/fields'
import { OperationLog } from '../core/operation-log'
import { paging } from '../core/paging'

/** The last second of a day or a minute; a whole time stays as it is. */
const endOf = (time: string) => time && time + '9999-12-31 23:59:59'.slice(time.length)

export default {
  '/api/admin/log_list': endpoint(
    'staff.read',
    { page: paging(), start_time: text('开始时间'), end_time: text('结束时间'), user_id: id('员工') },
    ({ page, start_time, end_time, user_id }, { records }) => {
      const where = { user_id: user_id || undefined, log_time: { from: start_time, to: endOf(end_time) } }
      return rows(records.find(OperationLog, { where, order: ['-log_time', '-id'], ...page }))
    },
  ),
}
