import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPhone } from './browser'

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  phone = await openPhone()
})
afterAll(() => phone.close())

test('signs in and sees the workbench', async () => {
  await phone.signIn()
  await phone.page.getByText('永顺食品批发').first().waitFor()
})

test('the address follows the pages, and the browser goes back as the arrow does', async () => {
  const { page } = phone
  const at = (path: string) => page.waitForFunction((wanted) => location.hash === `#/${wanted}`, path)
  await page.locator('.tabs button').nth(3).click()
  await at('pages-ex-main/main-func')
  await page.evaluate(() => (location.hash = '/pages/unknown?name=A%26B'))
  await page.getByText('没有这个页面').waitFor()
  await page.goBack()
  await at('pages-ex-main/main-func')
  await page.goForward()
  await page.reload()
  await page.getByText('没有这个页面').waitFor()
  await page.getByLabel('返回').click()
  await at('pages/index/new-home')

  await page.getByLabel('设置').click()
  await page.getByText('个人中心').click()
  await at('pages13-personal/personal_center/personal_center')
  await page.reload()
  await page.getByLabel('返回').click()
  await at('pages-sys-config/setting-index')
  expect(await page.locator('section.page:visible').count()).toBe(1)
})

test("the browser's back closes what is open before it leaves a page, also on the first one", async () => {
  const { page } = phone
  const goBack = () => page.evaluate(() => history.back())
  await page.getByLabel('返回').click()
  for (const depth of [1, 2]) {
    await page.getByLabel('切换店铺').click()
    await page.getByText('城东店').waitFor()
    await goBack()
    await page.getByText('城东店').waitFor({ state: 'hidden' })
    expect(await page.locator('.workbench:visible').count()).toBe(1)
    // A pasted address is the first page of a new stack, with the former one behind it.
    if (depth === 1) await page.evaluate(() => (location.hash = '/pages/index/new-home?again=1'))
  }
})

test('the second half of a double tap on a question does not reach the page under it', async () => {
  const { page } = phone
  await page.getByLabel('设置').click()
  await page.getByText('退出登录').click()
  const under = await page.getByText('取消').evaluate(async (button) => {
    const { x, y } = button.getBoundingClientRect()
    ;(button as HTMLElement).click()
    await Promise.resolve()
    return document.elementFromPoint(x + 9, y + 9)!.className
  })
  expect(under).toContain('shield')
})
