import { expect, test } from 'vitest'
import { takeOver } from '@/app/shell/store'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { CustomerDetail, CustomerRow, FollowUpRecord } from '@/contract/customers'
import { moneyText, toFen } from '@/contract/money'
import { type Customer, Customers, type Supplier, Suppliers } from '@/service/books/tables/parties'
import { owner } from '@/service/testing/people'
import { paths as supplierPaths } from '../suppliers/paths'
import { checksOf, formOf } from './customer-form'

const HERE = 'pages7-business/business_management/customer_management'
const LIST = `${HERE}/customer_management`

test('customers are ticked in a category and moved together', async () => {
  const { requests } = await openApp(LIST)
  await tap('批发渠道')
  expect(seen()).toContain('粤鲜副食批发')
  await tap('选择粤鲜副食批发')
  await tap('选择松岗顺达粮油')
  await tap('批量转移客户')
  await tap('确定')
  expect(toastText()).toBe('请先选择分类')
  await tap('社区超市')
  await tap('确定')
  expect(requests.find(({ path }) => path.endsWith('edit_cat_custom'))?.body).toMatchObject({ customer_id: [38, 36], cat_id: [5] })
  expect(toastText()).toBe('成功')
  expect(find('批发渠道的客户').textContent).toBe('1')
  expect(seen()).not.toContain('已选')
})

test('a customer is in the categories that this person and a colleague have added, and in none that either took away', async () => {
  const { ask, open } = await openApp()
  const id = (name: string) => ask('/api/custom/get_cate_customer', {}).data.find(({ cat_name }) => cat_name === name)!.cat_id
  const { customer_id } = ask('/api/custom/add_edit', { name: '好又多', cat_id: `${id('批发渠道')},${id('餐饮酒店')}` }).data
  await open(LIST)
  await tap('批发渠道')
  await tap('修改分类', find('好又多').closest('article')!)
  ask('/api/custom/add_edit', { customer_id, cat_id: `${id('批发渠道')},${id('商超便利')}` })
  await tap('批发渠道', document.querySelector('.pop-up')!)
  await tap('社区超市', document.querySelector('.pop-up')!)
  await tap('确定')
  const { cat_info } = ask('/api/custom/get_user_info', { customer_id }).data
  expect(cat_info.map(({ cat_name }) => cat_name)).toEqual(['社区超市', '商超便利'])
})

test('categories are added, renamed, moved and removed where they stand', async () => {
  const { requests } = await openApp(`${HERE.replace('/customer_management', '')}/grouping_settings/grouping_settings`)
  expect(seen()).not.toContain('客户等级')
  await tap('管理批发渠道')
  await tap('删除分类')
  expect(toastText()).toBe('请先转移该分类下的客户再进行删除')
  await tap('单位食堂')
  await tap('管理学校')
  await tap('移动分类')
  await tap('一级分类')
  await tap('确定')
  expect(requests.find(({ path }) => path.endsWith('edit_cat'))?.body).toMatchObject({ field: 'parent_id', value: '' })
  expect(find('单位食堂的客户').textContent).toBe('3')
  await tap('添加客户一级分类')
  await type('请输入分类名', 'A#1 & Söhne')
  await tap('确定')
  await tap('管理A#1 & Söhne')
  await tap('添加子分类')
  await type('请输入分类名', '样品')
  await tap('确定')
  await tap('A#1 & Söhne')
  await tap('样品')
  expect(path()).toContain('customer_management_child')
  expect(seen()).toContain('没有数据了...')
})

test('customers moved out of a category below leave the figures above it too', async () => {
  await openApp(LIST)
  await tap('批发渠道')
  await tap('餐饮酒店')
  await tap('酒楼')
  await tap('选择福满园酒楼')
  await tap('批量转移客户')
  await tap('批发渠道')
  await tap('确定')
  expect(seen()).not.toContain('福满园酒楼')
  await tap('返回')
  expect([find('酒楼的客户').textContent, find('批发渠道的客户').textContent]).toEqual(['4', '4'])
})

test('a grade opens its customers; who is no member has no details', async () => {
  await openApp(`${LIST}?key=isShow_level`)
  await tap('三星客户')
  await tap('好邻居便利店')
  expect(modalText()).toBe('这个客户尚未注册，没有详细信息')
})

test('an edited customer keeps what was not touched, and the list below shows the change', async () => {
  const { ask } = await openApp(`${LIST}?key=isShow_info`)
  const stored = () => ask<CustomerDetail>('/api/custom/get_user_info', { customer_id: 16 }).data
  const before = stored()
  await type('客户名称、联系人或手机号', '福满园')
  await settle(350)
  await tap('编辑')
  await type('请输入手机号', '123')
  await tap('保存')
  expect([toastText(), seen()]).toEqual(['请检查表单', expect.stringContaining('手机号长度不对')])
  await type('请输入手机号', '13800138111')
  await type('请输入客户名称', '福满园大酒楼')
  await tap('保存')
  await settle(1100)
  expect(stored()).toEqual({ ...before, mobile_phone: '13800138111', name: '福满园大酒楼' })
  expect([path(), seen()]).toEqual([LIST, expect.stringContaining('福满园大酒楼')])
})

