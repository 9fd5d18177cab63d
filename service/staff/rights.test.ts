import { beforeEach, expect, test } from 'vitest'
import type { MobileRule, OperationLogEntry } from '@/contract/staff'
import { GoodsItems } from '../books/tables/goods'
import { StockRows } from '../books/tables/stock'
import { clock } from '../core/clock'
import { done, writing } from '../core/endpoints'
import { Roles, checkDeclared, lackOf } from '../core/rights'
import type { Service } from '../core/service'
import { Accounts } from '../core/session'
import { addCustomer } from '../customers/register'
import { CustomerCategories, FollowUps } from '../customers/tables'
import { colleague, owner, person } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { furnishRoles } from './roles'

let service: Service
let boss: ReturnType<typeof owner>
beforeEach(() => {
  service = sampleService()
  boss = owner(service)
  return () => service.close()
})

const named = (user_name: string) => person(service, boss.records.first(Accounts, { user_name })!.user_id)
const logOf = (user_id: number, more = {}) => boss.ask<OperationLogEntry[]>('/api/admin/log_list', { page: '1', user_id, ...more }).data
const stockRow = () => boss.records.first(StockRows, { goods_number: { above: 50 } }, ['id'])!
function anOrder() {
  const row = stockRow()
  return {
    customerid: addCustomer(boss.records, { name: '好又多' }).customer_id,
    goods_list: `${row.gid}_1_100_${row.goods_attr}_x__${row.id}_10_0_0`,
  }
}
const refusal = (words: string) => ({ status: -1, msg: expect.stringContaining(words) })

test('an account does what was ticked for it, from the next request on, and the log tells of it', () => {
  const role = boss.ask<{ role_id: number }>('/api/admin/edit_role_priv', { role_id: '', role_name: '试用', action_list: 'sales.write' })
  expect(role.msg).toBe('成功')
  const form = { user_name: '小周', password: 'secret', password_c: 'secret', ...role.data, action_list: 'finance.write' }
  const { user_id, ask, app_token } = person(service, boss.ask<{ user_id: number }>('/api/admin/add_admin', form).data.user_id)
  const order = boss.ask<{ id: number; order_sn: string }>('/api/order/add', anOrder()).data
  const pass = () => service.handle('/api/finance/offline_audit', { app_token, id: order.id, status: '2' }, { ip: '127.0.0.1' })

  expect(ask('/api/goods/goods_list').status).toBe(1)
  expect(ask('/api/order/get_list').status).toBe(1)
  expect(ask('/api/supplier/get_info').data).toHaveProperty('wait_send')
  expect(ask('/api/supplier/get_info').data).not.toHaveProperty('y_money')
  expect(pass()).toEqual({ status: -1, msg: lackOf('sales.review'), data: '' })
  expect(ask('/api/order/add', { ...anOrder(), no_audit: 1 }).msg).toBe(lackOf('sales.review'))
  expect(ask('/api/admin/add_admin').msg).toBe(lackOf('staff.write'))
  expect(ask('/api/custom/pay').msg).toBe(lackOf('finance.write'))

  boss.ask('/api/admin/edit_admin_priv', { user_id, action_list: 'sales.review,staff.write,purchasing.review' })
  expect(ask('/api/order/add', anOrder())).toMatchObject(refusal('没有权限：小周的“pc权限”里没有选销售·办理'))
  expect(pass()).toEqual({ status: 1, msg: '审核通过', data: '', stored: true })
  expect(ask('/api/admin/edit_admin_priv', { user_id, action_list: 'staff.write,finance.write' })).toMatchObject(refusal('财务·办理'))
  expect(ask('/api/admin/edit_admin', { ...form, user_name: 'admin', user_id: boss.user_id })).toMatchObject(refusal('只能由本人'))
  expect(logOf(user_id)).toMatchObject([{ user_name: '小周', log_info: `审核销售单 ${order.order_sn}`, ip_address: '127.0.0.1' }])

  expect(boss.ask('/api/admin/edit_admin_mobile_priv', { user_id, rule: 'staff' }).msg).toBe('成功')
  expect(ask('/api/order/get_list')).toMatchObject(refusal('没有权限：小周的“手机权限”里没有选销售'))
  expect(ask('/api/supplier_purchase/back')).toMatchObject(refusal('没有权限：小周的“手机权限”里没有选采购'))
  boss.ask('/api/admin/admin_enabled', { is_enabled: '0', user_id })
  expect(ask('/api/supplier/get_info').status).toBe(-2)
  const signIn = (password: string) => service.handle('/api/index/login', { user_name: '小周', password })
  expect([signIn('secret'), signIn('guess')]).toMatchObject([refusal('账号已停用'), refusal('账号或密码不正确')])
  boss.ask('/api/admin/admin_enabled', { is_enabled: '1', user_id })
  expect(ask('/api/supplier/get_info').status).toBe(-2)
})

