import { RETURN_BILL } from '@/contract/purchase-returns'
import type { PromisedBatches } from '../books/batches'
import { among } from '../core/store'
import { PurchaseLines } from '../purchasing/tables'
import { claimsOf, lotNumberOf } from './bought'
import { PurchaseReturnBills, PurchaseReturnLines } from './tables'

// What a supplier gets back are the goods that he had brought.
export default ((records, { wid, goods_attr }) => {
  const passed = among(PurchaseReturnBills, 'id', { status: RETURN_BILL.passed })
  const lines = records.find(PurchaseReturnLines, { where: { goods_attr, bill_id: passed } }).filter((line) => line.wid === wid)
  return lines.flatMap(claimsOf).map(({ line_id, pieces }) => ({
    lot_number: lotNumberOf(records, records.need(PurchaseLines, line_id)),
    quantity: pieces,
  }))
}) satisfies PromisedBatches
