import { accessSync, appendFileSync, constants, existsSync, mkdirSync } from 'node:fs'
import { join } from 'node:path'
import {
  type AlreadyStored,
  EDITED_SINCE,
  type ListReply,
  type ReadBefore,
  REFUSED,
  type ReplyEnvelope,
  type StoredReply,
} from '@/contract/envelope'
import { readReadings } from '@/contract/reading'
import { clock } from './clock'
import { callerOf, inTurn } from './callers'
import { collected, collectedFiles } from './collected'
import { countFiles } from './day-of-files'
import { Documents } from './documents'
import { adds, type Call, type Endpoint, type WritingCall } from './endpoints'
import { readFields, refuse, Refusal, text } from './fields'
import { calledByName, logDeed, subjectOf } from './operation-log'
import type { Slice } from './paging'
import type { PasswordField } from './passwords'
import { Pictures } from './pictures'
import { repeatsOf, saveOf } from './repeats'
import { presentDigest, refuseIfEdited } from './revisions'
import { checkDeclared, demand, may } from './rights'
import { Sessions } from './session'
import { Store } from './store'

/** Every area lists its endpoints in files of its own folder; a path that two of them claim stops the start. */
function endpointTable() {
  const endpoints = new Map<string, Endpoint>()
  for (const [file, area] of collectedFiles<{ default: Record<string, Endpoint> }>('endpoints.ts')) {
    for (const [path, endpoint] of Object.entries(area.default)) {
      if (endpoints.has(path)) throw new Error(`${path} is answered twice, the second time in ${file}`)
      if (!endpoint.open) checkDeclared(path, endpoint.needs)
      endpoints.set(path, endpoint)
    }
  }
  return endpoints
}

interface ServiceSettings {
  /** undefined keeps everything in memory, as the tests do */
  folder?: string
  log?: (line: string) => void
}

const SIGNED_OUT: ReplyEnvelope = { status: -2, msg: '登录已失效，请重新登录', data: '' }

const tokenOf = (body: Record<string, unknown>) => text('登录凭证')(body.app_token, 'app_token')

/** How a request came. */
interface Sending {
  /** the address under which the caller reached the app */
  origin?: string
  /** the address of the caller's connection */
  ip?: string
  /** tells a save that is sent again from another that is filled in alike */
  key?: string
  /** what the form of an edit had read, as `contract/reading` writes it */
  asRead?: string
}

/** A form stands on a few answers. Each of them is made anew while everybody waits. */
const MOST_READINGS = 5

const ALREADY_SAVED = '刚刚已经保存过同样的内容，这次没有再保存'
const changedSince = (stored: string) => `上一次提交已经保存成功（${stored}），之后的改动没有保存，请核对后再修改`

