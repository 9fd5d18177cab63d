import { expect, test } from 'vitest'
import { dialogs } from '@/app/platform/dialogs'
import { pressBack, readAgain } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { OfflineOrderRow, OrderDetail } from '@/contract/sales-orders'
import { Customers } from '@/service/books/tables/parties'
import { GoodsLots, StockRows, Warehouses } from '@/service/books/tables/stock'
import { addCustomer } from '@/service/customers/register'
import { ChangeRequests } from '@/service/sales-orders/tables'

const LIST = 'pages7-business/business_management/offline_order/offline_order'
const REVIEW = 'page-integrate-finance/finance-order-audit/finance-order-audit'

type App = Awaited<ReturnType<typeof openApp>>

/** A customer with orders of 10 pieces at 20 yuan on credit, taken as far as asked. */
function sell({ service, ask }: App, state: 1 | 2 | 3 | 4, name = '好又多', count = 1, terms = {}) {
  const records = service.store.company(1)
  const { customer_id: customerid } = addCustomer(records, { name, address: `${name}的店` })
  const row = records.first(StockRows, { goods_number: { above: 50 } }, ['id'])!
  const ids = Array.from({ length: count }, (_, at) => {
    const goods_list = `${row.gid}_10_100_${row.goods_attr}_x__${row.id}_20_0_0`
    const order = { goods_list, customerid, cash_type: 2, address: `${name}${at || ''}`, no_audit: state > 1 ? 1 : 0, ...terms }
    const { id } = ask<{ id: number }>('/api/order/add', order).data
    if (state > 2) ask('/api/order/send_order', { id })
    if (state > 3) ask('/api/order/confirm_order', { id })
    return id
  })
  return { customerid, id: ids[0]!, ids, owed: () => records.get(Customers, customerid)!.arrears }
}
const sent = ({ requests }: App, url: string) => requests.filter((request) => request.path === url).map(({ body }) => body)
const fill = (label: string, value: string) => type(label, value, document.querySelector(`input[aria-label='${label}']`)!.parentElement!)
const card = (name: string) => find(name).closest<HTMLElement>('article')!

test('an order is passed, shipped, received and paid for', async () => {
  const app = await openApp(REVIEW)
  const { id, owed } = sell(app, 1)
  await app.restart(REVIEW)
  await tap('通过', card('好又多'))
  await type('请输入备注', '同意')
  await tap('确定')
  expect([toastText(), seen().includes('好又多'), owed()]).toEqual(['审核通过', false, 20000])

  await app.restart(LIST)
  await tap('待发货')
  await tap('发货', card('好又多'))
  await type('请输入快递单号', 'SF100')
  await tap('确认发货')
  expect(sent(app, '/api/order/send_order').at(-1)).toMatchObject({ invoice_no: 'SF100', id, address: '好又多' })
  expect(modalText()).toBe('发货成功')
  await tap('确定')
  expect(seen()).not.toContain('好又多')

  await tap('已发货')
  await tap('确认收货', card('好又多'))
  await tap('确定')
  expect(modalText()).toBe('确认收货成功')
  await tap('确定')
  await tap('已完成')
  await tap('收款', card('好又多'))
  await tap('确认收款')
  await tap('确认收款')
  expect(sent(app, '/api/order/add_edit_cash_form')).toEqual([
    expect.objectContaining({
      pay_list: `${id}_200.00`,
      total_pay_price: '200',
      total_price: '200.000',
      bill_type: '应收款',
      pay_type: 'cash',
    }),
  ])
  await settle(1900)
  expect(card('好又多').textContent).toMatch(/收款单待审核$/)
  const [form] = app.ask<{ id: number }[]>('/api/order/cash_form_list', { status: '0' }).data
  app.ask('/api/order/cash_form_audit', { id: form!.id, status: '1' })
  expect(owed()).toBe(0)
})

test('an order ships with its own address, never with that of the one before', async () => {
  const app = await openApp()
  const [first, second] = [sell(app, 2, '甲店'), sell(app, 2, '乙店')]
  let answer = () => {}
  app.stubs['/api/order/order_detail'] = async ({ order_id }) => {
    if (order_id === first.id) await new Promise<void>((resolve) => (answer = resolve))
    return app.ask('/api/order/order_detail', { order_id })
  }
  await app.restart(LIST)
  await tap('待发货')
  await tap('发货', card('甲店'))
  await tap('确认发货')
  expect([toastText(), sent(app, '/api/order/send_order')]).toEqual(['订单信息还没有加载出来，请稍等', []])
  await tap('取消')
  await tap('发货', card('乙店'))
  answer()
  await settle()
  await tap('确认发货')
  expect(sent(app, '/api/order/send_order')).toMatchObject([{ id: second.id, address: '乙店' }])
})