test('salesman, accountant, keeper and buyer each do their own job, and not the next one', () => {
  const [salesman, accountant, keeper, buyer] = [named('李想'), named('刘芳'), named('吴磊'), named('何文斌')]
  const order = anOrder()
  const { id } = salesman.ask<{ id: number }>('/api/order/add', order).data
  const receipt = { customer_id: order.customerid, pay_list: `${id}_5`, pay_name: '现金' }
  for (const [doer, other, path, fields] of [
    [accountant, salesman, 'finance/offline_audit', { id, status: '2' }],
    [keeper, salesman, 'order/send_order', { id }],
    [salesman, buyer, 'order/confirm_order', { id }],
    [accountant, salesman, 'order/add_edit_cash_form', { ...receipt, no_audit: 1 }],
    [salesman, keeper, 'order/add_edit_cash_form', { ...receipt, pay_list: `${id}_4` }],
    [buyer, salesman, 'goods/add_edit_goods', { goods_name: '新米' }],
  ] as const) {
    expect(other.ask(`/api/${path}`, fields), path).toMatchObject(refusal('没有权限'))
    expect(doer.ask(`/api/${path}`, fields), path).toMatchObject({ status: 1 })
  }
})

test('an order that once skipped the review does not skip it again for a salesman', () => {
  const order = anOrder()
  const { id } = boss.ask<{ id: number }>('/api/order/add', { ...order, is_plan: 1, no_audit: 1 }).data
  named('李想').ask('/api/order/edit', { id, is_plan: 0, goods_list: `${order.goods_list}_${stockRow().id}` })
  expect(boss.ask('/api/order/order_detail', { order_id: id }).data).toMatchObject({ order_status: '待审核' })
})

test('a person follows the role until lists of their own are saved, and a new role drops those', () => {
  const { user_id, user_name, role_id } = colleague(service, 'sales.write')
  const now = () => boss.ask<{ now: string[] }>('/api/admin/user_priv', { user_id }).data.now
  const open = () => boss.ask<MobileRule[]>('/api/admin/admin_rule_info', { user_id }).data.flatMap(({ id, have }) => (have ? id : []))
  expect(open()).toHaveLength(18)
  // A group that is ticked alone may be read.
  boss.ask('/api/admin/edit_role_priv', { role_id, role_name: '新名', action_list: 'stock,goods,goods.write' })
  boss.ask('/api/admin/edit_role_mobile_priv', { role_id, rule: 'goods,stock' })
  expect([now(), open()]).toEqual([
    ['stock', 'stock.read', 'goods', 'goods.read', 'goods.write'],
    ['stock', 'goods'],
  ])
  boss.ask('/api/admin/edit_admin_priv', { user_id, action_list: 'reports.read' })
  boss.ask('/api/admin/edit_admin_mobile_priv', { user_id, rule: '' })
  boss.ask('/api/admin/edit_admin', { user_id, user_name, role_id })
  expect([now(), open()]).toEqual([['reports', 'reports.read'], []])
  expect(boss.ask('/api/admin/role_del', { role_id })).toMatchObject(refusal('还有1位员工'))
  boss.ask('/api/admin/edit_admin', { user_id, user_name, role_id: colleague(service, 'stock.read').role_id })
  expect([now(), open().length]).toEqual([['stock', 'stock.read'], 18])
  expect(boss.ask('/api/admin/role_del', { role_id }).status).toBe(1)
})

