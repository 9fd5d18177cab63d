import { BILL_STATE } from '@/contract/sales-returns'
import type { WaitingGoods } from '../books/stock'
import { among } from '../core/store'
import { BillLines, ReturnBills } from './tables'

export default ((records, wid, coming) => {
  // A bill that is to be changed has brought its goods in already.
  const status = coming ? BILL_STATE.waits : [BILL_STATE.waits, BILL_STATE.changeAsked]
  const where = { bill_id: among(ReturnBills, 'id', { status }), goods_attr: coming }
  const line = records.find(BillLines, { where }).find((each) => each.wid === wid)
  return line && `销售退货单${records.need(ReturnBills, line.bill_id).order_sn}`
}) satisfies WaitingGoods
