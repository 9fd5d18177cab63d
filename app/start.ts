// Start-up, in order. `main.ts` runs it in the browser, the tests run it in theirs.
import { createApp } from 'vue'
import PageStack from './platform/PageStack.vue'
import { type PageTable, navigateTo, registerPages, reLaunch } from './platform/page-stack'
import { SIGN_IN_PAGE, Unanswered } from './shell/request'
import { restoreSignIn } from './shell/store'
import { checkForUpdate } from './shell/update-check'
import './look.css'

// Every area lists its pages in `pages.ts` of its own folder. Screens load when they are opened.
const areas = import.meta.glob<PageTable>('./*/pages.ts', { eager: true, import: 'default' })

/** Pages for people who have no account yet; a scanned code may lead there. */
const GUEST_PAGES = ['pages-register/', 'pages/get-xy/']

const HOME = 'pages/index/new-home'

export async function start(element: Element, opened = HOME) {
  registerPages(Object.assign({}, ...Object.values(areas)), () => import('./home/NotBuilt.vue'))
  const app = createApp(PageStack)
  // The user has already been told of a request without an answer.
  app.config.errorHandler = (error) => {
    if (!(error instanceof Unanswered)) throw error
  }
  app.mount(element)
  const signedIn = restoreSignIn()
  const wanted = opened.replace(/^\//, '')
  if (signedIn) await reLaunch(wanted.startsWith(SIGN_IN_PAGE) ? HOME : wanted)
  else {
    await reLaunch(SIGN_IN_PAGE)
    if (GUEST_PAGES.some((path) => wanted.startsWith(path))) await navigateTo(wanted)
  }
  void checkForUpdate()
  return app
}
