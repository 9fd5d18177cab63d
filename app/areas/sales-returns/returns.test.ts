import { expect, test } from 'vitest'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import { pressBack } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { checkBooks } from '@/service/books/check/check-books'
import { yuan } from '@/contract/money'
import { GoodsItems, Variants } from '@/service/books/tables/goods'
import { StockRows } from '@/service/books/tables/stock'
import { addCustomer } from '@/service/customers/register'
import { paths } from './paths'

const SAVE = '/api/beginning/beginning_sale_add'
const NAME = '好又多'

/** The app, with a customer to whom five of one goods were shipped at 20. */
async function withSale() {
  const app = await openApp()
  const records = app.service.store.company(1)
  const { customer_id: customerid } = addCustomer(records, { name: NAME, address: '河西路 8 号' })
  const row = records.first(StockRows, { goods_number: { above: 50 } }, ['id'])!
  const line = (quantity: number) => `${row.gid}_${quantity}_100_${row.goods_attr}___${row.id}_20`
  const { id } = app.ask('/api/order/add', { goods_list: `${line(5)}_0_0`, customerid, cash_type: 1, cash_way: '1', no_audit: 1 }).data
  app.ask('/api/order/send_order', { id })
  const sold = app.ask('/api/order/order_detail', { order_id: id }).data.goods_info[0]!
  return {
    ...app,
    row,
    sold,
    line,
    goods: records.get(GoodsItems, row.gid)!.goods_name,
    bill: (goods_list: string, more = {}) => app.ask(SAVE, { goods_list, customerid, ...more }).data,
    info: (order_id: number) => app.ask('/api/beginning/beginning_order_info', { order_id }).data,
    bills: () => app.ask('/api/beginning/beginning_sale_list', { customer_id: customerid }).data,
    sent: (url: string) => app.requests.filter((request) => request.path === url).map(({ body }) => body),
  }
}

const card = (text: string) => find(text).closest<HTMLElement>('article')!
const fill = (label: string, value: string) => type(label, value, document.querySelector(`input[aria-label='${label}']`)!.parentElement!)

async function answer(button: string, within?: HTMLElement) {
  await tap(button, within)
  await tap('确定')
}

async function chooseCustomer() {
  await tap('请选择客户')
  await type('搜索客户名或手机号', NAME)
  await settle(400)
  await answer(NAME)
}

test('a salesman writes a return bill, finds it in the list and deletes it', async () => {
  const app = await withSale()
  await app.open(paths.list)
  await tap('退货开单')
  await tap('提交')
  expect([toastText(), app.sent(SAVE)]).toEqual(['请完成必填项', []])
  await chooseCustomer()
  await tap('添加商品')
  const [found] = app.ask('/api/order/search_swg_goods', { page: 1 }).data
  find(found!.goods_name, document.querySelector('.van-popup:last-of-type') ?? undefined).click()
  await settle()
  await tap('确定')
  expect(document.querySelector<HTMLInputElement>('input[aria-label=数量]')!.value).toBe('1')
  await fill('数量', '2.5')
  await fill('单价', '10')
  await fill('折扣', '150')
  await tap('提交')
  const [bill] = app.bills()
  expect([path(), bill]).toMatchObject([paths.list, { order_amount: '25.00', pay_type: '赊账', address: '河西路 8 号' }])

  app.stubs['/api/beginning/beginning_order_del'] = () => ({ status: -1, msg: '不行', data: '' })
  await answer('删除', card(bill!.order_sn))
  expect([toastText(), seen().includes(bill!.order_sn)]).toEqual(['不行', true])
  delete app.stubs['/api/beginning/beginning_order_del']
  await answer('删除', card(bill!.order_sn))
  expect([app.sent('/api/beginning/beginning_order_del')[1]!.order_id, app.bills()]).toEqual([`${bill!.id}_10.00`, []])
})

