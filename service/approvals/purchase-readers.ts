import { REQUEST_KIND } from '@/contract/approvals'
import { among } from '../core/store'
import type { PurchaseReader } from '../purchasing/order-endpoints'
import { ApprovalRequests, ApprovalSteps } from './tables'

/** Whoever decides on a payment reads the purchases that it is for. */
export default (({ records, account: { user_id } }, { id, suppliers_id }) =>
  records
    .find(ApprovalRequests, {
      where: { general_type: REQUEST_KIND.purchasePayment, suppliers_id, id: among(ApprovalSteps, 'request_id', { user_id }) },
    })
    .some(({ own }) => own.orders?.some((order) => order.id === id))) satisfies PurchaseReader
