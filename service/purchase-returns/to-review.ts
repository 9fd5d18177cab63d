import { DECISION } from '@/contract/books'
import type { ToReview } from '../home/assistant/reviews'
import { PurchaseLineReturns } from './tables'

export default [
  ['采购退货', 'purchasing.review', (records) => records.count(PurchaseLineReturns, { status: DECISION.waits })],
] satisfies ToReview