test('nobody reaches beyond their own rights, and the owner stays the owner', () => {
  const manager = colleague(service, 'staff.write', 'sales.write')
  const [junior, senior, special] = [colleague(service, 'sales.read'), colleague(service, 'finance.write'), colleague(service)]
  boss.ask('/api/admin/edit_admin_priv', { user_id: special.user_id, action_list: 'finance.write' })
  boss.ask('/api/admin/edit_admin_mobile_priv', { user_id: manager.user_id, rule: 'staff,sales' })
  const form = ({ user_id, user_name, role_id }: typeof boss) => ({
    user_id,
    user_name,
    role_id,
    password: 'password',
    password_c: 'password',
  })
  for (const [who, path, fields, words] of [
    [manager, 'add_admin', { ...form(senior), user_name: '分身' }, '不能授予'],
    [manager, 'edit_admin', { ...form(junior), role_id: senior.role_id }, '不能授予'],
    [manager, 'edit_admin', { ...form(manager), role_id: 0 }, '角色'],
    [manager, 'edit_admin', form(senior), '有您没有的权限'],
    [manager, 'admin_enabled', { user_id: senior.user_id, is_enabled: '0' }, '有您没有的权限'],
    [manager, 'admin_enabled', { user_id: manager.user_id, is_enabled: '0' }, '不能停用自己'],
    [manager, 'edit_admin_priv', { user_id: senior.user_id, action_list: '' }, '有您没有的权限'],
    [manager, 'edit_admin_mobile_priv', { user_id: manager.user_id, rule: 'staff,finance' }, '手机权限：财务'],
    [manager, 'edit_role_priv', { role_id: manager.role_id, role_name: '我', action_list: 'sales.review' }, '不能授予'],
    [manager, 'edit_role_priv', { role_id: senior.role_id, role_name: '他', action_list: '' }, '有您没有的权限'],
    [manager, 'edit_role_mobile_priv', { role_id: special.role_id, rule: '' }, '有您没有的权限'],
    [manager, 'role_del', { role_id: senior.role_id }, '有您没有的权限'],
    [boss, 'admin_enabled', { user_id: boss.user_id, is_enabled: '0' }, '不能停用自己'],
    [boss, 'edit_admin_mobile_priv', { user_id: boss.user_id, rule: '' }, '全部权限'],
    [boss, 'edit_role_priv', { role_name: '错', action_list: 'reports.write' }, '没有这项权限'],
  ] as const)
    expect(who.ask(`/api/admin/${path}`, fields), path).toMatchObject(refusal(words))

  expect(manager.ask('/api/admin/edit_admin', form(junior)).status).toBe(1)
  expect(junior.ask('/api/supplier/get_info').status).toBe(-2)
  const otherPhone = owner(service)
  boss.ask('/api/admin/edit_admin', { ...form(boss), role_id: junior.role_id })
  expect(boss.ask('/api/admin/admin_info', { admin_id: boss.user_id }).data).toMatchObject({ role_id: 0 })
  expect(otherPhone.ask('/api/supplier/get_info').status).toBe(-2)
})

test('the assistant tells counts to everybody, and amounts only to those who read reports', () => {
  const said = (who: typeof boss, content: string) => who.ask<{ content: string }>('/api/index/ai_reply', { content }).data.content
  const clerk = colleague(service)
  expect(said(clerk, '客户欠多少，今天卖了多少')).toMatch(/^今天线下 \*\*\d+\*\* 单[^元]*没有权限：报表·查看/)
  expect(said(colleague(service, 'reports.read'), '客户欠多少')).toContain('元')
})

test('the log is filtered by time, and a preview leaves no entry', () => {
  const { ask, user_id } = colleague(service, 'goods.write')
  ask('/api/custom/reprice_goods', { prices: 'retail' })
  clock.at(Date.parse('2030-05-06T10:20:30+08:00'), () => ask('/api/Category/brand_add', { brand_name: '新牌' }))
  expect(logOf(user_id)).toMatchObject([{ log_info: '新增品牌 新牌', log_time: '2030-05-06 10:20:30' }])
  const ends = ['2030-05-06', '2030-05-06 10:20', '2030-05-06 10:20:29']
  expect(ends.map((end_time) => logOf(user_id, { end_time }).length)).toEqual([1, 1, 0])
})

