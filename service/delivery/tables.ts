import { kind } from '../core/store'

/** The four ways in which goods travel, in the order of their codes 1 to 4. */
export const SHIPPING_KINDS = ['门店自提', '普通货运', '普通快递', '同城配送'] as const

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
  columns: { shipping_type: 'whole', shipping_name: 'text' },
  indexes: [['shipping_type']],
})
