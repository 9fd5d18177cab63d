// Two people have the same record open to change.
import { expect, test } from 'vitest'
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as dealersPaths } from '@/app/areas/dealers/paths'
import { paths as deliveryPaths } from '@/app/areas/delivery/paths'
import { paths as directPaths } from '@/app/areas/direct-purchasing/paths'
import { paths as financePaths } from '@/app/areas/finance/paths'
import { paths as goodsPaths } from '@/app/areas/goods/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { paths as repairsPaths } from '@/app/areas/repairs/paths'
import { paths as ordersPaths } from '@/app/areas/sales-orders/paths'
import { paths as returnsPaths } from '@/app/areas/sales-returns/paths'
import { paths as staffPaths } from '@/app/areas/staff/paths'
import { paths as storefrontPaths } from '@/app/areas/storefront/paths'
import { paths as suppliersPaths } from '@/app/areas/suppliers/paths'
import { device } from '@/app/platform/device'
import { dialogs } from '@/app/platform/dialogs'
import { topPage } from '@/app/platform/page-stack'
import { modalText, openApp, settle, tap, toastText, type } from '@/app/testing/app'
import { dateText } from '@/contract/time'
import { writeOrderLines } from '@/contract/sales-orders'
import { buying } from '@/service/purchasing/fixture'

const marked = () =>
  Object.fromEntries(
    [...document.querySelectorAll('[data-theirs]')].map((row) => [
      row.closest('[data-row]')?.getAttribute('data-row') ?? row.firstElementChild!.textContent,
      row.getAttribute('data-theirs'),
    ]),
  )

const card = (text: string) => [...document.querySelectorAll('article')].find((each) => each.textContent.includes(text))

async function openCustomer() {
  const app = await openApp(`${customersPaths.edit}?customer_id=1`)
  const customer = () => app.ask('/api/custom/get_user_info', { customer_id: 1 }).data
  return { ...app, customer, colleague: (changed: object) => app.ask('/api/custom/add_edit', { ...customer(), ...changed }) }
}

test('an edit keeps what a colleague has changed since, and waits until that was looked at', async () => {
  const { customer, colleague } = await openCustomer()
  const before = customer()
  colleague({ mobile_phone: '13900001111', customer_code: 'K7' })
  await type('联系人', '周敏')
  await type('客户编号', 'K8')
  await tap('保存')
  expect([modalText(), marked(), customer().contacts]).toEqual([expect.stringContaining('两人都改过'), { 客户编号: 'K7' }, before.contacts])
  await tap('去核对')
  await tap('保存')
  expect(toastText()).toBe('修改成功')
  expect(customer()).toMatchObject({ contacts: '周敏', mobile_phone: '13900001111', customer_code: 'K8' })
})

test('an address goes with its own region, not with the one to which a colleague has moved the customer', async () => {
  const { customer, colleague } = await openCustomer()
  const { area } = customer()
  colleague({ area: '广东省-广州市-天河区', address: '体育西路1号' })
  await tap('更多：性别、地区、授信、备注')
  await type('详细地址', '学府路3号')
  await tap('保存')
  await tap('去核对')
  await tap('保存')
  expect(customer()).toMatchObject({ area, address: '学府路3号' })
})

test('what changes by itself asks nobody, nor does a save that is sent again with other words', async () => {
  const { customer, stubs } = await openCustomer()
  const SAVE = '/api/custom/add_edit'
  stubs[SAVE] = (_, answer) => {
    answer()
    delete stubs[SAVE]
    throw new Error('lost')
  }
  await type('联系人', '周敏')
  await tap('保存')
  await tap('确定')
  await type('联系人', '周明')
  await tap('保存')
  expect([toastText(), dialogs.modals, customer().contacts]).toEqual(['修改成功', [], '周明'])
})

test('a form in which nothing was typed changes nothing, and asks nothing', async () => {
  const { customer, colleague } = await openCustomer()
  colleague({ mobile_phone: '13900001111' })
  await tap('保存')
  expect([toastText(), dialogs.modals, customer().mobile_phone]).toEqual(['修改成功', [], '13900001111'])
})

test('an order that finance refuses while its form stands open is handed in again once that was read', async () => {
  const { ask, open } = await openApp()
  const { id } = ask('/api/order/get_list', { order_status: '1', page: 1 }).data.find((row) => row.order_status_id === 1)!
  const state = () => ask('/api/order/order_detail', { order_id: id }).data.order_status_id
  await open(ordersPaths.edit, { order_information_index: id })
  ask('/api/finance/offline_audit', { id, status: '-1', note: '价格太低' })
  await tap('保存订单')
  expect([modalText(), state()]).toEqual(['订单已被拒绝：价格太低，请核对后再保存', -1])
  await tap('去核对')
  await tap('保存订单')
  expect(state()).toBe(1)
})