test('a category that is authorised joins the others, which are told by their names', async () => {
  const { open, ask } = await openApp()
  const [first, second, third] = ask<{ cat_id: number; cat_name: string }[]>('/api/Category/supplier_cate_list').data
  const [brand] = ask<{ brand_id: number; brand_name: string }[]>('/api/Category/brand_list').data
  const goods_cate_list = `${first!.cat_id},${second!.cat_id}`
  ask('/api/custom/add_edit', { customer_id: 16, goods_cate_list, brand_list: brand!.brand_id })
  await open(`${HERE}/edit_customer/edit_customer`, { customer_id: 16 })
  await tap('更多：性别、地区、授信、备注')
  await tap(third!.cat_name)
  await tap('保存')
  await open(`${HERE}/customer_information/customer_information`, { key: '', key3: 16 })
  for (const name of [first!.cat_name, second!.cat_name, third!.cat_name, brand!.brand_name]) expect(seen()).toContain(name)
})

test.each([
  [`${HERE}/edit_customer/edit_customer`, { customer_id: 16 }, '更多：性别、地区、授信、备注', Customers, 16],
  [supplierPaths.edit, { red_envelope_id: 1 }, '更多：授信、传真、邮箱、描述', Suppliers, 1],
] as const)(
  'credit that nobody can read is refused with an example, and stays where it was stored before: %s',
  async (page, query, more, table, id) => {
    const { open, service } = await openApp()
    const { records } = owner(service)
    const stored = () => (records.need(table as typeof Customers, id) as Customer | Supplier).facility_time
    records.change(table as typeof Customers, id, { facility_time: '每月5号', facility: '不限' })
    const save = async (term?: string) => {
      await open(page, query)
      await tap(more)
      if (term) await type('如：30天', term)
      await type('请输入邮箱', 'a@b.cn')
      await tap('保存')
      return [toastText(), stored()]
    }
    expect(await save()).toEqual(['修改成功', '每月5号'])
    expect(await save('月底')).toEqual(['授信期限请填天数或月数，如：30天、2个月', '每月5号'])
    expect(find('授信期限').closest('[data-row]')!.textContent).toContain('如：30天、2个月')
    expect(await save('月结60天')).toEqual(['修改成功', '月结60天'])
  },
)

test('price ratios are stored only when they have arrived and make sense, and prices follow only stored ones', async () => {
  const { open, stubs, requests } = await openApp()
  const GRADES = 'pages7-business/business_management/level_setting/level_setting'
  const sent = (path: string) => requests.filter((request) => request.path.endsWith(path)).length
  stubs['/api/custom/rate_info'] = () => ({ status: -1, msg: '稍后再试', data: '' })
  await open(GRADES)
  const typeRatio = (ratio: string) => type('一星客户', ratio, document.querySelector("input[aria-label='一星客户']")!.parentElement!)
  await typeRatio('0.9')
  expect(sent('update_rate_info')).toBe(0)
  delete stubs['/api/custom/rate_info']
  await tap('稍后再试')
  await typeRatio('0')
  expect(toastText()).toBe('价格比例必须大于0')
  await tap('按比例修改所有客户商品会员价')
  expect([sent('update_rate_info'), sent('reprice_goods')]).toEqual([1, 0])
  const lookedAt = document.querySelector<HTMLInputElement>("input[aria-label='二星客户']")!
  lookedAt.focus()
  lookedAt.blur()
  expect(sent('update_rate_info')).toBe(1)
})

test('e-mail addresses are optional and may hold dots', () => {
  const isWrong = (email: string) => checksOf({ ...formOf(), email }, () => false).some(([row, holds]) => row === '邮箱' && !holds)
  expect(['', 'li.xiang@shop.example.cn', 'a-b_c@x.cn'].filter(isWrong)).toEqual([])
  expect(['li.xiang', 'a@b', '.a@b.cn', 'a b@c.cn', 'a@b..cn'].filter((email) => !isWrong(email))).toEqual([])
})

test('without its record a customer cannot be saved over', async () => {
  const { open, stubs } = await openApp()
  stubs['/api/custom/get_user_info'] = () => ({ status: 0, msg: '', data: '' })
  await open(`${HERE}/edit_customer/edit_customer`, { customer_id: 16 })
  expect(seen()).toContain('获取数据失败')
  expect(() => find('保存')).toThrow()
  delete stubs['/api/custom/get_user_info']
  await tap('获取数据失败')
  expect(find('保存')).toBeTruthy()
})

