// Registered machines bear the customer and the goods of their order, so that a search finds them by either.
import type { Records } from '../core/store'
import { OnlineLines, OnlineOrders } from '../online-orders/tables'
import { EquipmentWarranties, FIRST_LINE, SalesLines, SalesOrders } from './tables'

/** The line's id tells whether staff sold it or the web shop did. */
export function soldMachine(records: Records, id: number) {
  const online = id < FIRST_LINE
  const line = online ? records.get(OnlineLines, id) : records.get(SalesLines, id)
  if (!line) return
  const order = online ? records.need(OnlineOrders, line.order_id) : records.need(SalesOrders, line.order_id)
  return {
    goods_name: line.goods_name,
    goods_attr: line.attr_value,
    goods_number: line.quantity,
    contacts: 'consignee' in order ? order.consignee : order.customer_name,
    mobile_phone: order.mobile_phone,
    address: order.address,
    // The day of the sale, from which a warranty counts.
    add_time: order.add_time,
    returned: line.returned >= line.quantity ? (1 as const) : (0 as const),
  }
}

/** The order of these lines was changed or deleted, or goods came back. */
export function updateWarranties(records: Records, lines: { id: number }[]) {
  for (const { id, oog_id } of records.find(EquipmentWarranties, { where: { oog_id: lines.map((line) => line.id) } })) {
    const machine = soldMachine(records, oog_id)
    if (machine) records.change(EquipmentWarranties, id, machine)
    else records.remove(EquipmentWarranties, id)
  }
}
