import { BILL_STATE } from '@/contract/sales-returns'
import { among } from '../core/store'
import type { WaitingGoods } from '../warehouses/waiting-goods'
import { BillLines, ReturnBills } from './tables'

export default ((records, wid) =>
  records
    .find(BillLines, { where: { bill_id: among(ReturnBills, 'id', { status: [BILL_STATE.waits, BILL_STATE.changeAsked] }) } })
    .some((line) => line.wid === wid)) satisfies WaitingGoods
