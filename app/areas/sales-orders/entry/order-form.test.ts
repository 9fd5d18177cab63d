import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { StockRow } from '@/contract/goods'
import type { OrderDetail, OfflineOrderRow } from '@/contract/sales-orders'

const ORDERS = 'pages7-business/business_management/offline_order'
const ADD = `${ORDERS}/add_offline_order/add_offline_order`
const EDIT = `${ORDERS}/edit_offline_order/edit_offline_order`
const PLANS = 'pages7-business/business_management/offline_plan'

async function chooseGoods() {
  await tap('添加商品')
  for (const row of [...document.querySelectorAll<HTMLElement>('.found-goods')].slice(0, 2)) row.click()
  await settle()
  await tap('确定', document.querySelectorAll('.found-goods')[0]!.closest('.pop-up')!)
}

async function chooseCustomer(name: string) {
  await tap('客户')
  await tap(name)
  await tap('确定')
}

test('an order takes a customer, goods and quantities', async () => {
  const { open, ask, requests } = await openApp()
  const [customer] = ask<{ customer_id: number; name: string; address: string }[]>('/api/custom/get_customer_list', { page: 1 }).data
  await open(ADD)
  await tap('提交订单')
  expect(toastText()).toBe('请添加商品')
  await chooseGoods()
  await tap('提交订单')
  expect(toastText()).toBe('客户不能为空')
  await chooseCustomer(customer!.name)
  // A second look that chooses nobody changes nothing.
  await tap('客户')
  await tap('确定')
  await type('数量', '2.5')
  await type('售价', '10')
  find('提交订单').click()
  await tap('提交订单')

  expect(requests.filter((request) => request.path === '/api/order/add')).toHaveLength(1)
  const [row] = ask<OfflineOrderRow[]>('/api/order/get_list', { page: 1 }).data
  expect(row).toMatchObject({ total_num: 3.5, customers: { name: customer!.name } })
  expect(row!.goods_info.at(-1)).toMatchObject({ goods_number: 2.5, shop_price: '10' })
  expect(ask<OrderDetail>('/api/order/order_detail', { order_id: row!.id }).data).toMatchObject({
    address: customer!.address,
    cash_type: 2,
  })
  await settle(1900)
  expect(path()).toBe('pages/index/new-home')
})

/** An order with everything that a form can say. */
function storedOrder({ ask }: Awaited<ReturnType<typeof openApp>>, fields: object = {}): OrderDetail {
  const [customer] = ask<{ customer_id: number }[]>('/api/custom/get_customer_list', { page: 1 }).data
  const [goods] = ask<StockRow[]>('/api/order/search_swg_goods', { page: 1 }).data
  const warehouses = ask<{ w_id: number }[]>('/api/warehouse/warehouse_list', { page: 1 }).data
  const { gid, goods_attr, attr_value, id } = goods!
  const { data } = ask<{ id: number }>('/api/order/add', {
    goods_list: `${gid}_3_95_${goods_attr}_${attr_value}_轻放_${id}_9.9_0_0,${gid}_1_100_${goods_attr}_${attr_value}__${id}_0_0_1`,
    customerid: customer!.customer_id,
    shipping_id: 3,
    cash_type: 1,
    cash_way: '2',
    pay_account: 'A123',
    print_title: '旧抬头',
    bill_marke: '旧备注',
    wid: warehouses.at(-1)!.w_id,
    shipping_fee: '12.5',
    add_time: '2026-12-01',
    salesman_id: '1',
    contract_sn: '1',
    project: '食堂',
    invoice_type: '2',
    ...fields,
  })
  return ask<OrderDetail>('/api/order/order_detail', { order_id: data.id }).data
}

