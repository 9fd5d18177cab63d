import { writeReading, digestOf } from '@/contract/reading'
import { type AlreadyStored, isQuestion, REFUSED, type ReplyEnvelope, SIGNED_OUT, type StoredReply } from '@/contract/envelope'
import { device, type Answer, type Keyed, storage } from '@/app/platform/device'
import { modal, toast } from '@/app/platform/dialogs'
import { address, noteStored, type Page, pages, readAgain, setAside, TABS, topPage, whenBack, whenMissed } from '@/app/platform/page-stack'
import { MAYBE_STORED, type SavedForm, savingForm, type Sending, withKey } from '@/app/platform/save-keys'
import { isWriting } from '@/app/platform/writing'
import type { Data, Path, Reply, Sent } from '@/service/core/asking'
import { config, serviceUrl } from './config'
import { seenRevision } from './seen'
import { withSource } from './source'

export const SIGN_IN_PAGE = 'pages/index/login/login'

/** A request without a usable answer. The user is told, so pages need not handle it; or `quietly` leaves that to them. */
export class Unanswered extends Error {
  quiet = false
  constructor(readonly reason: unknown) {
    super('unanswered')
  }
}

interface RequestDescription {
  API_URL: string
  data?: object
}

const SERVER_FAILED = '很抱歉，服务器请求失败，请联系技术人员处理'

/** `saving` is the form of a save, and `page` where it stood. */
function howToGoOn(lost: boolean, saving?: SavedForm, page?: Page) {
  if (saving?.closed) return `${page === topPage() ? '刚才提交的' : page!.title}${MAYBE_STORED}！`
  if (saving) return '填写的内容还在，请在本页再提交一次！'
  if (isWriting()) return '填写的内容还在，请稍后再试！'
  return lost ? '' : '请退出重新进入！'
}

let telling = false
async function tellNoAnswer(saving?: SavedForm, page?: Page) {
  if (telling) return
  telling = true
  const lost = ['none', '2g'].includes(await device.networkType())
  await modal({ title: '提示', content: (lost ? '网络异常，请查看网络！' : '请求超时，') + howToGoOn(lost, saving, page), cancel: false })
  telling = false
}

/** A request that raises no modal when it stays unanswered: the caller tells the user. */
export const quietly = <T>(request: Promise<T>): Promise<T> =>
  request.catch((reason) => {
    if (reason instanceof Unanswered) reason.quiet = true
    throw reason
  })

/** what a proxy answers while the service is away, as during an upgrade */
const AWAY = [502, 503, 504]

async function answered(request: Promise<Answer>, missed = whenMissed()): Promise<Answer> {
  const [saving, page] = [savingForm(), topPage()]
  try {
    const answer = await request
    // Some networks answer everything with a page of their own.
    const isOfTheNetwork = answer.status < 500 && typeof answer.body === 'string'
    if (isOfTheNetwork || (missed && AWAY.includes(answer.status))) throw answer
    return answer
  } catch (reason) {
    const failure = new Unanswered(reason)
    failure.quiet = !!missed
    missed?.()
    // By then `quietly` has heard of it.
    setTimeout(() => failure.quiet || tellNoAnswer(saving, page))
    throw failure
  }
}

/** A reply that can tell how a record was read, for the form that changes it. */
export interface Answered extends ReplyEnvelope {
  asRead?: () => string
}

/** The envelope of an answer, its status as a number. A failing service or a gateway's error page is no reply. */
function envelope({ status, body }: Answer): ReplyEnvelope {
  const record = body && typeof body === 'object' && !Array.isArray(body) ? (body as ReplyEnvelope & { statusCode?: unknown }) : undefined
  if (status >= 500 || !record || ['500', '404'].includes(String(record.statusCode))) {
    toast(SERVER_FAILED)
    throw new Unanswered(body)
  }
  return { ...record, status: Number(record.status) }
}

/**
 * A reply that the token is no longer valid opens the sign-in page. What was open waits behind it as it is, and so does this request,
 * until the same person is back. A late reply to a former token throws nobody out.
 */
async function signInAgain(token: unknown, message?: string) {
  if (token && token !== storage.get('app_token')) throw new Unanswered('former token')
  const back = whenBack()
  if (!pages.stack.some(({ path }) => path === SIGN_IN_PAGE)) {
    // Loaded anew, the sign-in page still knows what was open, and whose it was.
    const top = topPage()
    const of = storage.get('user_id') ?? ''
    await setAside(SIGN_IN_PAGE, top && !TABS.includes(top.path) ? { link: address(top.path, top.query), of } : undefined)
    if (message) toast(message, { ms: 1200 })
  }
  await back
}

/**
 * A form may have been changed since a sending whose answer got lost. Where that one was stored, the user is told, and its reply is
 * the form's.
 *
 * Where the service asks before it stores, the user answers here, and the request goes again as it was, so it stays about what was seen. A no
 * is a refusal like any other.
 */
