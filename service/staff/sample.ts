import { randomBytes } from 'node:crypto'
import { timeText } from '@/contract/time'
import { clock } from '../core/clock'
import { MOVED_IN, type Sample } from '../core/sample'
import { Roles } from '../core/rights'
import { hashPassword } from '../core/passwords'
import { Accounts } from '../core/session'
import { type Job, roleFor } from './roles'
import { Departments } from './tables'

const staff: Record<string, [name: string, role: Job][]> = {
  销售部: [
    ['陈晓安', '销售经理'],
    ['李想', '销售员'],
    ['王海燕', '销售员'],
    ['赵志强', '销售员'],
    ['周敏', '开单员'],
  ],
  仓储部: [
    ['孙建国', '仓库主管'],
    ['吴磊', '仓管员'],
    ['郑大勇', '司机'],
  ],
  财务部: [
    ['刘芳', '会计'],
    ['黄丽娟', '出纳'],
  ],
  采购部: [
    ['何文斌', '采购员'],
    ['马晓东', '采购员'],
  ],
}

export function make({ records }: Sample) {
  // Nobody knows this password: whoever wants to use such an account gives it a new one.
  const password = hashPassword(randomBytes(18).toString('base64'))
  const roles = new Map<string, number>()
  let phone = 13900139000
  for (const [depart_name, people] of Object.entries(staff)) {
    const department = records.add(Departments, { depart_name })
    for (const [user_name, role_name] of people) {
      if (!roles.has(role_name)) roles.set(role_name, records.add(Roles, roleFor(role_name)).role_id)
      records.add(Accounts, {
        user_name,
        mobile_phone: String(++phone),
        email: `${phone}@yongshun.example`,
        password,
        is_enabled: user_name === '马晓东' ? 0 : 1,
        depart_id: department.id,
        role_id: roles.get(role_name)!,
        headimg: '',
        add_time: `${clock.inDays(1 - MOVED_IN)} 09:${10 + (phone % 50)}:00`,
        last_login: timeText(clock.time() - (user_name === '马晓东' ? 900 : phone % 30) * 3_700_000),
      })
    }
  }
  // Nobody holds this one.
  records.add(Roles, roleFor('行政'))
}
