// The page stack: which pages are alive, which one shows, and the steps of their lives.
import { type Component, type InjectionKey, h, inject, markRaw, onBeforeMount, onScopeDispose, ref, shallowReactive } from 'vue'
import { closeDialogs, dialogs, loading, uncover } from './dialogs'
import { tellNotFetched } from './late'
import { lineIsBack } from './line'

export type Query = Record<string, string>
type Step = 'show' | 'hide' | 'reachBottom' | 'pullDown' | 'backPress' | 'unload' | 'refresh' | 'save' | 'fillIn'

export interface Page {
  id: number
  /** without the leading "/" */
  path: string
  query: Query
  component: Component
  /** what its head says, by which it is named once it is out of sight */
  title?: string
  /** how much had been stored when it was last on top */
  left?: number
  /** drawn once it has been on top: pages that a reload brings back below the top one wait until then */
  seen?: boolean
  /** where the page is drawn; pop-ups go there, so that they hide and end with it */
  element?: HTMLElement
  steps: Map<Step, Set<(...given: never[]) => unknown>>
}

export type PageTable = Record<string, () => Promise<{ default: Component }>>

/** For the page table: a screen that serves several pages, with what sets this one apart. */
export const screenWith =
  <Settings extends object>(load: () => Promise<{ default: Component<Settings> }>, settings: Settings): PageTable[string] =>
  async () => {
    const { default: Screen } = await load()
    return { default: () => h(Screen, settings) }
  }

export const TABS = [
  'pages/index/new-home',
  'pages-new-ex-main/new-main-func/new-main-func',
  'pages/work-mode/work-mode',
  'pages-ex-main/main-func',
  'pages/Ai/Ai',
]

export const pages = shallowReactive({
  /** the pages on top of each other; the last one shows */
  stack: [] as Page[],
  /** tab pages that were opened stay alive behind the present one */
  tabs: [] as Page[],
  /** the pages of a sign-in that has ended: they wait, out of sight, for the same person */
  aside: [] as Page[],
  badges: {} as Record<number, string>,
  /** the page on top, while it could not be read again */
  outdated: undefined as Page | undefined,
})

export const topPage = (): Page | undefined => pages.stack.at(-1)

const table: PageTable = Object.create(null)
/** how to get the tables that have not arrived yet */
let further: (() => Promise<{ default: PageTable[] }>) | undefined
let missingPage: PageTable[string]

/**
 * Tells which screen belongs to which path; `missing` shows for every other path. `later` brings further tables when a page is
 * wanted that these lack. A path that is claimed twice is an error.
 */
export function registerPages(found: PageTable[], missing: PageTable[string], later?: typeof further) {
  const claimed = new Set<string>()
  const twice = found.flatMap((each) => Object.keys(each)).find((path) => claimed.has(path) || !claimed.add(path))
  if (twice) throw new Error(`two screens claim ${twice}`)
  Object.assign(table, ...found)
  missingPage = missing
  if (later) further = later
}

export async function fetchFurtherPages() {
  if (!further) return
  registerPages((await further()).default, missingPage)
  further = undefined
}

