import { mirrorAddress, openedAddress } from './platform/address'
import { Unanswered } from './shell/request'
import { start } from './start'

window.addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof Unanswered) event.preventDefault()
})

const opened = openedAddress()
mirrorAddress()
await start(document.getElementById('app')!, opened)
