// Mirrors the page stack in the browser's history, so that reload, the browser's buttons and a pasted address work.
import { watch } from 'vue'
import { toast } from './dialogs'
import { address, answerBack, navigateBack, pages, reLaunch, type Remembered, restore, TABS } from './page-stack'

/** The page that the address names, or undefined. */
export const openedAddress = () => (location.hash.length > 2 ? location.hash.slice(1) : undefined)

/** The stack as it was at this entry of the history; a pasted address has none. */
const remembered = (): Remembered[] | undefined => history.state?.stack
const present = (): Remembered[] => pages.stack.map(({ id, path, query }) => ({ id, address: address(path, query) }))

/** ids of the pages that have an entry in the browser's history */
let entries: number[] = []

/**
 * Where the present entry stands in the history. The first one, 0, holds no page: it lies below the first page, so that the
 * browser's "back" finds the app still there and can close an open sheet.
 */
let place = 0

function write(how: 'pushState' | 'replaceState', stack: Remembered[]) {
  const to = place === 0 ? 'pushState' : how
  if (to === 'pushState') place++
  history[to]({ stack, place }, '', `#/${stack.at(-1)!.address}`)
  entries = stack.map(({ id }) => id)
}

/** Opens what the address names, with the pages below it where the history remembers them. */
export async function openAddress() {
  const stack = remembered()
  if (stack) await restore(stack, () => write('replaceState', present()))
  else await reLaunch(openedAddress() ?? TABS[0]!)
}

/** `visit` opens an address that is not that of a page below the present one. */
export function mirrorAddress(visit: () => Promise<void>) {
  place = history.state?.place ?? 0
  if (!place) history.replaceState({ place }, '')

  let ownStep: (() => void) | undefined
  const step = (steps: number) =>
    new Promise<void>((resolve) => {
      ownStep = resolve
      history.go(steps)
    })

  // Steps of the history answer later, so whatever changes it happens one after another.
  let mirroring = Promise.resolve()
  const then = (change: () => Promise<void>) => (mirroring = mirroring.then(change))
  const mirror = async () => {
    const wanted = present()
    if (!wanted.length) return
    if (!place && !touched) return history.replaceState({ place }, '', `#/${wanted.at(-1)!.address}`)
    let common = 0
    while (common < entries.length && entries[common] === wanted[common]?.id) common++
    const kept = Math.max(common, 1)
    if (entries.length > kept) await step(kept - entries.length)
    entries = entries.slice(0, kept)
    if (!common) write('replaceState', wanted.slice(0, 1))
    for (let at = kept; at < wanted.length; at++) write('pushState', wanted.slice(0, at + 1))
  }
  // The browser's "back" passes over what was written to the history before anybody has touched the page.
  let touched = false
  const touch = () => {
    touched = true
    void then(mirror)
  }
  document.addEventListener('click', touch, { once: true, capture: true })
  watch(
    () => pages.stack,
    () => then(mirror),
    { immediate: true },
  )

  /** Goes on to what lies before the app. On a phone's home screen nothing does: there the next "back" closes it. */
  const leave = async () => {
    toast('再按一次退出')
    history.back()
    const stayed = await new Promise<boolean>((resolve) => {
      window.addEventListener('popstate', () => resolve(false), { once: true })
      window.addEventListener('pointerdown', () => resolve(true), { once: true })
      setTimeout(() => resolve(true), 2000)
    })
    if (stayed) await step(1)
  }

  window.addEventListener('popstate', async () => {
    const before = place
    place = history.state?.place ?? before + 1
    if (ownStep) {
      ownStep()
      ownStep = undefined
      return
    }
    // The browser has moved already. When something on the page answers the wish to go back, it moves forward again.
    if (place === before - 1 && answerBack()) return then(() => step(1))
    if (!place) return then(leave)
    const at = entries.indexOf(remembered()?.at(-1)?.id ?? 0)
    const steps = entries.length - 1 - at
    if (at >= 0 && steps) {
      entries = entries.slice(0, at + 1)
      navigateBack(steps)
    } else {
      entries = [0]
      // What waits behind the sign-in page is not given up for a page that the history remembers.
      if (!pages.aside.length || !remembered()) await visit()
    }
    void then(mirror)
  })
}
