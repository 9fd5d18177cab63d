// A phone that was put away goes on with the page that it had open.
import { readAgain, runStep, TABS, topPage } from './page-stack'

/** Whoever only looked something up elsewhere finds a page as it was. */
const LONG = 30 * 60_000

/** A phone that wakes may take long to find its line, as in a cellar, and nobody has asked for anything yet: that is no fault to tell. */
async function hasLine() {
  for (let wait = 0; ; wait = Math.min(wait + 2000, 10_000)) {
    await new Promise((done) => setTimeout(done, wait))
    const answer = await fetch('/', { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)
    if (answer?.ok || document.hidden) return !document.hidden
  }
}

/** Whoever takes the phone out of the pocket again sees what is there now, not what was there yesterday evening. */
export function readAgainOnWaking() {
  let since = Date.now()
  /** stays so until it was read again, however often the phone is put away meanwhile */
  let isOld = false
  document.addEventListener('visibilitychange', async () => {
    if (document.hidden) return void (since = Date.now())
    isOld ||= Date.now() - since > LONG
    const isTab = () => TABS.includes(topPage()?.path ?? '')
    if (!(isOld || isTab()) || !(await hasLine())) return
    if (isTab()) runStep(topPage(), 'show')
    else if (isOld) readAgain()
    isOld = false
  })
}
