import { CONTRACT_STATUS } from '@/contract/contracts'
import type { ToReview } from '../home/assistant/reviews'
import { Contracts } from './tables'

export default [['合同', 'contracts.review', (records) => records.count(Contracts, { status: CONTRACT_STATUS.waits })]] satisfies ToReview
