import { expect, test } from 'vitest'
import { nextTick, reactive } from 'vue'
import { pressBack } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { type ApprovalRequest, leaveDays, REQUEST_KIND, REQUEST_STEP, OVERTIME_TOO_LONG, VEHICLE_COSTS } from '@/contract/approvals'
import { FORM_PURPOSES } from '@/contract/finance'
import { toFen } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { checkBooks } from '@/service/books/check/check-books'
import { paySupplier } from '@/service/books/payments'
import { Suppliers } from '@/service/books/tables/parties'
import { CompanyCars } from '@/service/cars/tables'
import { goodsPicture } from '@/service/core/static-pictures'
import { ApprovalRequests } from '@/service/approvals/tables'
import { buying } from '@/service/purchasing/fixture'
import { SalesOrders } from '@/service/sales-orders/tables'
import { named, owner } from '@/service/testing/people'
import { blankRequest, propose } from './form/request-form'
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

/** The owner asks to pay so many new orders of one supplier. */
function purchasePayment({ service, ask }: App, count = 1) {
  const { buy, suppliers_id } = buying(service)
  const orders = Array.from({ length: count }, () => buy().id)
  const qk_type = { reason: ask('/api/finance/expenses_cate').data[0]!.id, orders }
  return { suppliers_id, qk_type, account: ask('/api/suppliers/account_list', { suppliers_id }).data[0]!.account_number }
}
function file({ service, ask }: App, general_type: number, fields: object): ApprovalRequest {
  const [audit_id, read_id] = ['刘芳', '李想'].map((name) => named(service, name).user_id)
  const { status, msg, data } = ask('/api/notice/apply_add', { general_type, reson: '事由', audit_id, read_id, ...fields })
  expect(status, msg).toBe(0)
  return ask('/api/notice/apply_info', { id: data.id }).data
}

test('a request of any kind that is saved untouched stays as it was', async () => {
  const app = await openApp(paths.list)
  const { records, user_id } = owner(app.service)
  const categories = app.ask('/api/finance/expenses_cate').data
  const reason = categories[0]!.id
  const costs = { bx_type: `${reason}_12.345,${categories[1]!.id}_`, apply_time: '2026-01-05 12:30:00' }
  const { id: sale, customer_id } = records.first(SalesOrders, { order_status: ORDER_STATE.done, order_amount: { above: 0 } })!
  const trip = VEHICLE_COSTS.map((name, at) => `${categories.find(({ cate_name }) => cate_name === name)!.id}_${at * 10}`).join()
  const kinds = [
    { qj_type: 'bj', day: 0.5, start_time: '2026-01-05 08:30:00', end_time: '2026-01-05 12:00:00' },
    { ...costs, customer_id, image: [goodsPicture('票')] },
    { ty_type: '用章' },
    purchasePayment(app, 2),
    { extend_info: { work_time: '2026-01-05', work_type: 3, work_start_time: '18:30', work_end_time: '21:00', work_time_total: 2.5 } },
    { extend_info: { report_type: 2, now_report: '拜访', future_report: '回款', now_title: '第一周' } },
    { extend_info: { car_id: records.first(CompanyCars, {})!.id, star_mileage: 10, end_mileage: 20, invoicing_type: '0', bx_type: trip } },
    { customer_id, qk_type: { reason, orders: [sale] }, account: '6217', invoice_type: '2', tax_rate: 13 },
    { ...costs, extend_info: { borrowinger: user_id } },
  ]
  const older = [paths.classicLeaveEdit, paths.classicExpensesEdit, paths.classicGeneralEdit]
  for (const [at, fields] of kinds.entries()) {
    const before = file(app, at + 1, fields)
    for (const page of [paths.edit, older[at]].filter(Boolean)) {
      await app.restart(`${page}?order_information_index=${before.id}`)
      await tap('保存')
      expect(toastText(), `kind ${at + 1}`).toBe('修改成功')
      expect(app.ask('/api/notice/apply_info', { id: before.id }).data).toEqual(before)
    }
  }
})

