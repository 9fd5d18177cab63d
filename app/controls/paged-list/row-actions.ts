// What the rows of a list answer to: deleting, switching, deciding. The user is asked, the service does it and says so, and
// the list follows. What was edited since the list loaded is refused, and shown anew.
//
//   const { act } = useRowActions(list)
//   const remove = (row: Gift) =>
//     act(row, { question: '确定删除?', send: () => askService('/api/activity/gift_del', { id: row.act_id }) })
//   const open = (row: Gift, is_open: number) =>
//     act(row, { send: () => askService('/api/activity/gift_open', { id: row.act_id, is_open }), change: { is_open } })
//
//   const { ticked, tick } = useTicks(list)
//   const removeTicked = () =>
//     act(ticked.value, { none: '请先选择活动', question: '确定批量删除?', send: () => askService('/api/…', { ids: … }) })
import { computed, reactive } from 'vue'
import { askThenSend, closeDialogs, type ModalRequest, toast } from '@/app/platform/dialogs'
import { tellStored } from '@/app/shell/request'
import { asSeen } from '@/app/shell/seen'
import { REFUSED, type ReplyEnvelope, type Reviewed } from '@/contract/envelope'
import type { PagedList } from './paged-list'

export interface RowAction<T> {
  /** said when there is no row to act on */
  none?: string
  /** asked before anything is sent */
  question?: string | ModalRequest
  /** `typed` is the text of a question that has a field */
  send: (typed: string) => Promise<ReplyEnvelope>
  /** what the rows show afterwards, or that the list is read again to know it; without it they leave the list */
  change?: Partial<T> | 'read again'
  /** false where the service would still list the rows that left: a list that runs short is not read again then */
  refill?: boolean
}

/** A list with tabs: the one in front may be another by the time that the answer comes. */
interface Tabbed<T> {
  front?: () => PagedList<T>
}

export function useRowActions<T>(list: PagedList<T> & Tabbed<T>) {
  /** rows with a question open or a request on its way */
  const busy = reactive(new Set<unknown>())

  /** True when the service has done it. */
  async function act(rows: T | T[], { none = '', question, send, change, refill = true }: RowAction<T>): Promise<boolean> {
    const ids = ([rows].flat() as T[]).map(list.id)
    if (!ids.length) toast(none)
    if (!ids.length || ids.some((id) => busy.has(id))) return false
    for (const id of ids) busy.add(id)
    const home = list.front?.() ?? list
    /** what is edited in the list itself answers with its new revision */
    let edited: Partial<Reviewed> = {}
    async function carryOut(typed: string) {
      const reply = await asSeen([rows].flat(), () => send(typed))
      toast(reply.msg)
      if (reply.status === REFUSED) {
        // A colleague may have been quicker: a question that stays would be about what is gone.
        const isGone = () => !home.rows.value.some((row) => ids.includes(home.id(row)))
        void home.refresh().then(() => busy.has(ids[0]) && isGone() && closeDialogs())
        return false
      }
      tellStored(reply)
      const { revision } = Object(reply.data) as Partial<Reviewed>
      if (revision) edited = { revision }
      return true
    }
    try {
      const asked = typeof question === 'string' ? { title: '提示', content: question } : question
      if (!(await (asked ? askThenSend({ ...asked, about: ids.join() }, carryOut) : carryOut('')))) return false
      if (change === 'read again') void home.refresh()
      else if (change) for (const id of ids) home.change(id, { ...change, ...edited })
      else if (refill) takeOff(home, ids)
      else home.remove(...ids)
      const front = list.front?.() ?? home
      if (front !== home) void (front.pageRead() ? front.refresh() : front.reset())
      return true
    } finally {
      for (const id of ids) busy.delete(id)
    }
  }

  /** A list that runs short is read again, so that what came in meanwhile shows too. */
  function takeOff({ rows, remove, refresh }: PagedList<T>, ids: unknown[]) {
    const before = rows.value.length
    remove(...ids)
    const left = rows.value.length
    if (left < before && left < 5) void refresh()
  }

  return { act, isBusy: (row: T) => busy.has(list.id(row)) }
}

/**
 * The ticks of a list are marks on its rows, so they go when it starts again. `waits` says which rows can be ticked: one that a colleague has
 * decided meanwhile would hold up all others.
 */
export function useTicks<T extends { show?: boolean }>(list: PagedList<T>, waits: (row: T) => boolean = () => true) {
  return {
    ticked: computed(() => list.rows.value.filter((row) => row.show && waits(row))),
    /** undefined for a row without a tick */
    isTicked: (row: T) => (waits(row) ? !!row.show : undefined),
    tick: (row: T) => list.mark(list.id(row), { show: !row.show } as Partial<T>),
  }
}
