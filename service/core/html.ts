import { createHash } from 'node:crypto'

/** Markup that is safe to send. */
export class Html {
  constructor(readonly text: string) {}
}

const written = (value: unknown): string =>
  value instanceof Html
    ? value.text
    : Array.isArray(value)
      ? value.map(written).join('')
      : String(value ?? '').replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** markup`<td>${name}</td>` escapes what is put in, unless that is markup itself, or a list of it. */
export const markup = (parts: TemplateStringsArray, ...values: unknown[]) =>
  new Html(parts.map((part, at) => part + written(values[at])).join(''))

const scripts: string[] = []

const allow = (code: string) => scripts.push(`'sha256-${createHash('sha256').update(code).digest('base64')}'`)

/** A script in a page of ours: no other one runs there. */
export function pageScript(code: string): Html {
  allow(code)
  return new Html(`<script>${code}</script>`)
}

/** Lets the scripts run that a built page holds itself. */
export function allowScriptsOf(built: string) {
  for (const [, code] of built.matchAll(/<script>([^]*?)<\/script>/g)) allow(code!)
}

/** For every page, the app's own included. Its scanner is WebAssembly. */
export const pagePolicy = () => ({
  'Content-Security-Policy': `script-src 'self' 'wasm-unsafe-eval' ${scripts.join(' ')}; object-src 'none'; base-uri 'none'; frame-ancestors 'self'`,
})

const STYLE = markup`body{margin:0 auto;max-width:640px;padding:16px 20px 40px;font:15px/1.8 'PingFang SC','Noto Sans CJK SC',sans-serif;color:#16202c}
h1{font-size:20px}h2{font-size:16px;margin:24px 0 4px}p{margin:4px 0}`

/** A whole page under its heading. */
export const htmlPage = (title: string, body: Html | Html[]) =>
  markup`<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title><style>${STYLE}</style><h1>${title}</h1>${body}</html>`

/** A document of headed paragraphs: a line that begins with "# " is a heading. */
export function documentPage(title: string, text: string): Html {
  const lines = text.trim().split(/\s*\n\s*/)
  return htmlPage(
    title,
    lines.map((line) => (line.startsWith('# ') ? markup`<h2>${line.slice(2)}</h2>` : markup`<p>${line}</p>`)),
  )
}
