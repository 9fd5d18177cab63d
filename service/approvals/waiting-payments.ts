import { REQUEST_KIND, REQUEST_STATE } from '@/contract/approvals'
import { sumOf } from '@/contract/money'
import type { WaitingPayments } from '../books/payments'
import { leftToPay } from './orders'
import { ApprovalRequests } from './tables'

/** Requests to pay a supplier, from the day that they are filed until the money has left. */
export default ((records, { side, id }) => {
  if (side !== 'supplier') return 0
  const waits = [{ state: REQUEST_STATE.open }, { unpaid: 1 }]
  const requests = records.find(ApprovalRequests, { where: { suppliers_id: id, general_type: REQUEST_KIND.purchasePayment, any: waits } })
  return sumOf(requests, (request) => Math.min(request.amount, leftToPay(records, request) ?? 0))
}) satisfies WaitingPayments
