import { mirrorAddress, openAddress, openedAddress } from './platform/address'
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
