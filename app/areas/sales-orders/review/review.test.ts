import { expect, test } from 'vitest'
import { find, openApp, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { ReceiptRow, SalesReviewRow } from '@/contract/sales-orders'
import { Customers } from '@/service/customers/tables'
import { SalesOrders } from '@/service/sales-orders/tables'

const SALES = 'page-integrate-finance/finance-order-audit/finance-order-audit'
const RECEIPTS = 'pages8-financial/financial_Management/document_review/sales_order_review/sales_order_review'
const COLLECTION = 'pages7-business/order-offline-pay-list/order-offline-pay-list'

const fill = (label: string, value: string) => type(label, value, document.querySelector(`input[aria-label='${label}']`)!.parentElement!)
const card = (name: string) => find(name).closest<HTMLElement>('article')!

test('each kind of sales document hears its own codes, and only the decided one leaves the list', async () => {
  const app = await openApp()
  const row = { order_id: 1, order_sn: 'D', user_name: '', add_time: '2026-01-01 10:00:00', order_amount: '1', goods_names: '', note: '' }
  const rows = [1, 2, 3, 4, 1, 2, 3].map(
    (type, at) => ({ ...row, type, id: at < 4 ? 7 : at, customer_name: `客户${at}` }) as SalesReviewRow,
  )
  app.stubs['/api/finance/order_audit'] = () => ({ status: 1, msg: '', data: rows })
  const decisions = ['finance/offline_audit', 'beginning/beginning_sale_audit', 'finance/apply_edit', 'finance/confirm_beginning_apply']
  for (const path of decisions) app.stubs[`/api/${path}`] = () => ({ status: 0, msg: '好', data: '' })
  await app.restart(SALES)
  await tap('拒绝', card('客户3'))
  await tap('确定')
  expect([seen().includes('客户3'), seen().includes('客户2')]).toEqual([false, true])
  await tap('通过', card('客户2'))
  await type('请输入备注', '可以')
  await tap('确定')
  const sent = app.requests
    .filter(({ path }) => decisions.includes(path.slice(5)))
    .map(({ path, body: { app_token: _, ...body } }) => [path, body])
  expect(sent).toEqual([
    ['/api/finance/confirm_beginning_apply', { audit_status: '2', id: 7 }],
    ['/api/finance/apply_edit', { id: 7, audit_status: '1', audit_remarke: '可以' }],
  ])
})

test('finance collects on several documents, corrects the form, passes it and takes it back', async () => {
  const app = await openApp(COLLECTION)
  expect([toastText(), seen().includes('请先选择客户')]).toEqual([undefined, true])
  const records = app.service.store.company(1)
  const order = records.first(SalesOrders, { order_status: 4, open: { above: 10_000 } })!
  const owed = () => records.get(Customers, order.customer_id)!.arrears
  const before = owed()
  await tap('请选择客户')
  await type('搜索客户名或手机号', order.customer_name)
  await settle(400)
  await tap(order.customer_name)
  await tap('确定')
  await tap('收款')
  expect(toastText()).toBe('请选择要收款的订单')
  await tap(`选择${order.order_sn}`)
  await fill('本次结算金额', '100')
  await tap('收款')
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

  await app.restart(RECEIPTS)
  const [form] = app.ask<ReceiptRow[]>('/api/order/cash_form_list', { status: '0' }).data
  const row = () => card(order.customer_name)
  await tap('查看修改', row())
  await fill('本次结算金额', '80')
  await tap('保存')
  expect(app.ask<ReceiptRow[]>('/api/order/cash_form_list', { status: '0' }).data[0]).toMatchObject({
    id: form!.id,
    total_pay_price: '80.00',
  })
  await tap('通过', row())
  await tap('确定')
  expect([owed(), row().textContent]).toEqual([before - 8000, expect.stringContaining('已通过')])
  await tap('冲红', row())
  await tap('确定')
  expect([owed(), row().textContent]).toEqual([before, expect.stringContaining('已冲红')])
  await tap('批量通过')
  expect(toastText()).toBe('请先选择收款单')
})
