import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, ref, type VNode } from 'vue'
import { settle, tap, toastText } from '@/app/testing/app'
import { latePart } from './late'

afterEach(() => vi.unstubAllGlobals())

/** A part that does not arrive the first time. */
function flaky() {
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')))
  let tries = 0
  return latePart(async () => (tries++ ? { default: { render: () => h('p', '到了') } } : Promise.reject(new Error('offline'))))
}

async function draw(render: () => VNode) {
  document.body.innerHTML = '<div></div>'
  createApp({ render }).mount('div')
  await settle()
}

test('a sheet that did not arrive says so, closes, and opens at the next tap', async () => {
  const [Sheet, show] = [flaky(), ref(true)]
  await draw(() => h(Sheet, { show: show.value, onClose: () => (show.value = false) }))
  expect([toastText(), show.value]).toEqual(['没有打开，请检查网络后重试', false])
  show.value = true
  await settle()
  expect(document.body.textContent).toBe('到了')
})

test('any other part leaves a button that tries again', async () => {
  const Part = flaky()
  await draw(() => h(Part))
  await tap('重试')
  expect(document.body.textContent).toBe('到了')
})
