import { REQUEST_KIND, REQUEST_LIST, REQUEST_STATE } from '@/contract/approvals'
import { days, endpoint, rows } from '../core/endpoints'
import { entryOf, id, oneOf, text } from '../core/fields'
import { paging } from '../core/paging'
import { demand } from '../core/rights'
import { among } from '../core/store'
import { allOf, FILED, LISTS, unreadBy } from './lists'
import { moment } from './matters'
import { readersOf } from './road'
import { requestRows } from './rows'
import { ApprovalCopies, ApprovalSteps } from './tables'

const { open, approved, refused, withdrawn, cancelled } = REQUEST_STATE
const STATES: Record<string, number[]> = { 0: [open], 1: [approved], '-1': [refused], '-2': [withdrawn, cancelled] }

export default {
  '/api/notice/apply_list': endpoint(
    'anyone',
    {
      page: paging(5),
      uid: id('申请人'),
      type: oneOf(Object.values(REQUEST_LIST), '列表类型'),
      keyword: text('关键字'),
      audit_ps: text('审批备注'),
      audit_status: entryOf(STATES, '审批状态'),
      unread_message: oneOf(['', '0', '1'], '未读'),
      general_type: id('申请类型'),
    },
    ({ page, uid, type, keyword, audit_ps, audit_status, unread_message, general_type }, call) => {
      if (type === REQUEST_LIST.unpaid) demand(call, 'finance.write')
      const { user_id } = call.account
      const where = allOf(LISTS[type](user_id, call.records), unread_message === '1' ? unreadBy(user_id) : {}, {
        user_id: uid || undefined,
        state: audit_status,
        general_type: general_type || undefined,
        words: { has: keyword },
        id: audit_ps ? among(ApprovalSteps, 'request_id', { audit_ps: { has: audit_ps } }) : undefined,
      })
      // The copies that nobody has read yet stand first: the tab counts them.
      const copies = (is_read: 0 | 1) => allOf({ id: among(ApprovalCopies, 'request_id', { user_id, is_read }) }, where)
      return rows(requestRows(call, type === REQUEST_LIST.copies ? [copies(0), copies(1)] : [where], page))
    },
  ),

  '/api/notice/one_apply_list': endpoint(
    'anyone',
    { admin_id: id('员工'), page: paging(5), general_type: id('申请类型'), start_time: moment('开始时间'), end_time: moment('结束时间') },
    ({ admin_id, page, general_type, start_time, end_time }, call) => {
      const user_id = admin_id || call.account.user_id
      if (user_id !== call.account.user_id) demand(call, readersOf(general_type))
      const where = { ...FILED, user_id, general_type: general_type || undefined, add_time: days(start_time, end_time) }
      return rows(requestRows(call, [where], page))
    },
  ),

  '/api/finance/qk_list': endpoint('finance.read', { page: paging() }, ({ page }, call) =>
    rows(requestRows(call, [{ ...FILED, general_type: REQUEST_KIND.purchasePayment }], page)),
  ),
}
