import { expect, test } from 'vitest'
import { find, openApp, seen, tap, toastText, type } from '@/app/testing/app'
import type { SalesReviewRow } from '@/contract/sales-orders'

const SALES = 'page-integrate-finance/finance-order-audit/finance-order-audit'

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

test('an order that was edited while the list stood open is shown anew before it is passed', async () => {
  const app = await openApp()
  const customerid = app.ask('/api/custom/add_edit', { name: '好又多' }).data.customer_id
  const { gid, goods_attr, id: stock_id } = app.ask('/api/order/search_swg_goods', { page: 1 }).data[0]!
  const line = (price: number) => `${gid}_1_100_${goods_attr}___${stock_id}_${price}_0_0`
  const { id } = app.ask('/api/order/add', { customerid, cash_type: 2, goods_list: line(80) }).data
  await app.restart(SALES)
  expect(card('好又多').textContent).toContain('¥80.00')
  app.ask('/api/order/edit', { id, goods_list: `${line(8000)}_${stock_id}` })

  async function pass() {
    await tap('通过', card('好又多'))
    await tap('确定')
  }
  await pass()
  expect(toastText()).toBe('单据已被修改，请重新查看')
  expect(card('好又多').textContent).toContain('¥8,000.00')

  app.ask('/api/order/edit', { id, goods_list: `${line(90)}_${stock_id}` })
  await tap('拒绝', card('好又多'))
  await type('请输入备注', '价格太高')
  await tap('确定')
  await tap('拒绝', card('好又多'))
  expect(document.querySelector<HTMLTextAreaElement>('.modal textarea')!.value).toBe('价格太高')
  await tap('取消')
  await pass()
  expect([toastText(), seen().includes('好又多')]).toEqual(['审核通过', false])
})

test('an order under review can be worked out anew, and nothing of that is sent', async () => {
  const app = await openApp(SALES)
  // Early in the day the sample's newest document may be a return, or a wish to change an order.
  const order = [...document.querySelectorAll('article')].find(
    ({ textContent }) => /XS\d/.test(textContent) && !textContent.includes('申请原因'),
  )
  await tap('查看详情', order!)
  const asked = app.requests.length
  await tap('试算')
  await tap('新增商品')
  await type('数量', '2.5')
  await type('单价', '12.5')
  expect(seen()).toContain('¥31.25')
  await tap('普通快递')
  await tap('取消')
  await tap('试算')
  expect(seen()).not.toContain('¥31.25')
  await tap('普通货运')
  await tap('确定')
  expect([card('试算').textContent, app.requests.length]).toEqual([expect.stringContaining('普通货运'), asked])
})
