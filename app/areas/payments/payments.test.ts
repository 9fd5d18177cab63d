import { expect, test } from 'vitest'
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { dialogs } from '@/app/platform/dialogs'
import { readAgain } from '@/app/platform/page-stack'
import { money, moneyText } from '@/contract/money'
import type { ReceiptRow } from '@/contract/payments'
import { checkBooks } from '@/service/books/check/check-books'
import { Customers, Suppliers } from '@/service/books/tables/parties'
import { PaymentForms } from '@/service/books/tables/settlement'
import { addCustomer } from '@/service/customers/register'
import { buying } from '@/service/purchasing/fixture'
import { SalesOrders } from '@/service/sales-orders/tables'
import { paths } from './paths'

const fill = (label: string, value: string, within: ParentNode = document) =>
  type(label, value, within.querySelector(`input[aria-label='${label}']`)!.parentElement!)
const card = (text: string) => [...document.querySelectorAll<HTMLElement>('article')].find((each) => each.textContent.includes(text))!
const sentTo = (app: Awaited<ReturnType<typeof openApp>>, endpoint: string) => app.requests.findLast((each) => each.path === endpoint)?.body

test('finance collects on several documents, corrects the form, passes it and takes it back', async () => {
  const app = await openApp(paths.receipt)
  expect([toastText(), seen().includes('请先选择客户')]).toEqual([undefined, true])
  const records = app.service.store.company(1)
  const order = records.first(SalesOrders, { order_status: 4, open: { above: 10_000 } })!
  const owed = () => records.get(Customers, order.customer_id)!.arrears
  const before = owed()
  await tap('收款')
  await type('搜索客户名或手机号', order.customer_name)
  await settle(400)
  await tap(order.customer_name)
  await tap('确定')
  await tap('收款')
  expect(toastText()).toBe('请选择要收款的订单')
  await tap(`选择${order.order_sn}`)
  // Nothing is cut from an amount.
  await fill('本次结算金额', '100.001', card(order.order_sn))
  await tap('收款')
  expect(toastText()).toBe('本次结算金额最多两位小数')
  await fill('本次结算金额', '100', card(order.order_sn))
  await tap('收款')
  expect(seen()).toContain(`${order.customer_name} 本次结算 ¥100.00`)
  // A draft never reaches a bank account that is named beside it.
  await tap('汇票类')
  expect(seen()).not.toContain('收款账号')
  await tap('确认收款')
  const request = app.requests.find(({ path }) => path === '/api/order/add_edit_cash_form')!.body
  expect(request).toMatchObject({
    pay_list: `${order.id}_100`,
    back_list: '',
    total_pay_price: '100',
    total_price: '100.00',
    id: '',
    no_audit: 0,
  })

  await app.restart(paths.receiptReview)
  const [form] = app.ask<ReceiptRow[]>('/api/order/cash_form_list', { status: '0' }).data
  const row = () => card(form!.cash_sn)
  const listed = () => app.ask<ReceiptRow[]>('/api/order/cash_form_list', { status: '0' }).data[0]
  async function correct(amount: string) {
    await fill('本次结算金额', amount)
    await tap('保存')
  }
  await tap('查看修改', row())
  const theirs = { ...request, id: form!.id, pay_list: `${order.id}_70`, total_pay_price: '70', total_price: '70.00', note: '现金袋' }
  expect(app.ask('/api/order/add_edit_cash_form', theirs).status).toBe(1)
  await correct('80')
  expect([modalText(), listed()]).toMatchObject([expect.stringContaining('两人都改过'), { total_pay_price: '70.00' }])
  expect(document.querySelector('.pay-row [data-theirs]')!.getAttribute('data-theirs')).toBe('70.00')
  await tap('去核对')
  // The money that was taken changes only where somebody types it.
  await tap('保存')
  expect([modalText(), listed()!.total_pay_price]).toEqual([expect.stringContaining('只结算 ¥70.00'), '70.00'])
  await tap('返回修改')
  expect(listed()!.total_price).toBe('70.00')
  await fill('实收金额', '80')
  await tap('保存')
  expect(listed()).toMatchObject({ id: form!.id, total_pay_price: '80.00', note: '现金袋' })
  await tap('通过', row())
  await tap('确定')
  expect([owed(), row().textContent]).toEqual([before - 8000, expect.stringContaining('已通过')])
  await tap('冲红', row())
  await tap('确定')
  expect([owed(), row().textContent]).toEqual([before, expect.stringContaining('已冲红')])
  await tap('批量通过')
  expect(toastText()).toBe('请先选择收款单')
})

