// Start-up, in order. `main.ts` runs it in the browser, the tests run it in theirs.
import { createApp } from 'vue'
import PageStack from './platform/PageStack.vue'
import { modal, toast } from './platform/dialogs'
import { knowInert } from './platform/inert'
import { type PageTable, navigateTo, registerPages, reLaunch, TABS, topPage } from './platform/page-stack'
import { typeOver } from './platform/type-over'
import { composeInPeace, takeBareNumbers } from './platform/typing'
import { SIGN_IN_PAGE, Unanswered } from './shell/request'
import { linkFrom, restoreSignIn } from './shell/store'
import { checkForUpdate } from './shell/update-check'
import './look.css'

// The app starts with one of two pages. The tables of all others come later, so that the start does not grow with the areas.
const FIRST_PAGES: PageTable = {
  [SIGN_IN_PAGE]: () => import('./areas/sign-in/SignIn.vue'),
  [TABS[0]!]: () => import('./areas/home/workbench/WorkbenchHome.vue'),
}

/** Pages for people who have no account yet; a scanned code may lead there. */
const GUEST_PAGES = ['pages-register/', 'pages/get-xy/']

/** Opens a page for those who are signed in, and the sign-in page for everybody else. */
export async function enter(opened = TABS[0]!, open = () => reLaunch(opened)) {
  const path = opened.replace(/^\//, '')
  if (!restoreSignIn()) {
    const isGuest = GUEST_PAGES.some((guest) => path.startsWith(guest))
    // Loaded anew, the sign-in page keeps what it has to open.
    if (path.startsWith(SIGN_IN_PAGE)) return reLaunch(path)
    await reLaunch(SIGN_IN_PAGE, isGuest || path === TABS[0] ? undefined : { link: path })
    if (isGuest) await navigateTo(opened)
  } else if (path.startsWith(SIGN_IN_PAGE)) await reLaunch(linkFrom(Object.fromEntries(new URLSearchParams(path.split('?')[1]))))
  else await open()
}

export async function start(element: Element, openFirst = enter) {
  registerPages(
    [FIRST_PAGES],
    () => import('./areas/home/NoSuchPage.vue'),
    () => import('./all-pages'),
  )
  const app = createApp(PageStack)
  // The user has already been told of a request without an answer.
  app.config.errorHandler = (error) => {
    if (!(error instanceof Unanswered)) throw error
  }
  knowInert()
  typeOver()
  takeBareNumbers()
  composeInPeace()
  app.mount(element)
  await openFirst()
  if (!topPage()) {
    toast('')
    await modal({ content: '没有连上服务，请检查网络后重试', cancel: false, confirmText: '重试' })
    location.reload()
  }
  void checkForUpdate()
  return app
}
