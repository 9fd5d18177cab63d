// @vitest-environment node
// The usual jobs, each with what it opens and does all day, and with what is not its own.
import { afterAll, expect, test } from 'vitest'
import { MEMBER_ORDER } from '@/contract/members'
import { Accounts } from '../core/session'
import { MemberOrders } from '../members/tables'
import { colleague, owner, person } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { type Job, roleFor } from './roles'

/**
 * All tests here share this one service, so what one of them changes is there for those after it.
 */
const service = sampleService()
afterAll(() => service.close())

/**
 * Paths stand without /api/ and are parted by white space, which lets a long list run over two
 * lines. The first string holds what the job must be able to open, the second what it must be
 * refused. The Record type demands an entry for each Job, so a new job doesn't compile until it is
 * listed here.
 */
const JOBS: Record<Job, [own: string, others: string]> = {
  销售员: [
    'order/get_list order/add order/confirm_order custom/add_edit goods/goods_list order/add_edit_cash_form finance/contract_info',
    'order/send_order finance/offline_audit supplier/order_list custom/users_order_list admin/add_admin',
  ],
  开单员: ['order/add supplier/order_list', 'order/send_order finance/offline_audit'],
  销售经理: [
    'finance/offline_audit custom/users_order_list finance/add_edit_contract report/years_report admin/duty_log_list',
    'notice/one_apply_list finance/pay_form_audit admin/add_admin',
  ],
  仓管员: [
    `order/send_order order/apply_edit warehouse/direct_add shipping/add_edit_driver shipping/set_driver supplier_purchase/confirm_refuse
    beginning/beginning_purchase_apply`,
    'warehouse/direct_audit order/add',
  ],
  仓库主管: ['order/send_order warehouse/direct_audit', 'order/add'],
  司机: [
    'order/get_list order/order_detail order/confirm_order shipping/city_order_list shipping/delivery_list',
    'order/send_order shipping/del_driver shipping/add_edit_driver shipping/add_edit shipping/shipping_remove notice/car_add',
  ],
  会计: [
    'finance/offline_audit order/apply_edit finance/pay_form_audit custom/pay report/years_report supplier_purchase/back',
    'order/send_order admin/add_admin',
  ],
  出纳: ['custom/pay suppliers/pay finance/trading_list', 'finance/offline_audit finance/pay_form_audit'],
  采购员: [
    'supplier_purchase/add_edit supplier_purchase/get_list goods/add_edit_goods suppliers/add_edit',
    'finance/purchase_audit order/add',
  ],
  行政: [
    `notice/add admin/recruit_list admin/duty_log_list admin/admin_info notice/one_apply_list Finance/contract_list finance/contract_info
    finance/add_edit_contract notice/use_car_list notice/car_info notice/car_add`,
    'admin/add_admin order/add finance/trading_list finance/contract_audit',
  ],
}

test.each(Object.entries(JOBS) as [Job, [string, string]][])('%s', (job, [own, others]) => {
  const { ask } = colleague(service, ...roleFor(job).actions)
  // Returns the paths that are refused for want of a right. The requests carry hardly any fields,
  // so many may fail for other reasons; such an answer counts as opened, since the caller got past
  // the check of rights.
  const refused = (paths: string) =>
    paths.split(/\s+/).filter((path) => {
      // A misspelt path fails here, where it might otherwise pass as one that the job can open.
      expect(service.endpoints.has(`/api/${path}`), path).toBe(true)
      return ask(`/api/${path}`, { admin_id: owner(service).user_id, page: 1 }).msg.startsWith('没有权限')
    })
  // Nothing of its own may be refused, and everything of the others must be, in the order listed.
  expect([refused(own), refused(others)]).toEqual([[], others.split(/\s+/)])
})

test('whoever runs the deliveries manages drivers, pickup points and cars', () => {
  // This colleague holds a single right and no job, so the test shows that delivery.write alone is
  // enough.
  const { ask } = colleague(service, 'delivery.write')
  for (const path of ['shipping/add_edit_driver', 'shipping/add_edit', 'shipping/set_driver', 'notice/car_add'] as const)
    expect(ask(`/api/${path}`).msg).not.toContain('没有权限')
})

test('a badge counts only what its reader can open', () => {
  const { records } = owner(service)
  // Makes sure that at least one member order waits to be shipped, before anybody's badges are
  // read.
  records.change(MemberOrders, records.first(MemberOrders)!.id, { order_status: MEMBER_ORDER.unshipped })
  // Only whether a badge is above 0 matters, so the test doesn't hang on exact counts in the
  // sample data. A badge that is missing reads as false, the same as 0.
  const counts = ({ user_id }: { user_id: number }) => {
    const { wait_send, user_order_number } = person(service, user_id).ask('/api/supplier/get_info').data
    return [wait_send, user_order_number].map((count) => Number(count) > 0)
  }
  const people = ['admin', '李想', '何文斌', '吴磊', '陈晓安'].map((user_name) => records.first(Accounts, { user_name })!)
  expect(people.map(counts)).toEqual([
    [true, true],
    [false, false],
    [false, false],
    [true, false],
    [false, true],
  ])
})