test('a changed order keeps all that was not changed', async () => {
  const app = await openApp()
  const before = storedOrder(app)
  await app.open(EDIT, { order_information_index: before.id })
  app.stubs['/api/order/edit'] = () => ({ status: -1, msg: '订单正在审核', data: '' })
  await tap('保存订单')
  expect(toastText()).toBe('订单正在审核')
  await settle(1900)
  expect(path()).toBe(EDIT)

  delete app.stubs['/api/order/edit']
  await type('请输入汇票号', 'B9')
  await tap('保存订单')
  const after = app.ask<OrderDetail>('/api/order/order_detail', { order_id: before.id }).data
  expect(after).toEqual({ ...before, pay_account: 'B9', payment_method_content: 'B9', revision: expect.any(String) })
})

test('an old line at less than a tenth stays, and no other gets such a discount', async () => {
  const app = await openApp()
  const { gid, goods_attr, id } = app.ask<StockRow[]>('/api/order/search_swg_goods', { page: 1 }).data[0]!
  const line = (rate: number) => `${gid}_3_${rate}_${goods_attr}___${id}_9.9_0_0`
  const before = storedOrder(app, { goods_list: [line(9), line(95)].join() })
  await app.open(EDIT, { order_information_index: before.id })
  const [, other] = document.querySelectorAll('.goods-line')
  await type('折扣', '9.5', other)
  await tap('保存订单')
  expect(toastText()).toContain('第2行')
  await type('折扣', '90', other)
  await tap('保存订单')
  const after = app.ask<OrderDetail>('/api/order/order_detail', { order_id: before.id }).data
  expect(after.goods_info.map(({ zekou }) => Number(zekou))).toEqual([9, 90])
})

test('whoever changes an order that was paid reads what becomes of the money', async () => {
  const app = await openApp()
  async function change(id: number) {
    app.ask('/api/order/apply_edit', { id, apply_remarke: '加货' })
    const wish = app.ask('/api/finance/order_audit', { type: '3', page: 1 }).data[0]!
    app.ask('/api/finance/apply_edit', { id: wish.id, audit_status: '1' })
    await app.restart(`${EDIT}?order_information_index=${id}`)
  }
  await change(storedOrder(app, { cash_way: '1', pay_account: '现金', no_audit: 1 }).id)
  await tap('保存订单')
  expect(modalText()).toContain('（现金）会先退出账户，审核通过后按新的金额重新入账')
  await tap('取消')
  await tap('赊账')
  await tap('保存订单')
  expect(modalText()).toContain('（现金）会先退出账户，改后的订单不再收这笔钱')

  for (const [no_audit, left] of [
    [1, '已收的 ¥5.00 '],
    [0, '待审核的收款单'],
  ]) {
    const { id, customer_name } = storedOrder(app, { cash_type: 2, no_audit: 1 })
    app.ask('/api/order/add_edit_cash_form', { pay_list: `${id}_5`, no_audit })
    await change(id)
    await chooseCustomer('明记茶餐厅')
    await tap('保存订单')
    expect(modalText()).toContain(`${left}留给原来的客户“${customer_name}”`)
    await tap('取消')
  }
})

test('an order that did not arrive cannot be saved', async () => {
  const { open, stubs, requests } = await openApp()
  await open(EDIT)
  expect(toastText()).toBe('请返回上一页再进来')
  expect(requests.map((request) => request.path)).not.toContain('/api/order/order_detail')

  stubs['/api/order/order_detail'] = () => ({ status: 0, msg: '没有找到这张订单', data: '' })
  await open(EDIT, { order_information_index: 99 })
  expect(seen()).toContain('没有找到这张订单')
  expect(seen()).not.toContain('保存订单')
})

test('a plan becomes an order', async () => {
  const app = await openApp()
  const plan = storedOrder(app, { is_plan: 1 })
  await app.open(`${PLANS}/edit_offline_plan/edit_offline_plan`, { order_information_index: plan.id })
  await tap('正式订单')
  await tap('更多：地址、运费、税率、业务员')
  await type('送到哪里', '写错了')
  await tap('重置填写的内容')
  await tap('确定')
  await tap('提交订单')
  expect(app.ask<OrderDetail>('/api/order/order_detail', { order_id: plan.id }).data).toMatchObject({
    address: plan.address,
    order_status: '待审核',
    project: '食堂',
    contract_sn: '1',
    wid: plan.wid,
  })
  await settle(1900)
  expect(path()).toBe(`${PLANS}/offline_plan`)
})

