import { computed, type Ref, ref, shallowRef } from 'vue'
import { quietly } from '@/app/shell/request'
import { REFUSED, type ReplyEnvelope, rowsOf } from '@/contract/envelope'

export interface PagedListSettings<T> {
  /** a row's identity: rows are found by it, and a row that is there already is not added again */
  id: (row: T) => unknown
  /** rows of a full page; a shorter page ends the list. Without it only an empty page or status 0 does. */
  size?: number
  /** shown when nothing was found */
  empty?: string
  end?: string
  more?: string
  /** shown while a page is on its way */
  loading?: string
}

export type PagedList<T> = ReturnType<typeof usePagedList<T>>

/**
 * The rows of a list that the service hands out page by page. Replies to a request that a newer one has replaced change
 * nothing, and a page that failed to load is asked for again.
 */
export function usePagedList<T>(
  load: (page: number) => Promise<ReplyEnvelope<T[]>>,
  {
    id,
    size,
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
  let removed = 0
  let round = 0
  let failedAt = 0

  async function next(): Promise<void> {
    if (loading.value || ended.value) return
    const mine = round
    // Removed rows let later ones move up into pages that were read already.
    const again = removed ? Math.ceil(removed / (size ?? 10)) : 0
    const wanted = Math.max(1, page + 1 - again)
    const taken = removed
    loading.value = true
    failure.value = ''
    try {
      // Under rows that can be read, the footer is enough to tell of a failure.
      const reply = await (page ? quietly(() => load(wanted)) : load(wanted))
      if (mine !== round) return
      if (reply.status === REFUSED) return fail(reply.msg)
      const found = rowsOf(reply)
      const known = new Set(rows.value.map(id))
      rows.value = [...rows.value, ...found.filter((row) => !known.has(id(row)))]
      page = wanted
      removed -= taken
      ended.value = !found.length || reply.status === 0 || (size !== undefined && found.length < size)
    } catch {
      if (mine === round) fail()
    } finally {
      if (mine === round) {
        loading.value = false
        former.value = []
      }
    }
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
    page = removed = 0
    loading.value = ended.value = false
    failure.value = ''
  }

  /** Starts again with the first page, as a changed filter or a saved form wants it. */
  function reset(): Promise<void> {
    const before = shown.value
    clear()
    former.value = before
    return next()
  }

  /** Takes over rows that another page has loaded, up to this page of the list. */
  function restore(found: T[], upTo: number) {
    clear()
    rows.value = found
    page = upTo
  }

  const find = (wanted: unknown) => rows.value.find((row) => id(row) === wanted)

  /** Takes decided or deleted rows off the list; loads on when few are left. */
  function remove(...gone: unknown[]) {
    const left = rows.value.filter((row) => !gone.includes(id(row)))
    if (left.length === rows.value.length) return
    removed += rows.value.length - left.length
    rows.value = left
    if (left.length < 5) void next()
  }

  /** Shows a row with changed fields. */
  function change(changed: unknown, fields: Partial<T>) {
    rows.value = rows.value.map((row) => (id(row) === changed ? { ...row, ...fields } : row))
  }

  /** The rows to draw: the former ones stay until the first page of the new start has arrived. */
  const shown = computed(() => (former.value.length ? former.value : rows.value))

  /** the line under the rows */
  const note = computed(() => {
    if (loading.value) return coming
    if (failure.value) return failure.value
    if (!ended.value) return rows.value.length ? more : ''
    return rows.value.length ? end : empty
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
    clear,
    restore,
    pageRead: () => page,
    find,
    remove,
    change,
  }
}
