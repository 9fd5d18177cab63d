import { afterAll, beforeAll, test } from 'vitest'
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