test('the days of a leave follow its times until somebody types others', async () => {
  const app = await openApp()
  await app.open(paths.add, { type: 1 })
  for (const step of ['请选择开始时间', '确定', '请选择结束时间', '确定']) await tap(step)
  expect(find('请假天数').closest('.form-row')!.querySelector('input')!.value).toBe('1')

  const form = reactive(blankRequest(REQUEST_KIND.leave))
  propose(form, 'day', ({ start_time, end_time }) => leaveDays(start_time, end_time))
  const after = async (change: object) => {
    Object.assign(form, change)
    await nextTick()
    return form.day
  }
  const [afternoon, evening] = ['13:00:00', '18:00:00']
  expect([
    await after({ start_time: `2026-03-02 ${afternoon}`, end_time: `2026-03-02 ${evening}` }),
    await after({ start_time: '2026-03-04 09:00:00' }),
    await after({ end_time: `2026-03-05 ${evening}` }),
    await after({ day: '1.5' }),
    await after({ end_time: `2026-03-06 ${evening}` }),
  ]).toEqual(['0.5', '0.5', '2', '1.5', '1.5'])
})

test('nobody works longer than from the start to the end; a category that is ticked again has its amount', async () => {
  const app = await openApp()
  const late = { work_time: '2026-01-05', work_type: 3, work_start_time: '18:30', work_end_time: '22:00', work_time_total: 35 }
  const audit_id = named(app.service, '刘芳').user_id
  const claim = (more?: object) =>
    app.ask('/api/notice/apply_add', { general_type: 5, reson: '盘点', audit_id, extend_info: { ...late, ...more } })
  expect(claim().msg).toBe(OVERTIME_TOO_LONG)
  // As the form proposes it.
  expect(claim({ work_end_time: '20:40', work_time_total: 2.2 }).status).toBe(0)

  await app.open(paths.add, { type: 2 })
  await tap('请选择报销类型')
  await tap('差旅费')
  await type('请输入金额', '120.5')
  for (const _ of [1, 2]) await tap('差旅费', document.querySelector('.pop-body')!)
  expect((find('请输入金额') as HTMLInputElement).value).toBe('120.5')
})

test('an order that was paid meanwhile can be taken off its request', async () => {
  const app = await openApp()
  const { id, suppliers_id, extend_info } = file(app, 4, purchasePayment(app, 2))
  const [paid, open] = extend_info.orders!
  paySupplier(owner(app.service), suppliers_id as number, { price: toFen(paid!.amount), pay_name: '现金', orders: [paid!.id] })
  await app.open(paths.edit, { order_information_index: id })
  await tap('保存')
  expect(toastText()).toBe('有采购单已不能请款，请重新选择')
  await tap(`${paid!.order_sn}、${open!.order_sn}`)
  await tap(paid!.order_sn, document.querySelector('.pop-body')!)
  await tap('确定')
  await tap('保存')
  expect(app.ask('/api/notice/apply_info', { id }).data).toMatchObject({ bx_money: open!.amount, extend_info: { orders: [open] } })
})

test('whoever asks for money for a supplier reads what no payment uses of his advance', async () => {
  const app = await openApp()
  const { buy, records, suppliers_id } = buying(app.service)
  const pay = (amounts: object) =>
    app.ask('/api/supplier_purchase/batch_confirm_pay', { suppliers_id, pay_list: `${buy().id}_200`, pay_type: 'cash', ...amounts })
  pay({ bill_type: FORM_PURPOSES.advance.code, total_pay_price: 500, auto_audit: 1 })
  pay({ total_pay_price: 20, advance_price: 180 })
  await app.open(paths.add, { type: 4 })
  await tap('请选择收款单位')
  await tap(records.need(Suppliers, suppliers_id).suppliers_name)
  await tap('确定')
  expect(seen()).toContain('还有 ¥120.00 没有用')
})

test('a request is withdrawn at a tap; where that comes too late, its card shows how it stands', async () => {
  const app = await openApp()
  const { id } = file(app, 3, { ty_type: '借用样品' })
  await app.open(paths.list)
  await tap('撤回', card('借用样品'))
  expect(modalText()).toBe('已撤回')
  await tap('确定')
  await tap('重新提交', card('借用样品'))
  await tap('确定')
  named(app.service, '刘芳').ask('/api/notice/apply_edit', { id, ...REQUEST_STEP.pass })
  await tap('撤回', card('借用样品'))
  expect(modalText()).toBe('申请已通过')
  await tap('确定')
  expect(card('借用样品').textContent).toContain('刘芳(已通过)')
})

