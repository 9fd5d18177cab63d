// The orders for which a payment can be requested.
import { type LastOrderRow, ordersTotal, type PayLogEntry, REQUEST_KIND, REQUEST_STATE } from '@/contract/approvals'
import { toFen, yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { askFirst } from '../core/fields'
import type { Records, Where } from '../core/store'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { ApprovalRequests, type StoredRequest } from './tables'

const RECENT = 50

const row = ({ id, order_sn, add_time }: Omit<LastOrderRow, 'amount'>, fen: number): LastOrderRow => ({
  id,
  order_sn,
  add_time,
  amount: yuan(fen),
})

/** The orders that requests name. */
const named = (records: Records, where: Where<typeof ApprovalRequests>) =>
  new Set(
    records
      .find(ApprovalRequests, { where })
      .flatMap(({ own }) => own.orders ?? [])
      .map(({ id }) => id),
  )

/** Requests of a supplier's that are about to pay purchases: they wait for an approver, or for their money. */
const WAITS = [{ state: REQUEST_STATE.open }, { unpaid: 1 as const }]

/**
 * Whoever pays purchases is asked first where a request is about to pay one of them, else the supplier gets the money twice. `asked` are the
 * requests that were read.
 */
export function askOfRequests(records: Records, purchases: number[], asked?: string) {
  const suppliers_id = records.find(PurchaseOrders, { where: { id: purchases } }).map((order) => order.suppliers_id)
  const general_type = REQUEST_KIND.purchasePayment
  const requests = WAITS.flatMap((waits) => records.find(ApprovalRequests, { where: { suppliers_id, general_type, ...waits } }))
    .map((request) => ({ ...request, orders: (request.own.orders ?? []).filter(({ id }) => purchases.includes(id)) }))
    .filter(({ orders }) => orders.length)
  const now = requests.map(({ id }) => id).join()
  if (!now || asked === now) return
  const told = requests.map(
    ({ user_name, orders, state }) =>
      `${orders.map(({ order_sn }) => order_sn).join('、')}已由${user_name}请款，${state === REQUEST_STATE.open ? '正在审批' : '等待付款'}`,
  )
  askFirst(`${told.join('；')}。请先确认这笔款还没有付过。仍要付款吗？`, { asked_requests: now })
}

/** Those with a debt that neither a payment form nor another request is about to pay, or those of them with these ids. */
export function purchasesToPay(records: Records, suppliers_id: number, request_id = 0, id?: number[]): LastOrderRow[] {
  const open = records
    .find(PurchaseOrders, { where: { suppliers_id, id, open: { above: 0 } }, order: ['-add_time', '-id'] })
    .filter(({ form_id }) => !form_id)
  // Requests whose orders were paid otherwise stay for good: reading them all for each of them would take longer every year.
  if (!open.length) return []
  // One by one, so that each has its index.
  const asked = WAITS.map((waits) => named(records, { suppliers_id, id: { not: request_id }, ...waits }))
  return open.filter(({ id }) => !asked.some((orders) => orders.has(id))).map((order) => row(order, order.open))
}

/** The customer's latest orders that finance has passed and no other request names, or those of them with these ids. */
export function salesOf(records: Records, customer_id: number, request_id = 0, id?: number[]): LastOrderRow[] {
  const state = [REQUEST_STATE.open, REQUEST_STATE.approved]
  const asked = named(records, { general_type: REQUEST_KIND.salesPayment, customer_id, id: { not: request_id }, state })
  return records
    .find(SalesOrders, { where: { customer_id, id, order_status: { from: ORDER_STATE.passed } }, limit: id?.length ?? RECENT + asked.size })
    .filter((order) => !asked.has(order.id))
    .slice(0, id?.length ?? RECENT)
    .map((order) => row(order, order.order_amount - order.returned))
}

/** What is still to be paid on a request: no more than its orders have left, since they may have been paid or come back meanwhile. */
export function payLogOf(records: Records, request: StoredRequest): PayLogEntry[] {
  const left = request.unpaid ? leftToPay(records, request) : undefined
  if (left === undefined) return request.pay_log
  const settled = !left && !awaitsForm(records, request) ? { settled: 1 as const } : {}
  return request.pay_log.map((line) =>
    line.is_pay || toFen(line.pay_money) <= left ? line : { ...line, pay_money: yuan(left), asked_money: line.pay_money, ...settled },
  )
}

/** Whether an approved request has nothing left to pay, though nobody has confirmed a payment. */
export const isSettled = (records: Records, request: StoredRequest) => payLogOf(records, request).some(({ settled }) => settled)

/** The approved requests that finance still has to pay. Nearly all of the others were paid otherwise, and are not opened. */
export function unsettled(records: Records): StoredRequest[] {
  const waiting = records.select<{ id: number }>({
    columns: 'approval_requests.id',
    // Else SQLite reads all requests there ever were: it does not know how few are unpaid.
    from: 'approval_requests INDEXED BY approval_requests_unpaid_add_time_index',
    where: [
      ['approval_requests.unpaid = 1'],
      [
        `(general_type <> ? OR approval_requests.data -> '$.own.orders' IS NULL OR EXISTS (
          SELECT 1 FROM json_each(approval_requests.data, '$.own.orders') AS named
          JOIN purchase_orders ON purchase_orders.id = named.value ->> 'id' WHERE open > 0 OR form_id > 0))`,
        REQUEST_KIND.purchasePayment,
      ],
    ],
    order: 'approval_requests.id',
  })
  return records.find(ApprovalRequests, { where: { id: waiting.map(({ id }) => id) } }).filter((request) => !isSettled(records, request))
}

/** Whether a payment form that waits is about to pay a purchase that the request names. Refused, it leaves that to the request. */
export const awaitsForm = (records: Records, { general_type, own: { orders = [] } }: StoredRequest) =>
  general_type === REQUEST_KIND.purchasePayment && orders.some(({ id }) => records.get(PurchaseOrders, id)?.form_id)

/** What can still be paid, in fen, of the orders that a request names. Undefined where it names none. */
export function leftToPay(records: Records, { id, general_type, suppliers_id, customer_id, own: { orders } }: StoredRequest) {
  if (!orders) return
  const ids = orders.map((order) => order.id)
  const buys = general_type === REQUEST_KIND.purchasePayment
  const offered = buys ? purchasesToPay(records, suppliers_id, id, ids) : salesOf(records, customer_id, id, ids)
  return ordersTotal(offered.filter((order) => ids.includes(order.id)))
}
