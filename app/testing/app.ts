// Walks through the real app in the test's browser, against the real service in the same process.
import { afterEach, expect, vi } from 'vitest'
import type { App } from 'vue'
import { offeredName } from '@/app/platform/browser/http'
import { device, type Keyed, replaceDevice } from '@/app/platform/device'
import { dialogs } from '@/app/platform/dialogs'
import { fetchFurtherPages, navigateTo, pages, reLaunch, topPage } from '@/app/platform/page-stack'
import { takeOver } from '@/app/shell/store'
import { enter, start } from '@/app/start'
import type { Ask } from '@/service/core/asking'
import type { Service } from '@/service/core/service'
import { PASSWORD, sampleService } from '@/service/testing/sample-company'
import { unreadFields } from '@/service/testing/unread-fields'

afterEach(() => {
  closeApp()
  expect(unread.splice(0)).toEqual([])
})

const realTimeout = setTimeout

let app: App | undefined
let service: Service | undefined
const unread: string[] = []

/** An app signed in as `admin`, with a service of its own. */
export async function openApp(path?: string, { signedIn = true } = {}) {
  // Timers move only when `settle` puts them forward: a busy machine changes no test.
  if (!vi.isFakeTimers()) vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  service = sampleService()
  localStorage.clear()
  const requests: { path: string; body: Record<string, unknown> }[] = []
  /** replies in place of the service's, by path; a function may wait or throw, and ask the service itself */
  const stubs: Record<string, (body: Record<string, unknown>, ask: () => unknown) => unknown> = {}
  const replyTo = async (url: string, fields: Record<string, unknown>, sending?: Keyed, file = {}) => {
    unread.push(...unreadFields(service!, url, fields))
    const ask = () => service!.handle(url, { ...fields, ...file }, sending)
    return { status: 200, body: stubs[url] ? await stubs[url](fields, ask) : ask() }
  }
  const answer = async (url: string, sent: object, sending?: Keyed) => {
    const body = JSON.parse(JSON.stringify(sent)) as Record<string, unknown>
    requests.push({ path: url, body })
    return replyTo(url, body, sending)
  }
  let kept: string[] = []
  let copies = 0
  const opened: string[] = []
  replaceDevice({
    post: answer,
    async upload(url, { part, file, fields }, sending) {
      const sent = file && { [part]: { name: (file as File).name ?? 'picture', content: Buffer.from(await file.arrayBuffer()) } }
      requests.push({ path: url, body: fields })
      return replyTo(url, fields, sending, sent)
    },
    async download(url) {
      const { serve } = await import('@/service/core/server')
      const { statusCode, rawPayload, headers } = await (await serve(service!, { app: '', appSettings: {} })).inject(url)
      return { status: statusCode, file: new Blob([new Uint8Array(rawPayload)]), name: offeredName(headers['content-disposition']) }
    },
    files: async () => ({
      keep: async (_file, name) => kept[kept.push(`文件/${++copies}/${name}`) - 1]!,
      list: async () => [...kept].reverse(),
      remove: async (gone) => void (kept = kept.filter((each) => each !== gone)),
      open: async (wanted) => void (kept.includes(wanted) ? opened.push(wanted) : await Promise.reject(new Error('no such file'))),
    }),
    networkType: async () => 'wifi',
  })
  if (signedIn) takeOver(service.handle('/api/index/login', { user_name: 'admin', password: PASSWORD }).data as never)

  const element = document.createElement('div')
  document.body.replaceChildren(element)
  app = await start(element, () => fetchFurtherPages().then(() => enter(path)))
  await settle()
  return {
    service,
    requests,
    stubs,
    /** the paths of the kept files that were opened */
    opened,
    /** asks the service as the signed-in account */
    ask: ((url: string, fields?: object) => service!.handle(url, { app_token: device.storage.get('app_token'), ...fields })) as Ask,
    async open(address: string, query?: Record<string, unknown>) {
      await navigateTo(address, query)
      await settle()
    },
    async restart(address: string) {
      await reLaunch(address)
      await settle()
    },
  }
}

function closeApp() {
  app?.unmount()
  service?.close()
  app = service = undefined
  dialogs.modals = []
  dialogs.masks = []
  dialogs.toast = dialogs.sheet = undefined
  pages.stack = []
  pages.tabs = []
  pages.aside = []
  pages.outdated = undefined
  vi.useRealTimers()
}

/** Waits until replies, screens on their way and drawings have come to rest. `ms` puts the timers forward, for delayed steps. */
export async function settle(ms = 0) {
  if (ms) {
    await settle()
    await pass(ms)
  }
  for (let turn = 0; turn < 4; turn++) {
    await vi.dynamicImportSettled()
    await pass(0)
  }
}

async function pass(ms: number) {
  const faked = setTimeout !== realTimeout
  if (faked) await vi.advanceTimersByTimeAsync(ms)
  else await new Promise((resolve) => realTimeout(resolve, ms))
}

const visible = (element: Element): boolean => !element.closest('[style*="display: none"]')

/** What the user sees: the page on top with the dialogs above it. */
export const seen = () =>
  [...document.body.querySelectorAll('section.page, .layer, body > .van-popup, .van-popup')]
    .filter((part) => visible(part) && !part.parentElement?.closest('section.page, .layer, .van-popup'))
    .map((part) => part.textContent)
    .join('\n')

export const path = () => topPage()?.path

export const toastText = () => dialogs.toast?.message
export const modalText = () => dialogs.modals[0]?.request.content

/** The visible element with this text, the innermost and last drawn one; or the field with this placeholder or label. */
export function find(text: string, within?: ParentNode): HTMLElement {
  const hit = search(text, within)
  if (!hit) throw new Error(`"${text}" is not on the screen:\n${seen()}`)
  return hit
}

function search(text: string, within: ParentNode = document.body): HTMLElement | undefined {
  const all = [...within.querySelectorAll<HTMLElement>('*')].filter(visible)
  const own = (element: Element) =>
    [...element.childNodes]
      .filter((node) => node.nodeType === 3)
      .map((node) => node.textContent!.trim())
      .join('')
  return [
    all.filter((element) => element.textContent!.trim() === text),
    all.filter((element) => own(element) === text),
    all.filter((element) => ['placeholder', 'aria-label', 'title'].some((name) => element.getAttribute(name) === text)),
    all.filter((element) => own(element).includes(text)),
  ]
    .find((found) => found.length)
    ?.at(-1)
}

/** What does not show is looked for behind "…", as people would. */
export async function tap(text: string, within: ParentNode = document.body) {
  const dots = search(text, within) ? undefined : [...within.querySelectorAll<HTMLElement>('.more-actions')].findLast(visible)
  if (dots) {
    dots.click()
    await settle()
  }
  find(text, dots ? undefined : within).click()
  await settle()
}

export async function type(field: string, value: string, within?: ParentNode) {
  // A caption may have the words by which its field is named.
  const found = find(field, within)
  const input = (
    found.matches('input, textarea') ? found : (found.closest('label, div')?.querySelector('input, textarea') ?? found)
  ) as HTMLInputElement
  // Nobody gets into a form that is being saved.
  if (input.closest('[inert]')) return
  input.focus()
  input.value = value
  input.dispatchEvent(new Event('input', { bubbles: true }))
  input.dispatchEvent(new Event('change', { bubbles: true }))
  input.blur()
  await settle()
}
