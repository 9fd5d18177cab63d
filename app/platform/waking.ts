// A phone that was put away goes on with the page that it had open.
import { readAgain, readInPlace, TABS, topPage } from './page-stack'

/** Whoever only looked something up elsewhere finds a page as it was. */
const LONG = 30 * 60_000

/** Whoever takes the phone out of the pocket again sees what is there now, not what was there yesterday evening. */
export function readAgainOnWaking() {
  let since = Date.now()
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) since = Date.now()
    else if (TABS.includes(topPage()?.path ?? '')) readInPlace(topPage(), 'show')
    else if (Date.now() - since > LONG) readAgain()
  })
}
