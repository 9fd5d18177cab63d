import { PURCHASE_STATE } from '@/contract/purchasing'
import { among } from '../core/store'
import type { WaitingGoods } from '../warehouses/waiting-goods'
import { PurchaseLines, PurchaseOrders } from './tables'

export default ((records, wid) =>
  records
    .find(PurchaseLines, { where: { order_id: among(PurchaseOrders, 'id', { status: [PURCHASE_STATE.waits, PURCHASE_STATE.passed] }) } })
    .some((line) => line.wid === wid)) satisfies WaitingGoods