test('whoever ships an order reads what has become of it since the list was read', async () => {
  const app = await openApp()
  sell(app, 2, '甲店')
  await app.restart(LIST)
  await tap('待发货')
  app.stubs['/api/order/order_detail'] = (sent) => {
    const reply = app.ask<object>('/api/order/order_detail', sent)
    return { ...reply, data: { ...reply.data, warning: '客户已撤回' } }
  }
  await tap('发货', card('甲店'))
  expect(seen()).toContain('客户已撤回')
})

test('a shipment or a return that is refused keeps what was typed', async () => {
  const app = await openApp()
  sell(app, 2, '甲店')
  sell(app, 3, '乙店')
  const refuse = (url: string, msg: string) => (app.stubs[url] = () => ({ status: -1, msg, data: '' }))
  refuse('/api/order/send_order', '库存不足')
  refuse('/api/order/back_order', '请稍后再试')
  await app.restart(LIST)
  await tap('待发货')
  await tap('发货', card('甲店'))
  await type('请输入快递单号', 'SF100')
  await tap('确认发货')
  expect(modalText()).toBe('库存不足')
  await tap('确定')
  delete app.stubs['/api/order/send_order']
  await tap('确认发货')
  await tap('确定')
  expect([sent(app, '/api/order/send_order').at(-1)!.invoice_no, seen().includes('确认发货')]).toEqual(['SF100', false])

  await tap('已发货')
  await tap('更多操作', card('乙店'))
  await tap('整单退货')
  await type('请输入退货原因', '破损')
  await tap('确定')
  expect(modalText()).toBe('请稍后再试')
  await tap('确定')
  expect((find('请输入退货原因') as HTMLTextAreaElement).value).toBe('破损')
})

test('a shipment that is answered late leaves the next one open, is named, and leaves the list', async () => {
  const app = await openApp()
  sell(app, 2, '第一家')
  sell(app, 2, '第二家')
  await app.open(LIST, { tab: 1 })
  const { order_sn } = app
    .ask('/api/order/get_list', { order_status: '2', page: 1 })
    .data.find(({ customers }) => customers?.name === '第一家')!
  let answer = () => {}
  app.stubs['/api/order/send_order'] = (_, reply) => new Promise((resolve) => (answer = () => resolve(reply())))
  await tap('发货', card('第一家'))
  await tap('确认发货')
  await tap('取消')
  await tap('发货', card('第二家'))
  await type('请输入快递单号', 'SF2')
  answer()
  await settle()
  expect([dialogs.modals[0]!.request.title, modalText(), seen()]).toEqual([order_sn, '发货成功', expect.not.stringContaining('第一家')])
  expect(find('请输入快递单号')).toMatchObject({ value: 'SF2' })
})

test('the lists open side by side; the next pages stay with the chosen customer', async () => {
  const app = await openApp()
  const { customerid } = sell(app, 2, '多单客户', 12)
  await app.restart(LIST)
  const pages = () => sent(app, '/api/order/get_list').map(({ order_status, page, customerid }) => [order_status, page, customerid])
  expect(pages()).toEqual(['1', '3', '2', '4'].map((state) => [state, '1', '']))
  await tap('筛选')
  await tap('请选择客户')
  await type('搜索客户名或手机号', '多单客户')
  await settle(400)
  await tap('多单客户')
  await tap('确定')
  expect(pages().slice(4)).toEqual(['1', '3', '2', '4'].map((state) => [state, '1', String(customerid)]))
  await tap('收起筛选')
  await tap('待发货')
  find('上拉加载更多').click()
  await settle()
  expect(pages().at(-1)).toEqual(['2', '2', String(customerid)])
  expect(document.querySelectorAll('article').length).toBe(12)
  await tap('发货')
  await tap('确认发货')
  // Whatever was shipped is read again as it was asked for.
  expect(pages().slice(-3)).toEqual(['2/1', '2/2', '3/1'].map((read) => [...read.split('/'), String(customerid)]))
})

