import { paths as onlinePaths } from '@/app/areas/online-orders/paths'
import { paths as salesPaths } from '@/app/areas/sales-orders/paths'
import { navigateTo } from '@/app/platform/page-stack'
import { SHIPPED_ORDER, type ShippedOrder } from '@/contract/delivery'

/** Online orders and sales orders count their ids apart: the kind tells whose details to open. */
export const openOrder = ({ order_type, order_id, invoice_no }: { order_type: ShippedOrder; order_id: number; invoice_no?: string }) =>
  order_type === SHIPPED_ORDER.online
    ? navigateTo(onlinePaths.noteDetails, { order_information_index: order_id, invoice_number: invoice_no ?? '' })
    : navigateTo(salesPaths.details, { order_information_index: order_id })
