// What reaches this service from the workshop's own system.
import { DECISION } from '@/contract/books'
import { toFen, yuan } from '@/contract/money'
import { PRODUCTION_COSTS, type ProductionCost, type ProductionOrder } from '@/contract/production'
import type { Booker } from '../core/endpoints'
import { nextNumber } from '../core/numbers'
import { ProductionOrders } from './tables'

type Told = Omit<ProductionOrder, 'id' | 'order_sn' | 'order_status' | ProductionCost>

/** Costs are yuan; those that are not named are 0. */
export function addProductionOrder({ records }: Booker, order: Told, costs: Partial<Record<ProductionCost, number>> = {}) {
  const amounts = (Object.keys(PRODUCTION_COSTS) as ProductionCost[]).map((cost) => [cost, yuan(toFen(costs[cost]))])
  return records.add(ProductionOrders, {
    ...order,
    ...(Object.fromEntries(amounts) as Record<ProductionCost, string>),
    order_sn: nextNumber(records, 'SC'),
    order_status: DECISION.waits,
  })
}
