import { RETURN_BILL } from '@/contract/purchase-returns'
import type { PromisedBatches } from '../books/batches'
import { among } from '../core/store'
import { batchOf } from '../purchasing/lines'
import { PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { claimsOf } from './bought'
import { PurchaseReturnBills, PurchaseReturnLines } from './tables'

// What a supplier gets back are the goods that he had brought.
export default ((records, { wid, goods_attr }) => {
  const passed = among(PurchaseReturnBills, 'id', { status: RETURN_BILL.passed })
  const lines = records.find(PurchaseReturnLines, { where: { goods_attr, bill_id: passed } }).filter((line) => line.wid === wid)
  return lines.flatMap(claimsOf).map(({ line_id, pieces }) => {
    const bought = records.need(PurchaseLines, line_id)
    const order = records.need(PurchaseOrders, bought.order_id)
    return { lot_number: batchOf(order, bought) || order.order_sn, quantity: pieces }
  })
}) satisfies PromisedBatches
