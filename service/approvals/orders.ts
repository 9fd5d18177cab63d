// The orders for which a payment can be requested.
import { type LastOrderRow, REQUEST_STATE } from '@/contract/approvals'
import { yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import type { Records } from '../core/store'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { ApprovalRequests } from './tables'

const RECENT = 50

const row = ({ id, order_sn, add_time }: Omit<LastOrderRow, 'amount'>, fen: number): LastOrderRow => ({
  id,
  order_sn,
  add_time,
  amount: yuan(fen),
})

/** Those with a debt that neither a payment form nor another request is about to pay. */
export function purchasesToPay(records: Records, suppliers_id: number, request_id = 0): LastOrderRow[] {
  const others = records.find(ApprovalRequests, {
    where: { suppliers_id, id: { not: request_id }, any: [{ state: REQUEST_STATE.open }, { unpaid: 1 }] },
  })
  const asked = new Set(others.flatMap(({ own }) => own.orders ?? []).map(({ id }) => id))
  return records
    .find(PurchaseOrders, { where: { suppliers_id, open: { above: 0 } }, order: ['-add_time', '-id'] })
    .filter(({ id, form_id }) => !form_id && !asked.has(id))
    .map((order) => row(order, order.open))
}

/** The customer's latest orders that finance has passed, or those of them with these ids. */
export const salesOf = (records: Records, customer_id: number, id?: number[]): LastOrderRow[] =>
  records
    .find(SalesOrders, { where: { customer_id, id, order_status: { from: ORDER_STATE.passed } }, limit: id?.length ?? RECENT })
    .map((order) => row(order, order.order_amount))
