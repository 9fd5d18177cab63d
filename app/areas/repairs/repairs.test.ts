/*
 * Drives the repair screens through taps and typing as a user would, then asks the same service
 * what was stored. Each screen test opens the app for itself, finds its records through `ask` and
 * compares toasts, the current path or stored rows. The first test carries one order through
 * writing, passing, shipping and completion, so its steps depend on their order. The last needs no
 * screen and works on a stock-in line directly.
 */
import { expect, test } from 'vitest'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { StockRow } from '@/contract/goods'
import { CASH_TYPE } from '@/contract/sales-orders'
import { checkBooks } from '@/service/books/check/check-books'
import { PayAccounts } from '@/service/books/tables/money'
import { RepairOrders } from '@/service/repairs/tables'
import { owner } from '@/service/testing/people'
import { paths } from './paths'
import { countIn, newLine } from './stock-in/lines'

/**
 * Finds the card by a text inside it, such as an order number, so that a tap on a word that many
 * cards carry lands in the right one.
 */
const card = (text: string) => find(text).closest('article')!

test('a repair order is written at the counter, passed, shipped and completed', async () => {
  const { ask, open, restart, service } = await openApp(paths.orders)
  await tap('维修开单')
  await tap('提交')
  // Each refused submission is checked before its field is filled, so the form has to keep what
  // was entered up to then.
  expect(toastText()).toBe('还没选择商品呢~')
  await tap('添加商品')
  await tap(ask('/api/order/search_swg_goods', { page: 1 }).data.find((row) => row.goods_number > 5)!.goods_name)
  await tap('确定')
  await tap('请选择配送方式')
  await tap('马建军')
  await tap('现款')
  await tap('汇票')
  await tap('提交')
  expect(toastText()).toBe('还没填汇票号码呢~')
  // Going back to unpaid has to drop the draft chosen before: the order is then accepted without a
  // draft number, and `cash_way` is stored empty.
  await tap('未付款')
  await tap('请选择客户')
  await tap(ask('/api/custom/search_customer_name', { page: 1 }).data[0]!.name)
  // The confirming button is tapped only if it is on screen, as choosing the customer does not
  // have to bring one up.
  if (seen().includes('确定')) await tap('确定')
  await type('请输入维修费', '50')
  await type('输入编号查保修', 'BD-518')
  await settle(300)
  find('输入编号查保修').click()
  await settle()
  await tap('BD-518-0731')
  await tap('提交')
  await settle(1500)
  const { id, order_sn } = ask('/api/after_sale/offline_repair_list', { page: 1, order_status: 1 }).data[0]!
  // A function rather than a value, so that each call asks the service again and sees the latest
  // state.
  const stored = () => ask('/api/after_sale/offline_repair_info', { id }).data
  expect(stored()).toMatchObject({
    repair_cost: '50.00',
    cash_way: '',
    model_number: 'BD-518-0731',
    repair_end_time: expect.stringMatching(/10-31/),
  })

  // Saving without a change must alter nothing: the whole record is compared with this copy, not
  // just a few fields.
  const before = stored()
  await tap('编辑', card(order_sn))
  await tap('保存')
  await settle(1500)
  expect([path(), stored()]).toEqual([paths.orders, before])

  await open(paths.review)
  await tap('通过', card(order_sn))
  await tap('确定')
  // The order must outlive the restart, for the steps after it look for the same `order_sn` and
  // `id`.
  await restart(paths.orders)
  // The search is confined to the tab list, so that the same words elsewhere on the page are not
  // tapped.
  await tap('待发货', document.querySelector('[role=tablist]')!)
  await tap('去发货', card(order_sn))
  await tap('确定')
  expect(toastText()).toBe('请先选择配送方式~')
  await tap('请选择配送方式')
  await tap('城市速递')
  await tap('确定')
  await tap('已发货', document.querySelector('[role=tablist]')!)
  await tap('完成订单', card(order_sn))
  await tap('确定')
  expect(stored().order_status).toBe(4)
  checkBooks(service)
})

test('whoever passes a repair that is paid at once reads on which account', async () => {
  const { ask, open, service } = await openApp()
  const { records } = owner(service)
  const { id, order_sn } = ask('/api/after_sale/offline_repair_list', { page: 1, order_status: 1 }).data[0]!
  const account_id = records.first(PayAccounts, { pay_name: '现金' })!.id
  // Written straight into the table, because the order found here need not be paid at once; the
  // account is looked up by name, as its id is not fixed.
  records.change(RepairOrders, id, { cash_type: CASH_TYPE.paid, account_id })
  await open(paths.review)
  await tap('通过', card(order_sn))
  expect(modalText()).toMatch(/现款：¥[\d.]+（现金）/)
})

