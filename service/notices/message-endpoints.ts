/*
 * Lists members' messages page by page, filtered by kind and state. A filter of 0 counts as no
 * filter. The stored msg_status number leaves the answer, and its wording goes out as status
 * instead.
 */
import { type MemberMessage, MESSAGE_STATES } from '@/contract/notices'
import { endpoint, rows } from '../core/endpoints'
import { whole } from '../core/fields'
import { paging } from '../core/paging'
import { MemberMessages } from './tables'

export default {
  '/api/custom/message_list': endpoint(
    'members.read',
    { page: paging(), msg_type: whole('留言类型'), msg_status: whole('状态') },
    ({ page, msg_type, msg_status }, { records }) =>
      rows(
        records
          .find(MemberMessages, { where: { msg_type: msg_type || undefined, msg_status: msg_status || undefined }, ...page })
          .map(({ msg_status, ...message }): MemberMessage => ({ ...message, status: MESSAGE_STATES[msg_status]! })),
      ),
  ),
}
