import { BILL_STATE } from '@/contract/sales-returns'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { BillLines, ReturnBills } from './tables'

export default ((records, wid) =>
  records
    .find(BillLines, { where: { bill_id: among(ReturnBills, 'id', { status: [BILL_STATE.waits, BILL_STATE.changeAsked] }) } })
    .some((line) => line.wid === wid)) satisfies WaitingGoods
