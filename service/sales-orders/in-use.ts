import { Contracts } from '../contracts/tables'
import type { Uses } from '../core/in-use'
import { idsIn } from '../core/references'
import { SalesOrders } from './tables'

export default {
  [Contracts.name](records, id) {
    const likely = records.find(SalesOrders, { where: { contract_sn: { has: String(id) } } })
    const order = likely.find(({ contract_sn }) => idsIn(contract_sn).includes(id))
    return order && `订单${order.order_sn}`
  },
} satisfies Uses
