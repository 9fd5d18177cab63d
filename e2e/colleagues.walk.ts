// Two people have the same order open. What each of them changes holds.
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { OfflineOrderRow, OrderDetail } from '@/contract/sales-orders'
import { openPhone, PASSWORD } from './browser'
import { type Person, personAt } from './person'

let phone: Awaited<ReturnType<typeof openPhone>>
let manager: Person, salesman: Person
beforeAll(async () => {
  phone = await openPhone()
  await phone.signIn()
  manager = personAt(phone.page, phone.address)
  const number = '13900002000'
  const [role] = await phone.ask<{ role_id: number }[]>('/api/admin/role_list', { page: 1 })
  const names = { user_name: '周明', nickname: '周明', mobile_phone: number, email: 'zhou@example.com' }
  await phone.ask('/api/admin/add_admin', { ...names, password: PASSWORD, password_c: PASSWORD, role_id: role!.role_id, is_enabled: 1 })
  salesman = personAt(await phone.newPhone(), phone.address)
  await salesman.type({ 请输入账号: number, 请输入密码: PASSWORD })
  await salesman.tap('登录', '同意并登录')
  await salesman.reads('本月销售额')
})
afterAll(() => phone.close())

test('two people edit one order', async () => {
  const orders = await phone.ask<OfflineOrderRow[]>('/api/order/get_list', { order_status: '1', page: 1 })
  const { id } = orders.find(({ goods_info }) => goods_info.length > 1)!
  for (const { page } of [manager, salesman]) {
    await page.goto(
      `${phone.address}/#/pages7-business/business_management/offline_order/edit_offline_order/edit_offline_order?order_information_index=${id}`,
    )
    await page.getByLabel('数量', { exact: true }).first().waitFor()
  }
  const quantities = (person: Person) => person.page.getByLabel('数量', { exact: true })
  await quantities(salesman).first().fill('20')
  await quantities(salesman).last().fill('3')
  await salesman.save('保存订单')

  await manager.page.getByLabel('售价', { exact: true }).first().fill('7.5')
  await quantities(manager).last().fill('4')
  await manager.tap('保存订单')
  await manager.reads('同事刚刚改过')
  await manager.answer('去核对')
  await manager.reads('同事改为 3')
  await manager.save('保存订单')

  const { goods_info } = await phone.ask<OrderDetail>('/api/order/order_detail', { order_id: id })
  expect(goods_info[0]).toMatchObject({ goods_number: 20, shop_price: '7.5' })
  expect(goods_info.at(-1)).toMatchObject({ goods_number: 4 })
})