test('a quote keeps its rows apart whatever is typed, and shows in the list', async () => {
  const { ask } = await openApp(paths.requests)
  const { back_id } = ask('/api/after_sale/repair_list', { page: 1 }).data[0]!
  await tap('填写维修报价单', document.querySelector('article')!)
  await type('配件或项目', '门封,A_1')
  await type('请输入合计维修费', '77')
  await tap('提交')
  await settle(1800)
  // The typed comma comes back full-width and the underscore as a hyphen, so one row stays one
  // row; number and price were left blank and are stored as empty strings.
  expect(ask('/api/after_sale/repair_info', { back_id }).data.repair_info).toEqual([{ parts_name: '门封，A-1', number: '', price: '' }])
  expect([path(), seen()]).toEqual([paths.requests, expect.stringContaining('¥77.00')])
})

test.each([
  [paths.editPoint, '/api/after_sale/repair_point_list', '/api/after_sale/repair_point_info'],
  [paths.editItem, '/api/after_sale/repair_goods_list', '/api/after_sale/repair_goods'],
] as const)('%s saves an untouched record as it came, and none that has not arrived', async (page, list, info) => {
  const { ask, open, stubs } = await openApp()
  const { id } = ask(list, { page: 1 }).data[1]!
  const before = ask(info, { id }).data
  await open(page, { shipping_id: id })
  await tap('保存')
  expect(toastText()).toMatch('成功')
  expect(ask(info, { id }).data).toEqual(before)
  await settle(1800)
  // From here the record cannot be read. The page must show the reason and offer no saving, or a
  // blank form could overwrite the stored record.
  stubs[info] = () => ({ status: -1, msg: '读不到' })
  await open(page, { shipping_id: id })
  expect(seen()).toContain('读不到')
  expect(seen()).not.toContain('保存')
})

test('a brand that is added on the spot leaves the ticks as they were', async () => {
  const { ask, open } = await openApp()
  const { id, brand_id } = ask('/api/after_sale/repair_point_list', { page: 1 }).data.find((point) => point.brand_id)!
  await open(paths.editPoint, { shipping_id: id })
  await tap('金穗香')
  await tap('新增品牌')
  await type('请输入品牌名称', '雪村')
  // Confirms the layer with the new brand's name; the later tap on the same word confirms the
  // choice of brands.
  await tap('确定', document.querySelector('.layer')!)
  await tap('雪村')
  await tap('确定')
  await tap('保存')
  // The ids ticked before stay in front and exactly one is added: "3" may become "3,12", but not
  // "12" or "12,3".
  expect(ask('/api/after_sale/repair_point_info', { id }).data.brand_id).toMatch(new RegExp(`^${brand_id},\\d+$`))
})

test('a waiting stock-in is changed and confirmed as the same document', async () => {
  const { ask, service } = await openApp(paths.stockIns)
  const listed = () => ask('/api/repair/repair_in', { page: 1 }).data
  const before = listed()
  await tap('编辑')
  await type('单价', '')
  await tap('免审确认')
  expect(toastText()).toMatch(/^请填写第1行.*的单价$/)
  await type('单价', '1')
  await tap('免审确认')
  await settle(1500)
  // An unchanged count together with the same `order_sn` shows that no second document was
  // written.
  expect(listed()).toHaveLength(before.length)
  expect(listed()[0]).toMatchObject({ order_sn: before[0]!.order_sn, goods_list: [{ shop_price: '1', audit_status: 1 }] })
  expect(seen()).not.toContain('未审核')
  checkBooks(service)
})

test('parts that have never been bought are stocked only once somebody has said what they cost', async () => {
  const { ask, open } = await openApp()
  // Only a selling price is given. `newLine` leaves the cost empty when it does not read as a
  // number other than zero, so the form has to ask for it.
  ask('/api/goods/add_edit_goods', { goods_name: '新配件', shop_price: '20' })
  await open(paths.stockIn)
  await tap('搜索商品')
  await tap('新配件')
  await tap('确定')
  await tap('提交审核')
  expect(toastText()).toBe('请填写第1个商品的成本价')
})

test('a box of a stock-in costs as much as its pieces', () => {
  const units = [1, 20].map((unit_ratio) => ({ unit_name: unit_ratio === 1 ? '包' : '箱', unit_ratio, unit_price: '9' }))
  const line = newLine({ cost_price: '6.40', unit: '包', unit_list: units } as unknown as StockRow, 1)
  // One line passes through all three steps, since `countIn` changes it in place. The box gives
  // 6.40 × 20 = 128.00, choosing it again must not multiply once more, and the piece leads back to
  // 6.40.
  const costs = ['箱', '箱', '包'].map((unit) => (countIn(line, unit), line.cost_price))
  expect(costs).toEqual(['128.00', '128.00', '6.40'])
  // What was typed is what the box costs.
  line.cost_price = '120'
  // 120 differs from the usual 128.00, so it counts as typed and is kept.
  countIn(line, '箱')
  expect(line.cost_price).toBe('120')
})