test('a half-written order is not lost to a slip', async () => {
  const app = await openApp()
  const [customer] = app.ask<{ name: string }[]>('/api/custom/get_customer_list', { page: 1 }).data
  await app.open(ADD)
  await chooseCustomer(customer!.name)
  // The goods are offered at once; the first wish to go back closes them, not the order.
  await tap('返回')
  expect(modalText()).toBeUndefined()
  await tap('返回')
  await tap('继续填写')
  expect(path()).toBe(ADD)
  await tap('返回')
  await tap('离开')
  expect(path()).not.toBe(ADD)

  const { id } = storedOrder(app)
  await app.open(EDIT, { order_information_index: id })
  await tap('返回')
  expect(path()).not.toBe(EDIT)
})

test('goods are scanned into an order', async () => {
  const { open, ask } = await openApp()
  const [goods] = ask<StockRow[]>('/api/order/search_swg_goods', { page: 1 }).data
  let code = goods!.goods_sn
  replaceDevice({ scan: async () => code })
  await open(ADD)
  await tap('扫码')
  await tap('扫码')
  expect(seen()).toContain('合计 1 种 2 件')
  await tap(goods!.goods_name)
  document.querySelector<HTMLElement>('[role=switch]')!.click()
  await tap('扫码')
  expect(seen()).toContain('合计 2 种 3 件')
  code = 'unknown'
  await tap('扫码')
  expect(toastText()).toBe('没有找到商品 unknown')
})

test('goods that are added later get the discount of the whole order, and not that of others on offer; taken back, each has its own', async () => {
  const { open } = await openApp()
  const rates = () => [...document.querySelectorAll<HTMLInputElement>('[aria-label=折扣]')].map(({ value }) => value)
  await open(ADD)
  await chooseGoods()
  for (const line of document.querySelectorAll('.goods-line')) await type('折扣', '90', line)
  await chooseGoods()
  expect(rates()).toEqual(['90', '90', '100', '100'])
  await type('整单折扣', '80', document.querySelector('.all-lines')!)
  await chooseGoods()
  expect(new Set(rates())).toEqual(new Set(['80']))
  await type('整单折扣', '', document.querySelector('.all-lines')!)
  expect(rates()).toEqual(['90', '90', '100', '100', '100', '100'])
})

test('scanned goods replace no line whose goods were to be others', async () => {
  const app = await openApp()
  const [goods] = app.ask<StockRow[]>('/api/order/search_swg_goods', { page: 1 }).data
  const { id } = storedOrder(app, { is_plan: 1, wid: goods!.wid })
  replaceDevice({ scan: async () => goods!.goods_sn })
  await app.open(`${PLANS}/edit_offline_plan/edit_offline_plan`, { order_information_index: id })
  await tap('#1')
  await tap('选择其他商品')
  await tap('返回')
  await tap('扫码')
  expect(seen()).toContain('合计 3 种')
})

test('several salesmen are ticked at once, and a remark is typed', async () => {
  const app = await openApp()
  const [first, second, third] = app.ask<{ user_id: number; user_name: string }[]>('/api/admin/admin_list', {
    is_enabled: '1',
    page: 1,
  }).data
  const { id } = storedOrder(app, { salesman_id: String(first!.user_id) })
  await app.open(EDIT, { order_information_index: id })
  await tap('更多：地址、运费、税率、业务员')
  await tap('更换')
  const row = (name: string) =>
    [...document.querySelectorAll<HTMLElement>('.picker-row')].find((each) => each.querySelector('strong')!.textContent!.includes(name))!
  expect(row(first!.user_name).getAttribute('aria-pressed')).toBe('true')
  for (const each of [third, second, first]) row(each!.user_name).click()
  await tap('确定')
  expect(seen()).toContain(`业绩和回款都算给第一位：${third!.user_name}`)
  await type('选择或输入眉头备注', '只此一次')
  await tap('保存订单')
  expect(app.ask('/api/order/order_detail', { order_id: id }).data).toMatchObject({
    salesman_id: `${third!.user_id},${second!.user_id}`,
    bill_title_marke: '只此一次',
  })
})