test('a request that was withdrawn while its approver thought about it leaves the queue', async () => {
  const app = await openApp()
  const id = fares(app, '加急送样')
  await app.open(paths.list, { currentTab: 2 })
  await tap('通过', card('加急送样'))
  named(app.service, '李想').ask('/api/notice/apply_edit', { id, ...REQUEST_STEP.withdraw })
  await tap('通过')
  expect(toastText()).toBe('申请已撤回')
  await tap('取消')
  expect(seen()).not.toContain('加急送样')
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
  await tap('确认已付款')
  expect(toastText()).toBe('请选择付款方式')
  await tap('网银')
  await tap('请选择付款账号')
  await tap('尾号6620')
  await tap('确认已付款')
  expect(app.ask('/api/notice/apply_info', { id }).data.extend_info.pay_log).toMatchObject([
    { is_pay: 1, pay_type: 3, agent_name: '黄丽娟' },
  ])
  expect(seen()).not.toContain('加急送样')
  checkBooks(app.service)
})

test('whoever confirms a sum that others have paid a part of meanwhile is asked whether it has gone', async () => {
  const app = await openApp()
  const shop = buying(app.service)
  const order = shop.buy().id
  const reason = app.ask('/api/finance/expenses_cate').data[0]!.id
  const clerk = named(app.service, '李想')
  const request = { general_type: 4, reson: '货款', audit_id: owner(app.service).user_id, suppliers_id: shop.suppliers_id }
  const { id } = clerk.ask('/api/notice/apply_add', { ...request, bx_money: 200, qk_type: { reason, orders: [order] } }).data as {
    id: number
  }
  app.ask('/api/notice/apply_edit', { id, ...REQUEST_STEP.pass })
  await app.open(paths.paymentDetails, { order_information_index: id })
  await tap('确认付款')
  for (const step of ['现金', '请选择经办人', '黄丽娟', '确定', '请选择付款时间', '确定']) await tap(step)
  app.ask('/api/supplier_purchase/confirm_pay', {
    id: order,
    pay_name: '现金',
    cash_price: 50,
    advance_price: 0,
    asked_requests: String(id),
  })
  const owed = shop.payable()
  await tap('确认已付款')
  expect(modalText()).toBe('单据现在只剩¥150.00待付，多付的¥50.00先抵供货商的其他应付款，余下的记为余款。确定已经付了¥200.00吗？')
  await tap('取消')
  expect([shop.payable(), seen()]).toEqual([owed, expect.stringContaining('¥150.00')])
  await tap('确认已付款')
  await tap('确定')
  expect(owed - shop.payable()).toBe(200)
})

test('a reason that did not get through stays for the next try', async () => {
  const app = await openApp()
  const id = fares(app, '加急送样')
  await app.open(paths.list, { currentTab: 2 })
  app.stubs['/api/notice/apply_edit'] = () => ({ status: -1, msg: '请稍后再试', data: '' })
  await tap('拒绝', card('加急送样'))
  await type('请输入拒绝理由', '没有发票')
  await tap('拒绝')
  expect(toastText()).toBe('请稍后再试')
  delete app.stubs['/api/notice/apply_edit']
  app.service.store.company(1).edit(ApprovalRequests, id, { reson: '送样' })
  await tap('拒绝')
  expect([modalText(), toastText()]).toEqual([undefined, '单据已被修改，请重新查看'])
  await tap('拒绝', card('送样'))
  await tap('拒绝')
  expect(latest(app, '3').audit).toMatchObject([{ audit_status: '已拒绝', audit_ps: '没有发票' }])
})

test('another payee takes the orders and the account of the former one away', async () => {
  const app = await openApp()
  const { id, extend_info } = file(app, 4, purchasePayment(app))
  await app.open(paths.edit, { order_information_index: id })
  expect(seen()).toContain(extend_info.orders![0]!.order_sn)
  await tap(extend_info.suppliers_name!)
  await tap(app.ask('/api/suppliers/get_list').data.find((each) => each.suppliers_name !== extend_info.suppliers_name)!.suppliers_name)
  await tap('确定')
  await tap('保存')
  expect(toastText()).toBe('采购单必选喔~')
  expect((find('选择或输入账号') as HTMLInputElement).value).toBe('')
})

test('a vehicle request in which nobody has typed is left unasked, also where its categories come late', async () => {
  const app = await openApp(paths.list)
  let arrive = () => {}
  app.stubs['/api/finance/expenses_cate'] = (_, ask) => new Promise((answer) => (arrive = () => answer(ask())))
  await app.open(paths.add, { type: REQUEST_KIND.vehicle })
  await tap('起始里程')
  arrive()
  await settle()
  pressBack()
  await settle()
  expect([modalText(), path()]).toEqual([undefined, paths.list])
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
