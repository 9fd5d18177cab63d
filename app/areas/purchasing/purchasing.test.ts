import { expect, test } from 'vitest'
import { dialogs } from '@/app/platform/dialogs'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { ARRIVES } from '@/contract/purchasing'
import { checkBooks } from '@/service/books/check/check-books'
import { buying } from '@/service/purchasing/fixture'
import { paths } from './paths'

async function openShop() {
  const app = await openApp()
  const shop = buying(app.service)
  const { goods_id: G, goods_attr: A, wid, branch } = shop
  const draft = (order_id: number) => shop.ask('/api/supplier_purchase/one_detail', { order_id }).data
  const newest = () => shop.ask('/api/supplier_purchase/get_list', { page: 1, goods_name: shop.goods_name }).data[0]!
  /** Boxes for the branch and a gift, with everything that a form can say. */
  const rich = (more: object = {}) =>
    shop.purchase(`${G}_${A}_2.5_90.5__轻放_${branch}_P1_120.125_0_箱_12_Q1_10,${G}_${A}_3_100___${wid}__10_1_个_1__`, {
      tax_rate: 10,
      shipping_fee: '5.92',
      pay_type: 1,
      pay_way: 2,
      pay_account: 'HP001',
      buyer_id: 1,
      contract_sn: 'HT2026-001',
      contract: '/uploads/a.png',
      lot_number: 'L1',
      arrears_price: '7',
      scm_order_id: 3,
      add_time: '2026-01-05 08:09:10',
      ...more,
    }).data.id
  return { ...app, ...shop, draft, newest, rich }
}

const typeSplit = (quantity: string) => type('入库数量', quantity, find('移除仓库').parentElement!)

async function submit() {
  await tap('提交')
  await tap('确定')
}

test('a price that was typed for a bottle is asked about once it counts for a box, at the save and at the review', async () => {
  const { open, goods_id, goods_attr, branch, newest } = await openShop()
  await open(paths.add, { work_status: 'goods-goods-lack', res_show: JSON.stringify([{ goods_id, goods_attr }]) })
  for (const choice of ['请选择供应商', '金穗粮油集团有限公司', '确定', '免运费', '专票', '未付款', '今天', '货品配置', '账本甲'])
    await tap(choice)
  await type('单价', '9')
  for (const choice of ['单位', '箱', '确定']) await tap(choice)
  // The goods were chosen before their warehouse.
  await tap(
    '南山总仓',
    [...document.querySelectorAll('.card')].find(({ textContent }) => textContent!.startsWith('仓库'))!,
  )
  await tap('宝安分仓')
  expect(seen()).toContain('有 1 种商品入其他仓库')
  await tap('都入这个仓库')
  expect(seen()).not.toContain('入其他仓库')
  await submit()
  const question = '“账本甲”每箱 ¥9.00，平时进货价 ¥120.00'
  expect(modalText()).toContain(question)
  await tap('取消')
  expect(path()).toBe(paths.add)
  await submit()
  await tap('确定')
  expect(newest()).toMatchObject({ totalAmount: '9.00', goods_info: [{ wid: branch }] })
  await settle(1500)
  await open(paths.review)
  await tap('通过', find(newest().order_sn).closest('article')!)
  expect(modalText()).toContain(question)
})

test('lacking goods become an order; each thing that is missing is told', async () => {
  const { open, goods_id, goods_attr, requests, newest } = await openShop()
  await open(paths.add, { work_status: 'goods-goods-lack', res_show: JSON.stringify([{ goods_id, goods_attr }]) })
  await tap('货品配置')
  await tap('账本甲')
  // The line starts at the purchase price, and another unit costs as many times as much.
  const price = () => document.querySelector<HTMLInputElement>('[aria-label=单价]')!.value
  expect(price()).toBe('10.00')
  await tap('单位')
  await tap('箱')
  await tap('确定')
  expect([seen(), price()]).toEqual([expect.stringContaining('1箱 = 12个'), '120.00'])
  await tap('改回个')
  expect(price()).toBe('10.00')
  await type('数量', '0')
  await submit()
  expect(modalText()).toBe('位于#1的选项，请填写数量')
  await tap('确定')
  await type('数量', '2.5')
  await type('单价', '14.35')
  await submit()
  expect(toastText()).toBe('未选中供应商')
  await tap('请选择供应商')
  await tap('金穗粮油集团有限公司')
  await tap('确定')
  for (const choice of ['免运费', '专票', '现金', '今天', '汇票类']) await tap(choice)
  await submit()
  expect(toastText()).toBe('请填写汇票单号')
  await tap('未付款')
  await type('其他税率', '10')
  expect(seen()).toContain('¥39.47')
  await type('其他税率', '')
  find('提交').click()
  await submit()
  expect([toastText(), dialogs.modals.length]).toEqual(['添加成功', 0])
  expect(requests.filter((request) => request.path.endsWith('purchase/add_edit'))).toHaveLength(1)
  expect(newest()).toMatchObject({
    totalAmount: '35.88',
    total_num: 2.5,
    suppliers_pay_name: '未付款',
    goods_info: [{ unit: '个', unit_ratio: 1 }],
  })
})