test('what was added under a lost answer stands once, whatever finance has decided since', async () => {
  const { ask, open, stubs, service } = await openApp()
  const { id } = ask('/api/order/get_list', { order_status: '1', page: 1 }).data.find((row) => row.order_status_id === 1)!
  const lines = () => ask('/api/order/order_detail', { order_id: id }).data.goods_info.length
  const before = lines()
  await open(ordersPaths.edit, { order_information_index: id })
  await tap('添加商品')
  await tap('南方油粘米')
  await tap('确定')
  await type('售价', '10', [...document.querySelectorAll('.goods-line')].at(-1)!)
  stubs['/api/order/edit'] = (_, answer) => {
    answer()
    delete stubs['/api/order/edit']
    throw new Error('lost')
  }
  await tap('保存订单')
  await tap('确定')
  // The app sends each decision with a key.
  service.handle('/api/finance/offline_audit', { app_token: device.storage.get('app_token'), id, status: '-1', note: '' }, { key: 'b' })
  await tap('保存订单')
  expect([toastText(), lines()]).toEqual(['保存成功', before + 1])
})

test('an order that finance has passed since the list was read takes no more changes, and the list behind knows it then', async () => {
  const { ask } = await openApp(ordersPaths.list)
  const { id, order_sn } = ask('/api/order/get_list', { order_status: '1', page: 1 }).data.find(
    ({ order_status }) => order_status === '待审核',
  )!
  ask('/api/finance/offline_audit', { id, status: '2', note: '' })
  await tap('编辑订单', card(order_sn))
  expect(topPage()!.element!.textContent).toContain('订单已经审核，请先申请修改')
  await tap('返回')
  expect(card(order_sn)).toBeUndefined()
})

test('an order that is passed while its form stands open says so, and asks nothing about its money', async () => {
  const { ask, open } = await openApp()
  const { id } = ask('/api/order/get_list', { order_status: '1', page: 1 }).data.find(
    (row) => row.order_status_id === 1 && row.pay_type === '现金',
  )!
  await open(ordersPaths.edit, { order_information_index: id })
  ask('/api/finance/offline_audit', { id, status: '2', note: '' })
  await type('数量', '3')
  await tap('保存订单')
  expect([toastText(), dialogs.modals]).toEqual(['订单已经审核，请先申请修改', []])
})

test.each([
  ['/api/supplier_purchase/get_list', { status: '3' }, purchasingPaths.add, '采购单已经审核，请先申请重置'],
  ['/api/beginning/beginning_sale_list', { status: '2' }, returnsPaths.edit, '退货单已完成，不能修改'],
  ['/api/suppliers/scm_order_list', {}, directPaths.olderEdit, '供货商已经同意，订单不能修改'],
  ['/api/after_sale/offline_repair_list', { order_status: '3' }, repairsPaths.edit, '订单已发货，不能修改'],
] as const)('%s: nobody fills in a form that can no longer be stored', async (list, where, path, reason) => {
  const { ask, open } = await openApp()
  const { id } = ask(list, { ...where, page: 1 }).data.at(-1)!
  await open(path, { order_information_index: id, order_id: id, suppliers_id: 1 })
  expect(topPage()!.element!.textContent).toContain(reason)
})

test('two people change lines of one order', async () => {
  const { ask, open } = await openApp()
  const { data } = ask('/api/order/get_list', { order_status: '1', page: 1, limit: 50 })
  const { id } = data.find(({ goods_info }) => goods_info.length > 1)!
  const lines = () => ask('/api/order/order_detail', { order_id: id }).data.goods_info
  const colleague = (numbers: number[]) => {
    const typed = lines().map(({ id, goods_id, goods_attr_id, goods_number, shop_price, zekou }, at) => {
      const figures = { piece_number: numbers[at] ?? goods_number, unit_price: shop_price, rate: zekou }
      return { id, place: id, goods_id, goods_attr: goods_attr_id, attr_value: '', model: '', lot_number_id: 0, isgift: 0, ...figures }
    })
    expect(ask('/api/order/edit', { id, goods_list: writeOrderLines(typed, true) }).status).toBeGreaterThanOrEqual(0)
  }
  const quantities = () => lines().map(({ goods_number }) => goods_number)
  await open(ordersPaths.edit, { order_information_index: id })
  const others = quantities().slice(2)
  colleague([7, 8])
  await type('数量', '9', document.querySelectorAll('.goods-line')[1]!)
  await tap('保存订单')
  expect([quantities(), marked()]).toEqual([[7, 8, ...others], { 数量: '8' }])
  await tap('去核对')
  await tap('保存订单')
  expect([toastText(), quantities()]).toEqual([expect.stringContaining('成功'), [7, 9, ...others]])
})

