import { expect, test } from 'vitest'
import { pressBack } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { type ApprovalRequest, REQUEST_STEP } from '@/contract/approvals'
import { ApprovalRequests } from '@/service/approvals/tables'
import { checkBooks } from '@/service/testing/books'
import { named, owner } from '@/service/testing/people'
import { takeOver } from '@/app/shell/store'
import { signInRecord } from '@/service/core/session'
import { paths } from './paths'

type App = Awaited<ReturnType<typeof openApp>>
const latest = ({ ask }: App, type: string) => ask('/api/notice/apply_list', { type }).data[0]!
const card = (text: string) => find(text).closest('article')!

function fares({ service }: App, reson: string) {
  const { ask } = named(service, '李想')
  const bx_type = `${ask('/api/finance/expenses_cate').data[0]!.id}_88.5`
  return ask('/api/notice/apply_add', { general_type: 2, reson, audit_id: owner(service).user_id, bx_type }).data.id
}

test('a reimbursement is kept as a draft with its approvers in order, then sent', async () => {
  const app = await openApp(`${paths.list}?currentTab=1`)
  await tap('发起申请')
  await tap('报销')
  await tap('提交')
  expect(toastText()).toBe('报销类型必选喔~')

  await tap('请选择报销类型')
  await tap('差旅费')
  await tap('确定')
  await tap('请选择发生时间')
  await tap('确定')
  await type('请输入金额', '12.3456')
  await tap('提交')
  expect(toastText()).toBe('金额不能小于0，且不能超出小数点后3位')
  await type('请输入金额', '120.5')
  await type('请输入报销事理', '去东莞的车费')

  await tap('选择审批人')
  await tap('刘芳')
  await tap('陈晓安')
  for (const [place, refusal] of [['01', '只能输入大于0的整数'], ['3', '不能大于2'], ['+1']]) {
    await tap('调整陈晓安的顺序')
    await type('第几位', place!)
    await tap('确定')
    if (refusal) expect(toastText()).toBe(refusal)
  }
  pressBack()
  await tap('存草稿')
  await settle(1500)
  expect(path()).toBe(paths.list)
  expect(latest(app, '7')).toMatchObject({
    bx_money: '120.50',
    audit: [{ audit_id: { user_name: '陈晓安' } }, { audit_id: { user_name: '刘芳' } }],
  })

  await tap('编辑', card('去东莞的车费'))
  await tap('提交')
  await settle(1500)
  expect(seen()).not.toContain('去东莞的车费')
  expect(latest(app, '1')).toMatchObject({ reson: '去东莞的车费', audit_status: '待审批' })
})

test('a request of any kind that is saved untouched stays as it was', async () => {
  const app = await openApp(paths.list)
  const { records } = owner(app.service)
  const older: Record<number, string> = { 1: paths.classicLeaveEdit, 2: paths.classicExpensesEdit, 3: paths.classicGeneralEdit }
  for (let general_type = 1; general_type <= 9; general_type++) {
    const { id, user_id, user_name } = records.first(ApprovalRequests, { general_type })!
    const { ask } = named(app.service, user_name)
    records.change(ApprovalRequests, id, { state: -2 })
    ask('/api/notice/apply_edit', { id, ...REQUEST_STEP.again })
    takeOver(signInRecord(app.service.store, user_id))
    const stored = (): ApprovalRequest => ask('/api/notice/apply_info', { id }).data
    const before = stored()
    for (const page of [paths.edit, older[general_type]].filter(Boolean)) {
      await app.restart(`${page}?order_information_index=${id}`)
      await tap(page === paths.edit ? '保存' : '提交')
      expect(toastText(), `kind ${general_type}`).toBe('修改成功')
      expect(stored()).toEqual(before)
    }
  }
})

test('an approver passes in the details, and finance pays from the list', async () => {
  const app = await openApp()
  const id = fares(app, '加急送样')
  await app.open(paths.list, { currentTab: 2 })
  await tap('加急送样')
  await tap('通过')
  await type('审批意见，可不填', '下次先说')
  await tap('通过')
  expect(seen()).toContain('下次先说')
  await tap('添加抄送人')
  await tap('刘芳')
  await tap('确定')
  expect(app.ask('/api/notice/apply_info', { id }).data.read).toHaveLength(1)
  pressBack()
  await settle()
  expect(seen()).not.toContain('加急送样')

  await tap('待确认付款')
  await tap('确认付款', card('加急送样'))
  await tap('确认已付款')
  expect(toastText()).toBe('经办人还没选呢~')
  await tap('请选择经办人')
  await tap('黄丽娟')
  await tap('确定')
  await tap('请选择付款时间')
  await tap('确定')
  await tap('网银')
  await tap('请选择付款账户')
  await tap('尾号6620')
  await tap('确认已付款')
  expect(app.ask('/api/notice/apply_info', { id }).data.extend_info.pay_log).toMatchObject([
    { is_pay: 1, pay_type: 3, agent_name: '黄丽娟' },
  ])
  expect(seen()).not.toContain('加急送样')
  checkBooks(app.service)
})

test('a reason that did not get through is there at the next try', async () => {
  const app = await openApp()
  fares(app, '加急送样')
  await app.open(paths.list, { currentTab: 2 })
  app.stubs['/api/notice/apply_edit'] = () => ({ status: -1, msg: '请稍后再试', data: '' })
  await tap('拒绝', card('加急送样'))
  await type('请输入拒绝理由', '没有发票')
  await tap('拒绝')
  expect(toastText()).toBe('请稍后再试')
  delete app.stubs['/api/notice/apply_edit']
  await tap('拒绝', card('加急送样'))
  await tap('拒绝')
  expect(latest(app, '3').audit).toMatchObject([{ audit_status: '已拒绝', audit_ps: '没有发票' }])
})

test('another payee takes the orders and the account of the former one away', async () => {
  const app = await openApp()
  const { id, extend_info } = app.ask('/api/finance/qk_list').data[0]!
  await app.open(paths.edit, { order_information_index: id })
  expect(seen()).toContain(extend_info.orders![0]!.order_sn)
  await tap(extend_info.suppliers_name!)
  await tap(app.ask('/api/suppliers/get_list').data.find((each) => each.suppliers_name !== extend_info.suppliers_name)!.suppliers_name)
  await tap('确定')
  await tap('保存')
  expect(toastText()).toBe('采购单必选喔~')
  expect((find('选择或输入账号') as HTMLInputElement).value).toBe('')
})

test('the older general form wants only an approver; its edit page wants an id', async () => {
  const app = await openApp(paths.classicList)
  await app.open(paths.classicGeneral)
  await tap('提交')
  expect(toastText()).toBe('请输入必填项！')
  await tap('选择审批人')
  await tap('刘芳')
  await tap('确定')
  await tap('提交')
  await settle(1800)
  expect(path()).toBe(paths.classicList)
  expect(latest(app, '1')).toMatchObject({ general_type: 3, ty_type: '' })
  await app.open(paths.classicGeneralEdit)
  expect(modalText()).toBe('请返回上一页再进来')
})
