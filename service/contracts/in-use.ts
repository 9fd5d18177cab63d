import { contractType } from '@/contract/contracts'
import type { Uses } from '../core/in-use'
import { Agents } from '../finance/tables'
import { Contracts } from './tables'

export default {
  [Agents.name](records, agent_id) {
    const named = records
      .find(Contracts)
      .find(({ type, contract_obj }) => contractType(type)?.party === 'agent' && contract_obj === agent_id)
    return named && `合同${named.contract_sn}`
  },
} satisfies Uses