test('the keeper reads which goods to take from where, and that an agreed change is still to be made', async () => {
  const app = await openApp()
  const records = app.service.store.company(1)
  const lot = records.first(GoodsLots, { surplus_number: { above: 5 } })!
  const row = records.first(StockRows, { wid: lot.wid, goods_attr: lot.goods_attr })!
  records.change(StockRows, row.id, { goods_number: 60 })
  const goods_list = `${row.gid}_2_100_${row.goods_attr}_x__${row.id}_20_${lot.id}_0`
  const other = records.first(Warehouses, { id: { not: lot.wid } })!
  const { id } = sell(app, 2, '好又多', 1, { goods_list, wid: other.w_id })
  const { order_sn, goods_info } = app.ask<OrderDetail>('/api/order/order_detail', { order_id: id }).data
  const place = [goods_info[0]!.goods_attr, lot.goods_lot_number, records.get(Warehouses, lot.wid)!.w_name]

  await app.restart(`${LIST}?tab=1`)
  await tap('发货', card('好又多'))
  const sheet = document.querySelector('.pop-up')!
  for (const text of place) expect(sheet.textContent).toContain(text)
  expect(sheet.textContent).not.toContain('还没有改')

  app.ask('/api/order/apply_edit', { id, apply_remarke: '数量不对' })
  const wish = records.first(ChangeRequests, { order_sn })!
  app.ask('/api/finance/apply_edit', { id: wish.id, audit_status: '1' })
  await app.restart(`${LIST}?tab=1`)
  expect(card('好又多').querySelector('.btn.main')!.textContent).toBe('编辑订单')
  await tap('更多操作', card('好又多'))
  await tap('发货')
  expect(seen()).toContain('订单还没有改')
})

test('shipped orders come back from the return form with their ticks', async () => {
  const app = await openApp()
  sell(app, 3, '退货客户')
  const { data } = app.ask<OfflineOrderRow[]>('/api/order/get_list', { order_status: '3', page: 1 })
  const rows = data.slice(0, 2).map((row, at) => ({ ...row, goods_info: row.goods_info.map((line) => ({ ...line, back_isShow: !at })) }))
  await app.open(LIST, { page_not_pass: '1', list_not_pass: JSON.stringify(rows) })
  await tap('已发货')
  expect(seen()).toContain('已选 1 种商品')
})

test('a very long order shows its first goods, and all of them to whoever unfolds, ticks or returns it', async () => {
  const app = await openApp()
  const records = app.service.store.company(1)
  const { customer_id: customerid } = addCustomer(records, { name: '长单' })
  const stocked = records.find(StockRows, { where: { goods_number: { above: 50 } }, order: ['id'] })
  const shelves = [...new Map(stocked.map((row) => [row.goods_attr, row])).values()].slice(0, 3)
  const line = (row: (typeof shelves)[number]) => `${row.gid}_1_100_${row.goods_attr}_x__${row.id}_20_0_0`
  const goods_list = shelves.flatMap((row) => Array.from({ length: 40 }, () => line(row))).join()
  const { id } = app.ask<{ id: number }>('/api/order/add', { goods_list, customerid, cash_type: 2, no_audit: 1 }).data
  const lines = () => card('长单').querySelectorAll('.goods-line').length
  await app.restart(LIST)
  await tap('待发货')
  await tap('展示更多 (共 120 种)', card('长单'))
  expect(lines()).toBe(120)
  await tap('收起展示', card('长单'))
  expect(lines()).toBe(1)
  app.ask('/api/order/send_order', { id })
  await app.restart(LIST)
  await tap('已发货')
  await tap('展示更多 (共 120 种)', card('长单'))
  expect(lines()).toBe(120)
  await tap('选择整单', card('长单'))
  expect(seen()).toContain('120 种商品')
  await app.restart(LIST)
  await tap('已发货')
  expect(lines()).toBe(1)
  await tap('更多操作', card('长单'))
  await tap('整单退货')
  await type('请输入退货原因', '都不要了')
  await tap('确定')
  expect(app.ask<OrderDetail>('/api/order/order_detail', { order_id: id }).data.goods_info.every((each) => each.returning === 1)).toBe(true)
})

test('several orders are received at once, each with its own answer', async () => {
  const app = await openApp()
  const { ids } = sell(app, 3, '批量客户', 2)
  await app.restart(LIST)
  await tap('已发货')
  await tap('批量收货')
  expect(toastText()).toBe('还未选择任何商品')
  for (const article of [card('批量客户').previousElementSibling!, card('批量客户')]) await tap('选择整单', article)
  await tap('批量收货')
  await tap('确定')
  expect(sent(app, '/api/order/confirm_order').map(({ id }) => id)).toEqual([...ids].reverse())
  await tap('确定')
  expect(modalText()).toBe('确认收货成功')
  await tap('确定')
  expect([modalText(), seen().includes('批量客户')]).toEqual([undefined, false])
})

