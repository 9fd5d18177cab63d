// Returns as lists and details pages read them.
import { CHANGE_WISH, DECISION } from '@/contract/books'
import { priceText, yuan } from '@/contract/money'
import { purchase_return_bill_status, type PurchaseLineReturnRow, type PurchaseReturnBill, RETURN_BILL } from '@/contract/purchase-returns'
import { countedIn } from '@/contract/purchasing'
import { refundText } from '../books/returns'
import { supplierNow } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import type { Records } from '../core/store'
import { baseUnitOf } from '../purchasing/lines'
import { suppliersOf } from '../purchasing/rows'
import { PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { batchesOf, beyondOf, lessThanPaid } from './bought'
import { refundOf as refundOfLine } from './line-returns'
import { linesOf, refundOf } from './road'
import type { PurchaseLineReturn, ReturnBill, ReturnBillLine } from './tables'

/** With how much less than was paid for the goods, so that whoever decides reads it. */
export function refundName(records: Records, bill: ReturnBill, lines: ReturnBillLine[]) {
  const booked = bill.status === RETURN_BILL.shipped && { kind: 'purchaseReturnBill' as const, id: bill.id }
  const refund = refundText(records, 'supplier', bill, () => refundOf(records, bill, lines), booked)
  return [refund, !bill.opening && lessThanPaid(records, bill, lines)].filter(Boolean).join('，')
}

export function billRows(records: Records, bills: ReturnBill[]): PurchaseReturnBill[] {
  const lines = linesOf(
    records,
    bills.map(({ id }) => id),
  )
  const users = suppliersOf(records, bills)
  const warehouses = new Map(records.find(Warehouses).map(({ w_id, w_name }) => [w_id, w_name]))
  return bills.map((bill) => {
    const goods = lines.filter((line) => line.bill_id === bill.id)
    const suppliers_name = supplierNow(records, bill)
    const { id, order_sn, suppliers_id, tax_rate, back_type, pay_name, purchase_note, contract } = bill
    const { audit_user, audit_remarke, add_time, end_time, shipping_name, invoice_no } = bill
    return {
      id,
      order_sn,
      suppliers_id,
      suppliers_name,
      tax_rate,
      back_type,
      pay_name,
      purchase_note,
      contract,
      audit_user,
      audit_remarke,
      add_time,
      end_time,
      shipping_name,
      invoice_no,
      state: bill.status,
      status: purchase_return_bill_status[bill.status],
      change_waits: bill.apply_edit === CHANGE_WISH.waits ? 1 : 0,
      users: users.get(suppliers_id) ?? { suppliers_id, suppliers_name, phone: '' },
      goods_amount: yuan(-bill.order_amount - bill.tax),
      tax: yuan(bill.tax),
      totalAmount: yuan(-bill.order_amount),
      suppliers_pay_id: bill.refund,
      refund_name: refundName(records, bill, goods),
      arrears_price: bill.stated_arrears,
      salesman: bill.user_name,
      order_goods: goods.map((line) => ({
        id: line.id,
        goods_id: line.goods_id,
        goods_name: line.goods_name,
        goods_thumb: line.goods_thumb,
        goods_attr_value: line.attr_value || 'null',
        back_number: line.quantity,
        unit: line.unit,
        shop_price: priceText(line.price),
        zekou_price: line.rate,
        total_price: yuan(line.amount),
        w_name: warehouses.get(line.wid) ?? '',
        goods_lot_number: batchesOf(records, line),
        purchase_sn: line.purchase_sn,
        beyond: beyondOf(line),
        note: line.note,
      })),
    }
  })
}

export function lineReturnRow(records: Records, asked: PurchaseLineReturn): PurchaseLineReturnRow {
  const { id, order_sn, order_id, apply_remarke, user_name, add_time } = asked
  const [order, line] = [records.need(PurchaseOrders, order_id), records.need(PurchaseLines, asked.line_id)]
  const { number, unit } = countedIn(asked.quantity, { ...line, base_unit: baseUnitOf(records, line) })
  return {
    id,
    back_id: id,
    order_sn,
    order_id,
    purchase_sn: order.order_sn,
    suppliers_name: supplierNow(records, order),
    goods_name: line.goods_name,
    goods_attr: line.attr_value,
    back_number: number,
    unit,
    back_price: yuan(asked.amount + asked.tax),
    refund_name: refundText(
      records,
      'supplier',
      asked,
      () => refundOfLine(asked),
      asked.status !== DECISION.waits && { kind: 'purchaseLineReturn', id },
    ),
    apply_remarke,
    user_name,
    add_time,
    is_back: asked.status,
    answer: asked.answer ?? '',
  }
}
