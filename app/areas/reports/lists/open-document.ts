/*
 * Opens the details page of a document named in a report, choosing the page by the kind of bill.
 * Returns that belong to a sales or purchase line lead to the details page of the order.
 */
import { paths as onlineOrdersPaths } from '@/app/areas/online-orders/paths'
import { paths as purchaseReturnsPaths } from '@/app/areas/purchase-returns/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { paths as repairsPaths } from '@/app/areas/repairs/paths'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import { paths as salesReturnsPaths } from '@/app/areas/sales-returns/paths'
import { navigateTo } from '@/app/platform/page-stack'
import type { BillKind } from '@/contract/books'
import type { TradeDocument } from '@/contract/reports'

const DETAILS: Partial<Record<BillKind, string>> = {
  salesOrder: salesOrdersPaths.details,
  salesLineReturn: salesOrdersPaths.details,
  onlineOrder: onlineOrdersPaths.details,
  onlineRefund: onlineOrdersPaths.details,
  afterSale: onlineOrdersPaths.details,
  repairOrder: repairsPaths.details,
  purchaseOrder: purchasingPaths.details,
  purchaseLineReturn: purchasingPaths.details,
  purchaseReturnBill: purchaseReturnsPaths.details,
}

/**
 * Sales return bills take their id as `order_id`, the others as `order_information_index`. A kind
 * that `DETAILS` lacks opens nothing, and the result is undefined.
 */
export function openDocument({ bill_kind, order_id }: TradeDocument) {
  if (bill_kind === 'salesReturnBill') return navigateTo(salesReturnsPaths.details, { order_id })
  const path = DETAILS[bill_kind]
  return path && navigateTo(path, { order_information_index: order_id })
}
