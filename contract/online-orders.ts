// Orders that members place in the web shop, and what members ask for and say about them afterwards.
import { type State, withTones } from './states'

export const ONLINE_STATE = { unpaid: 1, paid: 2, confirmed: 3, shipped: 4, done: 5, cancelled: 6, invalid: 7 } as const
export type OnlineState = (typeof ONLINE_STATE)[keyof typeof ONLINE_STATE]
export const online_order_status: Record<OnlineState, string> = {
  1: '待付款',
  2: '待确认',
  3: '待发货',
  4: '待收货',
  5: '已完成',
  6: '已取消',
  7: '无效',
}
export const ONLINE_TAGS = withTones(online_order_status, { 1: 'wait', 2: 'wait', 3: 'wait', 5: 'good', 6: 'off', 7: 'off' })

/** From its payment on an order is in the books, also when it was refunded since. */
export const isOnlineSale = (state: OnlineState) => state >= ONLINE_STATE.paid && state <= ONLINE_STATE.done
export const holdsOnlineGoods = (state: OnlineState) => state === ONLINE_STATE.paid || state === ONLINE_STATE.confirmed

/** The `audit_status` of a decision on a refund. */
export const REFUND_DECISION = { agree: '1', refuse: '-1' } as const

/** The `shipping_type` of goods that are fetched: they need no waybill. */
export const PICKED_UP = 1

export const invoice_type_list = { normal_invoice: '普通发票', vat_invoice: '增值税专票' } as const
export const inv_payee_type_list = { individual: '个人', unit: '单位' } as const

/** All of it is text, and any of it may be empty. */
export const NO_INVOICE = {
  inv_type: '',
  inv_payee_type: '',
  inv_payee: '',
  vat_inv_taxpayer_id: '',
  inv_consignee_phone: '',
  inv_consignee_province: '',
  inv_consignee_city: '',
  inv_consignee_district: '',
  inv_consignee_address: '',
}
export type OnlineInvoice = typeof NO_INVOICE

/** With the region's names as one text. */
export type ShownInvoice = OnlineInvoice & { inv_region: string }

export interface OnlineOrderGoodsLine {
  /** one value under two names: lists read the first, details the second */
  id: number
  rec_id: number
  order_id: number
  goods_id: number
  goods_name: string
  /** the specification's text */
  goods_attr: string
  goods_thumb: string
  goods_price: string
  goods_number: string
  /** how many came back for their money */
  back_number: number
  /** the warehouse that it leaves from */
  w_id: number
  w_name: string
  is_warranty: 0 | 1
}

/** Amounts are yuan texts. `order_amount` is goods and freight, less `discount`, `bonus` and `integral_money`. */
export interface OnlineOrder {
  order_id: number
  order_sn: string
  order_status: OnlineState
  /** 1 once it was shipped */
  shipping_status: 0 | 1
  status_desc: string
  add_time: string
  /** the member */
  customer_name: string
  user_id: number
  users: { user_id: number; user_name: string }
  pay_name: string
  order_amount: string
  /** what came back so far */
  back_price: string
  shipping_fee: string
  /** paid in the web shop, and the part of it that came from the member's balance */
  money_paid: string
  surplus: string
  integral_money: string
  bonus: string
  discount: string
  /** above 0 while the member asks for a refund */
  refund_id: number
  refund_reason: string
  total_num: number
  goods_info: OnlineOrderGoodsLine[]
}

/** How goods went to a member, for an order or an exchange. All is empty until they have. */
export interface Dispatch {
  shipping_name: string
  invoice_no: string
  shipping_time: string
  self_shipping_fee: string
  note: string
  shipping_img: string
}

export interface Receiver {
  consignee: string
  mobile_phone: string
  address: string
}

export interface OnlineOrderDetail extends OnlineOrder, Receiver, Dispatch, ShownInvoice {
  goods_amount: string
  /** still to be collected from the customer that the member is */
  arrears_price: string
  pay_time: string
  /** the member's message */
  postscript: string
  froms: string
}

export interface ShippingTrace {
  shipping_type: number
  shipping_name: string
  invoice_no: string
  shipping_desc: string
  /** the latest first */
  list: { jobName: string; createDate: string }[]
}

