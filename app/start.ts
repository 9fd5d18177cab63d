// Start-up, in order. `main.ts` runs it in the browser, the tests run it in theirs.
import { createApp } from 'vue'
import PageStack from './platform/PageStack.vue'
import { type PageTable, registerPages, reLaunch } from './platform/page-stack'
import { storage } from './platform/device'
import { SIGN_IN_PAGE, Unanswered } from './shell/request'
import { checkForUpdate } from './shell/update-check'
import './look.css'

// Every area lists its pages in `pages.ts` of its own folder. Screens load when they are opened.
const areas = import.meta.glob<PageTable>('./*/pages.ts', { eager: true, import: 'default' })

export async function start(element: Element, opened = 'pages/index/new-home') {
  registerPages(Object.assign({}, ...Object.values(areas)), () => import('./home/NotBuilt.vue'))
  const app = createApp(PageStack)
  // The user has already been told of a request without an answer.
  app.config.errorHandler = (error) => {
    if (!(error instanceof Unanswered)) throw error
  }
  app.mount(element)
  await reLaunch(storage.get('login_status') === 1 ? opened : SIGN_IN_PAGE)
  void checkForUpdate()
  return app
}
