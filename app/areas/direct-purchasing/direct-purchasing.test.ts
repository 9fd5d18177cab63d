import { expect, test } from 'vitest'
import { paths as salesPaths } from '@/app/areas/sales-orders/paths'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const card = (text: string) => find(text).closest('article')!

test('an order is written, changed without becoming two, and removed', async () => {
  const { ask } = await openApp(paths.platformOrders)
  const orders = () => ask('/api/suppliers/scm_order_list', { page: 1 }).data
  const before = orders().length
  await tap('直采开单')
  await tap('金穗粮油集团有限公司')
  await tap('确定')
  await tap('确定')
  expect(toastText()).toBe('请先选择商品')
  await tap('搜索商品')
  await tap('绿豆粉丝')
  await tap('确定')
  await type('数量', '3')
  const price = () => Number(document.querySelector<HTMLInputElement>('[aria-label=单价]')!.value)
  const [ofOne, unit] = [price(), document.querySelector('[role=radio][aria-checked=true]')!.textContent]
  await tap('箱')
  expect(price()).toBeGreaterThan(5 * ofOne)
  await tap(unit)
  expect(price()).toBe(ofOne)
  // A price that was typed stays.
  await type('单价', '2.5')
  await tap('箱')
  await type('请输入备注', '急用')
  await tap('确定')
  expect(modalText()).toMatch(/每箱 ¥2\.50，供货商的价格 ¥/)
  await tap('确定')
  await settle(1600)
  expect(card('急用').textContent).toContain('¥7.50')

  const written = orders()
  expect(written[0]!.goods_list).toMatchObject([{ unit: '箱', shop_price: '2.5' }])
  await tap('编辑', card('急用'))
  expect(seen()).not.toContain('确定')
  await settle(600)
  await tap('确定')
  await tap('确定')
  expect([toastText(), orders()]).toEqual(['修改成功', written])
  await settle(1600)

  await tap('移除', card('急用'))
  await tap('确定')
  expect(orders()).toHaveLength(before)
})

test.each([
  ['湾区调味品总汇', '对方同意后才能下单'],
  ['鹏城冻品商行', '改为同意'],
  ['北大荒杂粮直供站', '申请直采'],
])('whoever orders from %s reads what has to happen first', async (supplier, next) => {
  await openApp(paths.platformOrders)
  await tap('直采开单')
  await tap(supplier)
  await tap('确定')
  expect(seen()).toContain(next)
})

test('a form for a new order gets nothing of an order that was about to be changed', async () => {
  await openApp(paths.platformOrders)
  await tap('编辑')
  await tap('返回')
  await tap('直采开单')
  await tap('确定')
  await settle(600)
  expect([path(), seen().includes('还没有商品')]).toEqual([paths.form, true])
})

test('the older editor keeps the note, and its chooser takes goods out as well as in', async () => {
  const { ask, open } = await openApp()
  const newest = () => ask('/api/suppliers/scm_order_list', { page: 1 }).data[0]!
  const { suppliers_id, order_sn, purchase_note } = newest()
  await open(paths.withSupplier, { suppliers_id })
  expect(document.querySelector('article')!.textContent).toContain(order_sn)
  await tap('删除订单')
  await tap('确定')
  expect(toastText()).toBe('供货商已经发货，订单不能撤回')

  await tap('编辑订单', card(order_sn))
  await tap('选择商品')
  await type('商品名称', '挂面')
  await settle(500)
  await tap('龙须挂面')
  await type('商品名称', '粉丝')
  await settle(500)
  await tap('绿豆粉丝')
  await tap('确定')
  await tap('确定')
  await settle(1100)
  expect(path()).toBe(paths.withSupplier)
  expect(newest()).toMatchObject({ order_sn, purchase_note })
  expect(newest().goods_list.map(({ goods_name }) => goods_name)).toEqual(['五常稻花香米', '玉米胚芽油', '绿豆粉丝'])
})

test('the seller admits a company, agrees to an order and goes on to bill it', async () => {
  const { ask, open, requests } = await openApp(paths.applications)
  await tap('同意', card('鹏城冻品商行'))
  await tap('确定')
  expect(card('鹏城冻品商行').textContent).toContain('已同意')

  await open(paths.orders)
  expect(seen()).not.toContain('自提')
  await tap('同意', card('员工福利'))
  await tap('确定')
  expect(seen()).toContain('暂时没有数据...')
  await tap('同意')
  await tap('已开单，可在销售管理-销售开单查看')
  expect(path()).toBe(salesPaths.details)
  await tap('返回')
  await tap('去开单', card('员工福利'))
  expect(path()).toBe(salesPaths.add)
  await tap('添加商品')
  await tap('鸡蛋面')
  await tap('确定')
  await tap('客户')
  await tap('鹏城冻品商行')
  await tap('确定')
  await tap('提交订单')
  const { id } = ask('/api/custom/get_scm_order_list', { status: '1', page: 1 }).data.find((row) => row.purchase_note.includes('员工福利'))!
  expect(requests.find((request) => request.path === '/api/order/add')?.body).toMatchObject({ scm_order_id: String(id) })
})
