import { afterEach, expect, test, vi } from 'vitest'
import { type Component, createApp, h, ref, type VNode } from 'vue'
import { modalText, settle, tap, toastText } from '@/app/testing/app'
import { importArrived } from './fetched-first'
import { latePart, tellNotFetched } from './late'

afterEach(() => vi.unstubAllGlobals())

/** A part whose file is lost the first time. An import that failed once fails for good, as in a browser. */
function flaky(file: string, lost: () => Promise<Response>) {
  let tries = 0
  vi.stubGlobal('fetch', (wanted: string) => (wanted === `/${file}` && tries++ ? Promise.resolve(new Response('')) : lost()))
  let imported: Promise<{ default: Component }> | undefined
  const load = () => (imported ??= tries > 1 ? Promise.resolve({ default: { render: () => h('p', '到了') } }) : Promise.reject(new Error()))
  return latePart(() => importArrived(load, [file]))
}

async function draw(render: () => VNode) {
  document.body.innerHTML = '<div></div>'
  createApp({ render }).mount('div')
  await settle()
}

test('a sheet that did not arrive says so, closes, and opens at the next tap', async () => {
  const [Sheet, show] = [flaky('sheet.js', () => Promise.reject(new Error('offline'))), ref(true)]
  await draw(() => h(Sheet, { show: show.value, onClose: () => (show.value = false) }))
  expect([toastText(), show.value]).toEqual(['没有打开，请检查网络后重试', false])
  show.value = true
  await settle()
  expect(document.body.textContent).toBe('到了')
})

test('any other part leaves a button that tries again', async () => {
  const Part = flaky('part.js', () => Promise.resolve(new Response('', { status: 502 })))
  await draw(() => h(Part))
  await tap('重试')
  expect(document.body.textContent).toBe('到了')
})

test('where the service has other files by now, the app offers to open anew, and says what that costs', async () => {
  vi.stubGlobal('fetch', async () => new Response('<script type="module" src="/assets/ground-next.js"></script>'))
  const holds = (event: Event) => event.preventDefault()
  window.addEventListener('beforeunload', holds)
  void tellNotFetched()
  await settle()
  window.removeEventListener('beforeunload', holds)
  expect(modalText()).toBe('重新打开后即可继续使用，还没有保存的内容需要重新填写')
})