test('only what both have changed is marked, also where a row looks up the name of its value', async () => {
  const { ask } = await openApp(storefrontPaths.olderSettings)
  ask('/api/shop/edit_config', { ...ask('/api/shop/shop_config', {}).data, shop_title: '甲' })
  await type('店铺标题', '乙')
  await tap('保存')
  expect(marked()).toEqual({ 店铺标题: '甲' })
})

type App = Awaited<ReturnType<typeof openApp>>
interface Given {
  page: string
  /** the button that opens the form, where it is a sheet over that page */
  opens?: string
  row: string
  change: () => unknown
  read: () => object
  left: object
}
const records: Record<string, (app: App) => Given> = {
  'a goods item': ({ ask }) => {
    const read = () => ask('/api/goods/goods_info', { goods_id: 1 }).data
    const change = () => ask('/api/goods/add_edit_goods', { ...read(), shop_price: '6.20' })
    return { page: `${goodsPaths.edit}?goods_id=1`, row: '库存预警值', change, read, left: { shop_price: '6.20', warn_number: 12 } }
  },
  'a supplier': ({ ask }) => {
    const read = () => ask('/api/suppliers/detail', { suppliers_id: 1 }).data
    const change = () => ask('/api/suppliers/add_edit', { ...read(), phone: '13900001111' })
    return { page: `${suppliersPaths.edit}?red_envelope_id=1`, row: '联系人', change, read, left: { phone: '13900001111', contact: '12' } }
  },
  'a purchase': ({ service }) => {
    const { purchase, line, ask } = buying(service)
    const { id } = purchase(line(25.5)).data
    const read = () => {
      const { goods_info, shipping_fee } = ask('/api/supplier_purchase/one_detail', { order_id: id }).data
      return { number: goods_info[0]!.number, shipping_fee: Number(shipping_fee) }
    }
    const change = () => purchase(line(10), { purchase_id: id })
    const page = `${purchasingPaths.onePage}?order_information_index=${id}`
    return { page, row: '运费', change, read, left: { number: 10, shipping_fee: 12 } }
  },
  'a log that stands on several answers': ({ ask }) => {
    const { id: duty_id } = ask('/api/admin/duty_info').data.at(-1)!
    const log = { job_time: dateText(), duty_id: [duty_id], today_job: ['5'], number: ['1'] }
    const { id } = ask('/api/admin/duty_log_add', { ...log, note: ['早'] }).data
    const read = () => ask('/api/admin/duty_log_info', { duty_id: id }).data
    const change = () => ask('/api/admin/duty_log_add', { ...log, id, note: ['晚'] })
    return { page: staffPaths.addDutyLog, row: '数量', change, read, left: { note: ['晚', ''], number: [1, 12] } }
  },
  'a row of a list': ({ ask }) => {
    const read = () => ask('/api/finance/agent_list', { page: 1 }).data[0]!
    const change = () => ask('/api/finance/agent_add_edit', { ...read(), agent_phone: '13900001111', is_delete: '' })
    return { page: financePaths.agents, opens: '编辑', row: '身份证', change, read, left: { agent_phone: '13900001111', agent_info: '12' } }
  },
  'a row that names a field otherwise than its form': ({ ask }) => {
    const read = () => ask('/api/dealer/cat_list').data.find(({ cat_id }) => cat_id === 1)!
    const change = () => ask('/api/dealer/add_edit_cat', { cat_id: 1, cat_name: '珠江', cat_desc: '', sort: '1' })
    return { page: dealersPaths.groups, opens: '编辑', row: '分组描述', change, read, left: { cat_name: '珠江', cat_desc: '12', Sort: 1 } }
  },
  'a row whose details are asked for': ({ ask }) => {
    const { shipping_id } = ask('/api/shipping/get_list', { page: 1, shipping_type: '3' }).data[0]!
    const read = () => ask('/api/shipping/detail', { shipping_id }).data
    const change = () => ask('/api/shipping/add_edit', { ...read(), mobile: '13900001111' })
    const page = `${deliveryPaths.points}?shipping_type=3`
    return { page, opens: '编辑', row: '名称', change, read, left: { mobile: '13900001111', shipping_name: '12' } }
  },
}

test.each(Object.entries(records))('%s keeps what a colleague has changed while its form was open', async (_, given) => {
  const app = await openApp()
  const { page, opens, row, change, read, left } = given(app)
  await app.open(page)
  if (opens) await tap(opens, topPage()!.element!.querySelector('.card')!)
  expect(change()).toMatchObject({ status: expect.toSatisfy((status: number) => status >= 0) })
  await type(row, '12')
  const save = () => {
    ;[...document.querySelectorAll<HTMLElement>('.btn.main.big')].at(-1)!.click()
    return settle()
  }
  await save()
  expect(modalText()).toContain('同事刚刚改过')
  await tap('去核对')
  await save()
  expect(read()).toMatchObject(left)
})

