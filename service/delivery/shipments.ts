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

/** A note whose goods came back stays so, also when the rest is received afterwards. An order without a note needs none. */
export function markShipment(records: Records, order_type: ShippedOrder, order_id: number, event: 'received' | 'returned') {
  const note = shipmentOf(records, order_type, order_id)
  if (!note || note[`${event}_time`]) return
  records.change(DeliveryNotes, note.id, {
    status: note.returned_time ? SHIPMENT.returned : SHIPMENT[event],
    [`${event}_time`]: clock.now(),
  })
}

/** The return was taken back: the note stands as it would without it. */
export function unmarkReturn(records: Records, order_type: ShippedOrder, order_id: number) {
  const note = shipmentOf(records, order_type, order_id)
  if (!note?.returned_time) return
  records.change(DeliveryNotes, note.id, { status: note.received_time ? SHIPMENT.received : SHIPMENT.shipped, returned_time: '' })
}
