import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPhone } from './browser'

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  phone = await openPhone()
  await phone.signIn()
})
afterAll(() => phone.close())

test('a list goes on until it fills the screen, however high that is and however low its cards are', async () => {
  const { page, open } = phone
  /** what the line under the rows says, where it can be seen */
  const inSight = () =>
    page
      .locator('.list-end .note, .pop-body .note')
      .filter({ visible: true })
      .last()
      .evaluate((line) => {
        const { bottom } = line.closest('.body, .pop-body')!.getBoundingClientRect()
        return line.getBoundingClientRect().top < bottom - 1 ? line.textContent.trim() : ''
      })
  const whole = /^(没有.*)?$/

  for (const height of [667, 844, 932, 1180]) {
    await page.setViewportSize({ width: 390, height })
    await open('/pages-store-management/print-template/print-template')
    await page.locator('article').nth(4).waitFor()
    await expect.poll(inSight).toMatch(whole)

    await open(
      '/pages10-maintenance/maintenance_management/offline_maintenance_order/add_offline_maintenance_order/add_offline_maintenance_order',
    )
    await page.getByText('负责维修人').last().click()
    await page.locator('.picker-row').nth(4).waitFor()
    await expect.poll(inSight).toMatch(whole)
  }
})

test('what a page above has stored shows in the list below, which stands where it was left', async () => {
  const { page, open } = phone
  await page.setViewportSize({ width: 390, height: 844 })
  await open('/pages7-business/business_management/supplier_management/supplier_management')
  const card = page.locator('article').nth(7)
  const owed = async () => Number((await card.innerText()).replaceAll(',', '').match(/¥(-?[\d.]+)/)![1])
  await card.scrollIntoViewIfNeeded()
  // What came into sight takes its real height when it is drawn.
  await page.waitForTimeout(300)
  const before = await owed()
  const place = () => card.evaluate((element) => Math.round(element.getBoundingClientRect().top))
  const stood = await place()

  await card.getByRole('button', { name: '付款', exact: true }).click()
  await page.getByPlaceholder('0.00').first().fill('1')
  await page.getByText('现金', { exact: true }).click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  // Requests for all of it wait for their money.
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await expect.poll(owed, { timeout: 10_000 }).toBe(before - 1)
  expect(await place()).toBe(stood)
})