test('the number of an account goes with its own bank, not with the one to which a colleague has moved the account', async () => {
  const { ask, open } = await openApp()
  const account = { suppliers_id: 1, account: '粤丰粮油', bname: '工商银行', bname2: '102', account_number: '6222001' }
  ask('/api/suppliers/add_edit_account', account)
  const read = () => ask('/api/suppliers/account_list', { suppliers_id: 1 }).data.at(-1)!
  const { bankaccount_id } = read()
  await open(suppliersPaths.editAccount, { bankaccount_id })
  ask('/api/suppliers/add_edit_account', { ...account, bankaccount_id, bname: '建设银行', bname2: '105', account_number: '6217009' })
  await type('账号', '6222007')
  await tap('提交')
  await tap('去核对')
  await tap('提交')
  expect(read()).toMatchObject({ ...account, account_number: '6222007' })
})

test('what was typed into a line of a purchase stays there when a colleague removes the line above', async () => {
  const { service, ask, open } = await openApp()
  const { purchase, line } = buying(service)
  const other = ask('/api/order/search_swg_goods', { page: 1, limit: 50 }).data.find(({ goods_name }) => goods_name !== '账本甲')!
  const rest = `${other.gid}_${other.goods_attr}_4_100___${other.wid}_P1_${other.in_price}_0_个_1__10`
  const { id } = purchase(`${line(3)},${rest}`).data
  await open(purchasingPaths.onePage, { order_information_index: id })
  purchase(rest, { purchase_id: id })
  await type('数量', '40', document.querySelectorAll('.goods-line')[1]!)
  await tap('保存')
  await tap('去核对')
  await tap('保存')
  const { goods_info } = ask('/api/supplier_purchase/one_detail', { order_id: id }).data
  expect(goods_info.map(({ goods_name, number }) => [goods_name, number])).toEqual([[other.goods_name, 40]])
})

test('a field that stands in no row of a form is marked where both have changed it', async () => {
  const { ask, open } = await openApp()
  const { id: duty_id } = ask('/api/admin/duty_info').data.at(-1)!
  const log = { job_time: dateText(), duty_id: [duty_id], today_job: ['5'], number: ['1'] }
  const { id } = ask('/api/admin/duty_log_add', { ...log, note: ['早'] }).data
  await open(staffPaths.addDutyLog)
  ask('/api/admin/duty_log_add', { ...log, id, note: ['晚'] })
  await type('备注', '中午', topPage()!.element!.querySelector('section.card')!)
  await tap('立即提交')
  expect(marked()).toEqual({ [`职责${duty_id}`]: '晚' })
})

type Row = Record<string, string | number>
interface Named {
  page: string
  opens: string
  field: string
  list: string
  value: string
  change: [path: string, fields: (text: string) => object]
}
const named: Record<string, Named> = {
  'the name of a department': {
    page: staffPaths.departments,
    opens: '编辑',
    field: '请输入部门名称',
    list: '/api/admin/depart_list',
    value: 'depart_name',
    change: ['/api/admin/depart_edit', (depart_name) => ({ depart_name })],
  },
  'the name of a layout': {
    page: storefrontPaths.layouts,
    opens: '编辑',
    field: '请输入',
    list: '/api/shop/shop_print',
    value: 'title',
    change: ['/api/shop/eidt_print', (print_name) => ({ print_name })],
  },
  'a price in points': {
    page: goodsPaths.exchange,
    opens: '修改积分值',
    field: '请输入积分值',
    list: '/api/goods/exchange_goods',
    value: 'exchange_integral',
    change: ['/api/goods/edit_exchange', (value) => ({ field: 'exchange_integral', value })],
  },
}

test.each(Object.entries(named))('%s that was only looked at is not put back, and none is replaced unseen', async (_, given) => {
  const { page, opens, field, list, value, change } = given
  const { ask, open } = await openApp()
  const first = () => ask<Row[]>(list, { page: 1 }).data[0]!
  const present = () => String(first()[value])
  const colleague = (text: string) => ask(change[0], { id: first().id, ...change[1](text) })
  await open(page)
  const edit = () => tap(opens, topPage()!.element!.querySelector('.card')!)
  await edit()
  colleague('71')
  await tap('确定')
  expect(present()).toBe('71')
  await edit()
  await type(field, '72', document.querySelector('.layer')!)
  colleague('73')
  await tap('确定')
  expect([modalText(), present()]).toEqual([expect.stringContaining('同事刚刚改成了“73”'), '73'])
  await tap('知道了')
  await tap('确定')
  expect([present(), dialogs.modals]).toEqual(['72', []])
})
