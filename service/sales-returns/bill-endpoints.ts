// The sales review decides on return bills too. Nothing writes one yet, so there is none to decide on.
import { writing } from '../core/endpoints'
import { id, refuse, text } from '../core/fields'

export default {
  '/api/beginning/beginning_sale_audit': writing('sales.review', '审核销售退货单', { id: id(), status: text() }, () =>
    refuse('单据不存在'),
  ),
  '/api/finance/confirm_beginning_apply': writing('sales.review', '审核退货单的修改申请', { id: id(), audit_status: text() }, () =>
    refuse('单据不存在'),
  ),
}
