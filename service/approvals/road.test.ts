import { beforeEach, expect, test } from 'vitest'
import { DRAFT, paidFromText, REQUEST_STEP } from '@/contract/approvals'
import { FORM_PURPOSES } from '@/contract/finance'
import { sumOf } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { timeText } from '@/contract/time'
import { balancesOf, checkBooks } from '../books/check/check-books'
import { MoneyLedger, PayAccounts } from '../books/tables/money'
import { CompanyCars } from '../cars/tables'
import type { Service } from '../core/service'
import { Accounts } from '../core/session'
import { buying } from '../purchasing/fixture'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { SupplierAccounts } from '../suppliers/tables'
import { colleague, named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { ApprovalRequests, ApprovalSteps } from './tables'

type Somebody = ReturnType<typeof owner>
let service: Service
let admin: Somebody, a: Somebody, b: Somebody, c: Somebody
let category: number
beforeEach(() => {
  service = sampleService()
  ;[admin, a, b, c] = [owner(service), colleague(service), colleague(service), colleague(service)]
  category = a.ask('/api/finance/expenses_cate').data[0]!.id
  return () => {
    checkBooks(service)
    service.close()
  }
})

const fares = (more: object = {}) => ({
  general_type: 2,
  reson: '车费',
  day: 0,
  audit_id: `${b.user_id},${admin.user_id}`,
  read_id: `${c.user_id}`,
  image: [],
  bx_type: `${category}_120.50`,
  bx_money: '120.50',
  apply_time: timeText(),
  ...more,
})
const send = (more?: object) => a.ask('/api/notice/apply_add', fares(more))
function file(more?: object) {
  const { status, msg, data } = send(more)
  expect(status, msg).toBe(0)
  return data.id
}
const step = (who: Somebody, name: keyof typeof REQUEST_STEP, id: number, audit_ps = '') =>
  who.ask('/api/notice/apply_edit', { id, ...REQUEST_STEP[name], audit_ps }).status
const approved = (more: object) => {
  const id = file({ ...more, audit_id: b.user_id })
  step(b, 'pass', id)
  return id
}
const info = (id: number, who = a) => who.ask('/api/notice/apply_info', { id }).data
const listed = (who: Somebody, type: string, more = {}) =>
  who.ask('/api/notice/apply_list', { page: '1', type, ...more }).data.map(({ id }) => id)
const figures = (who: Somebody) => who.ask('/api/supplier/get_info').data
const expenses = () => Number(figures(admin).y_expenses_money)
const pay = (who: Somebody, id: number, pay_money: string, more = {}) =>
  who.ask('/api/notice/confirm_pay_save', {
    id,
    pay_time: timeText(),
    pay_type: 0,
    agent: admin.ask('/api/finance/agent_list', { page: 1 }).data[0]!.agent_id,
    pay_money,
    pay_number: 0,
    ...more,
  }).status

test('a copy that nobody has read yet stands above newer ones', () => {
  const ids = [1, 2, 3].map((day) => file({ reson: `第${day}天` }))
  for (const id of ids.slice(1)) info(id, c)
  expect(listed(c, '4')).toEqual([ids[0], ids[2], ids[1]])
})

test('a reimbursement is filed, passed in order, read and paid once', () => {
  const before = expenses()
  const id = file()
  expect(send({ audit_id: '' }).status).toBe(-1)

  expect(listed(b, '2')).toEqual([id])
  expect(figures(b).audit_number).toBe(1)
  expect(step(admin, 'pass', id)).toBe(-1)

  expect([step(b, 'pass', id, '同意'), step(b, 'pass', id), step(admin, 'pass', id, '同意')]).toEqual([1, -1, 1])
  expect(info(id).audit.map((each) => each.audit_status)).toEqual(['已通过', '已通过'])
  expect(info(id).extend_info.pay_log).toMatchObject([{ pay_money: '120.50', agent: -1 }])
  expect(expenses()).toBe(before)

  expect(figures(c).read_number).toBe(1)
  info(id, c)
  expect(figures(c).read_number).toBe(0)
  expect([listed(c, '4'), listed(c, '4', { unread_message: '1' })]).toEqual([[id], []])

  expect(figures(admin).pay_audit_number).toBe(listed(admin, '5', { limit: 100 }).length)
  expect(a.ask('/api/notice/apply_list', { type: '5' }).status).toBe(-1)
  expect([pay(a, id, '120.50'), pay(admin, id, '120'), pay(admin, id, '120.50', { agent: -1 })]).toEqual([-1, -1, -1])
  expect(pay(admin, id, '120.50')).toBe(1)
  expect(expenses()).toBeCloseTo(before + 120.5)

  const paid = balancesOf(admin.records)
  expect([pay(admin, id, '120.50'), admin.ask('/api/notice/apply', { id }).status, step(admin, 'cancel', id)]).toEqual([-1, -1, -1])
  expect(balancesOf(admin.records)).toEqual(paid)
})

test('a draft is its writer’s alone until it is sent', () => {
  const id = file({ status: 'draft' })
  expect([listed(a, '7'), listed(a, '1'), listed(b, '2'), listed(c, '4')]).toEqual([[id], [], [], []])
  expect([b, admin].map((who) => who.ask('/api/notice/apply_info', { id }).status)).toEqual([-1, -1])
  expect(a.ask('/api/notice/self_edit', fares({ id, status: '' })).status).toBe(0)
  expect(listed(b, '2')).toEqual([id])
  expect(a.ask('/api/notice/del_genral', { id }).status).toBe(-1)
  const other = file({ status: 'draft', reson: '再说' })
  expect([b, a].map((who) => who.ask('/api/notice/del_genral', { id: other }).status)).toEqual([-1, 1])
})

test('the applicant withdraws, changes and sends again; a refusal ends the request', () => {
  const id = file()
  expect([step(b, 'withdraw', id), step(a, 'withdraw', id), step(b, 'pass', id)]).toEqual([-1, 1, -1])
  expect(info(id).audit[0]!.audit_status).toBe('已撤回')
  expect([b, a].map((who) => who.ask('/api/notice/self_edit', fares({ id, reson: '打车' })).status)).toEqual([-1, 0])
  expect(listed(a, '1', { audit_status: '-2', keyword: '打车' })).toEqual([id])
  expect([step(a, 'again', id), step(a, 'again', id), step(b, 'pass', id)]).toEqual([1, -1, 1])
  expect(a.ask('/api/notice/self_edit', fares({ id })).status).toBe(-1)
  step(admin, 'refuse', id, '缺发票')
  expect(listed(b, '3', { audit_status: '-1', audit_ps: '发票', uid: a.user_id })).toEqual([id])
  step(a, 'again', id)
  expect(info(id).audit).toMatchObject([{ audit_status: '待审批' }, { audit_status: '待审批', audit_ps: '' }])
})

test('a pass is taken back only while no later approver has decided', () => {
  const id = file()
  const revoke = (who: Somebody) => who.ask('/api/notice/apply', { id }).status
  for (const who of [b, admin]) step(who, 'pass', id)
  expect([revoke(b), revoke(a), revoke(admin)]).toEqual([-1, -1, 1])
  expect(pay(admin, id, '120.50')).toBe(-1)
  expect([revoke(b), step(c, 'cancel', id), step(b, 'pass', id), step(b, 'cancel', id), step(a, 'again', id)]).toEqual([1, -1, 1, 1, -1])
})

test.each([
  ['purchase', '/api/supplier_purchase/order_detail'],
  ['sale', '/api/order/order_detail'],
] as const)('whoever decides on a payment reads the %s that it is for, and no other', (what, path) => {
  const { buy, suppliers_id } = buying(service)
  const [one, two] = service.store.company(1).find(SalesOrders, { where: { order_status: ORDER_STATE.done }, limit: 2 })
  const [named, other] = what === 'sale' ? [one!.id, two!.id] : [buy().id, buy().id]
  const matter =
    what === 'sale'
      ? { general_type: 8, customer_id: one!.customer_id, bx_money: one!.order_amount / 100 }
      : { general_type: 4, suppliers_id, bx_money: 200 }
  const request = fares({ ...matter, qk_type: { reason: category, orders: [named] }, audit_id: `${c.user_id},${b.user_id}` })
  const { id } = c.ask('/api/notice/apply_add', { ...request, status: DRAFT }).data
  expect([b, c].map((who) => who.ask(path, { order_id: named }).status)).toEqual([-1, -1])
  // Nor does anybody give themselves the right.
  c.ask('/api/notice/self_edit', { ...request, id, status: '' })
  expect([b, c].map((who) => who.ask(path, { order_id: named }).status)).toEqual([1, -1])
  step(c, 'withdraw', id)

  file({ ...matter, qk_type: { reason: category, orders: [named] } })
  const reads = (who: Somebody) => [named, other].map((order_id) => who.ask(path, { order_id }).status)
  expect([b, c].map(reads)).toEqual([
    [1, -1],
    [-1, -1],
  ])
})

test('outsiders read a request only with a right, and change nothing of it', () => {
  const [money, general] = [file(), file({ general_type: 3, ty_type: '用章' })]
  const reads = (who: Somebody) => [money, general].map((id) => who.ask('/api/notice/apply_info', { id }).status)
  const outsider = colleague(service)
  expect([outsider, colleague(service, 'finance.read'), colleague(service, 'office.write')].flatMap(reads)).toEqual([-1, -1, 1, -1, 1, 1])
  expect(outsider.ask('/api/notice/one_apply_list', { admin_id: a.user_id }).status).toBe(-1)

  const remark = { id: info(money).audit[0]!.id, audit_ps: '先看发票' }
  expect([a, b].map((who) => who.ask('/api/notice/change_ps', remark).status)).toEqual([-1, 0])
  const copy = { id: money, read_id: `${outsider.user_id},${c.user_id}` }
  expect([outsider, b].map((who) => who.ask('/api/notice/add_read', copy).status)).toEqual([-1, 1])
  expect(info(money, outsider).read).toHaveLength(2)
})

test('the older forms name no kind, and blank or repeated approvers count for nothing', () => {
  const leave = {
    general_type: '',
    bx_type: '',
    bx_money: '',
    qj_type: 'bj',
    day: '1.5',
    start_time: '2026-3-2 8:30',
    end_time: '2026-03-03',
  }
  const id = file({ ...leave, audit_id: `,${b.user_id},,${b.user_id}` })
  expect(info(id)).toMatchObject({ general_type: 1, qj_type: '病假', day: 1.5, start_time: '2026-03-02 08:30', audit: [{}] })
  expect(a.ask('/api/notice/self_edit', fares({ id })).status).toBe(-1)
  expect([send({ ...leave, end_time: '2026-03-01' }).status, send({ ...leave, audit_id: ',' }).status]).toEqual([-1, -1])
})

test('a purchase payment pays its own orders, and no order is asked for twice', () => {
  const { buy, suppliers_id, payable } = buying(service)
  const [older, chosen] = [buy().id, buy().id]
  const offered = () => a.ask('/api/notice/get_last_order', { suppliers_id }).data
  expect(offered()[0]).toMatchObject({ id: chosen, amount: '200.00' })
  const request = {
    general_type: 4,
    bx_type: '',
    suppliers_id,
    bx_money: 200,
    qk_type: JSON.stringify({ reason: category, orders: [chosen] }),
  }
  expect([0, -200, 300].map((bx_money) => send({ ...request, bx_money }).status)).toEqual([-1, -1, -1])

  const first = file(request)
  step(a, 'withdraw', first)
  const id = approved(request)
  expect(offered()[0]!.id).toBe(older)
  expect([send({ ...request, reson: '又一次' }).status, step(a, 'again', first)]).toEqual([-1, -1])

  const [owed, spent] = [payable(), expenses()]
  const bank = admin.ask('/api/finance/get_pay_info', { pay_type: 'bank' }).data as Parameters<typeof paidFromText>[0][]
  expect(pay(admin, id, '200', { pay_type: 3 })).toBe(-1)
  expect(pay(admin, id, '200', { pay_type: 3, pay_name: paidFromText(bank[1]!) })).toBe(1)
  expect([payable(), expenses()]).toEqual([expect.closeTo(owed - 200), spent])
  expect([older, chosen].map((each) => admin.records.need(PurchaseOrders, each).open)).toEqual([20000, 0])
  expect(admin.records.need(PayAccounts, admin.records.first(MoneyLedger)!.account_id).account_number).toBe(bank[1]!.account_number)
  expect(admin.ask('/api/finance/qk_list', { page: 1 }).data[0]).toMatchObject({ id, extend_info: { apply_payer: 'admin' } })
})

test('nobody but the owner approves money alone, and a supplier is paid only to an account of its own', () => {
  const own = { audit_id: a.user_id }
  const id = file({ general_type: 3, ty_type: '用章', ...own })
  expect([send(own).status, step(a, 'pass', id)]).toEqual([-1, 1])
  const both = file({ audit_id: `${a.user_id},${b.user_id}` })
  expect([a, b].map((who) => step(who, 'pass', both))).toEqual([1, 1])
  expect(admin.ask('/api/notice/apply_add', fares({ audit_id: admin.user_id })).status).toBe(0)
  const lent = { general_type: 9, extend_info: { borrowinger: b.user_id } }
  expect([send({ ...lent, audit_id: b.user_id }).msg, send(lent).status]).toEqual([expect.stringContaining('借支人以外'), 0])
  expect(admin.ask('/api/notice/apply_add', fares({ ...lent, audit_id: b.user_id })).status).toBe(0)
  // One that was filed before this rule.
  const older = file()
  for (const { id } of info(older).audit.slice(1)) admin.records.remove(ApprovalSteps, id)
  admin.records.change(ApprovalSteps, info(older).audit[0]!.id, { user_id: a.user_id })
  admin.records.change(ApprovalRequests, older, { waits_for: a.user_id })
  expect(step(a, 'pass', older)).toBe(-1)

  const { buy, suppliers_id } = buying(service)
  const request = { general_type: 4, suppliers_id, bx_money: 200, qk_type: { reason: category, orders: [buy().id] } }
  const { account_number } = a.ask('/api/suppliers/account_list', { suppliers_id }).data[0]!
  expect(send({ ...request, account: '6666' }).status).toBe(-1)
  const accepted = file({ ...request, account: account_number })
  for (const who of [b, admin]) step(who, 'pass', accepted)
  const { bankaccount_id } = admin.records.first(SupplierAccounts, { suppliers_id }, ['id'])!
  expect(info(accepted).extend_info.account_gone).toBe(undefined)
  admin.records.change(SupplierAccounts, bankaccount_id, { account_number: '7777' })
  // Whoever pays reads it first. What has gone there all the same is booked.
  expect([info(accepted).extend_info.account_gone, pay(admin, accepted, '200')]).toEqual([1, 1])
})

test('a request that was refused or withdrawn after a first pass can be changed, also to other approvers', () => {
  const edit = (id: number, more: object) => a.ask('/api/notice/self_edit', fares({ id, ...more })).status
  const ids = ['refuse', 'withdraw'].map((end) => {
    const id = file({ reson: end })
    step(b, 'pass', id)
    expect(edit(id, { reson: '改' })).toBe(-1)
    expect(step(end === 'refuse' ? admin : a, end as 'refuse', id, '改成80')).toBe(1)
    return id
  })
  admin.records.change(Accounts, b.user_id, { is_enabled: 0 })
  for (const id of ids) {
    expect([step(a, 'again', id), edit(id, { bx_type: `${category}_80`, bx_money: 80, audit_id: admin.user_id })]).toEqual([-1, 0])
    expect([step(a, 'again', id), step(admin, 'pass', id)]).toEqual([1, 1])
    expect(info(id)).toMatchObject({ bx_money: '80.00', audit_status: '已通过' })
  }
})

test('a request whose orders were paid otherwise is settled, and asks for nothing', () => {
  const { buy, suppliers_id, payable } = buying(service)
  const before = Number(admin.ask('/api/suppliers/detail', { suppliers_id }).data.waiting_price)
  buy()
  const order = buy().id
  const id = approved({ general_type: 4, suppliers_id, bx_money: 200, qk_type: { reason: category, orders: [order] } })
  const toPay = () => admin.ask('/api/notice/apply_list', { page: 1, type: '5' }).data.some((request) => request.id === id)
  const waiting = () => admin.ask('/api/suppliers/detail', { suppliers_id }).data.waiting_price!
  expect([toPay(), Number(waiting()) - before]).toEqual([true, 200])
  const arrears_price = payable().toFixed(2)
  const payment = { suppliers_id, pay_name: '现金', price: payable(), arrears_price }
  // All that is owed, or the very sum of the request.
  for (const price of [payable(), 200])
    expect(admin.ask('/api/suppliers/pay', { ...payment, price }).msg).toContain('已有付款单或请款待处理')
  // That pays what was asked for, though another order is older.
  expect(admin.ask('/api/suppliers/pay', { ...payment, price: 200, waiting_price: waiting() }).status).toBe(1)
  expect([toPay(), Number(waiting()), info(id).extend_info.pay_log]).toMatchObject([false, before, [{ settled: 1 }]])
  buy()
  const owed = payable()
  expect([pay(admin, id, '200'), payable(), step(admin, 'cancel', id), info(id).bx_money]).toEqual([-1, owed, -1, '200.00'])
  // Whoever has paid it all the same can say so: the money has left.
  expect([pay(admin, id, '200', { surplus_price: '200.00' }), payable()]).toEqual([1, owed - 200])
})

test('what was approved is paid as far as it is still owed', () => {
  const { buy, suppliers_id, payable } = buying(service)
  const order = buy().id
  const before = payable()
  const id = approved({ general_type: 4, suppliers_id, bx_money: 200, qk_type: { reason: category, orders: [order] } })
  const payment = { id: order, pay_name: '现金', cash_price: '6', advance_price: 0 }
  const question = admin.ask('/api/supplier_purchase/confirm_pay', payment)
  expect(question).toMatchObject({ status: -1, msg: expect.stringMatching(/已由.*请款，等待付款/) })
  expect(admin.ask('/api/supplier_purchase/batch_confirm_pay', { suppliers_id, pay_list: `${order}_6`, pay_type: 'cash' }).msg).toBe(
    question.msg,
  )
  expect(admin.ask('/api/supplier_purchase/confirm_pay', { ...payment, ...Object(question.data) }).status).toBe(1)
  expect(info(id).extend_info.pay_log).toMatchObject([{ pay_money: '194.00', asked_money: '200.00' }])
  // Whoever has paid all of it is asked first.
  expect([pay(admin, id, '200'), pay(admin, id, '194')]).toEqual([-1, 1])
  expect([before - payable(), info(id).extend_info.pay_log[0]!.pay_money]).toEqual([200, '194.00'])
})

test('whoever has paid the sum that he read can say so, though a colleague has paid a part of it since', () => {
  const { buy, suppliers_id, payable } = buying(service)
  const order = buy().id
  const before = payable()
  const id = approved({ general_type: 4, suppliers_id, bx_money: 200, qk_type: { reason: category, orders: [order] } })
  for (const cash_price of ['6', '4']) {
    const payment = { id: order, pay_name: '现金', cash_price, advance_price: 0, asked_requests: id }
    expect(admin.ask('/api/supplier_purchase/confirm_pay', payment).status).toBe(1)
  }
  expect(['201', '189', '194'].map((read) => pay(admin, id, read))).toEqual([-1, -1, -1])
  expect([pay(admin, id, '194', { surplus_price: '4.00' }), before - payable()]).toEqual([1, 204])
})

test('a request leaves those of its orders that a payment form is about to pay', () => {
  const { buy, suppliers_id } = buying(service)
  const orders = [buy().id, buy().id]
  const id = approved({ general_type: 4, suppliers_id, bx_money: 400, qk_type: { reason: category, orders } })
  const form = { suppliers_id, pay_list: `${orders[0]}_200`, pay_type: 'cash', asked_requests: id }
  expect([admin.ask('/api/supplier_purchase/batch_confirm_pay', form).status, pay(admin, id, '200')]).toEqual([1, 1])
  expect(orders.map((each) => admin.records.need(PurchaseOrders, each).open)).toEqual([20_000, 0])
})

test('what a supplier got in advance is told wherever he is about to be paid', () => {
  const { buy, purchase, line, suppliers_id } = buying(service)
  const paid = { suppliers_id, pay_list: `${buy().id}_200`, pay_type: 'cash', bill_type: FORM_PURPOSES.advance.code, total_pay_price: 300 }
  expect(admin.ask('/api/supplier_purchase/batch_confirm_pay', { ...paid, auto_audit: 1 }).status).toBe(1)
  const id = approved({ general_type: 4, suppliers_id, bx_money: 200, qk_type: { reason: category, orders: [buy().id] } })
  expect(info(id).extend_info.supplier_advance).toBe('100.00')
  const order_id = purchase(line(), { pay_type: 1, pay_way: 1 }).data.id
  const { pays } = admin.ask('/api/supplier_purchase/order_detail', { order_id }).data
  expect(pays).toMatch(/^¥200\.00.*另有预付款 ¥100\.00 没有抵扣$/)
  // A payment that waits for review uses it.
  const using = { suppliers_id, pay_list: `${buy().id}_100`, pay_type: 'cash', total_pay_price: 0, advance_price: 100 }
  expect(admin.ask('/api/supplier_purchase/batch_confirm_pay', using).status).toBe(1)
  expect(info(id).extend_info.supplier_advance).toBe(undefined)
  expect(admin.ask('/api/supplier_purchase/order_detail', { order_id }).data.pays).not.toContain('预付款')
})

test('who was lent money claims his costs of it from petty cash, and does not leave with it unseen', () => {
  expect(pay(admin, approved({ general_type: 9, extend_info: { borrowinger: a.user_id } }), '120.50')).toBe(1)
  admin.ask('/api/finance/petty_cash_add', { price: 120.5 })
  const stopped = (is_enabled: 0 | 1) => admin.ask('/api/admin/admin_enabled', { user_id: a.user_id, is_enabled }).msg
  const id = approved({})
  expect(info(id, admin).extend_info.loan_advice).toContain('借支¥120.50，花掉的从“备用金”报销')
  expect([pay(admin, id, '120.50'), pay(admin, id, '120.50', { pay_type: 4 })]).toEqual([-1, 1])
  expect(stopped(0)).toMatch(/他在\d{4}-\d\d-\d\d借支¥120\.50，请先核对、收回/)
})

test('what a colleague gave back in cash is known to nobody: each loan is asked about once', () => {
  let claims = 0
  const claim = (more = {}) => pay(admin, approved({ reson: `第${++claims}次` }), '120.50', more)
  const lend = (pay_time?: string) => {
    const loan = approved({ general_type: 9, extend_info: { borrowinger: a.user_id }, reson: `第${++claims}次` })
    pay(admin, loan, '120.50', pay_time && { pay_time })
  }
  const told = () => info(approved({ reson: `第${++claims}次` }), admin).extend_info.loan_advice?.match(/借支/g)?.length
  lend()
  expect([claim(), told(), claim({ loans: '1' }), claim(), told()]).toEqual([-1, 1, 1, 1, undefined])
  lend('2026-01-05 09:00:00')
  lend()
  expect([claim({ loans: '1' }), told()]).toEqual([-1, 2])
})

test('what is paid for a sales order is asked for once', () => {
  const { id: order, customer_id } = admin.records.first(SalesOrders, { order_status: ORDER_STATE.done })!
  const request = { general_type: 8, bx_money: '', customer_id, qk_type: { reason: category, orders: [order] } }
  const offered = (more = {}) => a.ask('/api/notice/get_customer_last_order', { customer_id, ...more }).data.some(({ id }) => id === order)
  const [resting, id] = [file({ ...request, status: 'draft' }), file(request)]
  const again = () => [send({ ...request, reson: '又一次' }).status, step(a, 'again', resting), offered()]
  expect([again(), offered({ id })]).toEqual([[-1, -1, false], true])
  for (const who of [b, admin]) step(who, 'pass', id)
  expect(pay(admin, id, info(id).bx_money)).toBe(1)
  expect(again()).toEqual([-1, -1, false])
})

test('a car’s costs and a sales payment are expenses, an advance is not', () => {
  const sale = admin.records.first(SalesOrders, { order_status: ORDER_STATE.done })!
  const advance = { general_type: 9, extend_info: { borrowinger: c.user_id } }
  const cases: [fields: object, amount: number, party: string][] = [
    [
      { general_type: 7, extend_info: { car_id: admin.records.first(CompanyCars)!.id, bx_type: `${category}_0.1,${category}_0.2` } },
      30,
      'expense',
    ],
    [
      { general_type: 8, bx_money: '', customer_id: sale.customer_id, qk_type: { reason: category, orders: [sale.id] } },
      sale.order_amount,
      'expense',
    ],
    [advance, 12050, 'own'],
  ]
  for (const [fields, amount, party] of cases) {
    expect(pay(admin, approved(fields), String(amount / 100))).toBe(1)
    expect(admin.records.first(MoneyLedger)).toMatchObject({ amount: -amount, party })
  }
  expect(['0', '-5'].map((bx_money) => send({ ...advance, bx_type: `${category}_${bx_money}`, bx_money }).status)).toEqual([-1, -1])
  expect(send({ bx_type: `${category}_`, bx_money: '' }).msg).toBe('报销金额必须大于0')
})

test('an advance that comes back through petty cash pays the claim of it: only what was spent is gone', () => {
  const money = () => sumOf(admin.records.find(PayAccounts), ({ balance }) => balance) / 100
  const before = [money(), expenses()]
  expect(pay(admin, approved({ general_type: 9, extend_info: { borrowinger: a.user_id } }), '120.50')).toBe(1)
  admin.ask('/api/finance/petty_cash_add', { price: '120.50' })
  expect(pay(admin, approved({ bx_type: `${category}_100`, bx_money: 100 }), '100.00', { pay_type: 4 })).toBe(1)
  expect([before[0]! - money(), expenses() - before[1]!]).toEqual([100, 100].map((spent) => expect.closeTo(spent)))
})

test('an applicant adds no category, and claims a car’s costs also where finance has deleted one', () => {
  expect(a.ask('/api/finance/expenses_cate_add', { cate_name: '红包' }).status).toBe(-1)
  expect(named(service, 'admin城东').ask('/api/finance/expenses_cate').data).toContainEqual(
    expect.objectContaining({ cate_name: '差旅费' }),
  )
  expect(send({ bx_type: '0_50' }).status).toBe(-1)
  const extend_info = { car_id: admin.records.first(CompanyCars, {})!.id, bx_type: '0_300,0_,0_80,0_' }
  const { bx_money, extend_info: stored } = info(file({ general_type: 7, extend_info }))
  expect([bx_money, stored.bx_type_array![2]]).toEqual(['380.00', { id: 0, cate_name: '保养费', cate_price: '80' }])
})

test('somebody else grants leave; copies hear what becomes of it, and stopping an account tells what waits for it', () => {
  const leave = (more: object) =>
    send({ general_type: 1, qj_type: 'sj', bx_type: '', day: '', start_time: '2026-03-02 09:00', end_time: '2026-03-10 18:00', ...more })
  expect(leave({ audit_id: a.user_id }).msg).toBe('请假和加班的申请，请选择本人以外的审批人')
  const { id } = leave({}).data
  expect(info(id).day).toBe(9)
  const isNews = () => {
    const before = listed(c, '4', { unread_message: '1' }).includes(id)
    info(id, c)
    return before
  }
  expect([isNews(), isNews()]).toEqual([true, false])
  step(b, 'pass', id)
  expect(isNews()).toBe(false)
  step(admin, 'pass', id)
  expect(isNews()).toBe(true)
  step(a, 'cancel', id)
  expect(isNews()).toBe(true)

  const kept = { audit_id: `${b.user_id},${c.user_id}`, read_id: '' }
  const draft = leave({ ...kept, status: DRAFT }).data.id
  leave(kept)
  for (const left of [b, c])
    expect(admin.ask('/api/admin/admin_enabled', { user_id: left.user_id, is_enabled: 0 }).msg).toContain(
      `1份申请等他审批，请申请人改选审批人：${a.user_name}的请假`,
    )
  const sent = a.ask('/api/notice/self_edit', {
    ...fares(kept),
    id: draft,
    general_type: 1,
    qj_type: 'sj',
    start_time: '2026-03-02',
    end_time: '2026-03-02',
    status: '',
  })
  expect(sent.msg).toBe(`审批人${b.user_name}的账号已停用`)
})
