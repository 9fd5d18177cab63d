import { expect, test } from 'vitest'
import { createApp } from 'vue'
import { openApp, tap, toastText, type } from '@/app/testing/app'
import Demo from './settlement.demo.vue'

test('a credit is typed without its sign, lowers the sum and travels as a negative amount', async () => {
  await openApp()
  const form = document.body.appendChild(document.createElement('div'))
  const app = createApp(Demo)
  app.mount(form)
  await tap('选择CT-0001')
  await type('本次结算金额', '50')
  await type('本次结算金额', '81')
  expect(toastText()).toBe('本次结算金额不能大于待结算金额')
  expect(form.textContent).toContain('多出的 ¥50.00 记为供货商的预付款')

  await tap('选择CG-0001')
  expect(form.querySelector<HTMLInputElement>('[aria-label=实付金额]')!.value).toBe('250')
  expect(form.textContent).toMatch(/"pay_list": "1_300.00",\s+"back_pay_list": "1_-50"/)
  app.unmount()
})
