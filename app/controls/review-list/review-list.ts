// Passing and refusing the rows of a review list. The table says what the endpoint of each kind of document wants to hear:
//
//   const review = useReviewList(list, {
//     1: { url: '/api/finance/offline_audit', pass: '2', refuse: '-1', remark: true, fields: (id, status, note) => ({ id, status, note }) },
//     2: { url: '/api/beginning/beginning_sale_audit', pass: '1', refuse: '-1', fields: (id, status) => ({ id, status }) },
//   })
//
//   <ReviewButtons :row="row" :review="review" />
//
// A queue of one kind gives that kind alone, without a table. Documents of different kinds may share an id: give
// `id: reviewKey` to `useFilterList`.
import type { PagedList } from '@/app/controls/paged-list/paged-list'
import { useRowActions } from '@/app/controls/paged-list/row-actions'
import { askService, type Path } from '@/app/shell/request'

export interface ReviewRow {
  id: string | number
  /** the kind of document, where the queue holds several */
  type?: string | number
}

export interface ReviewKind<T extends ReviewRow = ReviewRow> {
  url: Path
  pass: string
  refuse: string
  /** asks for a remark with the decision; a text is its placeholder */
  remark?: boolean | string
  /** asks for one with a refusal alone, which its writer reads */
  reason?: true
  /** over the question, where the usual words don't do */
  titles?: [pass: string, refuse: string]
  /** what a refusal does beyond refusing */
  warning?: string
  /** what whoever passes this row has to know, such as what it books, or a price that may be mistyped */
  tells?(row: T): string | undefined
  /** the decision as the endpoint wants it, in its order */
  fields: (id: string | number, code: string, remark: string, row: T) => object
}

/** What a refusal asks for. */
export const REASON = '请输入拒绝原因'

export const reviewKey = ({ type, id }: ReviewRow) => `${type}-${id}`

/** What `ReviewButtons` needs; a list with decisions of its own hands over its own functions. */
export interface Review<T> {
  pass: (row: T) => unknown
  refuse: (row: T) => unknown
  isBusy: (row: T) => boolean
}

export function useReviewList<T extends ReviewRow>(
  list: PagedList<T>,
  kinds: ReviewKind<T> | Record<string | number, ReviewKind<T>>,
): Review<T> {
  const { act, isBusy } = useRowActions(list)

  function decide(row: T, passes: boolean) {
    const kind = 'url' in kinds ? (kinds as ReviewKind<T>) : (kinds as Record<string, ReviewKind<T>>)[row.type ?? '']
    if (!kind) return
    const { titles = ['确定通过吗？', '确定拒绝吗？'], remark, reason, warning } = kind
    const input = reason && !passes ? REASON : remark === true ? '请输入备注' : remark || undefined
    return act(row, {
      question: { title: titles[passes ? 0 : 1], content: passes ? kind.tells?.(row) : warning, input },
      send: (typed) => askService(kind.url, kind.fields(row.id, passes ? kind.pass : kind.refuse, typed, row)),
    })
  }

  return { pass: (row) => decide(row, true), refuse: (row) => decide(row, false), isBusy }
}
