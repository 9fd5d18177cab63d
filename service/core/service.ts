import { appendFileSync, mkdirSync } from 'node:fs'
import { join } from 'node:path'
import type { ReplyEnvelope } from '@/contract/envelope'
import { clock } from './clock'
import type { Endpoint } from './endpoints'
import { Refusal } from './fields'
import { Pictures } from './pictures'
import { Sessions } from './session'
import { Store } from './store'

// Every area lists its endpoints in a file of its own folder; a path that two of them claim stops the start.
const listed = import.meta.glob<Record<string, Endpoint>>(['../**/*endpoints.ts', '!./*'], { eager: true, import: 'default' })
const endpoints = new Map<string, Endpoint>()
for (const [file, area] of Object.entries(listed)) {
  for (const [path, endpoint] of Object.entries(area)) {
    if (endpoints.has(path)) throw new Error(`${path} is answered twice, the second time in ${file}`)
    endpoints.set(path, endpoint)
  }
}

export interface ServiceSettings {
  /** undefined keeps everything in memory, as the tests do */
  folder?: string
  log?: (line: string) => void
}

const SIGNED_OUT: ReplyEnvelope = { status: -2, msg: '登录已失效，请重新登录', data: '' }

/** The back-end service without its web address: a path and a request's fields in, a reply out. */
export class Service {
  readonly store: Store
  readonly sessions: Sessions
  readonly pictures: Pictures
  readonly log: (line: string) => void
  private readonly folder?: string
  /** Texts that would go to a phone, newest last, for those who run without a folder. */
  readonly outbox: { to: string; text: string }[] = []

  constructor({ folder, log = () => {} }: ServiceSettings = {}) {
    if (folder) mkdirSync(folder, { recursive: true })
    this.folder = folder
    this.log = log
    this.store = new Store(folder && join(folder, 'tavrin.db'))
    this.sessions = new Sessions(this.store)
    this.pictures = new Pictures(folder && join(folder, 'pictures'))
  }

  /** `origin` is the address under which the caller reached the app. */
  handle(path: string, body: Record<string, unknown> = {}, origin = ''): ReplyEnvelope {
    const endpoint = endpoints.get(path)
    if (!endpoint) {
      this.log(`not built yet: ${path}`)
      return { status: -1, msg: '此功能尚未开通', data: '' }
    }
    try {
      return this.store.transaction(() => {
        const token = String(body.app_token ?? '')
        const open = endpoint.open === 'guest' ? !token : endpoint.open
        const session = open ? { records: this.store.company(0) } : this.sessions.find(token)
        if (!session) return SIGNED_OUT
        const values = Object.fromEntries(Object.entries(endpoint.fields).map(([name, read]) => [name, read(body[name], name)]))
        return endpoint.answer(values as never, { ...session, service: this, origin } as never)
      })
    } catch (error) {
      if (error instanceof Refusal) return { status: -1, msg: error.message, data: '' }
      this.log(`${path} failed: ${(error as Error).stack}`)
      return { statusCode: 500, status: -1, msg: '服务出错，请稍后再试', data: '' } as ReplyEnvelope
    }
  }

  /** There is no texting service here: whoever runs the service reads the texts in the outbox, never in the log. */
  sendText(to: string, text: string) {
    if (!this.folder) this.outbox.push({ to, text })
    else appendFileSync(join(this.folder, 'outbox.txt'), `${clock.now()} ${to} ${text}\n`, { mode: 0o600 })
  }

  close() {
    this.store.close()
  }
}