test('a line is returned at what it was sold for, and the return is decided in the list', async () => {
  const app = await openApp()
  const { id, owed } = sell(app, 3, '退货客户')
  const [line] = app.ask<OrderDetail>('/api/order/order_detail', { order_id: id }).data.goods_info
  await app.restart(LIST)
  await tap('已发货')
  const more = () => tap(`${line!.goods_name}的更多操作`, card('退货客户'))
  expect(card('退货客户').textContent).not.toContain('退货待处理')
  await more()
  await tap('退货')
  await fill('退货数量', '3')
  await tap('退货 ¥60.00')
  expect(sent(app, '/api/order/back_order')).toMatchObject([{ back_list: `${line!.id}_3_20.00_5_${line!.wid}__` }])
  await tap('确定')
  expect(card('退货客户').textContent).toContain('退货待处理 3')
  await more()
  await tap('同意退货')
  expect(modalText()).toContain('退回3')
  await tap('确定')
  expect([modalText(), owed()]).toEqual(['已同意退货', 14000])
})

test('whoever collects sees what was paid by 直接收款 meanwhile, and keeps what was chosen', async () => {
  const app = await openApp()
  const { customerid, ids } = sell(app, 4, '欠款大户', 2)
  app.service.store.company(1).change(Customers, customerid, { arrears: 99_000_000 })
  await app.restart(LIST)
  await tap('已完成')
  await tap('按客户收款')
  await tap('欠款大户')
  await tap('确定')
  const boxes = () => [...document.querySelectorAll<HTMLElement>('.pay-row [role=checkbox]')]
  boxes().forEach((box) => box.click())
  app.ask('/api/order/add_edit_cash_form', { pay_list: `${ids[0]}_200`, pay_type: 'cash', no_audit: 1 })
  readAgain()
  await settle()
  expect(boxes().map((box) => box.getAttribute('aria-checked'))).toEqual(['true'])
})

test('whoever collects a part is asked where a colleague has collected one meanwhile', async () => {
  const app = await openApp()
  const { id } = sell(app, 4, '两人收款')
  await app.restart(LIST)
  await type('客户、商品或订单号', '两人收')
  await settle(400)
  await tap('收款', card('两人收款'))
  await fill('本次结算金额', '50')
  app.ask('/api/order/add_edit_cash_form', { pay_list: `${id}_50`, no_audit: 1 })
  await tap('确认收款')
  expect(modalText()).toContain('现在还欠¥150.00')
})

test('whoever left the sheet of a receipt before it was refused reads so', async () => {
  const app = await openApp()
  sell(app, 4, '离开的客户')
  await app.restart(LIST)
  await type('客户、商品或订单号', '离开的')
  await settle(400)
  await tap('收款', card('离开的客户'))
  let refuse = (_: unknown) => {}
  app.stubs['/api/order/add_edit_cash_form'] = () => new Promise((resolve) => (refuse = resolve))
  await tap('确认收款')
  await tap('关闭')
  await tap('离开')
  refuse({ status: -1, msg: '请选择付款账号' })
  await settle()
  expect(modalText()).toBe('线下订单：请选择付款账号')
})

test('money is collected from a customer who owes, on the documents that were chosen', async () => {
  const app = await openApp()
  const { customerid, ids } = sell(app, 4, '欠款大户', 2)
  app.service.store.company(1).change(Customers, customerid, { arrears: 99_000_000 })
  await app.restart(LIST)
  await tap('已完成')
  await tap('按客户收款')
  await tap('确定')
  expect(toastText()).toBe('请先选择客户')
  await tap('欠款大户')
  await tap('确定')
  expect(seen()).toContain('期初欠款不在单据里')
  await tap('确认收款')
  expect(toastText()).toBe('请先选择商品')
  const boxes = () => [...document.querySelectorAll<HTMLElement>('.pay-row [role=checkbox]')]
  boxes().forEach((box) => box.click())
  await settle()
  boxes()[1]!.click()
  await fill('本次结算金额', '0.1')
  await fill('折扣金额', '0.03')
  app.stubs['/api/finance/get_pay_info'] = ({ pay_type }) => ({
    status: 1,
    msg: '',
    data: pay_type === 'alipay' ? { pay_id: 1, payment_account: null } : [],
  })
  await tap('转账类')
  await tap('请选择收款账号')
  await tap('支付宝')
  await tap('确认收款')
  expect(sent(app, '/api/order/add_edit_cash_form')).toMatchObject([
    {
      pay_list: `${ids[0]}_0.1`,
      back_list: '',
      total_pay_price: '0.07',
      total_price: '0.100',
      zekou: '70',
      zekou_price: '0.03',
      pay_type: 'transfer',
      pay_name: '支付宝',
      customer_id: String(customerid),
    },
  ])
  // What is stored is left at once, and the list is read again.
  pressBack()
  await settle()
  expect([modalText(), document.querySelector('.pay-row')]).toEqual([undefined, null])
})

