// What waits for finance on the sales side. An area with such documents lists them in a file `sales-review.ts`, which
// exports by default its kinds; the review list shows all of them as one.
import type { SalesReviewRow } from '@/contract/sales-orders'
import { collected } from '../core/collected'
import type { Call } from '../core/endpoints'
import type { Slice } from '../core/paging'

export interface ReviewFilter {
  /** part of a goods name; part of a document number or customer's name */
  goods_info: string
  key: string
  user_id: number
  customer_id: number
  start_time: string
  end_time: string
}

export interface ReviewKind {
  type: SalesReviewRow['type']
  /** the first `limit` documents that wait, the newest first */
  waiting(call: Call, filter: ReviewFilter, limit: number): SalesReviewRow[]
}

export function waitingDocuments(call: Call, type: string, filter: ReviewFilter, { limit, offset }: Slice) {
  return collected<ReviewKind>('sales-review.ts')
    .filter((kind) => !type || String(kind.type) === type)
    .flatMap((kind) => kind.waiting(call, filter, offset + limit))
    .sort((one, other) => other.add_time.localeCompare(one.add_time))
    .slice(offset, offset + limit)
}
