import { expect, test } from 'vitest'
import type { OfflineOrderRow, OrderDetail } from '@/contract/sales-orders'
import { openPhone } from './browser'
import { type Person, personAt } from './person'
import { PASSWORD } from './service'

const EDIT = 'pages7-business/business_management/offline_order/edit_offline_order/edit_offline_order'
const CUSTOMER = 'pages7-business/business_management/customer_management/edit_customer/edit_customer'
const NUMBER = '13900002000'

test('two people have one order open, and what each of them changes holds', async () => {
  const { page, address, ask, newPhone, signIn, close } = await openPhone()
  await signIn()
  const [role] = await ask<{ role_id: number }[]>('/api/admin/role_list', {})
  const account = { user_name: '周明', nickname: '周明', email: 'zhou@example.com', mobile_phone: NUMBER, role_id: role!.role_id }
  await ask('/api/admin/add_admin', { ...account, password: PASSWORD, password_c: PASSWORD })
  const manager = personAt(page, address)
  const salesman = personAt(await newPhone(), address)
  await salesman.type({ 请输入账号: NUMBER, 请输入密码: PASSWORD })
  await salesman.tap('登录', '同意并登录')
  await salesman.reads('本月销售额')

  const orders = await ask<OfflineOrderRow[]>('/api/order/get_list', { order_status: '1', page: 1 })
  const { id } = orders.find(({ goods_info }) => goods_info.length > 1)!
  for (const person of [manager, salesman]) await person.page.goto(`${address}/#/${EDIT}?order_information_index=${id}`)
  const fields = (person: Person, name: string) => person.page.getByLabel(name, { exact: true })
  await fields(manager, '售价').first().fill('7.5')
  await fields(manager, '数量').last().fill('4')

  await fields(salesman, '数量').first().fill('20')
  await fields(salesman, '数量').last().fill('3')
  await salesman.save('保存订单')

  await manager.tap('保存订单')
  await manager.reads('同事刚刚改过')
  await manager.answer('去核对')
  expect(await page.locator('[data-theirs]').evaluateAll((rows) => rows.map((row) => row.getAttribute('data-theirs')))).toEqual(['3'])
  if (process.env.PICTURE) await page.screenshot({ path: process.env.PICTURE })
  await manager.save('保存订单')
  const { goods_info } = await ask<OrderDetail>('/api/order/order_detail', { order_id: id })
  expect(goods_info[0]).toMatchObject({ goods_number: 20, shop_price: '7.5' })
  expect(goods_info.at(-1)).toMatchObject({ goods_number: 4 })
  await close()
})

test('a sign-in that ends keeps what was typed, also when the browser\'s "back" is tapped on the sign-in page', async () => {
  const { page, address, ask, signIn, close } = await openPhone()
  await signIn()
  const manager = personAt(page, address)
  await page.evaluate((form) => (location.hash = `#/${form}?customer_id=1`), CUSTOMER)
  await manager.type({ 联系人: '周敏' })
  await ask('/api/supplier/login_out', {})
  await manager.tap('保存')
  await manager.reads('欢迎登入')
  await page.goBack()
  await manager.type({ 请输入账号: 'admin', 请输入密码: PASSWORD })
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await manager.reads('修改成功')
  expect(await ask('/api/custom/get_user_info', { customer_id: 1 })).toMatchObject({ contacts: '周敏' })
  await close()
})
