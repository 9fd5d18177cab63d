/*
 * Names a purchase order, waiting or passed, that still expects the given variants in a warehouse;
 * gives nothing for goods on the shelf.
 */
import { PURCHASE_STATE } from '@/contract/purchasing'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { PurchaseLines, PurchaseOrders } from './tables'

export default ((records, wid, coming, onShelf) => {
  if (onShelf) return
  const where = { order_id: among(PurchaseOrders, 'id', { status: [PURCHASE_STATE.waits, PURCHASE_STATE.passed] }), goods_attr: coming }
  // The warehouse is compared here because `wid` is no column of the lines.
  const line = records.find(PurchaseLines, { where }).find((each) => each.wid === wid)
  return line && `采购单${records.need(PurchaseOrders, line.order_id).order_sn}`
}) satisfies WaitingGoods