test('goods that were chosen before their customer take what that customer paid last, unless a price was typed', async () => {
  const app = await withSale()
  const { attr_value } = app.ask('/api/order/search_swg_goods', { goods_name: app.goods }).data.find(({ id }) => id === app.row.id)!
  for (const [typed, price] of [
    ['', '20.00'],
    ['3', '3'],
  ] as const) {
    await app.restart(paths.add)
    await tap('添加商品')
    await type('名称、货号或条码', app.goods)
    await settle(400)
    await answer(attr_value || app.goods)
    if (typed) await fill('单价', typed)
    await chooseCustomer()
    expect(document.querySelector<HTMLInputElement>('input[aria-label=单价]')!.value).toBe(price)
    expect(seen()).toContain('上次购买价 ¥20.00')
  }
})

test('a bill with goods asks before it is left, until it is stored', async () => {
  const app = await withSale()
  await app.open(paths.list)
  await tap('退货开单')
  await chooseCustomer()
  await tap('添加商品')
  await type('名称、货号或条码', app.goods)
  await settle(400)
  await answer(app.sold.goods_attr || app.goods)
  pressBack()
  await settle()
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  // What cannot be read is nothing that the form knows better.
  for (const [figure, typed, right] of [
    ['单价', '55..5', '20'],
    ['折扣', '8..0', '100'],
    ['数量', '0', '1'],
  ] as const) {
    await fill(figure, typed)
    find(figure).dispatchEvent(new Event('focusout', { bubbles: true }))
    await tap('提交')
    expect(toastText()).toMatch(new RegExp(`^第1行.*的${figure}不正确$`))
    await fill(figure, right)
  }
  expect(app.sent(SAVE)).toEqual([])
  let store = () => {}
  app.stubs[SAVE] = (_, ask) => new Promise((answer) => (store = () => answer(ask())))
  await tap('提交')
  pressBack()
  await settle()
  expect(modalText()).toContain('可能已经保存')
  store()
  await settle(2000)
  expect([modalText(), path()]).toEqual([undefined, paths.list])
})

test('whoever chose to pay a customer back reads at the save how much of it is set off against what he owes', async () => {
  const app = await withSale()
  const [customer] = app.ask('/api/custom/get_customer_list', { type: '', type_id: '', keyword: NAME }).data
  const sale = { goods_list: `${app.line(5)}_0_0`, customerid: customer!.customer_id, cash_type: 2, no_audit: 1 }
  app.ask('/api/order/send_order', { id: app.ask('/api/order/add', sale).data.id })
  await app.open(paths.add)
  await chooseCustomer()
  await tap('添加商品')
  await type('名称、货号或条码', app.goods)
  await settle(400)
  await answer(app.sold.goods_attr || app.goods)
  await fill('数量', '6')
  await tap('退还现款')
  await tap('提交')
  expect([modalText(), app.bills()]).toEqual(['退货的¥120.00中，¥100.00冲抵往来，现款只退¥20.00。仍要提交吗？', []])
  await tap('确定')
  expect(app.bills()).toMatchObject([{ refund_name: '退还现款 ¥20.00（现金）' }])
})

test('a line follows its customer also where a hundred goods bear its name', async () => {
  const app = await withSale()
  const records = app.service.store.company(1)
  const [goods, variant] = [records.get(GoodsItems, app.row.gid)!, records.get(Variants, app.row.goods_attr)!]
  await app.open(paths.add)
  await chooseCustomer()
  await tap('添加商品')
  await type('名称、货号或条码', app.goods)
  await settle(400)
  await answer(variant.attr_value || app.goods)
  const price = () => document.querySelector<HTMLInputElement>('input[aria-label=单价]')!.value
  expect(price()).toBe('20.00')
  const stock = records.find(StockRows, { where: { goods_attr: app.row.goods_attr } })
  for (let count = 0; count < 100; count++) {
    const { goods_id: gid } = records.add(GoodsItems, goods)
    const { goods_attr_id: goods_attr } = records.add(Variants, { ...variant, goods_id: gid })
    for (const row of stock) records.add(StockRows, { ...row, gid, goods_attr })
  }
  await tap(NAME)
  await type('搜索客户名或手机号', '好邻居便利店')
  await settle(400)
  await answer('好邻居便利店')
  expect(price()).toBe(yuan(variant.shop_price || goods.shop_price))
})

