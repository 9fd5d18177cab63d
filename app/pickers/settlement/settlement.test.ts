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
  expect(form.textContent!.includes('比本次结算多付 ¥30.00，单据却还欠着')).toBe(!!said)
  expect(form.textContent).toMatch(/"pay_list": "2_50"/)
  app.unmount()
})