test('finance pays a supplier with a discount; a form that was decided alone stays out of the batch', async () => {
  const app = await openApp(paths.payment)
  const shop = buying(app.service)
  const [one, two] = [shop.buy(), shop.buy()]
  const before = shop.payable()
  await tap('请选择供货商')
  await tap(shop.records.need(Suppliers, shop.suppliers_id).suppliers_name)
  await tap('确定')
  for (const { order_sn } of [one, two]) {
    await tap(`选择${order_sn}`)
    await tap('付款')
    await fill('折扣 %', '90')
    await tap('确认付款')
    expect(card(order_sn).textContent).toContain('付款待审核')
  }
  const sent = sentTo(app, '/api/supplier_purchase/batch_confirm_pay')!
  expect(sent).toMatchObject({ pay_list: `${two.id}_200.00`, total_pay_price: '180', zekou_price: '20', bill_type: '1', pay_form_id: '' })
  // Without it, nobody is asked where a colleague has paid a part.
  expect(sent.arrears_price).toBe('200.00')

  await app.restart(paths.paymentReview)
  const forms = () => app.ask('/api/finance/pay_form_list', { page: 1 }).data
  const stored = forms()
  await tap('查看修改', card(one.order_sn))
  // It is still owed, also where it is taken out of the form.
  await tap(`选择${one.order_sn}`)
  expect(seen()).toContain('多付 ¥180.00，单据却还欠着')
  await tap(`选择${one.order_sn}`)
  await tap('保存')
  expect([sentTo(app, '/api/supplier_purchase/batch_confirm_pay')!.pay_form_id, forms()]).toEqual([stored[1]!.id, stored])

  for (const { cash_sn } of stored.slice(0, 2)) await tap(`选择${cash_sn}`)
  await tap('拒绝', card(two.order_sn))
  await tap('确定')
  await tap('批量通过')
  await tap('确定')
  const state = (at: number) => forms().find(({ id }) => id === stored[at]!.id)!.status
  expect([state(0), state(1), before - shop.payable()]).toEqual([-1, 1, expect.closeTo(200)])
  checkBooks(app.service)
})

test('whoever pays less than a purchase costs says whether the rest is let off', async () => {
  const app = await openApp(paths.payment)
  const shop = buying(app.service)
  const [part, rounded] = [shop.buy(), shop.buy()]
  await tap('请选择供货商')
  await tap(shop.records.need(Suppliers, shop.suppliers_id).suppliers_name)
  await tap('确定')
  const newest = () => app.ask('/api/finance/pay_form_list', { page: 1 }).data[0]
  for (const [{ order_sn }, answer, stored] of [
    [part, '留作欠款', { total_price: '160.00', total_pay_price: '150.00', zekou_price: '10.00' }],
    [rounded, '作为折扣', { total_price: '200.00', total_pay_price: '150.00', zekou_price: '50.00' }],
  ] as const) {
    await tap(`选择${order_sn}`)
    await tap('付款')
    await fill('折扣 %', '95')
    await fill('实付金额', '150')
    await tap('确认付款')
    expect(modalText()).toContain('只结算 ¥160.00')
    // The usual tap lets nothing off.
    expect(document.querySelector('.modal .main')!.textContent).toContain('留作欠款')
    await tap(answer)
    expect(newest()).toMatchObject(stored)
  }
})

