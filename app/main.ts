import { mirrorAddress, openAddress, openedAddress } from './platform/address'
import { fetchFurtherPages } from './platform/page-stack'
import { readAgainOnWaking } from './platform/waking'
import { Unanswered } from './shell/request'
import { followOtherTabs, userStore } from './shell/store'
import { enter, start } from './start'

window.addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof Unanswered) event.preventDefault()
})

const visit = () => enter(openedAddress(), openAddress)
mirrorAddress(visit)
void start(document.getElementById('app')!, visit).then(() => {
  followOtherTabs()
  readAgainOnWaking()
})

// What the next pages need comes while the present one is read: the page tables and the common controls behind the workbench,
// the pickers after the first touch. One of each stands for its whole file. Where this fails, the page that needs it asks again.
const fetchSoon = (...parts: (() => Promise<unknown>)[]) => setTimeout(() => Promise.allSettled(parts.map((part) => part())), 300)
const controls = () => import('./controls/form/FormRow.vue')
const pickers = () => import('./pickers/records/PickerRow.vue')
if (userStore.isLogin) fetchSoon(fetchFurtherPages, controls)
document.addEventListener('pointerdown', () => fetchSoon(fetchFurtherPages, controls, pickers), { once: true })