async function replyTo(
  path: string,
  { app_token, ...content }: Record<string, unknown>,
  send: (sending: Keyed, added: object) => Promise<Answer>,
): Promise<Answered> {
  const page = topPage()
  const saving = savingForm()
  const asRead = saving?.asRead
  const ask = async (sending: Sending, token: unknown): Promise<ReplyEnvelope> => {
    const reply = envelope(await answered(send({ key: sending.key, asRead }, { ...sending.agreed, app_token: token })))
    if (reply.status === SIGNED_OUT) {
      await signInAgain(token, reply.msg)
      return ask(sending, storage.get('app_token'))
    }
    if (!isQuestion(reply)) return reply
    const { confirm } = await modal({ title: '提示', content: reply.msg, confirmText: reply.yes })
    if (!confirm) return { status: REFUSED, msg: '已取消', data: '' }
    sending.agreed = { ...sending.agreed, ...reply.data }
    return ask(sending, token)
  }
  // Whoever has left the form sees there what became of it. What the form itself draws on stays as it was sent.
  const mayBeStored = () => (saving?.closed ? readAgain : noteStored)(page)
  const reply = await withKey(path, JSON.stringify(content), (sending) => ask(sending, app_token)).catch((reason) => {
    if (saving) mayBeStored()
    throw reason
  })
  const { earlier } = reply as Partial<AlreadyStored>
  if (earlier) await modal({ title: '已经保存过了', content: reply.msg, cancel: false, confirmText: '知道了' })
  const { stored } = (earlier ?? reply) as Partial<StoredReply>
  if (stored) mayBeStored()
  const thisRead = () => writeReading({ path, fields: content, digest: digestOf(reply.data) })
  withSource(reply.data, thisRead, () => askService(path as Path, content as never).then(({ data }) => data))
  return { ...(earlier ?? reply), asRead: thisRead }
}

/** Another service does not say in its replies what it has stored. Whoever knows tells it here. */
export const tellStored = (reply: object, page = topPage()) => 'stored' in reply || noteStored(page)

/** Posts a request to the service. Status 1, 0 and -1 are the caller's to judge. */
export async function apiResquest<T = unknown>({ API_URL, data = {} }: RequestDescription): Promise<ReplyEnvelope<T>> {
  const body = { ...data, ...seenRevision() } as Record<string, unknown>
  const reply = await replyTo(API_URL, body, (sending, added) => device.post(config.base_url + API_URL, { ...body, ...added }, sending))
  if (import.meta.env.MODE === 'development') console.debug(API_URL, reply.status, reply.msg)
  return reply as ReplyEnvelope<T>
}

export type { Data, Path, Reply, Sent }
/** The endpoints whose `data` is of this type, such as `PathTo<CustomerRow[]>`. */
export type PathTo<D> = { [P in Path]: Data<P> extends D ? P : never }[Path]
export type RowOf<P extends Path> = Data<P> extends (infer Row)[] ? Row : never

/** The same with the token of the signed-in account, which leads every request of a signed-in page. */
export const askService = <P extends Path>(API_URL: P, fields?: Sent<P>) =>
  apiResquest<Data<P>>({ API_URL, data: { app_token: storage.get('app_token') ?? '', ...fields } })

/** For shared pieces that are handed the endpoint of a list and put its request together themselves. */
export const askRows = <T>(path: PathTo<T[]>, fields?: object) => askService(path as Path, fields) as Promise<ReplyEnvelope<T[]>>

/** Posts fields and one file together. */
export async function sendFile(
  API_URL: string,
  part: string,
  file: Blob | undefined,
  fields: Record<string, string>,
): Promise<ReplyEnvelope> {
  const content = { ...fields, [part]: file && [file.size, (file as File).lastModified] }
  return replyTo(API_URL, content, (sending, added) =>
    device.upload(serviceUrl(API_URL), { part, file, fields: { ...fields, ...(added as Record<string, string>) } }, sending),
  )
}

/** `askService` for a form that travels with a file, named `part`, or may do so. Lists and records go as JSON texts. */
export function askWithFile<P extends Path>(API_URL: P, fields: Sent<P>, part: keyof Sent<P> & string, file?: Blob) {
  const sent = Object.entries({ app_token: storage.get('app_token') ?? '', ...fields })
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => [name, value && typeof value === 'object' ? JSON.stringify(value) : String(value ?? '')])
  return sendFile(API_URL, part, file, Object.fromEntries(sent)) as Promise<Reply<P>>
}

async function uploadTo(API_URL: string, file: Blob, app_token: string): Promise<string> {
  const reply = await sendFile(API_URL, 'img', file, { app_token })
  if (reply.status === 1) return String(reply.data)
  toast('上传图片失败')
  throw new Unanswered(reply)
}

/** Uploads a picture and resolves with its stored address. */
export async function uploadImg(file: Blob, token: string): Promise<string> {
  const address = await uploadTo('/api/upload/upload', file, token)
  try {
    return decodeURIComponent(address.replace(/[\r\n]/g, ''))
  } catch (reason) {
    toast('上传图片失败')
    throw new Unanswered(reason)
  }
}

/** The editor's uploader: the address is ready to use as it comes. */
export const uploadImgUrl = (file: Blob, token: string) => uploadTo('/api/upload/upload_url', file, token)
