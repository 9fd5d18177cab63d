import { computed, type Ref, ref, shallowRef } from 'vue'
import { type Answered, quietly } from '@/app/shell/request'
import { withSource } from '@/app/shell/source'
import { type ListReply, REFUSED, type ReplyEnvelope, type Reviewed, rowsOf } from '@/contract/envelope'

export interface PagedListSettings<T> {
  /** a row's identity: rows are found by it, and a row that is there already is not added again */
  id: (row: T) => unknown
  /** there is one page only */
  whole?: boolean
  /** a row that is read again, with the screen's own marks on the one in its place; without it ticks stay */
  keep?: (row: T, before: T) => T
  /** shown when nothing was found */
  empty?: string | (() => string)
  end?: string
  more?: string
  /** shown while a page is on its way */
  loading?: string
}

/** Ticks are the mark `show`; see `useTicks`. What was edited since is to be looked at before it is ticked again. */
function keepTick<T>(row: T, before: T): T {
  const [read, ticked] = [row, before] as (Partial<Reviewed> & { show?: boolean })[]
  return ticked!.show && ticked!.revision === read!.revision ? { ...row, show: true } : row
}

/** After so many ms, rows that were read page by page may no longer be the whole list. */
const STALE = 10_000

export type PagedList<T> = ReturnType<typeof usePagedList<T>>

/**
 * The rows of a list that the service hands out page by page. Replies to a request that a newer one has replaced change
 * nothing, and a page that failed to load is asked for again.
 */
