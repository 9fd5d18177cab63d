/*
 * Takes one order for a new customer through the screens, from writing to payment, and compares
 * figures from the service along the way. The steps depend on each other: each tab or list shows
 * the order only after the step before. Stock and debt are asked from the service, not read from
 * the screen.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPhone } from './browser'

const BUSINESS = '/pages7-business/business_management/offline_order'
const CUSTOMER = '转角面馆'

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  phone = await openPhone()
  await phone.signIn()
})
afterAll(() => phone.close())

test('an order is written, passed, shipped, received and paid for, and stock and debt follow', async () => {
  const { page, open, ask } = phone
  const stock = async (goods_name: string) =>
    Number((await ask<{ goods_number: number }[]>('/api/order/search_swg_goods', { goods_name }))[0]!.goods_number)
  // The sum stays text with two decimals, so the checks compare with '25.00' and not 25.
  const owed = async () =>
    (await ask<{ arrears_price: string }[]>('/api/custom/search_customer_name', { name: CUSTOMER }))[0]!.arrears_price
  // Where a sheet repeats a caption that the page below has too, the last one in the document is
  // taken.
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last()
  // A locator searches anew at each use, so this one finds the customer's card in every list
  // below.
  const card = page.locator('article').filter({ hasText: CUSTOMER })

  await open(`${BUSINESS}/add_offline_order/add_offline_order`)
  await button('新增').click()
  await page.getByPlaceholder('店名或姓名').fill(CUSTOMER)
  await button('保存客户').click()
  await page.locator('.picker-row').filter({ hasText: CUSTOMER }).click()
  await button('确定').click()
  const name = '苏打饼干'
  await page.locator('.search-field input').last().fill(name)
  await page.keyboard.press('Enter')
  const goods = page.locator('.found-goods').filter({ hasText: name }).first()
  // Read before the order exists, since the check after shipping counts from here.
  const before = await stock(name)
  await goods.click()
  await button('确定').click()
  await page.getByLabel('数量', { exact: true }).fill('2.5')
  await page.getByLabel('售价', { exact: true }).fill('10')
  await button('提交订单').click()
  await page.getByText('保存成功').waitFor()

  await open('/page-integrate-finance/finance-order-audit/finance-order-audit')
  await card.getByText('通过').click()
  await button('确定').click()
  await card.waitFor({ state: 'detached' })
  // 2.5 pieces at 10 make 25.00, owed once the order has passed the audit.
  expect(await owed()).toBe('25.00')

  await open(`${BUSINESS}/offline_order`)
  await page.getByRole('tab', { name: '待发货' }).click()
  await card.getByText('发货', { exact: true }).click()
  await page.getByText('配送方式').waitFor()
  await button('确认发货').click()
  await button('确定').click()
  expect(await stock(name)).toBe(before - 2.5)

  await page.getByRole('tab', { name: '已发货' }).click()
  await card.getByText('确认收货').click()
  await button('确定').click()
  await page.getByText('确认收货成功').waitFor()
  await button('确定').click()
  await page.getByRole('tab', { name: '已完成' }).click()
  await card.getByText('收款', { exact: true }).click()
  await button('确认收款').click()
  // The button disappears before the service is asked for the cash form.
  await button('确认收款').waitFor({ state: 'detached' })
  const forms = await ask<{ id: number; contacts: string }[]>('/api/order/cash_form_list', { status: '0' })
  const { id } = forms.find((form) => form.contacts === CUSTOMER)!
  // The debt is compared with zero only after this cash form has passed its audit, done here by
  // request instead of on a screen.
  await ask('/api/order/cash_form_audit', { id, status: '1' })
  expect(await owed()).toBe('0.00')
})
