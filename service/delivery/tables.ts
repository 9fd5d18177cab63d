import { type SameCityDriver, type ShipmentState, type ShippedOrder, type ShippingPoint, USUAL_SORT } from '@/contract/delivery'
import { kind } from '../core/store'

export { SHIPPING_KINDS } from '@/contract/delivery'

/** A driver is a point of the fourth kind, so that an order names either by its `shipping_id`. */
export interface StoredPoint extends ShippingPoint {
  driver?: Omit<SameCityDriver, 'driver_id' | 'driver_name' | 'mobile'>
  /** no longer offered; the documents that name it still show it */
  removed?: 1
}
export const ShippingPoints = kind<StoredPoint>('shipping_points')({
  id: 'shipping_id',
  label: '配送方式',
  named: 'shipping_name',
  columns: { shipping_type: 'whole', shipping_name: 'text', sort: 'whole', removed: 'whole' },
  indexes: [['shipping_type']],
})

/** What drivers and first-day points have no word for. */
export const PLAIN_POINT = { shipping_desc: '', sort: USUAL_SORT, province: '', city: '', district: '' } as const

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
  /** the point as it was on that day, or the driver who was given the order; 0 and empty where the order names none */
  shipping_id: number
  shipping_type: number
  shipping_name: string
  status: ShipmentState
  /** who shipped, and when */
  user_id: number
  add_time: string
  /** when the goods arrived, and when the last of them came back; empty until then */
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
  indexes: [
    ['order_id', 'order_type'],
    ['shipping_type', 'status', 'add_time'],
    // with all that the lists filter by, so that they need not open every note
    ['add_time', 'id', 'order_type', 'shipping_type', 'status', 'order_sn', 'invoice_no', 'consignee', 'shipping_name'],
  ],
})