test('a new customer is 未分类 until somebody files it', async () => {
  const { open, ask } = await openApp()
  await open(`${HERE}/add_customer/add_customer`)
  await type('请输入联系人', '方小新')
  await tap('保存')
  for (const fault of ['请输入姓名', '你还没填手机号', '请选择业务员', '请选择等级']) expect(seen()).toContain(fault)
  await type('请输入客户名称', '新客小馆')
  await type('请输入手机号', '13800138222')
  await tap('请选择业务员')
  await tap('李想')
  await tap('请选择等级')
  await tap('三星客户')
  await tap('保存')
  await tap('保存')
  const [found, ...others] = ask<CustomerRow[]>('/api/custom/search_customer_name', { name: '新客小馆' }).data
  expect(others).toEqual([])
  expect(ask('/api/custom/get_user_info', found).data).toMatchObject({ cat_id: 0, salesman_name: '李想', rank_name: '三星客户', area: '' })
})

test('a company that has just opened can add its first customer', async () => {
  const { open, ask } = await openApp()
  const [{ user_id }] = ask<[{ user_id: number }]>('/api/supplier/supplier_list').data
  takeOver(ask('/api/supplier/change_login', { user_id }).data as never)
  await open(`${HERE}/add_customer/add_customer`)
  await tap('清空表单')
  await type('请输入客户名称', '第一位客户')
  await type('请输入联系人', '王新')
  await type('请输入手机号', '13800138333')
  await tap('请选择业务员')
  await tap('admin城东')
  await tap('请选择等级')
  await tap('一星客户')
  await tap('请选择客户分类')
  expect(seen()).toContain('~没有分类，请先去添加分类~')
  await tap('确定')
  await tap('保存')
  expect(toastText()).toBe('新增客户成功')
})

test('one payment is booked once, then the customer list shows', async () => {
  const { ask, open, requests } = await openApp()
  await open(`${HERE}/customer_pay/customer_pay`, { customer_id: 1 })
  expect(seen()).toContain(moneyText(ask<CustomerDetail>('/api/custom/get_user_info', { customer_id: 1 }).data.arrears_price))
  await type('0.00', '260')
  await tap('确认')
  expect(toastText()).toBe('请选择付款方式')
  await tap('网银')
  await tap('深圳南山支行(6222020000001238801)')
  await tap('确认')
  await tap('确认')
  expect(requests.filter(({ path }) => path === '/api/custom/pay')).toHaveLength(2)
  await settle(1900)
  expect(path()).toBe(LIST)
})

test('a debt that a colleague has collected meanwhile is asked about before it is collected again', async () => {
  const { ask, open } = await openApp()
  const debt = () => ask<CustomerDetail>('/api/custom/get_user_info', { customer_id: 1 }).data.arrears_price
  await open(`${HERE}/customer_pay/customer_pay`, { customer_id: 1 })
  ask('/api/custom/pay', { customer_id: 1, pay_name: '现金', price: '10' })
  const left = debt()
  await type('0.00', '260')
  await tap('现金')
  await tap('确认')
  expect(seen()).toContain(`现在的欠款是¥${moneyText(left)}`)
  await tap('取消')
  expect([debt(), seen()]).toEqual([left, expect.stringContaining(moneyText(left))])
  await tap('确认')
  await settle(1900)
  expect([toFen(left) - toFen(debt()), path()]).toEqual([26_000, LIST])
})

test('a note on a visit heads the list below at once', async () => {
  const { open, ask } = await openApp()
  await open('pages7-business/customer-admin-process_list/customer-admin-process_list', { customer_id: 1, name: '好邻居便利店' })
  await tap('新增')
  await type('这次拜访谈了什么', '新货架已到')
  find('保存').click()
  await tap('保存')
  expect(path()).toContain('customer-admin-process_list')
  expect(seen()).not.toContain('正在保存')
  expect(seen()).toContain('新货架已到')
  expect(ask<FollowUpRecord[]>('/api/admin/process_list', { customer_id: 1 }).data[0]).toMatchObject({ content: '新货架已到', img: [] })
})

test('a second customer of a name is added once that was agreed to', async () => {
  const { ask, open } = await openApp()
  ask('/api/custom/add_edit', { name: '同名小店' })
  const found = () => ask<CustomerRow[]>('/api/custom/get_customer_list', { type: '', type_id: '', keyword: '同名小店' }).data.length
  await open(`${HERE}/add_customer/add_customer`)
  await tap('清空表单')
  await type('请输入客户名称', '同名小店')
  await type('请输入联系人', '王新')
  await type('请输入手机号', '13800138333')
  for (const step of ['请选择业务员', '李想', '请选择等级', '一星客户', '请选择客户分类', '社区超市', '确定', '保存']) await tap(step)
  expect([modalText(), found()]).toEqual([expect.stringContaining('确定再要一个同名的吗'), 1])
  await tap('确定')
  expect(found()).toBe(2)
})
