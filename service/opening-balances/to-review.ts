import { DECISION } from '@/contract/books'
import type { ToReview } from '../home/assistant/reviews'
import { AccountOpenings, OpeningDebts } from './tables'

export default [
  ['应收应付调整', 'finance.review', (records) => records.count(OpeningDebts, { status: DECISION.waits })],
  ['账户期初', 'finance.review', (records) => records.count(AccountOpenings, { status: DECISION.waits })],
] satisfies ToReview
