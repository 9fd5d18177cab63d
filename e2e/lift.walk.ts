// The line goes for a moment, as in a lift.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPhone } from './browser'
import { personAt } from './person'

let phone: Awaited<ReturnType<typeof openPhone>>
beforeAll(async () => {
  phone = await openPhone()
  await phone.signIn()
})
afterAll(() => phone.close(/ERR_INTERNET_DISCONNECTED/))

test('a page and a wheel that did not arrive open at the next tap, and what was typed is still there', async () => {
  const { page, address } = phone
  const { tap, type, reads, open } = personAt(page, address)
  async function tapWithoutLine(words: string, answer: string) {
    await page.context().setOffline(true)
    await tap(words)
    await reads(answer)
    await page.context().setOffline(false)
    await tap(words)
  }

  await open('采购供应', '供货商列表')
  await tapWithoutLine('添加供货商', '页面没有打开，请检查网络后重试')
  await type({ 供货商: '电梯口粮油' })
  await tapWithoutLine('请选择地区', '没有打开，请检查网络后重试')
  await tap('确定')
  await reads('北京市')
  expect(await page.getByPlaceholder('请输入供货商名称').inputValue()).toBe('电梯口粮油')
})

test('an app whose first file did not arrive starts by 重试', async () => {
  const page = await phone.browser.newPage()
  await page.route('**/assets/ground-*', (route) => route.abort(), { times: 1 })
  await page.goto(phone.address)
  await page.getByText('重试').click()
  await page.getByRole('button', { name: '登录', exact: true }).waitFor()
})
