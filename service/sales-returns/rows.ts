// Returns as lists and details show them.
import { CHANGE_WISH, DECISION, isGivenBack } from '@/contract/books'
import { plainNumber, yuan } from '@/contract/money'
import { REFUND_KINDS } from '@/contract/sales-orders'
import { BILL_REFUND, BILL_REFUNDS, type BillGoods, type LineReturnRow, type SalesReturnBill } from '@/contract/sales-returns'
import { refundText, SET_OFF } from '../books/returns'
import { customerNow } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import { revisionOf } from '../core/revisions'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { billOfReturn, refundOf as refundOfLine } from '../sales-orders/returns'
import type { LineReturn } from '../sales-orders/tables'
import { beyondOf, lessThanPaid, linesOf, refundOf } from './lines'
import { type BillLine, type ReturnBill, ReturnBills } from './tables'

/**
 * Warehouses are read once into a map and the returned function only looks names up, so a long
 * list does not read them again for every row. An id without a warehouse gives an empty name.
 */
function warehouseNames(records: Records) {
  const names = new Map(records.find(Warehouses).map(({ w_id, w_name }) => [w_id, w_name]))
  return (wid: number) => names.get(wid) ?? ''
}

/**
 * Several names change meaning on the way out: `order_id` holds the bill's id, `goods_attr` the
 * attribute's text, and `goods_attr_id` what the line itself keeps as `goods_attr`. `wid` is the
 * stock row, while `w_id` is the warehouse, the one that `w_name` has to belong to. A line without
 * a `sold_id` sends an empty string in `oog_id`.
 */
const goodsRow = (line: BillLine, { is_back }: ReturnBill, w_name: string): BillGoods => ({
  id: line.id,
  order_id: line.bill_id,
  goods_id: line.goods_id,
  goods_name: line.goods_name,
  goods_thumb: line.goods_thumb,
  goods_attr: line.attr_value,
  goods_attr_id: line.goods_attr,
  goods_number: line.quantity,
  unit: line.unit,
  product_ratio: plainNumber(line.unit_ratio),
  // at least to the fen, and with every digit that was typed
  shop_price: /\.\d{3}/.test(line.price) ? line.price : Number(line.price).toFixed(2),
  zekou: line.rate,
  total_price: yuan(line.amount),
  note: line.note,
  wid: line.stock_id,
  w_id: line.wid,
  w_name,
  instorage_log_id: line.lot_id,
  goods_lot_number: line.lot_number,
  oog_id: line.sold_id || '',
  sale_sn: line.sale_sn,
  last_price: line.last_price,
  beyond: beyondOf(line),
  is_back,
})

/** Refused, a return says what was asked for. */
export const refundName = (records: Records, bill: ReturnBill, lines: BillLine[]) =>
  bill.is_back === DECISION.refused
    ? BILL_REFUNDS.find(({ value }) => value === bill.refund)!.name
    : refundText(
        records,
        'customer',
        bill,
        () => refundOf(records, bill, lines),
        bill.is_back === DECISION.passed && { kind: 'salesReturnBill', id: bill.id },
      )

/** A refund with how much less it is than what was paid for the goods, for whoever decides. */
export const withLess = (records: Records, refund: string, lines: BillLine[]) =>
  [refund, lessThanPaid(records, lines)].filter(Boolean).join('，')

/**
 * The lines of all bills are fetched in one call and then handed out by `bill_id`, so the rows
 * keep the order of the bills passed in.
 */
export function billRows(records: Records, bills: ReturnBill[]): SalesReturnBill[] {
  const lines = linesOf(
    records,
    bills.map(({ id }) => id),
  )
  const warehouse = warehouseNames(records)
  const grouped = bills.map((bill) => [bill, lines.filter(({ bill_id }) => bill_id === bill.id)] as const)
  return grouped.map(([bill, goods]) => {
    // Kept bare here because the next line compares it with `SET_OFF`. `withLess` may append a
    // remark, so it is applied only while the row is built.
    const refund_name = refundName(records, bill, goods)
    // Null where the refund is set off or the bill was refused, else the decision itself.
    // `paid_back` below is filled only when this is truthy, so a set-off refund does not show up
    // as money paid back.
    const confirm_pay = refund_name === SET_OFF || bill.is_back === DECISION.refused ? null : bill.is_back
    // The total is shown with its stored sign turned round. `arrears_price` carries that amount
    // only for a bill that is set off, and 0 otherwise. `pay_type` relies on `refund` being one of
    // `BILL_REFUNDS`; a value not listed there would throw.
    return {
      id: bill.id,
      revision: revisionOf(ReturnBills, bill),
      order_sn: bill.order_sn,
      status: bill.status,
      is_back: bill.is_back,
      given_back: isGivenBack(bill) ? 1 : 0,
      customerid: bill.customer_id,
      contacts: customerNow(records, bill),
      order_contacts: bill.order_contacts,
      mobile_phone: bill.mobile_phone,
      address: bill.address,
      salesman_id: bill.salesman_id || '',
      salesman_name: records.get(Accounts, bill.salesman_id)?.user_name ?? '',
      user_name: bill.user_name,
      add_time: bill.add_time,
      note: bill.note,
      audit_note: bill.audit_note ?? '',
      tax_rate: bill.tax_rate,
      bill_title_marke: bill.bill_title_marke,
      pay_type: BILL_REFUNDS.find(({ value }) => value === bill.refund)!.word,
      back_type: bill.back_type,
      pay_name: bill.pay_name,
      order_amount: yuan(-bill.order_amount),
      refund_name: withLess(records, refund_name, goods),
      arrears_price: yuan(bill.refund === BILL_REFUND.setOff ? -bill.order_amount : 0),
      confirm_pay,
      paid_back: confirm_pay ? refund_name : '',
      order_goods: goods.map((line) => goodsRow(line, bill, warehouse(line.wid))),
    }
  })
}

/**
 * The counterpart of `billRows` for returns of single order lines. Their decision stands in
 * `status`, where a bill has it in `is_back`, so the row's `is_back` is filled from `status`.
 */
export function lineReturnRows(records: Records, returns: LineReturn[]): LineReturnRow[] {
  const warehouse = warehouseNames(records)
  return returns.map((each) => {
    const isPassed = each.status === DECISION.passed
    // Refused, a return shows the kind of refund it asked for. Otherwise `refundText` works from
    // the refund itself, and is given the return's bill only once it has passed; until then the
    // last argument is `false`.
    const refund_name =
      each.status === DECISION.refused
        ? REFUND_KINDS.find(({ value }) => value === each.back_type)!.name
        : refundText(records, 'customer', each, () => refundOfLine(each), isPassed && billOfReturn(each))
    return {
      id: each.id,
      order_id: each.order_id,
      order_sn: each.order_sn,
      add_time: each.add_time,
      contacts: customerNow(records, each),
      goods_name: each.goods_name,
      goods_attr: each.attr_value,
      back_number: each.quantity,
      order_amount: yuan(each.amount),
      refund_name,
      paid_back: isPassed && refund_name !== SET_OFF ? refund_name : '',
      w_name: warehouse(each.wid),
      apply_remarke: each.apply_remarke,
      user_name: each.user_name,
      is_back: each.status,
      change_waits: each.apply_edit === CHANGE_WISH.waits ? 1 : 0,
      answer: each.answer ?? '',
    }
  })
}
