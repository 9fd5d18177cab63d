import { REQUEST_KIND } from '@/contract/approvals'
import type { OrderReader } from '../core/one-order'
import { among } from '../core/store'
import { FILED } from './lists'
import { ApprovalRequests, ApprovalSteps } from './tables'

const PAYMENT = { customer: REQUEST_KIND.salesPayment, supplier: REQUEST_KIND.purchasePayment }

/** Whoever decides on a payment reads the orders that it is for. Nobody gives themselves that right by a request of their own. */
export default (({ records, account: { user_id } }, side, order_id) =>
  records
    .find(ApprovalRequests, {
      where: { ...FILED, general_type: PAYMENT[side], user_id: { not: user_id }, id: among(ApprovalSteps, 'request_id', { user_id }) },
    })
    .some(({ own }) => own.orders?.some(({ id }) => id === order_id))) satisfies OrderReader