test('a search finds orders in every state by goods, customer or number', async () => {
  const app = await openApp()
  sell(app, 4, '城南老店')
  await app.restart(LIST)
  await type('客户、商品或订单号', '城南老')
  await settle(400)
  expect(seen()).toMatch(/城南老店.*已完成.*待收 ¥200.00/s)
  await tap('收款', card('城南老店'))
  expect(seen()).toMatch(/收款\s·\s城南老店/)
  await fill('本次结算金额', '300')
  expect(toastText()).toContain('多收的请用“按客户收款”')
  await tap('关闭')
  await tap('查看详情')
  expect(path()).toContain('offline_order_details')
  expect(seen()).toMatch(/城南老店.*¥200.00.*待收 ¥200.00/s)
  await tap('收款')
  expect(path()).toContain('offline_order_pay')
  expect(seen()).toMatch(/本单收款.*待结算金额¥200.00/s)
})

const SHIP = [2, 1, '发货', '/api/order/send_order', false] as const
const COLLECT = [4, 3, '收款', '/api/order/add_edit_cash_form', expect.stringContaining('收款单待审核')] as const
test.each([
  ['after', SHIP],
  ['after', COLLECT],
  ['before', COLLECT],
] as const)('whoever closes a sheet %s its answer got lost is not offered the step again', async (closes, of) => {
  const [state, tab, step, url, left] = of
  const app = await openApp()
  sell(app, state, '断线老店')
  await app.restart(`${LIST}?tab=${tab}`)
  await tap(step, card('断线老店'))
  let lose = (_: Error) => {}
  app.stubs[url] = (_, answer) => {
    answer()
    return new Promise((_, reject) => (lose = reject))
  }
  const close = async () => {
    await tap('关闭')
    await tap('离开')
  }
  await tap(`确认${step}`)
  if (closes === 'before') await close()
  lose(new Error('lost'))
  await settle()
  await tap('确定')
  if (closes === 'after') await close()
  expect(seen().includes('断线老店') && card('断线老店').textContent).toEqual(left)
})

test('a search goes on to the last order that it finds', async () => {
  const app = await openApp()
  sell(app, 1, '城西老店', 12)
  await app.restart(LIST)
  await type('客户、商品或订单号', '城西老')
  await settle(400)
  await tap('上拉加载更多数据')
  const found = [...document.querySelectorAll('article')].filter((each) => !each.closest('[style*="display: none"]'))
  expect(found.filter(({ textContent }) => textContent!.includes('城西老店'))).toHaveLength(12)
  expect(seen()).toContain('没有更多数据')
})

test('an order that was searched for is shipped and received where it was found', async () => {
  const app = await openApp()
  sell(app, 2, '城北老店')
  await app.restart(LIST)
  await type('客户、商品或订单号', '城北老')
  await settle(400)
  await tap('发货', card('城北老店'))
  await tap('确认发货')
  expect(card('城北老店').textContent).toContain('已发货')
  expect(card('城北老店').textContent).not.toMatch(/编辑订单|删除订单/)
  await tap('确定')
  await tap('确认收货', card('城北老店'))
  await tap('确定')
  expect(card('城北老店').textContent).toContain('已完成')
})

test('a page opened for one order books the receipt to its customer, whoever the list shows meanwhile', async () => {
  const app = await openApp()
  const { customerid, id } = sell(app, 4, '本单客户')
  const other = sell(app, 4, '别家客户')
  app.service.store.company(1).change(Customers, other.customerid, { arrears: 99_000_000 })
  app.service.store.company(1).change(Customers, customerid, { advance: 3000 })
  await app.open('pages7-business/business_management/offline_order/offline_order_pay/offline_order_pay', {
    customerid,
    order_information_index: id,
  })
  await tap('欠款客户')
  await tap('别家客户')
  await tap('确定')
  const section = find('本单收款').closest('section')!
  expect(section.textContent).toContain('客户有预收 ¥30.00 还没有用，用它抵扣请选“预收冲应收”')
  // The order is chosen already; a transfer names the account that the money reached.
  await tap('转账类', section)
  await tap('请选择收款账号')
  await tap('微信(yongshun-food)')
  // Ten are let off: the button names the money that is taken.
  await type('实收金额', '190', section)
  pressBack()
  await settle()
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await tap('确认收款 ¥190.00', section)
  await tap('作为折扣')
  await settle()
  expect(sent(app, '/api/order/add_edit_cash_form')).toMatchObject([
    { pay_list: `${id}_200.00`, customer_id: String(customerid), pay_type: 'transfer', bill_type: '应收款' },
  ])
})

