// The record that a page was opened for: its id in the query, the request for it, and what stands there until it has arrived.
import { inject, shallowReactive, toRef } from 'vue'
import { tellOutcome } from '@/app/controls/form/after-save'
import { modal, toast } from '@/app/platform/dialogs'
import { noteStored, onLoad, onRefresh, PAGE, type Query } from '@/app/platform/page-stack'
import type { Answered } from '@/app/shell/request'
import { REFUSED, type ReplyEnvelope } from '@/contract/envelope'

const COME_AGAIN = '请返回上一页再进来'
export const GONE = '没有读到最新内容，可能已被同事删除，请重新打开再改'

/** The query of the page, at hand while it is set up. */
export const useQuery = (): Query => inject(PAGE, undefined)?.query ?? {}

interface IdSettings {
  /** the name of the id in the page's query */
  key?: string
  /** what a page says that was opened without it */
  missing?: string
  /** says so in a dialog as well */
  tell?: 'modal' | 'toast'
}

/** The id that a page was opened with, empty when there is none. For lists; details and forms have it from `useRecord`. */
export function useQueryId({ key, missing = COME_AGAIN, tell }: IdSettings): string {
  const id = (key && useQuery()[key]) || ''
  if (key && !id && tell) onLoad(() => (tell === 'toast' ? toast(missing) : modal({ title: '提示', content: missing, cancel: false })))
  return id
}

export interface RecordSettings<T> extends IdSettings {
  /** Without a `key` it is asked at once, as for the company's settings. */
  ask?: (id: string, query: Query) => Promise<ReplyEnvelope<T>>
  /** whether a reply holds the record; usually it does when it is no refusal and has `data` */
  found?: (reply: ReplyEnvelope<T>) => unknown
  /** the page's own words: on its way, not in the reply (in place of its message), no answer */
  texts?: { loading?: string; absent?: string; failed?: string }
}

/** What `RecordPage` draws. */
export interface RecordState<T = unknown> {
  record?: T
  /** tells the service how it was read */
  asRead?: string
  state: 'missing' | 'loading' | 'failed' | 'ready'
  /** stands in the place of the record */
  note: string
  load(): Promise<void>
}

/** What a form has read says why nobody can change it any more, such as an order that a colleague has passed meanwhile. */
export interface Closable {
  closed?: string
}

const holdsRecord = ({ status, data }: ReplyEnvelope) => status !== REFUSED && !!data && JSON.stringify(data) !== '{}'

/** The part that details and forms share. `arrived` hears of the record before it is drawn. */
export function useArrival<T>(settings: RecordSettings<T>, arrived?: (record: NonNullable<T>) => void) {
  const { key, missing = COME_AGAIN, ask, found = holdsRecord, texts = {} } = settings
  const query = useQuery()
  const id = useQueryId(settings)
  const page = shallowReactive<RecordState<NonNullable<T>>>({ record: undefined, state: 'ready', note: '', load })
  const say = (state: RecordState['state'], note = '') => void Object.assign(page, { state, note })
  const own = inject(PAGE, undefined)
  const notSaved = (msg: string) => void tellOutcome({ status: REFUSED, msg }, {}, own)
  let latest = 0

  async function load() {
    if (key && !id) return say('missing', missing)
    if (!ask) return
    const mine = ++latest
    // A record that shows stays while it is asked for again.
    if (page.record === undefined) say('loading', texts.loading ?? '正在加载...')
    const reply = await ask(id, query).catch(() => undefined)
    if (mine !== latest) return
    if (!reply) return page.record === undefined && say('failed', texts.failed ?? '加载失败')
    if (!found(reply)) {
      // What was typed is not cleared away with a record that somebody has deleted.
      if (arrived && page.record !== undefined) return notSaved(GONE)
      page.record = undefined
      // A refusal tells its reason, such as a missing right: the record may well be there.
      const reason = reply.status === REFUSED && reply.msg
      return say('failed', reason || texts.absent || reply.msg || '没有找到这条记录')
    }
    const closed = arrived && (reply.data as Closable).closed
    if (closed) {
      // The list that led here does not know it yet.
      noteStored()
      // Nor is anything asked about a save that will not be taken.
      return page.record === undefined ? say('missing', closed) : notSaved(closed)
    }
    page.asRead = (reply as Answered).asRead?.()
    arrived?.(reply.data!)
    page.record = reply.data!
    say('ready')
  }
  onLoad(load)
  return { page, record: toRef(page, 'record'), id, query, load }
}

/**
 * A page that shows one record. It is read again when something was stored since it was last in sight.
 *
 *   const { page } = useRecord({ key: 'id', ask: (id) => askService('/api/notice/car_info', { id }) })
 *
 *   <RecordPage v-slot="{ record: car }" title="车辆详情" :page="page">…</RecordPage>
 */
export function useRecord<T>(settings: RecordSettings<T> & Required<Pick<RecordSettings<T>, 'ask'>>) {
  const arrival = useArrival(settings)
  onRefresh(arrival.load)
  return arrival
}
