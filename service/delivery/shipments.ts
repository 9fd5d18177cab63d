// Delivery notes follow their orders: the areas that ship say here what has happened.
import { SHIPMENT, type ShippedOrder } from '@/contract/delivery'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import type { Records } from '../core/store'
import { type DeliveryNote, DeliveryNotes, ShippingPoints } from './tables'

type Shipment = Pick<
  DeliveryNote,
  'order_type' | 'order_id' | 'order_sn' | 'order_time' | 'invoice_no' | 'consignee' | 'mobile_phone' | 'address' | 'note' | 'shipping_id'
> & {
  /** counts where no point is named */
  shipping_type?: number
}

export const shipmentOf = (records: Records, order_type: ShippedOrder, order_id: number) =>
  records.first(DeliveryNotes, { order_id, order_type })

export function recordShipment({ records, account }: Booker, shipment: Shipment): DeliveryNote {
  const point = records.get(ShippingPoints, shipment.shipping_id)
  return records.add(DeliveryNotes, {
    ...shipment,
    shipping_type: point?.shipping_type ?? shipment.shipping_type ?? 0,
    shipping_name: point?.shipping_name ?? '',
    status: SHIPMENT.shipped,
    user_id: account.user_id,
    add_time: clock.now(),
    received_time: '',
    returned_time: '',
  })
}

type Changes = Partial<Pick<DeliveryNote, 'received_time' | 'returned_time'>>

/** An order without a note needs none. */
function mark(records: Records, order_type: ShippedOrder, order_id: number, changes: Changes) {
  const note = shipmentOf(records, order_type, order_id)
  if (!note) return
  const { received_time, returned_time } = { ...note, ...changes }
  const status = returned_time ? SHIPMENT.returned : received_time ? SHIPMENT.received : SHIPMENT.shipped
  records.change(DeliveryNotes, note.id, { ...changes, status })
}

export const markReceived = (records: Records, order_type: ShippedOrder, order_id: number) =>
  mark(records, order_type, order_id, { received_time: clock.now() })

/** One bottle of sixty is no return of a shipment. */
export const isAllBack = (lines: { quantity: number; returned: number }[]) => lines.every((line) => line.returned >= line.quantity)

/** A shipment has come back once none of its goods are left to deliver. */
export const markReturned = (
  records: Records,
  order_type: ShippedOrder,
  order_id: number,
  lines: { quantity: number; returned: number }[],
) => mark(records, order_type, order_id, { returned_time: isAllBack(lines) ? clock.now() : '' })
