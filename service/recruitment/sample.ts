/*
 * Writes three job posts through the saving endpoint, so they meet the same checks as a typed
 * form. The departments are looked up by name and must exist before. Dates count from today: the
 * ended post closed two days ago, the others run for 40 more.
 */
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { Departments } from '../staff/tables'

const posts = [
  ['春节临时装卸工', '仓储部', '结束', 4, 4, '200元/天', 0, '节前卸货、码垛，包午饭。'],
  ['配送司机', '仓储部', '暂停', 1, 1, '6000-7000元', 2, '持C1驾照，熟悉市区道路，送货并带回签收单。'],
  ['餐饮渠道业务员', '销售部', '招聘中', 2, 1, '5000-9000元', 3, '开发并维护城东的酒楼、食堂客户，负责下单和回款。'],
] as const

export function make(sample: Sample) {
  for (const [position, depart_name, recruit_status, recruit_num, work_type, monthly_pay, education, work_desc] of posts)
    sample.ask('/api/admin/recruit_add_edit', {
      position,
      depart_id: sample.one(Departments, { depart_name }).id,
      work_address: '永顺食品批发总仓',
      recruit_num,
      work_type,
      monthly_pay,
      welfare: '包午餐，节日福利',
      start_time: clock.inDays(-20),
      end_time: clock.inDays(recruit_status === '结束' ? -2 : 40),
      recruit_status,
      education,
      age: '20-45岁',
      work_desc,
      contact_information: '陈经理 13900139001',
    })
}
