import { RETURN_BILL } from '@/contract/purchase-returns'
import { among } from '../core/store'
import type { WaitingGoods } from '../warehouses/waiting-goods'
import { PurchaseReturnBills, PurchaseReturnLines } from './tables'

export default ((records, wid) =>
  records
    .find(PurchaseReturnLines, { where: { bill_id: among(PurchaseReturnBills, 'id', { status: RETURN_BILL.waits }) } })
    .some((line) => line.wid === wid)) satisfies WaitingGoods
