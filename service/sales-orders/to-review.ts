import { CHANGE_WISH, DECISION } from '@/contract/books'
import type { ToReview } from '../home/assistant/reviews'
import { LineReturns } from './tables'

export default [
  [
    '订单退货',
    'sales.review',
    (records) =>
      records.count(LineReturns, { status: DECISION.waits }) +
      records.count(LineReturns, { status: DECISION.passed, apply_edit: CHANGE_WISH.waits }),
  ],
] satisfies ToReview
