import { expect, test, vi } from 'vitest'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { dateText, yesterdayText } from '@/contract/time'
import { Accounts } from '@/service/core/session'
import { named } from '@/service/testing/people'
import { paths } from './paths'

const card = (text: string) => find(text).closest('article')!
const refusal = () => ({ status: -1, msg: '暂时不能查看', data: '' })
type App = Awaited<ReturnType<typeof openApp>>
const lastSent = ({ requests }: App, name: string) => requests.findLast((each) => each.path === `/api/admin/${name}`)?.body

test('a manager adds an account with a role made on the way, finds it in the list and stops it', async () => {
  const app = await openApp(paths.list)
  await tap('添加')
  for (const [field, value] of [
    ['请输入登入账户', '小周'],
    ['请输入Email', 'z@a.cn'],
    ['请输入手机号', '13700000000'],
    ['请输入密码', 'secret12'],
    ['请再输入一次', 'secret1'],
  ] as const)
    await type(field, value)
  expect(seen()).toContain('两次密码输入不一样')
  await type('请再输入一次', 'secret12')
  await tap('保存')
  expect(toastText()).toBe('请填写必填项')

  await tap('增加')
  await type('请输入名称', '理货员')
  await tap('确定')
  expect(toastText()).toBe('请选择权限')
  await tap('仓库的明细')
  await tap('办理')
  await tap('确定')
  expect(lastSent(app, 'edit_role_priv')).toMatchObject({ role_id: '', action_list: 'stock,stock.write' })

  await tap('请选择角色')
  await tap('理货员')
  await tap('保存')
  await settle(1000)
  expect(path()).toBe(paths.list)
  card('小周').querySelector<HTMLElement>('.more-actions')!.click()
  await settle()
  await tap('停用')
  await tap('确定')
  expect(card('小周').textContent).toContain('已停用')
})

test('an edit changes only what was typed, also for the owner, who has no role', async () => {
  const app = await openApp(paths.list)
  for (const user_name of ['李想', 'admin']) {
    const admin_id = app.ask('/api/admin/admin_list', { user_name }).data[0]!.user_id
    const before = app.ask('/api/admin/admin_info', { admin_id }).data
    await app.open(paths.edit, { red_envelope_id: admin_id })
    await type('请输入Email', 'a@b.cn')
    await tap('保存')
    await settle(1000)
    expect(app.ask('/api/admin/admin_info', { admin_id }).data).toEqual({ ...before, email: 'a@b.cn' })
  }
})

test('a colleague without an e-mail address, with a number from Hong Kong, gets a new password; another wrong number is refused', async () => {
  const app = await openApp(paths.list)
  const { user_id, records } = named(app.service, '李想')
  records.change(Accounts, user_id, { email: '', mobile_phone: '00852-21234567' })
  await app.open(paths.edit, { red_envelope_id: user_id })
  for (const field of ['不修改请留空', '请再输入一次']) await type(field, 'secret-1')
  await type('请输入手机号', '0755')
  await tap('保存')
  expect(toastText()).toBe('手机号码格式不正确')
  await type('请输入手机号', '00852-21234567')
  await tap('保存')
  expect(toastText()).toBe('修改成功')
})

test('duties that failed to load cannot be saved over, and two taps do not double them', async () => {
  const app = await openApp(paths.list)
  app.stubs['/api/admin/duty_info_new'] = refusal
  await tap('职责', card('吴磊'))
  expect(toastText()).toBe('暂时不能查看')
  expect(seen()).not.toContain('立即提交')
  delete app.stubs['/api/admin/duty_info_new']
  find('职责', card('吴磊')).click()
  await tap('职责', card('吴磊'))
  await tap('移除')
  await tap('职责明细')
  await type('第2项职责', '盘点')
  await tap('立即提交')
  expect(lastSent(app, 'duty_edit_new')).toMatchObject({ name: ['拣货发货', '盘点'], duty_id: [expect.any(Number), '0'] })
})

test('phone rights are saved only once they have arrived, and as they were confirmed', async () => {
  const app = await openApp(paths.roles)
  app.stubs['/api/admin/role_rule_info'] = refusal
  await tap('手机权限', card('司机'))
  expect(seen()).not.toContain('保存')
  delete app.stubs['/api/admin/role_rule_info']
  await tap('重新加载')
  await tap('选择权限')
  await tap('全选')
  await tap('配送')
  await tap('确认')
  await tap('保存')
  await settle(1800)
  expect(lastSent(app, 'edit_role_mobile_priv')!.rule).toBe('delivery')
  expect(path()).toBe(paths.roles)
})