test('whoever left the receipt of one order before it was refused reads so', async () => {
  const app = await openApp()
  const { customerid, id } = sell(app, 4, '本单客户')
  await app.open('pages7-business/business_management/offline_order/offline_order_pay/offline_order_pay', {
    customerid,
    order_information_index: id,
  })
  let refuse = (_: unknown) => {}
  app.stubs['/api/order/add_edit_cash_form'] = () => new Promise((resolve) => (refuse = resolve))
  await tap('确认收款 ¥200.00')
  pressBack()
  await settle()
  await tap('离开')
  refuse({ status: -1, msg: '请选择付款账号' })
  await settle()
  expect(modalText()).toBe('客户订单收款：请选择付款账号')
})

test('the card of an edited order shows what was saved', async () => {
  const app = await openApp()
  sell(app, 1, '改单客户', 1, { shipping_id: 3, print_title: '销售单', wid: 1 })
  await app.restart(LIST)
  await tap('编辑订单', card('改单客户'))
  await type('数量', '12')
  find('数量').closest('.frame')!.querySelector<HTMLElement>('.foot .btn.main')!.click()
  await settle()
  expect(toastText()).toBe('保存成功')
  await settle(1900)
  expect([path(), card('改单客户').textContent]).toEqual([LIST, expect.stringContaining('¥240.00')])
})

test.each([
  ['at once', { cash_type: 1, cash_way: 1 }, [], '已收的 ¥200.00（现金）将同时退还'],
  ['later', {}, [1], '已收的款不退，记为客户的余款'],
  ['by a receipt that waits', {}, [0], '好又多 · ¥200.00。待审核的收款单还在'],
  ['by two receipts, one of which waits', {}, [1, 0], '抵以后的订单；待审核的收款单还在'],
])('whoever deletes an order that was paid %s reads where its money goes', async (_, terms, receipts, told) => {
  const app = await openApp()
  const { id } = sell(app, 2, '好又多', 1, terms)
  for (const no_audit of receipts) app.ask('/api/order/add_edit_cash_form', { pay_list: `${id}_50`, no_audit })
  app.ask('/api/order/apply_edit', { id, apply_remarke: '不要了' })
  const wish = app.service.store.company(1).first(ChangeRequests, { order_id: id })!
  app.ask('/api/finance/apply_edit', { id: wish.id, audit_status: '1' })
  await app.restart(`${LIST}?tab=1`)
  await tap('更多操作', card('好又多'))
  await tap('删除订单')
  expect(modalText()).toContain(told)
  await tap('确定')
  expect(modalText()).toBe('删除成功')
})

test('whoever takes less than an order and its advance ask for can let the rest off there, too', async () => {
  const app = await openApp()
  const { customerid } = sell(app, 4, '预收老店')
  app.service.store.company(1).change(Customers, customerid, { advance: 3000 })
  await app.restart(LIST)
  await type('客户、商品或订单号', '预收老')
  await settle(400)
  let answer = () => {}
  app.stubs['/api/custom/get_user_info'] = (_, ask) => new Promise((resolve) => (answer = () => resolve(ask())))
  const draw = async () => {
    await tap('收款', card('预收老店'))
    await tap('预收冲应收')
  }
  await draw()
  // Confirmed before the advance is known, all of it would be money.
  expect(dialogs.masks).toHaveLength(1)
  pressBack()
  await settle()
  expect([path(), dialogs.masks.length]).toEqual([LIST, 0])
  await draw()
  answer()
  await settle()
  await fill('实收金额', '160')
  await tap('确认收款')
  expect(modalText()).toContain('只结算 ¥190.00')
  await tap('作为折扣')
  expect(sent(app, '/api/order/add_edit_cash_form')).toMatchObject([{ total_pay_price: '160', advance_price: '30', zekou_price: '10' }])
  expect(toastText()).toBe('收款单已提交，等待审核')
})
