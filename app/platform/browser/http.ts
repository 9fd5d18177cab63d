import type { Answer, Device, Keyed } from '../device'
import { whileThereIsLine } from '../line'

async function answerOf(response: Response): Promise<Answer> {
  const text = await response.text()
  try {
    return { status: response.status, body: JSON.parse(text) }
  } catch {
    return { status: response.status, body: text }
  }
}

export function offeredName(disposition?: string | null) {
  const name = /filename\*=UTF-8''([^;]+)/i.exec(disposition ?? '')?.[1]
  return name && decodeURIComponent(name)
}

/** Another address may not know of these, and the browser would then hold back the whole request. */
const headersOf = (url: string, sending?: Keyed): Record<string, string> =>
  sending && new URL(url, location.href).origin === location.origin
    ? { 'Idempotency-Key': sending.key, ...(sending.asRead && { 'As-Read': sending.asRead }) }
    : {}

export const browserHttp: Pick<Device, 'post' | 'upload' | 'download' | 'networkType'> = {
  async post(url, body, sending) {
    const headers = { 'Content-Type': 'application/json', ...headersOf(url, sending) }
    return whileThereIsLine(async (signal) => answerOf(await fetch(url, { method: 'POST', headers, body: JSON.stringify(body), signal })))
  },
  async upload(url, { part, file, fields }, sending) {
    const form = new FormData()
    for (const [name, value] of Object.entries(fields)) form.append(name, value)
    if (file) form.append(part, file, file instanceof File ? file.name : 'picture')
    const headers = headersOf(url, sending)
    // Photos on their way out fill a slow line for long.
    return whileThereIsLine(async (signal) => answerOf(await fetch(url, { method: 'POST', headers, body: form, signal })), 60_000)
  },
  async download(url) {
    const response = await fetch(url)
    return { status: response.status, file: await response.blob(), name: offeredName(response.headers.get('Content-Disposition')) }
  },
  async networkType() {
    if (!navigator.onLine) return 'none'
    return (navigator as { connection?: { effectiveType?: string } }).connection?.effectiveType?.replace('slow-', '') ?? 'unknown'
  },
}