/** `status_back` */
export const AFTER_SALE = { asked: 1, confirmed: 2, sentBack: 3, arrived: 4, passed: 5, refused: 6, cancelled: 7 } as const
export type AfterSaleState = (typeof AFTER_SALE)[keyof typeof AFTER_SALE]
export const after_sale_status: Record<AfterSaleState, string> = {
  1: '申请中',
  2: '已确认，待会员退货',
  3: '会员已退货，待审核',
  4: '退货已到，待审核',
  5: '已完成',
  6: '已拒绝',
  7: '已取消',
}
export const AFTER_SALE_TAGS = withTones(after_sale_status, { 1: 'wait', 3: 'wait', 4: 'wait', 5: 'good', 6: 'bad', 7: 'off' })
/** A passed exchange is not over before the member has got the new goods. */
export const afterSaleTag = ({ status_back, to_ship }: Pick<AfterSaleRequest, 'status_back' | 'to_ship'>): State =>
  to_ship ? { name: '待发出换货', tone: 'wait' } : (AFTER_SALE_TAGS[status_back] ?? AFTER_SALE_TAGS[AFTER_SALE.asked]!)

/** The member still has the goods. */
export const awaitsGoods = (state: AfterSaleState) => state === AFTER_SALE.asked || state === AFTER_SALE.confirmed
export const awaitsDecision = (state: AfterSaleState) => state < AFTER_SALE.passed

/** The list's filter counts otherwise: the states that each of its codes finds. The first one names it. */
export const after_sale_list_type: Record<string, AfterSaleState[]> = {
  1: [AFTER_SALE.asked],
  2: [AFTER_SALE.confirmed],
  3: [AFTER_SALE.sentBack, AFTER_SALE.arrived],
  4: [AFTER_SALE.passed],
  5: [AFTER_SALE.refused],
  6: [AFTER_SALE.cancelled],
}

export const AFTER_SALE_KINDS = { return: '退货退款', exchange: '换货' } as const
export type AfterSaleKind = keyof typeof AFTER_SALE_KINDS

export interface AfterSaleRequest {
  id: number
  apply_time: string
  order_sn: string
  user_name: string
  goods_name: string
  goods_attr_name: string
  price: string
  number: number
  type_desc: string
  /** what the goods cost him; the part of it that he is paid back, and what pays what the customer owes, or will owe */
  refund_amount: string
  paid_back: string
  credited: string
  reason: string
  status_back: AfterSaleState
  status_desc: string
  /** a passed exchange whose new goods have not left yet */
  to_ship: boolean
}

export interface AfterSaleGoodsLine {
  goods_id: number
  goods_name: string
  goods_attr: string
  goods_thumb: string
  back_goods_price: string
  back_goods_number: string
}

/** Receiver and invoice are those of the order, which `order_id` names. */
export interface AfterSaleDetail extends AfterSaleRequest, Receiver, Dispatch, ShownInvoice {
  order_id: number
  /** where the member wants the money */
  back_account: string
  action_note: string
  goods_info: AfterSaleGoodsLine[]
}

/** What a member thought of an order; scores go up to 5. */
export interface OrderComment {
  id: number
  order_id: number
  order_sn: string
  user_name: string
  add_time: string
  /** the score of all together */
  all_avg: string
  /** goods as described */
  desc: number
  server: number
  send: number
  shippingr: number
  /** 1 when everybody may read it */
  is_comment: number
}

/** What a member thought of one line of an order. */
export interface OrderReview {
  comment_id: number
  order_id: number
  user_name: string
  add_time: string
  ip_address: string
  goods_id: number
  goods_name: string
  goods_attr: string
  goods_thumb: string
  goods_price: string
  goods_number: number
  comment_rank: number
  comment_tag: string
  content: string
  shaidan: { image: string }[]
  reply: { content: string; user_name: string; add_time: string }[]
  /** 1 when the shop shows it */
  status: number
}

export interface Complaint {
  id: number
  order_id: number
  order_sn: string
  user_name: string
  consignee: string
  add_time: string
  complaints_status: string
  complaints_message: string
}

/** A complaint that the platform did not take up names nobody. */
export const COMPLAINT_DISMISSED = '未通过'

export interface ComplaintDetail extends Pick<
  OnlineOrderDetail,
  'goods_info' | 'shipping_fee' | 'pay_name' | 'order_sn' | 'add_time' | 'froms'
> {
  complaints_status: string
  status: string
  /** what all the goods cost */
  goods_refund: string
  users?: { user_name: string }
  complaints_time: string
  complaints_message: string
}

export interface SharedPost {
  id: number
  order_id: number
  user_name: string
  add_time: string
  title: string
  goods_name: string
  /** what the member earned with it */
  pay_points: number
  /** 1 when the shop shows it */
  is_status: number
  complaints_status?: string
}