test('money that was counted stays what it was where a colleague has paid a part meanwhile', async () => {
  const app = await openApp(paths.payment)
  const { buy, records, suppliers_id } = buying(app.service)
  const [one, two] = [buy(), buy()]
  await tap('请选择供货商')
  await tap(records.need(Suppliers, suppliers_id).suppliers_name)
  await tap('确定')
  for (const { order_sn } of [one, two]) await tap(`选择${order_sn}`)
  await tap('付款')
  app.ask('/api/supplier_purchase/confirm_pay', { id: two.id, cash_price: 200, pay_name: '现金' })
  readAgain()
  await settle()
  expect(seen()).toMatch(/本次结算 ¥200.00.*多付的 ¥200.00 先抵供货商的其他欠款/s)
  await tap('确认付款')
  const sent = { pay_list: `${one.id}_200.00`, total_pay_price: '400' }
  expect(sentTo(app, '/api/supplier_purchase/batch_confirm_pay')).toMatchObject(sent)
})

/** The sheet is open in which a purchase of 200 is paid. */
async function aboutToPay() {
  const app = await openApp(paths.payment)
  const { buy, records, suppliers_id } = buying(app.service)
  const { id, order_sn } = buy()
  await tap('请选择供货商')
  await tap(records.need(Suppliers, suppliers_id).suppliers_name)
  await tap('确定')
  await tap(`选择${order_sn}`)
  await tap('付款')
  return { app, id, order_sn }
}

test('whoever is refused because a colleague has paid a part sees what is left', async () => {
  const { app, id, order_sn } = await aboutToPay()
  app.ask('/api/supplier_purchase/confirm_pay', { id, cash_price: 50, pay_name: '现金' })
  await tap('确认付款')
  expect(toastText()).toContain('只差150.00没有结算')
  await tap('取消')
  expect(card(order_sn).textContent).toContain('待结算金额¥150.00')
})

test('whoever has paid does not read that it may be lost where only the balance did not come anew', async () => {
  const { app } = await aboutToPay()
  app.stubs['/api/suppliers/detail'] = () => Promise.reject(new Error('lost'))
  await tap('确认付款')
  await settle()
  expect([toastText(), modalText()]).toEqual(['付款单已提交，等待审核', '请求超时，请退出重新进入！'])
  await tap('确定')
})

test.each([
  ['its answer got lost', () => Promise.reject(new Error('lost')), '可能已经保存'],
  ['it was refused', () => ({ status: -1, msg: '请选择付款账号' }), '供货商付款：请选择付款账号'],
])('whoever left a payment before %s reads what became of it', async (_, end, told) => {
  const { app } = await aboutToPay()
  let answer = () => {}
  app.stubs['/api/supplier_purchase/batch_confirm_pay'] = () => new Promise<void>((resolve) => (answer = resolve)).then(end)
  await tap('确认付款')
  await tap('取消')
  await tap('离开')
  answer()
  await settle()
  expect(modalText()).toContain(told)
})

test('a form that was edited meanwhile holds the batch up, and has to be ticked again', async () => {
  const app = await openApp()
  const shop = buying(app.service)
  const form = { suppliers_id: shop.suppliers_id, bill_type: '1', pay_type: 'cash', pay_name: '现金' }
  const save = (order: number, amount: number, pay_form_id = 0) =>
    app.ask('/api/supplier_purchase/batch_confirm_pay', { ...form, pay_form_id, pay_list: `${order}_${amount}`, total_pay_price: amount })
  const [one, two] = [shop.buy().id, shop.buy().id]
  const [first, second] = [save(one, 1).data.id, save(two, 1).data.id]
  await app.restart(paths.paymentReview)
  const listed = (id: number) => app.ask('/api/finance/pay_form_list', { page: 1 }).data.find((row) => row.id === id)!
  for (const id of [first, second]) await tap(`选择${listed(id).cash_sn}`)
  save(one, 90, first)
  async function passTicked() {
    await tap('批量通过')
    await tap('确定')
  }
  await passTicked()
  expect([toastText(), listed(first).status, listed(second).status]).toEqual(['单据已被修改，请重新查看', 0, 0])
  expect(seen()).toMatch(/已选 1 张/)
  await passTicked()
  expect([listed(first).status, listed(second).status]).toEqual([0, 1])

  // So is one that a colleague has decided meanwhile, but only once.
  const third = save(shop.buy().id, 1).data.id
  await app.restart(paths.paymentReview)
  for (const id of [first, third]) await tap(`选择${listed(id).cash_sn}`)
  app.ask('/api/finance/pay_form_audit', { id: first, status: '-1' })
  await passTicked()
  expect([listed(third).status, seen().includes('已选 1 张')]).toEqual([0, true])
  await passTicked()
  expect([listed(first).status, listed(third).status]).toEqual([-1, 1])
})