test('goods go to the warehouse that the order names, those that were looked for in another one to that', async () => {
  const { open } = await openShop()
  await open(paths.add)
  await tap('货品配置')
  const choose = async (...filters: string[]) => {
    for (const each of ['添加商品', ...filters]) await tap(each)
    document.querySelector<HTMLElement>('.found-goods')!.click()
    await tap('确定')
    return document.querySelector('.goods-line:last-of-type')!.textContent
  }
  expect(await choose()).toContain('南山总仓')
  expect(await choose('筛选', '南山总仓', '宝安分仓', '搜索')).toContain('宝安分仓')
  await tap('南山总仓', find('仓库').closest('.form-row')!)
  await tap('宝安分仓')
  expect(await choose()).toContain('宝安分仓')
})

test.each([
  [paths.add, {}],
  [paths.onePage, {}],
  [paths.onePage, { is_plan: '1', pay_type: '', suppliers_pay_id: '2', suppliers_pay_name: '支付宝' }],
  [paths.classicEdit, {}],
  [paths.classicSplit, { pay_type: '', suppliers_pay_id: '2', suppliers_pay_name: '支付宝' }],
])('an order saved untouched stays as it was: %s %o', async (editor, more) => {
  const { open, rich, draft } = await openShop()
  const id = rich(more)
  const before = draft(id)
  await open(editor, { order_information_index: id })
  await (editor === paths.add ? submit() : tap('保存'))
  expect([toastText(), draft(id)]).toEqual(['已保存', before])
})

test.each([paths.classicAdd, paths.onePage])('an older form writes a new order at the usual cost: %s', async (form) => {
  const { open, newest } = await openShop()
  await open(form)
  await tap('添加商品')
  await tap('账本甲')
  await tap('确定')
  await type('数量', '2.5')
  await tap('保存')
  expect(toastText()).toBe(form === paths.onePage ? '未选中供应商' : '请选择支付方式')
  for (const choice of form === paths.onePage ? ['请选择供应商', '清泉饮料有限公司', '确定'] : ['欠钱']) await tap(choice)
  await tap('保存')
  await settle(1900)
  expect([path(), newest().totalAmount]).toEqual([paths.list, '25.00'])
})

test('a classic editor spreads a line over two warehouses, and pays from an account', async () => {
  const { open, purchase, line, draft, wid, branch } = await openShop()
  const { id } = purchase(line(10)).data
  await open(paths.classicSplit, { order_information_index: id })
  await typeSplit('4')
  await tap('保存')
  expect(toastText()).toBe('“账本甲”应入库10')
  await tap('+添加仓库')
  await tap('请选择仓库')
  await tap('宝安分仓')
  await tap('微信')
  await tap('保存')
  expect(draft(id)).toMatchObject({
    suppliers_pay_id: 1,
    goods_info: [
      { wid, number: 4 },
      { wid: branch, number: 6 },
    ],
  })
})

test('finance passes an order, the keeper splits its arrival, finance takes it back, and it arrives from the list', async () => {
  const { open, restart, service, purchase, line, newest, stock, branch, payable } = await openShop()
  const { order_sn } = purchase(line(10)).data
  const card = () => find(order_sn).closest('article')!
  const owed = payable()
  await open(paths.review)
  await tap('通过', card())
  await tap('确定')
  expect(seen()).not.toContain(order_sn)

  await open(paths.list, { tab: 1 })
  await tap('分仓入库', card())
  await typeSplit('7')
  await tap('+添加仓库')
  await tap('确认')
  expect(toastText()).toBe('请选择“账本甲”的入库仓库')
  await tap('请选择仓库')
  await tap('宝安分仓')
  // It leaves all that was typed.
  await tap('重置')
  await tap('确认')
  await settle(1100)
  expect([path(), seen().includes(order_sn), Number(stock(branch)!.goods_number), payable() - owed]).toEqual([paths.list, false, 3, 100])

  await open(paths.arrivalReview)
  expect(card().textContent).toMatch(/南山总仓\s*7个\s*宝安分仓\s*3个/)
  await tap('拒绝', card())
  await tap('确定')
  expect([newest().step, newest().more, payable()]).toEqual(['待收货', '入库未通过', owed])

  await restart(paths.list)
  await tap('到货入库', card())
  await tap('确定')
  expect([card().textContent!.includes('已完成'), Number(stock()!.goods_number)]).toEqual([true, 10])
  expect([newest().more, card().textContent]).toEqual(['', expect.not.stringContaining('入库未通过')])
  checkBooks(service)
})

