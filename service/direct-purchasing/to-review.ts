import { ANSWER } from '@/contract/direct-purchasing'
import type { ToReview } from '../home/assistant/reviews'
import { DirectApplications, DirectOrders } from './tables'

export default [
  ['客户直采订单', 'sales.write', ({ shared, company }) => shared.count(DirectOrders, { seller: company!, status: ANSWER.waits })],
  [
    '客户直采申请',
    'customers.write',
    ({ shared, company }) => shared.count(DirectApplications, { seller: company!, status: ANSWER.waits }),
  ],
] satisfies ToReview
