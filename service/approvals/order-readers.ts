import { REQUEST_KIND } from '@/contract/approvals'
import type { OrderReader } from '../books/one-order'
import { among } from '../core/store'
import { ApprovalRequests, ApprovalSteps } from './tables'

const PAYMENT = { customer: REQUEST_KIND.salesPayment, supplier: REQUEST_KIND.purchasePayment }

/** Whoever decides on a payment reads the orders that it is for. */
export default (({ records, account: { user_id } }, side, order_id) =>
  records
    .find(ApprovalRequests, { where: { general_type: PAYMENT[side], id: among(ApprovalSteps, 'request_id', { user_id }) } })
    .some(({ own }) => own.orders?.some(({ id }) => id === order_id))) satisfies OrderReader
