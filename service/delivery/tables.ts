import type { ShipmentState, ShippedOrder } from '@/contract/delivery'
import { kind } from '../core/store'

export { SHIPPING_KINDS } from '@/contract/delivery'

/** Where or with whom goods of a kind travel: a pickup place, a carrier, a driver. */
export interface ShippingPoint {
  shipping_id: number
  shipping_name: string
  /** 1 to 4 */
  shipping_type: number
  contacts: string
  mobile_phone: string
  address: string
}
export const ShippingPoints = kind<ShippingPoint>('shipping_points')({
  id: 'shipping_id',
  label: '配送方式',
  columns: { shipping_type: 'whole', shipping_name: 'text' },
  indexes: [['shipping_type']],
})

/** One shipment of an order. Those of `shipping_type` 4 are the same-city orders. */
export interface DeliveryNote {
  id: number
  order_type: ShippedOrder
  order_id: number
  order_sn: string
  /** when the order was placed */
  order_time: string
  /** the waybill's number; goods that are picked up or driven over may have none */
  invoice_no: string
  consignee: string
  mobile_phone: string
  address: string
  note: string
  /** the point as it was on that day; 0 and empty where the order names none */
  shipping_id: number
  shipping_type: number
  shipping_name: string
  /** of a same-city order, 0 until it is given one */
  driver_id: number
  status: ShipmentState
  /** who shipped, and when */
  user_id: number
  add_time: string
  /** when the goods arrived, and when the first of them came back; empty until then */
  received_time: string
  returned_time: string
}
export const DeliveryNotes = kind<DeliveryNote>('delivery_notes')({
  label: '发货单',
  columns: {
    order_type: 'whole',
    order_id: 'whole',
    order_sn: 'text',
    invoice_no: 'text',
    consignee: 'text',
    shipping_type: 'whole',
    shipping_name: 'text',
    status: 'whole',
    add_time: 'text',
  },
  indexes: [['order_id', 'order_type'], ['order_type'], ['shipping_type'], ['add_time']],
})
