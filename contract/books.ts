// The documents that book stock, debts, money and trade. docs/books.md says what each of them books.
import type { Reviewed } from './envelope'
import type { StockBillType } from './warehouses'

/** Whom the company deals with. Debts, payments and forms work alike on both sides. */
export type Side = 'customer' | 'supplier'

export type TradeKind = 'online' | 'offline' | 'repair' | 'purchase'
export const SELLING: TradeKind[] = ['online', 'offline', 'repair']
export const OFFLINE: TradeKind[] = ['offline', 'repair']

interface BillTraits {
  /** what the logs call it */
  name: string
  /** the kind of its stock movements */
  stock?: StockBillType
  /** the trade that it counts for; with `back` it is a return and counts below 0 */
  trade?: TradeKind
  back?: true
  /** what it books on a debt stands on no document that could be settled */
  loose?: true
}

const KINDS = {
  salesOrder: { name: '销售单', stock: 8, trade: 'offline' },
  salesLineReturn: { name: '销售退货', stock: 1, trade: 'offline', back: true },
  salesReturnBill: { name: '销售退货单', stock: 4, trade: 'offline', back: true },
  onlineOrder: { name: '线上订单', stock: 9, trade: 'online' },
  onlineRefund: { name: '线上退款', stock: 3, trade: 'online', back: true },
  afterSale: { name: '线上售后', stock: 3, trade: 'online', back: true },
  exchange: { name: '换货发出', stock: 9, trade: 'online' },
  repairOrder: { name: '维修单', stock: 11, trade: 'repair' },
  purchaseOrder: { name: '采购单', stock: 2, trade: 'purchase' },
  purchaseLineReturn: { name: '采购退货', stock: 10, trade: 'purchase', back: true },
  purchaseReturnBill: { name: '采购退货单', stock: 7, trade: 'purchase', back: true },

  warehousing: { name: '产品入库', stock: 5 },
  picking: { name: '领料', stock: 12 },
  pickingReturn: { name: '退料', stock: 13 },
  transfer: { name: '调拨', stock: 16 },
  count: { name: '盘点', stock: 17 },
  repairStockIn: { name: '维修入库', stock: 18 },

  receiptForm: { name: '收款', loose: true },
  paymentForm: { name: '付款', loose: true },
  customerPayment: { name: '客户付款', loose: true },
  supplierPayment: { name: '供货商付款', loose: true },
  discount: { name: '折扣调整' },
  openingDebt: { name: '期初欠款', loose: true },
  expense: { name: '费用', loose: true },
  accountOpening: { name: '账户期初' },
  pettyCash: { name: '备用金' },
  moneyRequest: { name: '审批付款' },
  dealerPayment: { name: '经销商付款' },
} satisfies Record<string, BillTraits>

export type BillKind = keyof typeof KINDS
export const BILL_KINDS: Record<BillKind, BillTraits> = KINDS

/** Where a request or a document stands that somebody passes or refuses. */
export const DECISION = { waits: 0, passed: 1, refused: -1 } as const
export type Decision = (typeof DECISION)[keyof typeof DECISION]

/** A wish to change a document that finance has passed. */
export const CHANGE_WISH = { none: 0, waits: 1, granted: 2 } as const
export type ChangeWish = (typeof CHANGE_WISH)[keyof typeof CHANGE_WISH]

/**
 * Granted, a document waits for its writer. It stays as it was decided, in the books and out of the queues, until it is saved: only that
 * takes it out of the books and sends it to finance anew.
 */
export const isGivenBack = ({ apply_edit }: { apply_edit?: ChangeWish }) => apply_edit === CHANGE_WISH.granted
export const GIVEN_BACK = '财务已同意，请修改后提交'
/** What nobody can edit leaves the books instead, and is entered anew: what a question says of it, and what is said afterwards. */
export const CLOSES = '作废，需要重新录入'
export const CLOSED = '已作废，请重新录入'
export const closedText = (remark = '') => [`财务已同意修改，${CLOSED}`, remark].filter(Boolean).join('：')

/** What finance said to such a wish: "已拒绝：货已装车". Empty before it has. */
export function answerText(request?: { status: Decision; audit_remarke: string }): string {
  if (!request?.status) return ''
  const { status, audit_remarke } = request
  return [status === DECISION.passed ? '已同意' : '已拒绝', audit_remarke].filter(Boolean).join('：')
}

/** A receipt or payment form that was refused or reversed, and what its document says of it. */
export interface UndoneForm {
  id: number
  text: string
}

/** A document that waits for finance, on either side. */
export interface ReviewRow extends Reviewed {
  id: number
  /** a code of `REVIEW_TYPE` */
  type: 1 | 2 | 3 | 4
  /** the document that it is about */
  order_id: number
  order_sn: string
  user_name: string
  add_time: string
  order_amount: string
  goods_names: string
  note: string
  /** on an order: what it moves at once and on which account, or that it is owed */
  pays?: string
  /** on a return bill: how it is settled, with the money that passing it pays back */
  refund_name?: string
  /** on a return bill: goods and quantities beyond what was sold or bought and can still come back */
  beyond?: string[]
}
export const REVIEW_TYPE = { order: 1, returnBill: 2, orderChange: 3, returnBillChange: 4 } as const
