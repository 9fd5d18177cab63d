// Passing and refusing the rows of a review list. One table says what each kind of document wants to hear:
//
//   const review = useReviewList(list, {
//     1: { url: '/api/finance/offline_audit', pass: '2', refuse: '-1', remark: true, fields: (id, status, note) => ({ id, status, note }) },
//     2: { url: '/api/beginning/beginning_sale_audit', pass: '1', refuse: '-1', fields: (id, status) => ({ id, status }) },
//   })
//
//   <ReviewButtons :row="row" :review="review" />
//
// Documents of different kinds may share an id: give `id: reviewKey` to `useFilterList`.
import { reactive } from 'vue'
import type { FilterList } from '@/app/controls/filter-list/filter-list'
import { modal, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'

export interface ReviewRow {
  id: string | number
  /** the kind of document */
  type: string | number
}

export interface ReviewKind {
  url: string
  pass: string
  refuse: string
  /** asks for a remark with the decision */
  remark?: boolean
  /** the decision as the endpoint wants it, in its order */
  fields: (id: string | number, code: string, remark: string) => object
}

export const reviewKey = ({ type, id }: ReviewRow) => `${type}-${id}`

export type ReviewList<T extends ReviewRow> = ReturnType<typeof useReviewList<T>>

export function useReviewList<T extends ReviewRow>(list: FilterList<T>, kinds: Record<string | number, ReviewKind>) {
  /** documents with a question open or a decision on its way */
  const busy = reactive(new Set<unknown>())

  async function decide(row: T, passes: boolean) {
    const kind = kinds[row.type]
    const id = list.id(row)
    if (!kind || busy.has(id)) return
    busy.add(id)
    try {
      const { confirm, text } = await modal({
        title: passes ? '确定通过吗？' : '确定拒绝吗？',
        input: kind.remark ? '请输入备注' : undefined,
      })
      if (!confirm) return
      const reply = await askService(kind.url, kind.fields(row.id, passes ? kind.pass : kind.refuse, text))
      toast(reply.msg)
      if (Number(reply.status) !== -1) takeOff(id)
    } finally {
      busy.delete(id)
    }
  }

  /** A queue that runs short starts again, so that documents handed in meanwhile come up. */
  function takeOff(id: unknown) {
    if (!list.find(id)) return
    if (list.rows.value.length > 5) list.remove(id)
    else void list.reset()
  }

  return {
    pass: (row: T) => decide(row, true),
    refuse: (row: T) => decide(row, false),
    isBusy: (row: T) => busy.has(list.id(row)),
  }
}
