// The sales review decides on return bills too. Nothing writes one yet, so there is none to decide on.
import { endpoint } from '../core/endpoints'
import { id, refuse, text } from '../core/fields'

export default {
  '/api/beginning/beginning_sale_audit': endpoint({ id: id(), status: text() }, () => refuse('单据不存在')),
  '/api/finance/confirm_beginning_apply': endpoint({ id: id(), audit_status: text() }, () => refuse('单据不存在')),
}
