import { REQUEST_KIND, REQUEST_STATE } from '@/contract/approvals'
import type { WaitingPayments } from '../books/payments'
import { orderKey } from '../books/settlement'
import { leftToPay } from './orders'
import { ApprovalRequests } from './tables'

/** Requests to pay a supplier, from the day that they are filed until the money has left. */
export default ((records, { side, id }) => {
  if (side !== 'supplier') return []
  const waits = [{ state: REQUEST_STATE.open }, { unpaid: 1 }]
  const requests = records.find(ApprovalRequests, { where: { suppliers_id: id, general_type: REQUEST_KIND.purchasePayment, any: waits } })
  return requests.map((request) => {
    const fen = Math.min(request.amount, leftToPay(records, request) ?? 0)
    return { total_price: fen, total_pay_price: fen, lines: (request.own.orders ?? []).map(orderKey) }
  })
}) satisfies WaitingPayments
