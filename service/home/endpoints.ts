import { endpoint, found } from '../core/endpoints'
import { Companies } from '../core/session'

export default {
  '/api/supplier/get_info': endpoint({}, (_, { records, service }) => {
    const company = service.store.company(0).get(Companies, records.company!)!
    return found({ supplier_name: company.supplier_name, value: company.logo })
  }),
}
