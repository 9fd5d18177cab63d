import { PURCHASE_STATE } from '@/contract/purchasing'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { PurchaseLines, PurchaseOrders } from './tables'

export default ((records, wid) =>
  records
    .find(PurchaseLines, { where: { order_id: among(PurchaseOrders, 'id', { status: [PURCHASE_STATE.waits, PURCHASE_STATE.passed] }) } })
    .some((line) => line.wid === wid)) satisfies WaitingGoods
