import type { ChangeWish, Decision } from '@/contract/books'
import type { ReturnBillState, SupplierRefund } from '@/contract/purchase-returns'
import type { Settling } from '../books/settlement'
import { FIRST_BILL } from '../books/tables/settlement'
import { renamedTo } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { among, kind } from '../core/store'
import type { BillLine } from '../sales-returns/tables'

/** So many of one line of an arrived order go back. It is booked on that order. */
export interface PurchaseLineReturn {
  id: number
  /** the lines of one request share their number */
  order_sn: string
  status: Decision
  order_id: number
  line_id: number
  /** in the line's unit */
  quantity: number
  /** fen; settled when it is agreed to */
  amount: number
  tax: number
  /** the account that gets the money, 0 where it is set off */
  account_id: number
  apply_remarke: string
  /** why it was refused */
  answer?: string
  user_name: string
  add_time: string
}

export const PurchaseLineReturns = kind<PurchaseLineReturn>('purchase_line_returns')({
  label: '退货申请',
  columns: { status: 'whole', order_id: 'whole' },
  indexes: [['status'], ['order_id', 'status']],
})

/** A purchase return bill. Once shipped it is a credit: `order_amount`, lines and tax, is fen below 0. */
export interface ReturnBill extends Settling {
  id: number
  order_sn: string
  status: ReturnBillState
  /** the goods had gone before the company moved in: only the debt changes, and nothing is shipped */
  opening?: boolean
  suppliers_id: number
  /** as they were when it was written, to search by */
  suppliers_name: string
  goods_names: string
  user_id: number
  user_name: string
  add_time: string
  /** when somebody wrote it, whatever day it bears; bills of earlier versions lack this */
  written_at?: string
  end_time: string

  /** percent, and fen above 0 */
  tax_rate: string
  tax: number
  refund: SupplierRefund
  back_type: number
  pay_name: string
  /** the account that gets the money, 0 where it is set off */
  account_id: number
  /** fen: the most that goes back in money, where its writer was told that it is not all */
  cash_back?: number
  /** what the form sent as `arrears_price`; only stored */
  stated_arrears: string
  purchase_note: string
  contract: string

  audit_user: string
  audit_remarke: string
  /** the wish to have a passed bill decided anew, and its reason */
  apply_edit: ChangeWish
  apply_note: string
  shipping_id: number
  shipping_name: string
  invoice_no: string
}

export const PurchaseReturnBills = kind<ReturnBill>('purchase_return_bills')({
  reviewed: true,
  label: '退货单',
  firstId: FIRST_BILL,
  columns: {
    order_sn: 'text',
    status: 'whole',
    apply_edit: 'whole',
    suppliers_id: 'whole',
    suppliers_name: 'text',
    goods_names: 'text',
    user_id: 'whole',
    add_time: 'text',
    open: 'whole',
  },
  called: { suppliers_id: [Suppliers, 'suppliers_name'] },
  present: { goods_names: (word) => ({ id: among(PurchaseReturnLines, 'bill_id', renamedTo(word)) }) },
  indexes: [['status', 'add_time'], ['apply_edit', 'add_time'], ['suppliers_id', 'add_time', 'id', 'open'], ['add_time']],
})

/** A goods line as on the bills of customers, without batch and sale. Here the goods leave their stock row. */
export interface ReturnBillLine extends Omit<BillLine, 'lot_id' | 'lot_number' | 'sold_id' | 'sale_sn' | 'last_price' | 'claims'> {
  /** the purchase line that goes back, 0 for none, and the number of its order */
  line_id: number
  purchase_sn: string
  /** the purchase lines that it counts against, also where it names none; bills of earlier versions lack them */
  claims?: Claim[]
}

export interface Claim {
  line_id: number
  /** in the unit of the purchase line, and in base units */
  quantity: number
  pieces: number
}

export const PurchaseReturnLines = kind<ReturnBillLine>('purchase_return_lines')({
  namesGoods: true,
  columns: { bill_id: 'whole', goods_attr: 'whole' },
  indexes: [['bill_id'], ['goods_attr']],
})
