// Somebody may read a single order without the right to all.
import type { Side } from '@/contract/books'
import { collected } from '../core/collected'
import type { Call } from '../core/endpoints'
import { demand, may, type Needed } from '../core/rights'

/** An area says so in a file `order-readers.ts`: of a sales order, or with `supplier` of a purchase order. */
export type OrderReader = (call: Call, side: Side, order_id: number) => boolean

export function demandOrder(call: Call, side: Side, order_id: number, all: Needed) {
  if (may(call, all) || collected<OrderReader>('order-readers.ts').some((reads) => reads(call, side, order_id))) return
  demand(call, all)
}