test('a plan tells the price that a line gets, no sale that never was, and goods from another warehouse', async () => {
  const app = await openApp()
  const [goods] = app.ask<StockRow[]>('/api/order/search_swg_goods', { page: 1 }).data
  const { customer_id } = app.ask<{ customer_id: number }>('/api/custom/add_edit', { name: '新客户' }).data
  const { id } = storedOrder(app, { is_plan: 1, wid: goods!.wid, customerid: customer_id })
  await app.open(`${PLANS}/edit_offline_plan/edit_offline_plan`, { order_information_index: id })
  await tap('#1')
  await tap('选择其他商品')
  await tap('确定')
  expect(toastText()).toBe('请先选择商品')
  const offered = document.querySelector<HTMLElement>('.found-goods')!
  expect(offered.querySelector('.figures')!.textContent).toContain(goods!.shop_price)
  offered.click()
  await tap('确定')
  expect(document.querySelector<HTMLInputElement>('[aria-label=售价]')!.value).toBe(goods!.shop_price)
  expect(seen()).toContain('没有卖过')

  const other = app
    .ask<{ w_id: number; w_name: string }[]>('/api/warehouse/warehouse_list', { page: 1 })
    .data.find(({ w_id }) => w_id > 0 && w_id !== goods!.wid)!
  await tap('更多：地址、运费、税率、业务员')
  await tap(goods!.w_name, find('仓库').closest('.form-row')!)
  await tap(other.w_name)
  expect(seen()).toContain('有 2 种商品不是从这个仓库选的')
  expect(seen()).toContain(`从${goods!.w_name}发货`)
})

test('a customer is added at the counter and stands ready to be chosen', async () => {
  const { open } = await openApp()
  await open(ADD)
  await tap('新增')
  await tap('保存客户')
  expect(toastText()).toBe('请输入客户名称')
  await type('店名或姓名', '转角面')
  await tap('关闭')
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('离开')
  await tap('新增')
  expect((find('店名或姓名') as HTMLInputElement).value).toBe('')
  await type('店名或姓名', '转角面馆')
  await tap('保存客户')
  await tap('转角面馆')
  await tap('确定')
  expect(seen()).toContain('客户转角面馆')
})

test('a salesman needs a picture', async () => {
  const { open, requests, stubs, ask } = await openApp()
  const picture = new File(['x'], 'face.png')
  replaceDevice({ takePictures: async () => [picture] })
  stubs['/api/upload/upload'] = () => ({ status: 1, msg: '', data: '/uploads/face.png' })
  await open(ADD)
  await tap('更多：地址、运费、税率、业务员')
  await tap('新增', document.querySelectorAll('.form-row .chips').item(1))
  await tap('保存业务员')
  expect(toastText()).toBe('用户名不能为空')
  await type('登录用的名字', '小周')
  await tap('关闭')
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await type('请输入密码', 'secret-1')
  await type('再输入一次', 'secret-2')
  await type('请输入邮箱', 'zhou@example.com')
  await tap('请选择部门')
  await tap('销售部')
  await tap('保存业务员')
  expect(toastText()).toBe('头像不能为空')
  expect(requests.map(({ path }) => path)).not.toContain('/api/admin/add_admin')
  await tap('从相册选择')
  await tap('保存业务员')
  expect(toastText()).toBe('两次密码输入不一样，请重新输入！')
  await type('再输入一次', 'secret-1')
  await tap('保存业务员')
  expect(toastText()).toBe('角色不能为空')
  await tap('请选择角色')
  await tap('销售员')
  await tap('保存业务员')
  expect(ask('/api/admin/admin_list', { user_name: '小周' }).data).toMatchObject([{ role_name: '销售员', headimg: '/uploads/face.png' }])
})