test.each([paths.edit, paths.editOpening])('a bill that is saved untouched stays as it was: %s', async (form) => {
  const app = await withSale()
  const terms = {
    pay_type: 1,
    back_type: 3,
    pay_name: '微信收款',
    note: '破损',
    tax_rate: '13',
    order_contacts: '王姐',
    mobile_phone: '139',
  }
  const more = { ...terms, salesman_id: 2, bill_title_marke: '请核对', add_time: '2024-03-01 09:30:00' }
  for (const lines of [`${app.line(2.5)}_0_个_1_${app.sold.id},${app.line(1)}_0___`, `${app.line(1)}_B01`]) {
    const { id } = app.bill(lines, more)
    const before = app.info(id)
    await app.open(form, { order_id: id, review_flag: '' })
    await tap('保存')
    await settle(1800)
    expect([path() === form, app.info(id)]).toEqual([false, before])
  }
})

test('an opening document takes its lines from what the customer bought, and no more than that', async () => {
  const app = await withSale()
  await app.open(paths.addOpening)
  await tap('已售商品')
  expect(toastText()).toBe('请先选择客户')
  await chooseCustomer()
  await tap('已售商品')
  await answer(app.goods)
  await fill('实退数量', '6')
  await tap('提交')
  expect(app.sent(SAVE)).toEqual([])
  await fill('实退数量', '2')
  await tap('退还现款')
  await tap('提交')
  expect(app.sent(SAVE)).toMatchObject([{ pay_type: '1', back_type: '1', arrears_price: 0 }])
  expect(app.bills()).toMatchObject([{ order_amount: '40.00', order_goods: [{ oog_id: app.sold.id }] }])
})

test('finance passes several bills at once; one that cannot be passed stays and says why', async () => {
  const app = await withSale()
  const [one, other] = [app.bill(`${app.line(1)}_`), app.bill(`${app.line(2)}_`, { pay_type: '1', back_type: '1' })]
  await app.open(paths.review)
  await tap('通过', card(other.order_sn))
  expect(modalText()).toContain(`${NAME} · ¥40.00`)
  await tap('取消')
  await tap('批量通过')
  expect(toastText()).toBe('请进行选择')
  for (const { order_sn } of [one, other]) await tap(`选择${NAME}`, card(order_sn))
  app.ask('/api/beginning/beginning_sale_audit', { id: one.id, status: '-1' })
  await answer('批量通过')
  const told = `${one.order_sn}：退货单已完成，不能审核\n${NAME}：审核通过，退还现款 ¥40.00（现金）`
  expect([toastText(), seen().includes(other.order_sn)]).toEqual([told, false])

  app.ask('/api/beginning/beginning_order_apply', { order_id: other.id })
  await tap('待修改审核')
  await answer('通过', card(other.order_sn))
  await app.open(paths.list)
  expect(card(other.order_sn).textContent).toContain('财务已同意，请修改后提交')
  await answer('删除', card(other.order_sn))
  expect(app.bills().map(({ id }) => id)).toEqual([one.id])
  checkBooks(app.service)
})

test('goods on a return bill have come back from their order once finance has passed it, and not before', async () => {
  const app = await withSale()
  const { id } = app.bill(`${app.line(1)}_`)
  const shown = async () => {
    await app.restart(`${salesOrdersPaths.list}?tab=2`)
    return card(NAME).textContent
  }
  expect(await shown()).toContain('有退货待处理')
  app.ask('/api/beginning/beginning_sale_audit', { id, status: '1' })
  expect(await shown()).toContain('已退 1')
})