test('whoever pays a supplier is offered what other payments that wait leave of the advance', async () => {
  const app = await openApp()
  const { buy, suppliers_id } = buying(app.service)
  const save = (fields: object) => {
    const { id: order, order_sn } = buy()
    const form = { suppliers_id, pay_type: 'cash', pay_name: '现金', pay_list: `${order}_200`, ...fields }
    return { order_sn, id: app.ask('/api/supplier_purchase/batch_confirm_pay', form).data.id }
  }
  save({ bill_type: '3', total_pay_price: 450, auto_audit: 1 })
  const draws = (advance_price: number) => save({ bill_type: '2', total_pay_price: 200 - advance_price, advance_price })
  const [waits, refused] = [draws(180), draws(50)]
  app.ask('/api/finance/pay_form_audit', { id: refused.id, status: '-1' })
  await app.restart(paths.paymentReview)
  for (const [{ order_sn }, left] of [
    [waits, 250],
    [refused, 70],
  ] as const) {
    await tap('查看修改', card(order_sn))
    expect(seen()).toContain(`预付余额 ${money(left)}`)
    await tap('关闭')
  }
  await app.open(paths.payOrder, { order_information_index: buy().id })
  expect(seen()).toContain('预付 ¥70.00')
})

test('whoever corrects a form that a colleague has passed meanwhile reads that, and is asked to check nothing', async () => {
  const app = await openApp()
  const { buy, suppliers_id } = buying(app.service)
  const { id: order, order_sn } = buy()
  const form = { suppliers_id, pay_list: `${order}_200`, total_pay_price: 200 }
  const { id } = app.ask('/api/supplier_purchase/batch_confirm_pay', form).data
  await app.restart(paths.paymentReview)
  await tap('查看修改', card(order_sn))
  app.ask('/api/finance/pay_form_audit', { id, status: '1' })
  await type('请输入备注', '现金袋')
  await tap('保存')
  expect([toastText(), dialogs.modals]).toEqual(['付款单已经审核，不能修改', []])
})

test('a discount stays on what a colleague has corrected meanwhile', async () => {
  const app = await openApp()
  const { buy, suppliers_id } = buying(app.service)
  const { id: order, order_sn } = buy()
  const save = (amount: number, pay_form_id = 0) =>
    app.ask('/api/supplier_purchase/batch_confirm_pay', {
      suppliers_id,
      pay_form_id,
      pay_list: `${order}_${amount}`,
      total_pay_price: amount,
      zekou: 100,
    })
  const { id } = save(100).data
  await app.restart(paths.paymentReview)
  await tap('查看修改', card(order_sn))
  save(70, id)
  await fill('折扣金额', '10')
  await tap('保存')
  await tap('去核对')
  await tap('保存')
  const stored = app.ask('/api/finance/pay_form_list', { page: 1 }).data.find((form) => form.id === id)
  expect(stored).toMatchObject({ total_price: '70.00', total_pay_price: '60.00', zekou_price: '10.00' })
})

