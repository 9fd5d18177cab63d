import type { UndoneForm } from './books'
import { withTones } from './states'

/** The four ways in which goods travel, in the order of their codes 1 to 4. */
export const SHIPPING_KINDS = ['门店自提', '普通货运', '普通快递', '同城配送'] as const
export const SHIPPING_KIND = { pickup: 1, freight: 2, express: 3, sameCity: 4 } as const
/** Same-city delivery has drivers where these have points. */
export const POINT_KINDS = ['1', '2', '3'] as const

/** The kind of order that a delivery note belongs to: `order_type`. */
export const SHIPPED_ORDER = { online: 1, sales: 2 } as const
export type ShippedOrder = (typeof SHIPPED_ORDER)[keyof typeof SHIPPED_ORDER]

/** Where a shipment stands: the `status` of its delivery note. */
export const SHIPMENT = { shipped: 0, returned: 1, received: 2 } as const
export type ShipmentState = (typeof SHIPMENT)[keyof typeof SHIPMENT]
export const delivery_note_status: Record<ShipmentState, string> = { 0: '已发货', 1: '退货', 2: '正常' }
export const SHIPMENT_TAGS = withTones(delivery_note_status, { 1: 'bad', 2: 'good' })

/** What a point's `sort` is unless another is typed. A larger one stands earlier. */
export const USUAL_SORT = 5

/** Where or with whom goods of a kind travel: a pickup place, a carrier, a driver. */
export interface ShippingPoint {
  shipping_id: number
  shipping_type: number
  shipping_name: string
  mobile: string
  /** times and place */
  shipping_desc: string
  sort: number
  province: number | ''
  city: number | ''
  district: number | ''
}
export type PointRow = ShippingPoint & Record<'province_name' | 'city_name' | 'district_name', string>

/** The pictures that are kept of a driver, with their captions. */
export const DRIVER_PAPERS = {
  idcard: '身份证',
  driver_number_img: '驾驶证',
  driver_license: '行驶证',
  road_permit: '道路许可证',
  work_license: '上岗证',
} as const
export type DriverPaper = keyof typeof DRIVER_PAPERS

export interface DriverRow {
  driver_id: number
  driver_name: string
  mobile: string
  car_number: string
}
export type SameCityDriver = DriverRow & Record<DriverPaper | 'driver_number' | 'sketch', string>

/** The `order_status` of a same-city order that has arrived. */
export const DELIVERED = '已完成'

export interface SameCityOrder {
  /** of its delivery note */
  id: number
  order_type: ShippedOrder
  order_id: number
  order_sn: string
  order_status: string
  to_name: string
  to_tel: string
  to_address: string
  send_name: string
  send_tel: string
  send_address: string
  /** when the order was placed */
  add_time: string
  remark: string
  /** 0 and empty until it has a driver */
  driver_id: number
  driver_name: string
  /** yuan; like the goods, without what came back */
  order_amount: string
  /** yuan that are still to be collected */
  arrears_price: string
  /** by when, where that was agreed on or the customer has a credit term */
  pay_period: string
  /** a receipt that finance has refused or reversed: somebody may have collected the money already */
  undone_form?: UndoneForm
  goods: { goods_name: string; quantity: number; unit: string }[]
}