/** Answers a request that changes something, and logs it. */
function write(
  path: string,
  endpoint: Endpoint,
  body: Record<string, unknown>,
  call: Call,
  { key, ip = '', origin, asRead }: Sending,
): ReplyEnvelope {
  const save = key ? saveOf(call, key, path, body) : undefined
  // Before the fields are read: a refusal would tell the app that nothing is stored yet.
  if (save?.known && !save.isChanged) return save.known.reply
  if (save?.known && adds(endpoint, body)) {
    const told: AlreadyStored = { status: REFUSED, msg: changedSince(save.known.deed), data: '', earlier: save.known.reply }
    return told
  }

  // Whoever sends a key can be asked: what they have not agreed to yet is empty, and not undefined.
  const questions = Object.entries(endpoint.fields).filter(([, field]) => key && 'isAnswer' in field)
  const values = readFields(endpoint.fields, { ...Object.fromEntries(questions.map(([name]) => [name, ''])), ...body })
  const repeats = repeatsOf(call, endpoint.once && !save ? [path, values] : undefined)
  if (repeats.reply) return endpoint.once === 'refused' ? refuse(ALREADY_SAVED) : { ...repeats.reply, msg: ALREADY_SAVED }
  refuseIfEdited(call.records, body.revision)
  const readings = readReadings(asRead)
  if (readings.length > MOST_READINGS) refuse('请求格式不对')
  const present = () => readings.map((reading) => presentDigest(call.service, reading, body, origin)).join('')
  const found = present()
  // Its own first sending may have changed the record, where only the answer got lost.
  if (found && found !== readings.map(({ digest }) => digest).join('') && found !== save?.known?.left) {
    const told: ReadBefore = { status: REFUSED, msg: EDITED_SINCE, data: '', editedSince: true, readBefore: true }
    return told
  }
  let deed = typeof endpoint.deed === 'function' ? endpoint.deed(values) : endpoint.deed
  let subject = ''
  const about: WritingCall['about'] = (record, told = deed) => {
    subject = String(record)
    deed = told
  }
  const { store } = call.service
  store.written.length = 0
  const { stored, ...answer } = endpoint.answer(values as never, { ...call, about })
  if (stored && !deed) throw new Error('a change was stored without a deed for the log')
  if (!deed || answer.status < 0) return answer
  const reply: StoredReply = { ...answer, stored: true }
  subject ||= subjectOf(values, reply.data)
  logDeed(call, ip, deed, calledByName(subject, deed, store))
  repeats.remember(subject, reply)
  // Settings have no id: their path stands for them.
  const changed = adds(endpoint, body) ? undefined : subject || path
  // People know documents by their numbers, and nothing by its id.
  save?.remember(/[A-Z]/.test(subject) ? `${deed} ${subject}` : deed, reply, present(), changed)
  return reply
}

/** Nobody has to guess from its length whether more rows follow a page. */
function withEnd(reply: ReplyEnvelope, { page }: { page?: Slice }): ReplyEnvelope | ListReply {
  const isLast = Array.isArray(reply.data) && !(page && reply.data.length >= page.limit)
  return isLast ? { ...reply, last: true } : reply
}

/** The back-end service without its web address: a path and a request's fields in, a reply out. */
export class Service {
  readonly store: Store
  readonly endpoints = endpointTable()
  readonly sessions: Sessions
  readonly pictures: Pictures
  readonly documents: Documents
  readonly log: (line: string) => void
  private readonly folder?: string
  private readonly answering = inTurn(1)
  /** One password at a time for each caller: guesses that arrive together meet the pause. */
  private readonly hashing = inTurn(1)
  /** Texts that would go to a phone, newest last, for those who run without a folder. */
  readonly outbox: { to: string; text: string }[] = []

  constructor({ folder, log = () => {} }: ServiceSettings = {}) {
    if (folder) {
      // One that was there before may hold other things, whose rights are not ours to set.
      mkdirSync(folder, { recursive: true, mode: 0o700 })
      // A backup that was copied back may belong to somebody else. The database would say of that only that it did not open.
      const own = ['', 'tavrin.db', 'pictures', 'documents', 'outbox.txt'].map((name) => join(folder, name))
      for (const path of own) if (existsSync(path)) accessSync(path, constants.R_OK | constants.W_OK)
    }
    this.folder = folder
    this.log = log
    this.store = new Store(folder && join(folder, 'tavrin.db'))
    this.sessions = new Sessions(this.store)
    this.pictures = new Pictures(folder && join(folder, 'pictures'))
    this.documents = new Documents(folder && join(folder, 'documents'))
  }

  /** Whoever sends many requests waits for their own: those of others are answered in between. */
  inTurn<R>(asker: Record<string, unknown>, ip: string | undefined, work: (caller: string) => Promise<R>): Promise<R> {
    const caller = callerOf(ip ?? '')
    return this.answering(String(this.holderOf(asker)?.account.user_id ?? caller), () => work(caller))
  }

  /** `handle` for the web server. */
  answer(path: string, body: Record<string, unknown>, sending?: Sending): Promise<ReplyEnvelope> {
    return this.inTurn(body, sending?.ip, (caller) => this.answerNow(path, body, caller, sending))
  }

