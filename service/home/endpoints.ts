/*
 * Sends the workbench home one flat record of company, session head and figures; of equal names
 * the later spread wins.
 */
import { endpoint, found } from '../core/endpoints'
import { companyOf, headOf } from '../core/session'
import { workbenchFigures } from './figures'

export default {
  '/api/supplier/get_info': endpoint('anyone', {}, (_, call) => {
    const { supplier_name, logo } = companyOf(call.records)
    return found({ supplier_name, value: logo, ...headOf(call), ...workbenchFigures(call) })
  }),
}