test('the editor keeps a form that is saved untouched, stays on a refusal, and saves none without documents', async () => {
  const app = await openApp()
  const order = app.service.store
    .company(1)
    .find(SalesOrders, { where: { open: { above: 20_000 } } })
    .find(({ form_id }) => !form_id)!
  const fields = { pay_list: `${order.id}_200`, total_pay_price: 180, zekou: 90, zekou_price: 20, pay_type: 'draft', note: '月结' }
  const { id } = app.ask('/api/order/add_edit_cash_form', fields).data
  const info = () => app.ask('/api/order/cash_form_info', { id }).data
  const stored = info()
  await app.open(paths.receiptEdit, { id })
  // The advance that the form uses itself is offered as well.
  expect(sentTo(app, '/api/custom/get_user_info')).toMatchObject({ form_id: id })
  await tap('保存')
  await settle(1000)
  expect([path(), info()]).toEqual([paths.receiptReview, stored])

  await app.open(paths.receiptEdit, { id })
  await fill('实收金额', '260')
  expect(seen()).toContain('多收 ¥60.00')
  await fill('实收金额', '200')
  await fill('折扣 %', '120')
  await tap('保存')
  await settle(1000)
  expect([toastText(), path()]).toEqual(['金额不能小于0', paths.receiptEdit])
  await tap('重置')
  await tap('确定')
  await tap('保存')
  expect([toastText(), info()]).toEqual(['请先选择商品', stored])
})

test('a receipt that is typed by hand needs a real order', async () => {
  const app = await openApp(paths.receiptByHand)
  const order = app.service.store
    .company(1)
    .find(SalesOrders, { where: { open: { above: 3000 } } })
    .find(({ form_id }) => !form_id)!
  await tap('确认')
  expect([sentTo(app, '/api/order/add_edit_cash_form')!.pay_list, toastText()]).toEqual([
    '_0',
    '没有这张订单，请填订单号，如 XS20261227-0009',
  ])
  await type('请输入订单号', order.order_sn)
  await type('请输入收款金额', '20.5')
  await tap('微信')
  await tap('确认')
  await app.restart(paths.receiptReview)
  await tap('查看详情', card(order.customer_name))
  expect(seen()).toMatch(new RegExp(`微信.*${order.order_sn}.*本次该订单收款¥20.50`))
})

test('one purchase is paid on its own page and shows in its log', async () => {
  const app = await openApp(paths.payOrder)
  expect(modalText()).toBe('id为空，请返回上一页再次进来')
  await tap('确定')
  const query = { order_information_index: buying(app.service).buy().id }
  await app.open(paths.payLog, query)
  expect(find('没有数据了...')).toBeTruthy()
  await app.open(paths.payOrder, query)
  await type('0.00', '45')
  await type('没有折扣可不填', '5')
  await tap('现金')
  await tap('确认')
  await settle(1800)
  expect(path()).toBe(paths.payment)
  await app.open(paths.payLog, query)
  expect(seen()).toContain('¥50.00')
})

test('whoever pays a part of a purchase is asked where a colleague has paid one meanwhile', async () => {
  const app = await openApp()
  const { buy, payable } = buying(app.service)
  const { id } = buy()
  const before = payable()
  await app.open(paths.payOrder, { order_information_index: id })
  app.ask('/api/supplier_purchase/confirm_pay', { id, cash_price: 50, pay_name: '微信' })
  await type('0.00', '50')
  await tap('现金')
  await tap('确认')
  expect([modalText(), before - payable()]).toEqual([expect.stringContaining('现在还欠¥150.00'), 50])
  await tap('确定')
  expect([toastText(), before - payable()]).toEqual(['付款成功', 100])
  checkBooks(app.service)
})