export function usePagedList<T>(
  load: (page: number) => Promise<ReplyEnvelope<T[]>>,
  {
    id,
    whole,
    keep = keepTick,
    empty = '没有找到数据',
    end = '没有更多数据',
    more = '上拉加载更多数据',
    loading: coming = '正在加载...',
  }: PagedListSettings<T>,
) {
  const rows = shallowRef([]) as Ref<T[]>
  /** what was on the screen when the list started again */
  const former = shallowRef([]) as Ref<T[]>
  const loading = ref(false)
  const ended = ref(false)
  const failure = ref('')
  /** the last page that has arrived */
  let page = 0
  /** how many rows a page has */
  let size = 0
  /** ids of rows that the service may list no longer: later ones have moved up into pages that were read already */
  const gone = new Set<unknown>()
  /** the pages that are there are being read again */
  let refreshing = false
  /** what they hold may have changed since they were asked for */
  let outdated = false
  /** when the oldest of them was read */
  let readAt = 0
  let round = 0
  let failedAt = 0

  /** Each can be read again, for the form that changes it. */
  const rowsIn = (reply: ReplyEnvelope<T[]>) =>
    rowsOf(reply).map((row) =>
      withSource(row, (reply as Answered).asRead, async () => {
        await refresh()
        // Rows that came since may have moved it down.
        for (let further = 0; further < 3 && !find(id(row)); further++) await next()
        return find(id(row))
      }),
    )

  async function next(): Promise<void> {
    if (outdated && !refreshing) return refresh()
    if (loading.value || ended.value || refreshing) return
    const mine = round
    const taken = [...gone]
    const wanted = Math.max(1, page + 1 - (taken.length && Math.ceil(taken.length / size)))
    loading.value = true
    failure.value = ''
    try {
      // Under rows that can be read, the footer is enough to tell of a failure.
      const reply = await (page ? quietly(load(wanted)) : load(wanted))
      if (mine !== round) return
      if (reply.status === REFUSED) return fail(reply.msg)
      const found = rowsIn(reply)
      const known = new Set(rows.value.map(id))
      rows.value = [...rows.value, ...found.filter((row) => !known.has(id(row)))]
      page = wanted
      if (page === 1) size = found.length
      for (const each of taken) gone.delete(each)
      ended.value = isLast(reply)
      if (page === 1) readAt = Date.now()
    } catch {
      if (mine === round) fail()
    } finally {
      if (mine === round) {
        loading.value = false
        former.value = []
      }
    }
    // What colleagues have decided since then moved later rows up, past the pages that were asked for.
    if (mine === round && ended.value && page > 1 && Date.now() - readAt > STALE) await refresh()
  }

  function fail(reason?: string) {
    failure.value = reason || '加载失败，点击重试'
    failedAt = Date.now()
  }

  /** The end of the list came into sight. The scrolling that met a failure does not ask again, a later one does. */
  function reachBottom() {
    if (!failure.value || Date.now() - failedAt > 2000) void next()
  }

  /** Forgets the rows; the next ones to load are those of the first page. */
  function clear() {
    round++
    rows.value = former.value = []
    page = 0
    gone.clear()
    loading.value = ended.value = refreshing = outdated = false
    failure.value = ''
  }

  /** Starts again with the first page, as a changed filter wants it. */
  function reset(): Promise<void> {
    const before = shown.value
    clear()
    former.value = before
    return next()
  }

  /**
   * Reads again what is there, in place: the rows keep their marks, and the screen its position. Where that fails, the rows
   * stay, and the line under them offers to try again.
   */
  async function refresh(): Promise<void> {
    if (!page) return failure.value ? reset() : undefined
    const mine = ++round
    readAt = Date.now()
    refreshing = true
    outdated = loading.value = false
    failure.value = ''
    try {
      const replies = await Promise.all(Array.from({ length: page }, (_, at) => quietly(load(at + 1))))
      if (mine !== round) return
      const refusal = replies.find(({ status }) => status === REFUSED)
      if (refusal) return fail(refusal.msg)
      // A row was decided while the answer was on its way, which may know nothing of it.
      if (outdated) return refresh()
      const before = new Map(rows.value.map((row) => [id(row), row]))
      const found = new Map(replies.flatMap(rowsIn).map((row) => [id(row), row]))
      rows.value = [...found].map(([id, row]) => (before.has(id) ? keep(row, before.get(id)!) : row))
      gone.clear()
      ended.value = isLast(replies.at(-1)!)
    } catch {
      if (mine === round) fail()
    } finally {
      if (mine === round) {
        refreshing = false
        outdated = !!failure.value
      }
    }
  }

  /** Another service does not say which page is the last: it is an empty one. */
  const isLast = (reply: ListReply<T>) => !!whole || !!reply.last || reply.status === 0 || !rowsOf(reply).length

  /** Takes over rows that another page has loaded, up to this page of the list. */
  function restore(found: T[], upTo: number) {
    clear()
    rows.value = found
    page = upTo
    size = found.length / upTo
  }

  const find = (wanted: unknown) => rows.value.find((row) => id(row) === wanted)

  /** Takes decided or deleted rows off the list; loads on when few are left. */
  function remove(...removed: unknown[]) {
    const left = rows.value.filter((row) => !removed.includes(id(row)))
    if (left.length === rows.value.length) return
    leave(removed)
    rows.value = left
    if (left.length < 5) void next()
  }

  /** Shows a row with the fields that the service has changed. Where the list is narrowed, the row may no longer belong to it. */
  function change(changed: unknown, fields: Partial<T>) {
    leave([changed])
    mark(changed, fields)
  }

  /** Puts the screen's own marks on a row, such as a tick. */
  function mark(marked: unknown, fields: Partial<T>) {
    rows.value = rows.value.map((row) => (id(row) === marked ? { ...row, ...fields } : row))
  }

  function leave(ids: unknown[]) {
    for (const each of ids) gone.add(each)
    outdated ||= refreshing
  }

  /** The rows to draw: the former ones stay until the first page of the new start has arrived. */
  const shown = computed(() => (former.value.length ? former.value : rows.value))

  /** the line under the rows */
  const note = computed(() => {
    if (loading.value) return coming
    if (failure.value) return failure.value
    if (!ended.value) return rows.value.length ? more : ''
    if (rows.value.length) return end
    return typeof empty === 'function' ? empty() : empty
  })

  return {
    id,
    rows,
    shown,
    loading,
    ended,
    failure,
    note,
    next,
    reachBottom,
    reset,
    refresh,
    clear,
    restore,
    pageRead: () => page,
    find,
    remove,
    change,
    mark,
  }
}
