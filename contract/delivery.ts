/** The four ways in which goods travel, in the order of their codes 1 to 4. */
export const SHIPPING_KINDS = ['门店自提', '普通货运', '普通快递', '同城配送'] as const

/** The kind of order that a delivery note belongs to: `order_type`. */
export const SHIPPED_ORDER = { online: 1, sales: 2 } as const
export type ShippedOrder = (typeof SHIPPED_ORDER)[keyof typeof SHIPPED_ORDER]

/** Where a shipment stands: the `status` of its delivery note. */
export const SHIPMENT = { shipped: 0, returned: 1, received: 2 } as const
export type ShipmentState = (typeof SHIPMENT)[keyof typeof SHIPMENT]
export const delivery_note_status: Record<ShipmentState, string> = { 0: '已发货', 1: '退货', 2: '正常' }