test('a role made from an account leads back to that form; an unticked right takes its group with it', async () => {
  const app = await openApp()
  await app.open(paths.edit, { red_envelope_id: 3 })
  await tap('增加')
  await type('请输入角色名称', '看货员')
  await tap('选择权限')
  await tap('商品')
  await tap('商品的明细')
  await tap('办理')
  await tap('确认')
  await tap('保存')
  await settle(1800)
  expect(lastSent(app, 'edit_role_priv')!.action_list).toBe('goods.read')
  await tap('销售员')
  expect(seen()).toContain('看货员')
})

test('staff move only to a department that was chosen', async () => {
  const app = await openApp(paths.departments)
  await tap('转移', card('财务部'))
  expect(modalText()).toBe('请先选择要转移的人员')
  await tap('确定')
  await tap('刘芳')
  await tap('转移', card('财务部'))
  await tap('确认')
  expect(toastText()).toBe('请选择分组')
  expect(lastSent(app, 'depart_one_trun')).toBeUndefined()
  find('转到').closest('.form-row')!.querySelector('button')!.click()
  await settle()
  await tap('采购部')
  await tap('确认')
  expect(app.ask('/api/admin/admin_list', { user_name: '刘芳' }).data[0]!.depart_name).toBe('采购部')
  expect(card('财务部').textContent).toContain('人数 1')
})

test("a day's log is written, keeps what was typed beside a written day, and is changed from then on", async () => {
  const app = await openApp(paths.dutyLogs)
  await tap('添加今日工作')
  await type('自评(0~100)', '101')
  await tap('立即提交')
  expect(toastText()).toBe('自评必须在0到100之间')
  await type('自评(0~100)', '88')
  await tap('填写昨天')
  expect(seen()).toContain(`${yesterdayText()} 已填写`)
  await tap('返回')
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await type('数量', '7')
  let arrive = () => {}
  app.stubs['/api/notice/duty_log_list'] = (_, answer) => new Promise((resolve) => (arrive = () => resolve(answer())))
  await tap('立即提交')
  // Nobody goes on to the other day before the logs have come anew.
  expect(find('填写今天').closest('[inert]')).toBeTruthy()
  arrive()
  delete app.stubs['/api/notice/duty_log_list']
  await settle(1000)
  expect(find('填写今天').closest('[inert]')).toBeNull()
  await tap('填写今天')
  await tap('立即提交')
  await settle(1000)
  await tap('展开', document.querySelector('article')!)
  expect(document.querySelector('article')!.textContent).toContain('检查库存和临期商品88')

  await tap('添加今日工作')
  await type('数量', '2.5')
  await tap('立即提交')
  expect(app.ask('/api/notice/duty_log_list').data[0]!.amount).toBe(2.5)
})

test('whoever has submitted a day is not told to submit it again because the logs did not come anew', async () => {
  const app = await openApp(paths.dutyLogs)
  await tap('添加今日工作')
  await type('自评(0~100)', '88')
  await tap('填写昨天')
  await type('数量', '7')
  app.stubs['/api/notice/duty_log_list'] = () => {
    delete app.stubs['/api/notice/duty_log_list']
    throw new Error('lost')
  }
  await tap('立即提交')
  expect(modalText()).not.toContain('再提交一次')
  await tap('确定')
  await tap('填写今天')
  await tap('立即提交')
  await settle(1000)
  expect(path()).toBe(paths.dutyLogs)
})

test('duties that are half written are still there when the day has turned', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  await openApp(paths.addDutyLog)
  // Vue leaves out what is tapped in the very moment in which it is drawn.
  vi.setSystemTime(Date.now() + 1000)
  await tap('添加职责')
  await type('请输入职责', '盘点冷库')
  vi.setSystemTime(Date.now() + 86_400_000)
  document.dispatchEvent(new Event('visibilitychange'))
  await settle()
  expect((find('请输入职责') as HTMLInputElement).value).toBe('盘点冷库')
})

test('a log that lies open overnight is about the new day, unless something was typed: then its date is to be looked at', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  const app = await openApp(paths.addDutyLog)
  const nextDay = () => vi.setSystemTime(Date.now() + 86_400_000)
  nextDay()
  document.dispatchEvent(new Event('visibilitychange'))
  await settle()
  expect(seen()).toContain(`今日工作类型填写昨天填写今天${dateText()}`)
  await type('数量', '3')
  nextDay()
  await tap('立即提交')
  expect([modalText(), seen()]).toEqual([expect.stringContaining(`填的是${yesterdayText()}的工作`), expect.stringContaining('昨日工作')])
  await tap('去核对')
  // Vue leaves out what is tapped in the very moment in which it is drawn.
  vi.setSystemTime(Date.now() + 1000)
  await tap('填写今天')
  await tap('立即提交')
  expect(app.ask('/api/notice/duty_log_list').data[0]).toMatchObject({ job_time: dateText(), amount: 3 })
})
