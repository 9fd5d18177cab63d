import { writeBillLines } from '@/contract/sales-returns'
import type { Records } from '../core/store'
import { linesOf } from './lines'
import { ReturnBills } from './tables'

/** What the form of a stored bill sends when it is saved untouched. */
export function asStored(records: Records, order_id: number) {
  const bill = records.need(ReturnBills, order_id)
  const lines = linesOf(records, order_id).map((line) => ({
    ...line,
    piece_number: line.quantity,
    model: line.note,
    id: line.stock_id,
    open_id: line.id,
    unit_price: line.price,
    lot_number: '',
    lot_number_id: line.lot_id,
    product_ratio: line.unit_ratio,
    oog_id: line.sold_id || '',
  }))
  const { customer_id: customerid, refund: pay_type, back_type, pay_name, add_time } = bill
  return { order_id, customerid, goods_list: writeBillLines(lines, 'stored'), pay_type, back_type, pay_name, add_time }
}
