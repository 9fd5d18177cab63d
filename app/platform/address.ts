// Mirrors the page stack in the browser's history, so that reload, the browser's buttons and a pasted address work.
import { watch } from 'vue'
import { address, navigateBack, pages, pressBack, reLaunch, type Remembered, restore, TABS } from './page-stack'

/** The page that the address names, or undefined. */
export const openedAddress = () => (location.hash.length > 2 ? location.hash.slice(1) : undefined)

/** The stack as it was at this entry of the history; a pasted address has none. */
const remembered = (): Remembered[] | undefined => history.state?.stack
const present = (): Remembered[] => pages.stack.map(({ id, path, query }) => ({ id, address: address(path, query) }))

/** ids of the pages that have an entry in the browser's history */
let entries: number[] = []

function write(how: 'pushState' | 'replaceState', stack: Remembered[]) {
  history[how]({ stack }, '', `#/${stack.at(-1)!.address}`)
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
  let ownStep: (() => void) | undefined
  const goBack = (steps: number) =>
    new Promise<void>((resolve) => {
      ownStep = resolve
      history.go(-steps)
    })

  // Steps of the history answer later, so changes of the stack are mirrored one after another.
  let mirroring = Promise.resolve()
  const mirror = async () => {
    const wanted = present()
    if (!wanted.length) return
    let common = 0
    while (common < entries.length && entries[common] === wanted[common]?.id) common++
    const kept = Math.max(common, 1)
    if (entries.length > kept) await goBack(entries.length - kept)
    entries = entries.slice(0, kept)
    if (!common) write('replaceState', wanted.slice(0, 1))
    for (let at = kept; at < wanted.length; at++) write('pushState', wanted.slice(0, at + 1))
  }
  const mirrorLater = () => (mirroring = mirroring.then(mirror))
  watch(() => pages.stack, mirrorLater, { immediate: true })

  window.addEventListener('popstate', async () => {
    if (ownStep) {
      ownStep()
      ownStep = undefined
      return
    }
    const at = entries.indexOf(remembered()?.at(-1)?.id ?? 0)
    const steps = entries.length - 1 - at
    if (at >= 0 && steps) {
      // The browser has moved already. When the page keeps itself open, the address is put back.
      entries = entries.slice(0, at + 1)
      if (steps === 1) pressBack()
      else navigateBack(steps)
    } else {
      entries = [0]
      await visit()
    }
    void mirrorLater()
  })
}