test('a request that is repeated within a minute is stored and logged once', () => {
  const { ask, user_id, records } = colleague(service, 'goods.write', 'customers.write')
  const requests = [
    ['/api/goods/add_edit_goods', { goods_name: '新米' }],
    ['/api/admin/add_process', { customer_id: anOrder().customerid, content: '来过' }],
    ['/api/custom/add_cat', { cat_name: '学校' }],
  ] as const
  const stored = () => records.count(GoodsItems) + records.count(FollowUps) + records.count(CustomerCategories)
  const askAll = (asker = ask) => requests.map(([path, fields]) => asker(path, fields))
  const before = stored()
  const [first, again] = [askAll(), askAll()]
  expect(again).toEqual(first.map((reply) => ({ ...reply, msg: '刚刚已经保存过同样的内容，这次没有再保存' })))
  expect([stored() - before, logOf(user_id).length]).toEqual([3, 3])
  askAll(boss.ask)
  clock.at(clock.time() + 61_000, askAll)
  expect(stored() - before).toBe(9)
})

test('a change that is taken back and made again is no repeat', () => {
  const add = () => boss.ask<{ cat_id: number }>('/api/custom/add_cat', { cat_name: '学校' }).data.cat_id
  boss.ask('/api/custom/remove_cat', { cat_id: add() })
  expect(boss.records.get(CustomerCategories, add())).toBeDefined()
  const { goods_id } = boss.ask<{ goods_id: number }>('/api/goods/add_edit_goods', { goods_name: '米' }).data
  for (const goods_name of ['甲', '乙', '甲']) boss.ask('/api/goods/add_edit_goods', { goods_id, goods_name })
  expect(boss.records.get(GoodsItems, goods_id)!.goods_name).toBe('甲')
})

test('roles that are older than the rights get those of their name, emptied ones stay empty', () => {
  const [old, emptied] = [undefined, []].map((actions) => boss.records.add(Roles, { role_name: '会计', actions }).role_id)
  furnishRoles(boss.records)
  expect(boss.records.get(Roles, old!)!.actions).toContain('finance.review')
  expect(boss.records.get(Roles, emptied!)!.actions).toEqual([])
})

test('a change without a deed is an error, and is not stored', () => {
  const logged: string[] = []
  Object.assign(service, { log: (line: string) => logged.push(line) })
  const add = writing('anyone', '', {}, (_, { records }) => done('成功', 1, records.add(Roles, { role_name: '无名' })))
  service.endpoints.set('/api/new/path', add)
  expect(boss.ask('/api/new/path').status).toBe(-1)
  expect([boss.records.count(Roles, { role_name: '无名' }), logged]).toEqual([0, [expect.stringContaining('without a deed')]])
})

test.each([[undefined], [[]], ['reports.write'], [['sales.read', 'anyone']]])('the declaration %j stops the start', (needed) =>
  expect(() => checkDeclared('/api/new/path', needed)).toThrow('/api/new/path'),
)

test('the log calls people, roles and departments by their names', () => {
  const manager = colleague(service, 'staff.write')
  const { id } = manager.ask<{ id: number }>('/api/admin/depart_add', { depart_name: '夜班' }).data
  const { role_id } = manager.ask<{ role_id: number }>('/api/admin/edit_role_priv', { role_name: '理货员', action_list: '' }).data
  const { user_id } = colleague(service)
  const { user_name } = service.store.everywhere().need(Accounts, user_id)
  manager.ask('/api/admin/depart_one_trun', { user_id, to_id: id })
  manager.ask('/api/admin/admin_enabled', { user_id, is_enabled: '0' })
  manager.ask('/api/admin/role_del', { role_id })
  expect(logOf(manager.user_id).map(({ log_info }) => log_info)).toEqual([
    '删除角色 理货员',
    `停用员工 ${user_name}`,
    `转移员工 ${user_name}`,
    '新增角色 理货员',
    '新增部门 夜班',
  ])
})