test('a passed order does not arrive while its reset waits', async () => {
  const { open, ask, purchase, line } = await openShop()
  const { id, order_sn } = purchase(line()).data
  ask('/api/finance/purchase_audit', { id, status: '1' })
  await open(paths.list, { tab: 1 })
  const card = () => find(order_sn).closest('article')!
  card().querySelector<HTMLElement>('.card-buttons button')!.click()
  await settle()
  await tap('重置采购单')
  await tap('确定')
  expect([card().textContent!.includes('待财务审核'), card().textContent!.includes('到货入库')]).toEqual([true, false])
})

test('goods arrive as they were read: an order that was changed meanwhile is shown anew', async () => {
  const { ask, open, purchase, line, stock } = await openShop()
  const { id } = purchase(line(20)).data
  const pass = () => ask('/api/finance/purchase_audit', { id, status: '1' })
  pass()
  await open(paths.arrive, { order_information_index: id })
  ask('/api/supplier_purchase/confirm_refuse', { id })
  const { id: reset } = ask('/api/finance/purchase_all_audit', { page: 1, type: '3' }).data[0]!
  ask('/api/finance/purchase_confirm_refuse', { id: reset, status: '1' })
  purchase(line(20, 12), { purchase_id: id })
  pass()
  await tap('确认')
  expect([modalText(), stock()!.goods_number]).toEqual([expect.stringContaining('同事刚刚改过'), 0])
  await tap('去核对')
  expect(seen()).toContain('¥12.00')
  await tap('确认')
  expect(stock()!.goods_number).toBe(20)
})

test('whoever takes goods in pays what he has read: a colleague may have paid the supplier meanwhile', async () => {
  const { ask, open, purchase, line, suppliers_id, payable, stock, service } = await openShop()
  const { id } = purchase(line(), { pay_type: 1, pay_way: 1 }).data
  ask('/api/finance/purchase_audit', { id, status: '1' })
  await open(paths.arrive, { order_information_index: id })
  expect(seen()).toContain('确认后同时付给供货商 ¥200.00')
  ask('/api/suppliers/pay', { suppliers_id, price: payable() + 200, pay_name: '现金' })
  await tap('确认')
  expect([modalText(), stock()!.goods_number]).toEqual(['确认后不付款给供货商，请核对后再保存', 0])
  await tap('去核对')
  expect(seen()).not.toContain('同时付给供货商')
  await tap('确认')
  expect([stock()!.goods_number, payable()]).toEqual([20, 0])
  checkBooks(service)
})

test('finance passes what it has read of a payment: another arrival may have used what the supplier had got', async () => {
  const { ask, open, purchase, line, suppliers_id, payable, newest } = await openShop()
  ask('/api/suppliers/pay', { suppliers_id, price: payable() + 200, pay_name: '现金' })
  const terms = { order_type: ARRIVES.whenPassed, pay_type: 1, pay_way: 1 }
  const [first = '', second = ''] = ['一', '二'].map((print_title) => purchase(line(), { ...terms, print_title }).data.order_sn)
  await open(paths.review)
  const pass = async (order_sn: string) => {
    await tap('通过', find(order_sn).closest('article')!)
    const read = modalText()
    await tap('确定')
    return read
  }
  expect([await pass(first), await pass(second)]).toEqual(Array(2).fill(expect.stringContaining('用余款抵扣')))
  expect(newest().step).toBe('未审核')
  expect(await pass(second)).toContain('通过后付出 ¥200.00（现金）')
  expect(newest().step).not.toBe('未审核')
})

test('a refused order is reset from its details; one that was given back is deleted from the list', async () => {
  const { open, ask, purchase, line, newest } = await openShop()
  const { id, order_sn } = purchase(line()).data
  ask('/api/finance/purchase_audit', { id, status: '-1', more: '太贵' })
  await open(paths.classicDetails, { order_information_index: id })
  expect(seen()).toContain('太贵')
  await tap('重新提交')
  await type('请输入重置原因', '已经谈价')
  await tap('确定')
  expect(seen()).toContain('重置申请待财务审核')

  await open(paths.review)
  await tap('通过', find('已经谈价').closest('article')!)
  await tap('确定')
  await open(paths.list, { tab: 3 })
  expect(find(order_sn).closest('article')!.textContent).toContain('财务已同意，请修改后提交')
  await tap('删除订单', find(order_sn).closest('article')!)
  await tap('确定')
  expect([toastText(), newest()]).toEqual(['已删除', undefined])
})
