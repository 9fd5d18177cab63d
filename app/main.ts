import { mirrorAddress, openAddress, openedAddress } from './platform/address'
import { fetchFurtherPages, runStep, TABS, topPage } from './platform/page-stack'
import { Unanswered } from './shell/request'
import { followOtherTabs } from './shell/store'
import { enter, start } from './start'

window.addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof Unanswered) event.preventDefault()
})

const visit = () => enter(openedAddress(), openAddress)
mirrorAddress(visit)
await start(document.getElementById('app')!, visit)
followOtherTabs()

// A finger on the screen will soon open a page: its table and the shared controls come side by side, not one after the other.
// Where this fails, that page asks again and tells.
const prepare = () => Promise.allSettled([fetchFurtherPages(), import('./controls/form/FormRow.vue')])
document.addEventListener('pointerdown', prepare, { once: true })

// Whoever takes the phone out of the pocket again sees today's figures, not those of yesterday evening.
document.addEventListener('visibilitychange', () => {
  if (!document.hidden && navigator.onLine && topPage()?.path === TABS[0]) runStep(topPage(), 'show')
})
