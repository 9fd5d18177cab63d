import { RETURN_BILL } from '@/contract/purchase-returns'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { PurchaseReturnBills, PurchaseReturnLines } from './tables'

export default ((records, wid, coming) => {
  // These goods leave.
  if (coming) return
  const where = { bill_id: among(PurchaseReturnBills, 'id', { status: RETURN_BILL.waits }) }
  const line = records.find(PurchaseReturnLines, { where }).find((each) => each.wid === wid)
  return line && `采购退货单${records.need(PurchaseReturnBills, line.bill_id).order_sn}`
}) satisfies WaitingGoods
