import { endpoint, found, rows } from '../core/endpoints'
import { Contracts } from './tables'

export default {
  '/api/Finance/contract_list': endpoint('anyone', {}, (_, { records }) => found(records.find(Contracts))),
  '/api/Finance/contract_list_sale': endpoint('anyone', {}, (_, { records }) => rows(records.find(Contracts, { where: { type: 2 } }))),
}
