import { RETURN_BILL } from '@/contract/purchase-returns'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { PurchaseReturnBills, PurchaseReturnLines } from './tables'

export default ((records, wid) =>
  records
    .find(PurchaseReturnLines, { where: { bill_id: among(PurchaseReturnBills, 'id', { status: RETURN_BILL.waits }) } })
    .some((line) => line.wid === wid)) satisfies WaitingGoods
