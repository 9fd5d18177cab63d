// Whoever follows other people's sales and purchases, as direct orders do, hears of them: an area says so in a file `followers.ts`,
// which exports a `Follower` by default.
import { collected } from '../core/collected'
import type { Records } from '../core/store'

export interface Follower {
  /** a sales order was written, changed, refused or deleted */
  sale(records: Records, sales_id: number): void
  /** the goods of a sales order have left */
  shipped?(records: Records, sales_id: number): void
  /** goods of a sales order came back, or their return was undone */
  back?(records: Records, sales_id: number): void
  /** what has to be known before this sales order is shipped; empty for nothing */
  warning?(records: Records, sales_id: number): string
  /** a purchase order was written, changed or deleted */
  purchase?(records: Records, purchase_id: number): void
  /** a purchase has arrived, or its arrival was undone */
  arrival(records: Records, purchase_id: number): void
}

const followers = () => collected<Follower>('followers.ts')

export const saleChanged = (records: Records, sales_id: number) => followers().forEach((each) => each.sale(records, sales_id))
export const saleShipped = (records: Records, sales_id: number) => followers().forEach((each) => each.shipped?.(records, sales_id))
export const goodsCameBack = (records: Records, sales_id: number) => followers().forEach((each) => each.back?.(records, sales_id))
export const saleWarning = (records: Records, sales_id: number) =>
  followers()
    .flatMap((each) => each.warning?.(records, sales_id) || [])
    .join('；')
export const purchaseChanged = (records: Records, purchase_id: number) =>
  followers().forEach((each) => each.purchase?.(records, purchase_id))
export const arrivalChanged = (records: Records, purchase_id: number) => followers().forEach((each) => each.arrival(records, purchase_id))