test('an order is asked for less once a return bill counts against it, and the balance behind the name follows', async () => {
  const app = await openApp(paths.receipt)
  const { buy, records, goods_id, goods_attr, stock_id } = buying(app.service)
  buy()
  const { customer_id } = addCustomer(records, { name: '好又多' })
  const line = (quantity: number) => `${goods_id}_${quantity}_100_${goods_attr}___${stock_id}_20_0`
  const { id } = app.ask('/api/order/add', { goods_list: `${line(5)}_0`, customerid: customer_id, cash_type: 2, print_title: 't' }).data
  app.ask('/api/finance/offline_audit', { id, status: '2' })
  app.ask('/api/beginning/beginning_sale_add', { goods_list: line(2), customerid: customer_id, pay_type: 2, back_type: 2 })
  const [bill] = app.ask('/api/beginning/beginning_sale_list', { status: '1', page: '1', customer_id }).data
  app.ask('/api/beginning/beginning_sale_audit', { id: bill!.id, status: '1' })

  await tap('请选择客户')
  await type('搜索客户名或手机号', '好又多')
  await settle(400)
  await tap('好又多')
  await tap('确定')
  expect(seen()).toContain('应收结余60.00')
  for (const { order_sn } of app.ask('/api/order/offline_pay_list', { customer_id }).data) await tap(`选择${order_sn}`)
  await tap('收款')
  await tap('免审核，保存后直接入账')
  await tap('确认收款')
  const sent = { pay_list: `${id}_60.00`, back_list: '', total_pay_price: '60', no_audit: 1 }
  expect(sentTo(app, '/api/order/add_edit_cash_form')).toMatchObject(sent)
  expect([records.need(Customers, customer_id).arrears, document.querySelector('article')]).toEqual([0, null])
  expect(seen()).toContain('应收结余0.00')
  checkBooks(app.service)
})

test('the balance behind a chosen supplier follows what was paid outside the documents', async () => {
  const app = await openApp(paths.payment)
  const [supplier] = app.ask('/api/suppliers/get_list', { page: 1 }).data
  const { suppliers_id, suppliers_name } = supplier!
  const owed = () => Number(app.ask('/api/suppliers/detail', { suppliers_id }).data.arrears_price)
  const balance = () => (owed() < 0 ? `(余款 ${money(-owed())})` : `(应付结余${moneyText(owed())})`)
  await tap('请选择供货商')
  await tap(suppliers_name)
  await tap('确定')
  const before = balance()
  expect(seen()).toContain(before)
  await tap('直接付款')
  await type('0.00', '10')
  await tap('现金')
  await tap('确认')
  if (modalText()) await tap('确定')
  await settle(1900)
  await tap('返回')
  expect(balance()).not.toBe(before)
  expect(seen()).toContain(balance())
})

test('whoever passes a form whose order was paid meanwhile is asked, and still decides about the form that he saw', async () => {
  const app = await openApp()
  const { buy, suppliers_id, payable, records } = buying(app.service)
  const { id: order, order_sn } = buy()
  const pay = { suppliers_id, pay_name: '现金' }
  const form = { ...pay, bill_type: '1', pay_type: 'cash', pay_list: `${order}_200`, total_pay_price: 200 }
  const { id } = app.ask('/api/supplier_purchase/batch_confirm_pay', form).data
  app.ask('/api/suppliers/pay', { ...pay, price: payable() })
  const pass = async () => {
    await tap('通过', card(order_sn))
    await tap('确定')
    expect(modalText()).toContain('仍要通过吗？')
  }
  await app.restart(paths.paymentReview)
  await pass()
  records.edit(PaymentForms, id, { note: '同事改过' })
  await tap('确定')
  expect([toastText(), records.need(PaymentForms, id).status]).toEqual(['单据已被修改，请重新查看', 0])
  await pass()
  await tap('取消')
  expect([toastText(), records.need(PaymentForms, id).status]).toEqual(['已取消', 0])
  await pass()
  await tap('确定')
  expect(records.need(PaymentForms, id).status).toBe(1)
  checkBooks(app.service)
})

test('a payment that opened without its debt is sent only once that has arrived', async () => {
  const app = await openApp()
  const records = app.service.store.company(1)
  const { customer_id } = records.first(Customers, {})!
  const owed = () => records.need(Customers, customer_id).arrears
  const before = owed()
  app.stubs['/api/custom/get_user_info'] = () => Promise.reject(new Error('no line'))
  await app.open(customersPaths.payment, { customer_id })
  await type('0.00', '9999999')
  await tap('现金')
  await tap('确认')
  expect(owed()).toBe(before)
  delete app.stubs['/api/custom/get_user_info']
  dialogs.modals = []
  await tap('确认')
  expect([modalText(), owed()]).toEqual([expect.stringContaining('仍要登记吗'), before])
})
