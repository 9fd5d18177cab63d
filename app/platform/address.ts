// Mirrors the top page in the browser's address, so that reload, the back button and a pasted address work.
import { watch } from 'vue'
import { address, continueIdsAfter, navigateBack, pages, pressBack, reLaunch, topPage } from './page-stack'

const addressOf = (page: { path: string; query: Record<string, string> }) => `#/${address(page.path, page.query)}`

/** The page that the address names, or undefined. */
export const openedAddress = () => (location.hash.length > 2 ? location.hash.slice(1) : undefined)

export function mirrorAddress() {
  continueIdsAfter(history.state?.id ?? 0)
  /** ids of the pages that have an entry in the browser's history */
  let entries: number[] = []
  let ownStep: (() => void) | undefined

  const goBack = (steps: number) =>
    new Promise<void>((resolve) => {
      ownStep = resolve
      history.go(-steps)
    })

  // Steps of the history answer later, so changes of the stack are mirrored one after another.
  let mirroring = Promise.resolve()
  const mirror = async () => {
    const wanted = pages.stack
    const top = topPage()
    if (!top) return
    const ids = wanted.map((page) => page.id)
    let common = 0
    while (common < entries.length && entries[common] === ids[common]) common++
    const surplus = entries.length - Math.max(common, 1)
    if (surplus > 0) await goBack(surplus)
    entries = entries.slice(0, Math.max(common, 1))
    if (common === 0) {
      history.replaceState({ id: ids[0] }, '', addressOf(wanted[0]!))
      entries = [ids[0]!]
      common = 1
    }
    for (const page of wanted.slice(common)) {
      history.pushState({ id: page.id }, '', addressOf(page))
      entries.push(page.id)
    }
  }
  watch(
    () => pages.stack,
    () => (mirroring = mirroring.then(mirror)),
    { immediate: true },
  )

  window.addEventListener('popstate', () => {
    if (ownStep) {
      ownStep()
      ownStep = undefined
      return
    }
    const at = entries.indexOf(history.state?.id)
    if (at >= 0 && at < entries.length - 1) {
      const steps = entries.length - 1 - at
      // The browser has moved already. When the page keeps itself open, the address is put back.
      entries = entries.slice(0, at + 1)
      const before = pages.stack
      if (steps === 1) pressBack()
      else navigateBack(steps)
      if (pages.stack === before) mirroring = mirroring.then(mirror)
    } else if (at < 0) {
      const opened = openedAddress()
      entries = [history.state?.id ?? 0]
      if (opened) void reLaunch(opened)
    }
  })
}