  /** Passwords are hashed first, while other requests go on. */
  private async answerNow(path: string, body: Record<string, unknown>, caller: string, sending?: Sending): Promise<ReplyEnvelope> {
    const endpoint = this.endpoints.get(path)
    const slow = Object.entries(endpoint?.fields ?? {}).filter(([, field]) => 'ahead' in field) as [string, PasswordField][]
    if (!endpoint || !slow.length) return this.handle(path, body, sending)
    return this.hashing(caller, async () => {
      const prepared = { ...body }
      try {
        const call = { service: this, ip: caller }
        for (const [name, field] of this.hears(path, body) ? slow : [])
          await field.ahead((prepared[name] = field(body[name], name)), body, call)
      } catch {
        // `handle` meets the same fault, and answers it.
      }
      return this.handle(path, prepared, sending)
    })
  }

  private holderOf({ app_token }: Record<string, unknown>) {
    return typeof app_token === 'string' ? this.sessions.find(app_token.trim()) : undefined
  }

  /** Whether somebody who says this of themselves may ask at all. Nobody else's file is waited for, nor their password hashed. */
  hears(path: string, body: Record<string, unknown>): boolean {
    const { open, needs = 'anyone' } = this.endpoints.get(path) ?? {}
    if (open === true || (open === 'guest' && !body.app_token)) return true
    const holder = this.holderOf(body)
    return !!holder && may(holder, needs)
  }

  handle(path: string, body: Record<string, unknown> = {}, sending: Sending = {}): ReplyEnvelope {
    const endpoint = this.endpoints.get(path)
    if (!endpoint) {
      this.log(`no such endpoint: ${path}`)
      return { status: -1, msg: '此功能尚未开通', data: '' }
    }
    const { origin = '' } = sending
    const ip = callerOf(sending.ip ?? '')
    try {
      endpoint.first?.(body, { service: this, ip })
      return this.store.transaction(() => {
        const token = tokenOf(body)
        const open = endpoint.open === 'guest' ? !token : endpoint.open
        const session = open ? { records: this.store.company(0) } : this.sessions.find(token)
        if (!session) return SIGNED_OUT
        if ('account' in session && endpoint.needs) demand(session, endpoint.needs)
        if ('account' in session) countFiles(this, session.records.company!, body)
        const call = { ...session, service: this, origin, ip } as Call
        if (endpoint.deed) return write(path, endpoint, body, call, sending)
        const values = readFields(endpoint.fields, body)
        const { stored, ...reply } = endpoint.answer(values as never, call as WritingCall)
        if (stored && !endpoint.open) throw new Error('a change was stored without a deed for the log')
        return withEnd(reply, values)
      })
    } catch (error) {
      if (error instanceof Refusal) return { status: -1, msg: error.message, data: '', ...error.known }
      this.log(`${path} failed: ${(error as Error).stack}`)
      return { statusCode: 500, status: -1, msg: '服务出错，请稍后再试', data: '' } as ReplyEnvelope
    }
  }

  /** There is no texting service here: whoever runs the service reads the texts in the outbox, a line each, and never in the log. */
  sendText(to: string, message: string) {
    const text = message.replace(/\s+/g, ' ')
    if (!this.folder) this.outbox.push({ to, text })
    else appendFileSync(join(this.folder, 'outbox.txt'), `${clock.now()} ${to} ${text}\n`, { mode: 0o600 })
  }

  /** What is due after a start and each hour. A full disk fails it, and must not end the service. */
  async keepUp() {
    try {
      this.store.measure()
      await Promise.all(collected<(service: Service) => unknown>('upkeep.ts').map((upkeep) => upkeep(this)))
    } catch (error) {
      this.log(`hourly upkeep failed: ${(error as Error).message}`)
    }
  }

  close() {
    this.store.close()
  }
}