test('whoever changes or deletes a return that was paid out reads that the customer still has the money', async () => {
  const app = await withSale()
  const { id, order_sn } = app.bill(`${app.line(1)}_`, { pay_type: 1, back_type: 1 })
  app.ask('/api/beginning/beginning_sale_audit', { id, status: '1' })
  app.ask('/api/beginning/beginning_order_apply', { order_id: id })
  app.ask('/api/finance/confirm_beginning_apply', { id, audit_status: '1' })
  await app.restart(paths.list)
  await tap('删除', card(order_sn))
  expect(modalText()).toContain('已退还现款 ¥20.00（现金）会记回账户，请向客户收回这笔钱')
  await tap('取消')
  await tap('编辑', card(order_sn))
  await tap('保存')
  expect(modalText()).toContain('已退还现款 ¥20.00（现金）会先记回账户，审核通过后按新的金额重新退款')
  await tap('取消')
  await tap('冲抵往来')
  await answer('保存')
  expect([app.sent(SAVE), app.info(id).paid_back]).toMatchObject([[{ pay_type: '2' }], ''])
})

test('ticked lines of a shipped order are asked back, agreed to and closed', async () => {
  const app = await withSale()
  await app.open(paths.ofOrder)
  expect(modalText()).toBe('请返回上一页再进来')
  await app.restart(`${salesOrdersPaths.list}?tab=2`)
  await tap('选择整单', card(NAME))
  await tap('退货')
  await tap('提交退货')
  expect([app.sent('/api/order/back_order')[0]!.back_list, path()]).toEqual([`${app.sold.id}_0_20.00___`, paths.ofOrder])
  await fill('退货数量', '2')
  await tap('按原单填写')
  await tap('提交退货')
  await settle(1800)
  expect([app.sent('/api/order/back_order')[1]!.back_list, path()]).toEqual([
    `${app.sold.id}_2_20.00_5_${app.row.wid}_`,
    salesOrdersPaths.list,
  ])

  await app.restart(paths.reviewReturned)
  await answer('通过', card(NAME))
  await app.restart(paths.returned)
  expect(document.querySelector('article h3')!.textContent).toBe(NAME)
  await tap('筛选')
  await type('可输入订单号/客户名称/商品名称', NAME)
  await tap('搜索')
  expect(toastText()).toBe('请选择搜索条件')
  await tap('客户名称')
  await tap('搜索')
  expect(document.querySelectorAll('article')).toHaveLength(1)

  await app.restart(paths.changeReturned)
  await answer('申请修改', card(NAME))
  await app.restart(paths.reviewReturned)
  await tap('修改申请')
  await answer('通过', card(NAME))
  await tap('退货审核')
  expect(seen()).not.toContain(NAME)
  checkBooks(app.service)
})

test('a line of an opening document is counted in another unit and in its own again', async () => {
  const app = await withSale()
  const [goods] = app.ask('/api/order/search_swg_goods', { page: 1 }).data
  const unit_list = [{ unit_name: '大箱', unit_ratio: 12, unit_price: 20_000 }]
  app.service.store.company(1).change(GoodsItems, goods!.gid, { unit_list })
  await app.open(paths.addOpening)
  await chooseCustomer()
  await tap('添加')
  find(goods!.goods_name, document.querySelector('.van-popup:last-of-type') ?? undefined).click()
  await settle()
  await tap('确定')
  await tap(goods!.goods_name, document.querySelector('section.page:last-of-type')!)
  const unit = () => find('单位').closest('.form-row')!.textContent
  for (const [at, price] of [
    [1, '200'],
    // The same unit once more leaves what was typed.
    [1, '8'],
    [0, goods!.shop_price],
  ] as const) {
    await fill('价格', '8')
    await tap('单位')
    document.querySelectorAll<HTMLElement>('.unit-line.offered input')[at]!.click()
    await settle()
    await tap('确定', document.querySelector('.unit-line')!.closest('.van-popup')!)
    expect(unit()).toContain(at ? '大箱' : goods!.unit)
    expect(Number(document.querySelector<HTMLInputElement>('input[aria-label=价格]')!.value)).toBe(Number(price))
  }
})
