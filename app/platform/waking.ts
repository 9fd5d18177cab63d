// A phone that was put away goes on with the page that it had open.
import { readAgain, runStep, TABS, topPage } from './page-stack'

/** Whoever only looked something up elsewhere finds a page as it was. */
const LONG = 30 * 60_000

/** A phone that wakes may take a moment to find its line, and nobody has asked for anything yet: that is no fault to tell. */
async function hasLine() {
  for (const wait of [0, 2000, 5000]) {
    await new Promise((done) => setTimeout(done, wait))
    const answer = await fetch('/', { method: 'HEAD', cache: 'no-store' }).catch(() => undefined)
    if (answer?.ok || document.hidden) return !document.hidden
  }
  return false
}

/** Whoever takes the phone out of the pocket again sees what is there now, not what was there yesterday evening. */
export function readAgainOnWaking() {
  let since = Date.now()
  document.addEventListener('visibilitychange', async () => {
    if (document.hidden) return void (since = Date.now())
    const isLong = Date.now() - since > LONG
    const isTab = () => TABS.includes(topPage()?.path ?? '')
    if (!(isLong || isTab()) || !(await hasLine())) return
    if (isTab()) runStep(topPage(), 'show')
    else if (isLong) readAgain()
  })
}
