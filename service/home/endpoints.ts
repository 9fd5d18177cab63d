import { endpoint, found } from '../core/endpoints'
import { Companies } from '../core/session'
import { workbenchFigures } from './figures'

export default {
  '/api/supplier/get_info': endpoint('anyone', {}, (_, call) => {
    const { supplier_name, logo } = call.service.store.company(0).get(Companies, call.records.company!)!
    return found({ supplier_name, value: logo, ...workbenchFigures(call) })
  }),
}