/** A path with its query as one address; values may hold any text. */
export function address(path: string, query: Record<string, unknown> = {}): string {
  const pairs = Object.entries(query).map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value ?? ''))}`)
  return pairs.length ? `${path}${path.includes('?') ? '&' : '?'}${pairs.join('&')}` : path
}

function split(address: string): { path: string; query: Query } {
  const [path = '', query = ''] = address.replace(/^\/+/, '').split(/\?(.*)/s)
  return { path, query: Object.fromEntries(new URLSearchParams(query.replaceAll('+', '%2B'))) }
}

// The browser's history remembers pages by their ids, also after a reload: they never begin anew.
let lastId = Date.now()

async function create(address: string, id = ++lastId): Promise<Page> {
  const { path, query } = split(address)
  if (!table[path]) await fetchFurtherPages()
  const { default: component } = await (table[path] ?? missingPage)()
  return { id, path, query, component: markRaw(component), steps: new Map() }
}

export function runStep(page: Page | undefined, step: Step, ...given: unknown[]): unknown[] {
  return [...(page?.steps.get(step) ?? [])].map((run) => run(...(given as never[])))
}

let missed: (() => void) | undefined

/** For a request that is sent now: whom to tell that it got no answer, when it only reads again what stands there. */
export const whenMissed = () => missed

/**
 * Reads again what a page shows. Nobody has asked for that, so a missing line is no fault to tell: the page says that it may be out
 * of date, and is read as soon as there is a line.
 */
export function readInPlace(page: Page | undefined, ...steps: Step[]) {
  const outer = missed
  missed = () => page && void readLater(page, steps)
  try {
    for (const step of steps) runStep(page, step)
  } finally {
    missed = outer
  }
}

async function readLater(page: Page, steps: Step[]) {
  // One that is out of sight is read when it shows next.
  if (page !== topPage()) return void (page.left = undefined)
  if (pages.outdated === page) return
  pages.outdated = page
  const waits = () => pages.outdated === page
  await lineIsBack(waits)
  if (!waits()) return
  pages.outdated = undefined
  readInPlace(page, ...steps)
}

/** counts what this phone has stored */
export const stored = ref(0)

/**
 * Something was stored at the wish of a page. Whatever the others have read may be out of date: the one that shows reads it
 * again now, those below it or behind other tabs when they show next.
 */
export function noteStored(by = topPage()) {
  stored.value++
  if (topPage() !== by) readInPlace(topPage(), 'refresh')
}

/** What a page shows is out of date, or may be: a change that got no answer can have been stored. */
export function readAgain(page = topPage()) {
  readInPlace(page, 'refresh')
  noteStored(page)
}

function show(stack: Page[], aside = pages.aside) {
  const before = topPage()
  const after = stack.at(-1)
  if (before && before !== after) {
    runStep(before, 'hide')
    before.left = pages.outdated ? undefined : stored.value
    pages.outdated = undefined
  }
  const kept = [...stack, ...pages.tabs, ...aside]
  const gone = [...pages.aside, ...pages.stack].filter((page) => !kept.includes(page))
  if (after) after.seen = true
  pages.aside = aside
  pages.stack = stack
  dialogs.page = after
  for (const page of gone.reverse()) runStep(page, 'unload')
  // A new page runs its show step when it has been mounted.
  if (!after?.steps.size || before === after) return
  readInPlace(after, ...(after.left === stored.value ? [] : ['refresh' as const]), 'show')
}

let underway: { to: string; end(): void } | undefined

/** Gives up the page that is on its way; false when there is none. */
function stay(): boolean {
  const was = underway
  underway = undefined
  was?.end()
  return !!was
}

// One move at a time: a double tap opens one page, and a page that loads slowly does not land on top of a later one.
async function move<P extends Page | Page[]>(to: string, load: () => Promise<P>, arrive: (loaded: P) => void) {
  if (underway?.to === to) return
  stay()
  let unmark = () => {}
  const slow = setTimeout(() => (unmark = loading(undefined, { blocks: false })), 300)
  const mine = (underway = {
    to,
    end() {
      clearTimeout(slow)
      unmark()
    },
  })
  const loaded = await load().catch(() => undefined)
  if (underway !== mine) return
  stay()
  if (loaded) arrive(loaded)
  else await tellNotFetched('页面没有打开，请检查网络后重试')
}
const open = (to: string, arrive: (page: Page) => void) => move(to, () => create(to), arrive)

/** Opens a page on top of the present one. The path of a tab page selects its tab. */
export async function navigateTo(path: string, query?: Record<string, unknown>) {
  if (TABS.includes(split(path).path)) return switchTab(path)
  await open(address(path, query), (page) => show([...pages.stack, page]))
}

/** Puts a page in the place of the present one. */
export async function redirectTo(path: string, query?: Record<string, unknown>) {
  await open(address(path, query), (page) => show([...pages.stack.slice(0, -1), page]))
}

/** The tabs behind the present one begin anew when they are opened next. */
export function closeOtherTabs() {
  const [kept, gone] = [true, false].map((present) => pages.tabs.filter((tab) => pages.stack.includes(tab) === present))
  pages.tabs = kept!
  for (const tab of gone!) runStep(tab, 'unload')
}

let waiting: (() => void)[] = []
/** what was asked, with the answer as far as it was typed */
let questions: typeof dialogs.modals = []
const none = (): Page[] => {
  waiting = []
  // What was only told counts as read. A form whose question goes with its page does not go on: the next person knows nothing of it.
  for (const asked of questions.splice(0)) if (asked.request.cancel === false) void asked.answer({ confirm: false, text: '' })
  return []
}

async function startWith(address: string, aside: () => Page[]) {
  await open(address, (page) => {
    const kept = aside()
    closeDialogs()
    closeOtherTabs()
    pages.tabs = TABS.includes(page.path) ? [page] : []
    show([page], kept)
  })
}

/** Closes all pages, with everything that waits above them, and starts again with one. */
export const reLaunch = (path: string, query?: Record<string, unknown>) => startWith(address(path, query), none)

/** Starts again with one, too, but what was open keeps all that was typed until `takeUp` brings it back. */
export const setAside = (path: string, query?: Record<string, unknown>) =>
  startWith(address(path, query), () => {
    questions = dialogs.modals
    dialogs.modals = []
    return pages.stack
  })

/** Resolves when the pages that were set aside are back, and never when they are closed. */
export const whenBack = () => new Promise<void>((back) => waiting.push(back))

/** What was set aside is closed, with the requests that wait for it. */
export const closeAside = () => show(pages.stack, none())

/** False when nothing was set aside. */
export function takeUp(): boolean {
  if (!pages.aside.length) return false
  stay()
  const back = waiting
  dialogs.modals = [...questions.splice(0), ...dialogs.modals]
  showAll(pages.aside)
  for (const goOn of back) goOn()
  return true
}

/** Shows a whole stack, whose first page may be a tab. */
function showAll(stack: Page[]) {
  const [root] = stack
  if (TABS.includes(root!.path) && !pages.tabs.includes(root!)) pages.tabs = [...pages.tabs, root!]
  show(stack, none())
}

export async function switchTab(path: string) {
  const wanted = split(path).path
  const alive = pages.tabs.find((page) => page.path === wanted)
  if (alive) {
    stay()
    return show([alive])
  }
  await open(path, (page) => {
    pages.tabs = [...pages.tabs, page]
    show([page])
  })
}

/** A page as the browser's history remembers it. */
export interface Remembered {
  id: number
  address: string
}

/** Brings back a whole stack. Pages that are still alive go on as they were. */
export async function restore(stack: Remembered[], arrived: () => void) {
  const alive = [...pages.tabs, ...pages.stack]
  const find = ({ id, address }: Remembered) =>
    alive.find((page) => page.id === id) ?? pages.tabs.find((tab) => tab.path === split(address).path)
  await move(
    JSON.stringify(stack),
    () => Promise.all(stack.map((each) => find(each) ?? create(each.address, each.id))),
    (found) => {
      showAll(found)
      arrived()
    },
  )
}

/** Closes the top pages. The last one gives way to the workbench home. */
export function navigateBack(steps = 1) {
  stay()
  if (pages.stack.length > 1) show(pages.stack.slice(0, Math.max(1, pages.stack.length - steps)))
  else if (!TABS.includes(topPage()?.path ?? '')) void reLaunch(TABS[0]!)
}

/** Closes a page that has done its work, wherever it lies by now: those that were opened since stay. */
export function closePage(page = topPage()) {
  if (page === topPage()) navigateBack()
  else if (pages.stack.includes(page!)) show(pages.stack.filter((each) => each !== page))
}

/** Lets whatever is open or on its way answer the user's wish to go back; false when the page itself is to close. */
export function answerBack(): boolean {
  if (uncover()) return true
  // Whoever leaves a last page and asks again while the home is on its way still wants to get there.
  if (stay() && (pages.stack.length > 1 || TABS.includes(topPage()!.path))) return true
  // What opened last answers first: a sheet before the form under it.
  const answers = [...(topPage()?.steps.get('backPress') ?? [])].reverse()
  return answers.some((answer) => answer() === true)
}

/** The user's wish to go back. A page may answer it itself by returning true from its `onBackPress`. */
export function pressBack() {
  if (!answerBack()) navigateBack()
}

/** An empty text removes the badge. */
export function setTabBadge(tab: number, text: string) {
  pages.badges = { ...pages.badges, [tab]: text }
}

export const PAGE: InjectionKey<Page> = Symbol('page')

const hook =
  <A extends unknown[]>(step: Step) =>
  (run: (...given: A) => unknown) => {
    const page = inject(PAGE, undefined)
    if (!page) return
    const runs = page.steps.get(step) ?? new Set()
    page.steps.set(step, runs.add(run as never))
    onScopeDispose(() => runs.delete(run as never))
  }

/** Runs before the first drawing, with the page's query as plain texts. */
export function onLoad(run: (query: Query) => unknown) {
  const page = inject(PAGE, undefined)
  onBeforeMount(() => run(page?.query ?? {}))
}
export const onShow = hook<[]>('show')
export const onHide = hook<[]>('hide')
export const onReachBottom = hook<[]>('reachBottom')
/** The pull-down mark stays until the returned promise settles. */
export const onPullDown = hook<[]>('pullDown')
/** Return true to keep the page open. */
export const onBackPress = hook<[]>('backPress')
export const onUnload = hook<[]>('unload')
/** How a page reads again what it shows, in place: when it shows again and something was stored since. */
export const onRefresh = hook<[]>('refresh')
/** What a save of the page waits for, such as pictures on their way; false holds it back. */
export const onSave = hook<[]>('save')
/** The page itself is about to fill something into its forms; the returned function runs once it has. */
export const onFillIn = hook<[]>('fillIn')

/** Where the way back leads when no page lies below, as after a pasted address. */
export const useParent = (path: string, query?: Record<string, unknown>) =>
  onBackPress(() => {
    if (pages.stack.length > 1) return false
    void redirectTo(path, query)
    return true
  })

/** Delayed steps that end with the component that asked for them. */
export function useTimers() {
  const running = new Set<ReturnType<typeof setTimeout>>()
  onScopeDispose(() => running.forEach(clearTimeout))
  return {
    after(ms: number, run: () => void) {
      const timer = setTimeout(() => {
        running.delete(timer)
        run()
      }, ms)
      running.add(timer)
      return () => clearTimeout(timer)
    },
    every(ms: number, run: () => void) {
      const timer = setInterval(run, ms)
      running.add(timer)
      return () => clearInterval(timer)
    },
  }
}
