import { collected } from './collected'
import type { Call } from './endpoints'
import { type Fields, readFields, Refusal, type Values } from './fields'
import { documentPage, Html } from './html'
import { checkDeclared, demand, may, type Needed } from './rights'
import type { Service } from './service'

export interface Shown {
  page: Html
  /** the HTTP status, 200 unless given */
  status?: number
  /** the name under which the page is kept when it is downloaded */
  fileName?: string
}

interface WebPage {
  /** "public" asks for no sign-in */
  needs: Needed | 'public'
  fields: Fields
  show(values: never, call: Call): Html | Shown
}

/**
 * A page for those who are signed in. Its fields and `app_token` come from the query, or from the path where that names them, as in
 * "/chat/:app_token". It only reads. Without a valid token the status is 401, without the right 403, after `refuse` 400.
 */
export const webPage = <F extends Fields>(needs: Needed, fields: F, show: (values: Values<F>, call: Call) => Html | Shown): WebPage => ({
  needs,
  fields,
  show,
})

export const publicPage = (show: () => Html | Shown): WebPage => ({ needs: 'public', fields: {}, show })

export function showPage(service: Service, { needs, fields, show }: WebPage, sent: Record<string, unknown>, origin = ''): Shown {
  const failed = (status: number, message: string) => ({ status, page: documentPage('无法打开', message) })
  const session = service.sessions.find(typeof sent.app_token === 'string' ? sent.app_token : '')
  if (needs !== 'public' && !session) return failed(401, '登录已失效，请重新登录')
  try {
    if (needs !== 'public') demand(session!, needs)
    const shown = show(readFields(fields, sent) as never, { ...session, service, origin } as Call)
    return shown instanceof Html ? { page: shown } : shown
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return failed(needs === 'public' || may(session!, needs) ? 400 : 403, error.message)
  }
}

// Areas list pages that the app shows in a web view in `web-pages.ts` of their folder, by path.
export function webPages(): Record<string, WebPage> {
  const pages: Record<string, WebPage> = Object.assign({}, ...collected('web-pages.ts'))
  for (const [path, { needs }] of Object.entries(pages)) if (needs !== 'public') checkDeclared(path, needs)
  return pages
}
