// What waits for finance. An area with such documents lists its kinds in a file `sales-review.ts` or `purchase-review.ts`, which
// exports them by default; the review list of each side shows all of them as one.
import { answerText, CHANGE_WISH, type ChangeWish, DECISION, type Decision, type Side } from '@/contract/books'
import type { PurchaseReviewRow } from '@/contract/purchasing'
import type { SalesReviewRow } from '@/contract/sales-orders'
import { collected } from '../core/collected'
import { type Call, days } from '../core/endpoints'
import type { Slice } from '../core/paging'
import { anyHas } from '../core/store'

interface ReviewFilter {
  /** part of a goods name; part of a document number or of the party's name */
  goods_info: string
  key: string
  user_id: number
  party_id: number
  start_time: string
  end_time: string
}

type Rows = { customer: SalesReviewRow; supplier: PurchaseReviewRow }
const FILES = { customer: 'sales-review.ts', supplier: 'purchase-review.ts' }

export interface ReviewKind<S extends Side> {
  type: Rows[S]['type']
  /** the first `limit` documents that wait, the newest first */
  waiting(call: Call, filter: ReviewFilter, limit: number): Rows[S][]
}

const whereOf = ({ goods_info, user_id, start_time, end_time }: ReviewFilter) => ({
  goods_names: { has: goods_info },
  user_id: user_id || undefined,
  add_time: days(start_time, end_time),
})

/** The filter as conditions, for tables with these columns. */
export const salesWhere = (filter: ReviewFilter) => ({
  ...whereOf(filter),
  customer_id: filter.party_id || undefined,
  any: anyHas(filter.key, 'order_sn', 'customer_name'),
})

export const purchaseWhere = (filter: ReviewFilter) => ({
  ...whereOf(filter),
  suppliers_id: filter.party_id || undefined,
  any: anyHas(filter.key, 'order_sn', 'suppliers_name'),
})

/** The conditions of a list that begins with what was given back to its writer. */
export const givenBackFirst = <W extends object>(where: W) => [
  { ...where, apply_edit: CHANGE_WISH.granted },
  { ...where, apply_edit: { not: CHANGE_WISH.granted } },
]

interface Wish {
  order_id: number
  status: Decision
  audit_remarke: string
}

/** Tells why an order may not be changed, where that is what finance said to the last wish. The oldest come first. */
export function refusedChanges(wishes: Wish[]) {
  const last = new Map(wishes.map((wish) => [wish.order_id, wish]))
  return ({ id, apply_edit }: { id: number; apply_edit: ChangeWish }) =>
    !apply_edit && last.get(id)?.status === DECISION.refused ? answerText(last.get(id)) : ''
}

/** Who wants a document changed, and why: "吴磊：少到2箱". Its writer may not have asked for it. */
export const wishText = (user_name = '', reason = '') => [user_name, reason].filter(Boolean).join('：')

export const waitingDocuments = <S extends Side>(call: Call, side: S, type: string, filter: ReviewFilter, { limit, offset }: Slice) =>
  collected<ReviewKind<S>>(FILES[side])
    .filter((kind) => !type || String(kind.type) === type)
    .flatMap((kind) => kind.waiting(call, filter, offset + limit))
    .sort((one, other) => other.add_time.localeCompare(one.add_time))
    .slice(offset, offset + limit)
