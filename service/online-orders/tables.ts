import type {
  AfterSaleKind,
  AfterSaleState,
  Complaint,
  OnlineInvoice,
  OnlineState,
  OrderComment,
  OrderReview,
  Receiver,
  SharedPost,
} from '@/contract/online-orders'
import type { Settling } from '../books/settlement'
import { kind } from '../core/store'

/** What staff said when they sent goods off. The freight, in fen, is only noted. */
export interface StoredDispatch {
  shipping_id: number
  shipping_type: number
  shipping_name: string
  invoice_no: string
  self_shipping_fee: number
  note: string
  shipping_img: string
  shipping_time: string
}

/** An order from the web shop. Amounts are fen; `order_amount` is lines and freight, less `discount`, `bonus` and `integral_money`. */
export interface WebOrder extends Receiver, Settling {
  order_id: number
  order_sn: string
  order_status: OnlineState
  add_time: string
  pay_time: string
  /** the member, and the customer that this was at the payment; 0 for none */
  user_id: number
  user_name: string
  customer_id: number
  /** who looked after that customer then; 0 for nobody */
  seller_id?: number
  postscript: string
  froms: string
  pay_name: string

  goods_amount: number
  shipping_fee: number
  discount: number
  bonus: number
  integral_money: number
  total_num: number
  /** what the platform took, the part of it from the member's balance, and what it has given back since */
  money_paid: number
  surplus: number
  paid_back: number

  /** the open request for a refund, 0 for none; `refunded` once one was agreed */
  refund_id: number
  refunded: 0 | 1
  dispatch?: StoredDispatch
  invoice: OnlineInvoice
}
export const OnlineOrders = kind<WebOrder>('online_orders')({
  id: 'order_id',
  label: '订单',
  columns: {
    order_sn: 'text',
    order_status: 'whole',
    add_time: 'text',
    user_id: 'whole',
    user_name: 'text',
    customer_id: 'whole',
    seller_id: 'whole',
    order_amount: 'whole',
    open: 'whole',
  },
  indexes: [
    ['order_status', 'add_time'],
    ['add_time', 'id', 'order_sn', 'customer_id', 'open'],
    ['user_id'],
    ['customer_id', 'add_time', 'id', 'open'],
    ['order_sn', 'seller_id'],
  ],
})

/** What describes the goods is kept as it was ordered. Ids stay far below those of sales lines: warranties name either. */
export interface OnlineLine {
  id: number
  order_id: number
  stock_id: number
  wid: number
  goods_id: number
  goods_name: string
  /** specification, and its text */
  goods_attr: number
  attr_value: string
  goods_thumb: string
  is_warranty: 0 | 1
  quantity: number
  /** fen, for one and for all */
  price: number
  amount: number
  /** how many came back for their money, and how many wait for that on return bills; lines of earlier versions lack these */
  returned: number
  returning?: number
}
export const OnlineLines = kind<OnlineLine>('online_lines')({
  label: '商品',
  columns: { order_id: 'whole', goods_id: 'whole', goods_attr: 'whole', quantity: 'real', amount: 'whole' },
  indexes: [['order_id'], ['goods_id'], ['goods_attr']],
})

/** A member wants the money of a whole order back. The order names it while it is open. */
export const RefundRequests = kind<{ id: number; order_id: number; reason: string; add_time: string }>('refund_requests')({
  columns: { order_id: 'whole' },
  indexes: [['order_id']],
})

/** A member sends goods of one line back, for their money or for new ones. */
export interface AfterSale {
  id: number
  order_id: number
  order_sn: string
  line_id: number
  user_name: string
  goods_name: string
  kind: AfterSaleKind
  quantity: number
  /** fen that the member gets back: the goods' price less their share of what was taken off the order; 0 for an exchange */
  amount: number
  reason: string
  back_account: string
  status_back: AfterSaleState
  action_note: string
  add_time: string
  dispatch?: StoredDispatch
}
export const AfterSales = kind<AfterSale>('after_sales')({
  label: '售后申请',
  columns: { order_id: 'whole', order_sn: 'text', goods_name: 'text', status_back: 'whole' },
  indexes: [['status_back'], ['order_id']],
})

const BY_ORDER = { columns: { order_id: 'whole' as const }, indexes: [['order_id' as const]] }

export const OrderComments = kind<OrderComment>('order_comments')()
export const GoodsReviews = kind<OrderReview>('goods_reviews')({ id: 'comment_id', label: '评价', ...BY_ORDER })
export const Complaints = kind<Complaint>('complaints')(BY_ORDER)
export const SharedPosts = kind<SharedPost>('shared_posts')()
