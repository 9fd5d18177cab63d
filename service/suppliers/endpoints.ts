import { yuan } from '@/contract/money'
import { endpoint, found } from '../core/endpoints'
import { text } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { Suppliers } from './tables'

export default {
  // Everything at once for those who choose, page by page for the supplier list. No match is an answer too: status 1 lets
  // the pickers replace what they showed before.
  '/api/suppliers/get_list': endpoint(
    'anyone',
    { suppliers_name: text(), name: text(), page: pagingOrAll() },
    ({ suppliers_name, name, page }, { records }) => {
      const suppliers = records.find(Suppliers, {
        where: { suppliers_name: { has: suppliers_name || name } },
        ...page,
      })
      return found(
        suppliers.map(({ arrears, advance = 0, loose: _, ...supplier }) => ({
          ...supplier,
          arrears_price: yuan(arrears),
          advance_price: yuan(advance),
        })),
      )
    },
  ),

  '/api/supplier/get_supplier_list': endpoint('anyone', {}, (_, { records }) =>
    found(records.find(Suppliers).map(({ suppliers_id, suppliers_name }) => ({ suppliers_id, suppliers_name }))),
  ),
}
