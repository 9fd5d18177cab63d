import { collected } from './collected'
import type { Service } from './service'

type WebPage = (service: Service, query: Record<string, string>) => string

// Areas list pages that the app shows in a web view in `web-pages.ts` of their folder, by path.
export const webPages = (): Record<string, WebPage> => Object.assign({}, ...collected('web-pages.ts'))

const STYLE = `body{margin:0 auto;max-width:640px;padding:16px 20px 40px;font:15px/1.8 'PingFang SC','Noto Sans CJK SC',sans-serif;color:#16202c}
h1{font-size:20px}h2{font-size:16px;margin:24px 0 4px}p{margin:4px 0}`

/** A document of headed paragraphs: a line that begins with "# " is a heading. */
export function documentPage(title: string, text: string): string {
  const lines = text.trim().split('\n')
  const body = lines.map((line) => (line.trim().startsWith('# ') ? `<h2>${line.trim().slice(2)}</h2>` : `<p>${line.trim()}</p>`))
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title><style>${STYLE}</style><h1>${title}</h1>${body.join('')}</html>`
}
