import { afterEach, beforeEach, expect, test } from 'vitest'
import type { DepartmentRow, DutyItem, DutyLog } from '@/contract/staff'
import { dateText, yesterdayText } from '@/contract/time'
import type { Service } from '../core/service'
import { colleague, named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

let service: Service
let admin: ReturnType<typeof owner>
let A: typeof admin
beforeEach(() => {
  service = sampleService()
  admin = owner(service)
  A = colleague(service)
})
afterEach(() => service.close())

const today = dateText()
const refused = { status: -1, msg: expect.stringMatching(/./) }
const department = (name: string) => admin.ask<DepartmentRow[]>('/api/admin/depart_list').data.find((each) => each.depart_name === name)!
const range = (asker = admin, admin_id: unknown = A.user_id, start_time = today) =>
  asker.ask<{ duty: string[]; log: DutyLog[] }>('/api/admin/duty_log_list', {
    admin_id,
    start_time: start_time.replace(/-0?/g, '/'),
    end_time: today.replace(/-0?/g, '/'),
  })

function giveDuties(name = ['拜访', '回款'], duty_id: unknown[] = ['0', '0']) {
  expect(admin.ask('/api/admin/duty_edit_new', { uid: A.user_id, name, duty_id, sort: name.map((_, at) => `${at + 1}`) }).status).toBe(1)
  return admin.ask<DutyItem[]>('/api/admin/duty_info_new', { admin_id: A.user_id }).data.map(({ id }) => id)
}
const write = (duty_id: number[], more = {}, writer = A) =>
  writer.ask<{ id: number }>('/api/admin/duty_log_add', {
    job_time: today,
    duty_id,
    today_job: [90, 80],
    number: [3, 2],
    note: ['', ''],
    ...more,
  })

test('a colleague gets a department and duties, writes the log of the day, and the manager reads it', () => {
  admin.ask('/api/admin/depart_add', { depart_name: '试用部' })
  const { id } = department('试用部')
  admin.ask('/api/admin/depart_one_trun', { user_id: A.user_id, to_id: id })
  expect(department('试用部').admin_num).toBe(1)
  expect(admin.ask('/api/admin/depart_del', { id })).toMatchObject(refused)

  const duties = giveDuties()
  expect(duties).toHaveLength(2)
  expect(write(duties, { today_job: [101, 80] })).toMatchObject(refused)
  expect(write(duties).status).toBe(1)
  expect(write(duties, { today_job: [70, 60] })).toMatchObject(refused)

  expect(A.ask<{ today_duty_id: number }>('/api/supplier/get_info').data.today_duty_id).toBeGreaterThan(0)
  expect(A.ask('/api/notice/duty_log_list', { page: 1, limit: 20 }).data).toMatchObject([{ amount: 5 }])
  expect(range().data).toMatchObject({ duty: ['拜访', '回款'], log: [{ today_job: [90, 80] }] })
})

test('departments refuse what would lose people or confuse them', () => {
  const [sales, stock] = [department('销售部'), department('仓储部')]
  for (const [path, fields] of [
    ['depart_add', { depart_name: ' ' }],
    ['depart_edit', { id: sales.id, depart_name: '仓储部' }],
    ['depart_one_trun', { user_id: '', to_id: sales.id }],
    ['depart_trun', { id: sales.id, to_id: 9999 }],
    ['depart_trun', { id: '', to_id: sales.id }],
  ] as const)
    expect(admin.ask(`/api/admin/${path}`, fields), path).toMatchObject(refused)
  admin.ask('/api/admin/depart_trun', { id: sales.id, to_id: stock.id })
  expect(department('仓储部').admin_num).toBe(sales.admin_num + stock.admin_num)
  expect(admin.ask('/api/admin/depart_del', { id: sales.id }).status).toBe(1)
})

test('old logs stay true when duties are reworded or removed', () => {
  const [visit, collect] = giveDuties()
  const { id } = write([visit!, collect!], { job_time: yesterdayText() }).data
  const now = giveDuties(['拜访新客户', '理货'], [visit, '0'])
  expect(now[0]).toBe(visit)
  write(now, { number: [1.5, 1] })
  expect(write([visit!, collect!], { id, job_time: yesterdayText(), today_job: [50, 40] }).status).toBe(1)
  expect(range(A, A.user_id, yesterdayText()).data).toMatchObject({
    duty: ['拜访新客户', '理货', '拜访', '回款'],
    log: [{ number: [1.5, 1, '', ''] }, { today_job: ['', '', 50, 40] }],
  })
})

test("duties and logs are their writer's own", () => {
  const duties = giveDuties()
  const { id } = write(duties).data
  const other = colleague(service)
  expect(write(duties, { job_time: '2020-01-01' })).toMatchObject(refused)
  expect(write(duties, {}, other)).toMatchObject(refused)
  expect(write(duties, { id }, other)).toMatchObject(refused)
  expect(other.ask('/api/admin/duty_edit', { name: ['别人的'], duty_id: [duties[0]], sort: ['1'] })).toMatchObject(refused)
  expect(range(other)).toMatchObject(refused)
  expect(range(colleague(service, 'office.read')).data.log).toHaveLength(1)
  expect(range(admin, '').data.log).toEqual([])
  const read = (who: typeof other) => who.ask('/api/admin/duty_log_info', { duty_id: id })
  expect([A, colleague(service, 'office.read')].map((who) => read(who).status)).toEqual([1, 1])
  expect(read(other)).toMatchObject(refused)
  const report = { general_type: 6, audit_id: other.user_id, extend_info: { report_type: 1, now_report: '拜访', future_report: '回款' } }
  A.ask('/api/notice/apply_add', { ...report, extend_info: { ...report.extend_info, duty_id: id } })
  expect(read(other).data).toMatchObject({ duty: ['拜访', '回款'], number: [3, 2] })
})

test('whoever gives a salesman another job reads whose salesman he still is', () => {
  const { user_id, user_name, mobile_phone, role_id } = named(service, '李想').account
  const keeper = named(service, '吴磊').role_id
  const edit = (role: number) =>
    admin.ask('/api/admin/edit_admin', { user_id, user_name, mobile_phone, password: '', password_c: '', role_id: role }).msg
  expect([edit(role_id), edit(keeper)]).toEqual(['修改成功', expect.stringMatching(/^修改成功。李想是\d+个客户的业务员/)])
})
