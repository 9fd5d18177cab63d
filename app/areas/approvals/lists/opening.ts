import { type ApprovalRequest, isPaymentRequest, REQUEST_KIND } from '@/contract/approvals'
import { paths } from '../paths'

/** The page that shows a request of this kind. */
export function detailsPath({ general_type: kind, bx_type }: ApprovalRequest) {
  if (kind === REQUEST_KIND.leave) return paths.leaveDetails
  if (bx_type) return paths.expensesDetails
  if (isPaymentRequest(kind)) return paths.paymentDetails
  if (kind === REQUEST_KIND.overtime) return paths.overtimeDetails
  return kind === REQUEST_KIND.report ? paths.reportDetails : paths.generalDetails
}
