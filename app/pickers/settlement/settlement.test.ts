import { expect, test } from 'vitest'
import { createApp } from 'vue'
import { openApp, tap, toastText, type } from '@/app/testing/app'
import Demo from './settlement.demo.vue'

test.each([
  [undefined, '50'],
  // Its money has moved, and changes only where somebody types it anew. The purchase still asks for all of it.
  [{ money: '80' }, '80'],
])('what is paid follows the chosen documents, unless somebody has said it (%s)', async (said, paid) => {
  await openApp()
  const form = document.body.appendChild(document.createElement('div'))
  const app = createApp(Demo, { said })
  app.mount(form)
  await tap('选择CG-0002')
  await type('本次结算金额', '50')
  await type('本次结算金额', '81')
  expect(toastText()).toBe('本次结算金额不能大于待结算金额')
  expect(form.querySelector<HTMLInputElement>('[aria-label=实付金额]')!.value).toBe(paid)
  const closed = [...form.querySelectorAll('input:disabled')].map((field) => field.getAttribute('aria-label'))
  expect(closed).toEqual(said ? ['折扣 %', '折扣金额', '预付抵扣'] : [])
  expect(form.textContent!.includes('比本次结算多付 ¥30.00，单据却还欠着')).toBe(!!said)
  expect(form.textContent).toMatch(/"pay_list": "2_50"/)
  app.unmount()
})

test('a discount stays open while it is corrected, also where the money was typed for more', async () => {
  await openApp()
  const form = document.body.appendChild(document.createElement('div'))
  const app = createApp(Demo, { said: { money: '80' } })
  app.mount(form)
  const field = (name: string) => form.querySelector<HTMLInputElement>(`[aria-label=${name}]`)!
  await tap('选择CG-0002')
  await type('折扣金额', '10')
  await type('本次结算金额', '50')
  await type('折扣金额', '')
  expect(field('折扣金额').disabled).toBe(false)
  await type('折扣金额', '20')
  expect(field('实付金额').value).toBe('30')
  app.unmount()
})
