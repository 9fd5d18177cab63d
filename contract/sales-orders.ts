// Staff-entered sales orders: what passes between the forms, the lists and the service.
import type { ChangeWish, Decision, ReviewRow, UndoneForm } from './books'
import type { Reviewed } from './envelope'
import type { Shelf } from './goods'
import { addNumbers, lineAmount, sumOf, toFen, yuan } from './money'
import { type States, withTones } from './states'
import { writeList } from './underscore-list'

export const OFFLINE_ORDER_STATUS = { '-1': '已拒绝', 0: '计划单', 1: '待审核', 2: '待发货', 3: '已发货', 4: '已完成' } as const
export const ORDER_STATE = { refused: -1, plan: 0, waits: 1, passed: 2, shipped: 3, done: 4 } as const
export type OrderState = (typeof ORDER_STATE)[keyof typeof ORDER_STATE]

/** Finance has passed it: it is in the books. */
export const isSold = (state: OrderState) => state >= ORDER_STATE.passed
export const isShipped = (state: OrderState) => state >= ORDER_STATE.shipped
/** Its goods are spoken for, and have not left yet. */
export const holdsGoods = (state: OrderState) => state === ORDER_STATE.waits || state === ORDER_STATE.passed

/** How a state shows, wherever an order appears. */
export const ORDER_TAGS = withTones(OFFLINE_ORDER_STATUS, {
  [ORDER_STATE.refused]: 'bad',
  [ORDER_STATE.waits]: 'wait',
  [ORDER_STATE.passed]: 'wait',
  [ORDER_STATE.done]: 'good',
})

export const orderTag = ({ order_status_id, came_back }: Pick<OfflineOrderRow, 'order_status_id' | 'came_back'>): States[number] =>
  came_back ? { name: '已退货', tone: 'off' } : ORDER_TAGS[order_status_id]!

/** Settlement: paid at once, or owed. */
export const CASH_TYPE = { paid: 1, owed: 2 } as const
export const CASH_TYPES = [
  { value: CASH_TYPE.paid, name: '现结' },
  { value: CASH_TYPE.owed, name: '赊账' },
] as const

/** How an order or a refund is paid. Receipt forms write the same ways as "cash", "draft" and "transfer". */
export const CASH_WAY = { cash: '1', draft: '2', transfer: '3' } as const
export const CASH_WAYS = [
  { value: CASH_WAY.cash, name: '现金类', receipt: 'cash' },
  { value: CASH_WAY.draft, name: '汇票类', receipt: 'draft' },
  { value: CASH_WAY.transfer, name: '转账类', receipt: 'transfer' },
] as const

export const REFUND = { paidBack: '1', setOff: '5' } as const
export const REFUND_KINDS = [
  { value: REFUND.paidBack, name: '退还现款' },
  { value: REFUND.setOff, name: '冲抵往来' },
] as const

export const RECEIPT_KINDS = ['应收款', '预收款', '预收冲应收'] as const

/**
 * The fields of a goods line on the wire. `place` is the stock row for a new order; saved lines add `id`: the order
 * line's own, or the stock row of a line that the form added.
 */
export const LINE_FIELDS = [
  'goods_id',
  'piece_number',
  'rate',
  'goods_attr',
  'attr_value',
  'model',
  'place',
  'unit_price',
  'lot_number_id',
  'isgift',
] as const
export const SAVED_LINE_FIELDS = [...LINE_FIELDS, 'id'] as const

export type SalesGoodsLine = Record<(typeof LINE_FIELDS)[number], string | number> & { id?: string | number }

/** Goods lines as one text: ten fields a line for a new order, eleven for a stored one. */
export const writeOrderLines = (lines: readonly SalesGoodsLine[], stored = false): string =>
  writeList(lines.map((line) => (stored ? SAVED_LINE_FIELDS : LINE_FIELDS).map((field) => line[field])))

/** What the lines come to, in fen. A line that cannot be read counts 0. */
export const linesTotal = (lines: readonly Pick<SalesGoodsLine, 'piece_number' | 'unit_price' | 'rate'>[]): number =>
  sumOf(lines, (line) => lineAmount(line.piece_number, line.unit_price, line.rate))

/** One goods line to be returned. Without refund kind and warehouse it means the whole line. */
export interface ReturnLine {
  id: number | string
  quantity: string
  price: string
  back_type?: string
  warehouse_id?: string | number
  cash_way?: string
  account?: string
}

/** The last field is an account's name, which may hold "_" itself. */
export const readReturnLines = (text: string): ReturnLine[] =>
  text.split(',').flatMap((record) => {
    if (!record) return []
    const [id = '', quantity = '', price = '', back_type, warehouse_id, cash_way, ...account] = record.split('_')
    return [{ id, quantity, price, back_type, warehouse_id, cash_way, account: account.join('_') }]
  })

/** A returned line with its seven fields; the account keeps its "_". */
export const writeReturnLine = ({ id, quantity, price, back_type = '', warehouse_id = '', cash_way = '', account = '' }: ReturnLine) =>
  [id, quantity, price, back_type, warehouse_id, cash_way, account.replaceAll(',', '，')].join('_')

/** A goods line of an order as the service returns it. People decide about its returns. */
export interface OrderGoodsLine extends Reviewed {
  id: number
  goods_id: number
  goods_name: string
  /** specification text */
  goods_attr: string
  goods_attr_id: number
  goods_number: number
  shop_price: string
  /** percent, 100 for no discount */
  zekou: string
  note: string
  wid: number
  /** the name of its warehouse, where that is not the order's */
  w_name: string
  /** the latest return request: 0 waits, 1 agreed, -1 refused; null without one */
  is_back: Decision | null
  /** how many came back already, agreed or asked for */
  back_number: number
  /** how many of these wait for finance, on a return bill or by the line */
  returning: number
  is_warranty: 0 | 1
  goods_thumb: string
  old_unit_price: string
  unit: string
  isgift: 0 | 1
  instorage_log_id: number
  goods_lot_number: string
  /** how many of them are no longer there of that batch, while the order has not been shipped */
  lot_lacks: number
  last_price: string
  /** on the order's own page and in its form */
  shelf?: Shelf
}

type SoldLine = Pick<OrderGoodsLine, 'shop_price' | 'zekou' | 'back_number'>

/** What the customer paid for one, discount taken off, in fen. */
export const soldPrice = ({ shop_price, zekou }: Omit<SoldLine, 'back_number'>) => lineAmount(1, shop_price, zekou)

/**
 * What goods of a line are worth when they come back, in fen. At the price that they were sold for, all parts of a line
 * together are worth the line, however they were rounded.
 */
export function returnAmount(line: SoldLine, quantity: unknown, price: unknown = yuan(soldPrice(line))): number {
  if (toFen(price) !== soldPrice(line)) return lineAmount(quantity, price)
  const worth = (count: number) => lineAmount(count, line.shop_price, line.zekou)
  return worth(addNumbers(line.back_number, quantity)) - worth(line.back_number)
}

interface OrderCustomer {
  customer_id: number
  name: string
  mobile_phone: string
  address: string
  arrears_price: string
  advance_price: string
}

/** An order in a list. Amounts are yuan texts. */
export interface OfflineOrderRow extends Reviewed {
  id: number
  order_sn: string
  order_status: string
  order_status_id: OrderState
  add_time: string
  order_amount: string
  pay_type: string
  payment_method_content: string
  shipping_fee: string
  /** who wrote the order, by name */
  user_id: string
  /** 0 while no change request stands on the order, 1 while it waits, 2 once it may be changed */
  apply_edit: ChangeWish
  /** what has to be known before it is shipped, such as that the customer does not want it any more; empty for nothing */
  warning: string
  /** who asked for it, and why */
  change_reason: string
  /** what finance remarked when it decided, and why it refused a change */
  audit_note: string
  refused_change: string
  back_count: number
  /** 1 where the customer has none of its goods any more */
  came_back: 0 | 1
  note: string
  total_num: number
  customers?: OrderCustomer
  /** 1 when nothing is owed any more */
  confirm_pay: 0 | 1
  arrears_price: string
  cash_price: string
  /** money that came in with the order, and its account: both leave the books when the order is deleted or changed. Empty for none */
  paid_at_once: string
  back_price: string
  /** not 0 while a receipt form with this order waits for review */
  two_pay: 0 | 1
  /** the receipt form that came to nothing, while nobody has collected anew */
  undone_form?: UndoneForm
  /** how many lines it has: of a very long order, lists have only the first */
  goods_count: number
  goods_info: OrderGoodsLine[]
}

/** What is stored of an order as forms send it. */
export interface OrderTerms {
  /** as of the last save */
  customer_name: string
  contacts: string
  mobile_phone: string
  address: string
  invoice_no: string
  send_time: string
  /** 1 paid at once, 2 on credit */
  cash_type: 0 | 1 | 2
  pay_account: string
  pay_period: string
  tax_rate: string
  print_title: string
  bill_title_marke: string
  bill_marke: string
  invoice_type: string
  customer_agent: string
  buyer_name: string
  project: string
  /** ids of sales contracts, comma list */
  contract_sn: string
  no_audit: 0 | 1
  /** ids of the salesmen, comma list */
  salesman_id: string
  /** what finance wrote when it decided */
  audit_note: string
}

/** The whole order: what a form needs to send it back unchanged. */
export interface OrderDetail extends OrderTerms, OfflineOrderRow {
  customerid: number | ''
  shipping_id: number | ''
  /** the shipping point's name, and that of its kind */
  logistics: string
  shipping_kind: string
  wid: number | ''
  w_name: string
  cash_way: string
  contracts: { id: number; contract_sn: string; contract_name: string }[]
  /** let off beside what was paid */
  discount_price: string
  self_shipping_fee: string
  advance_price: string
  is_plan: 0 | 1
  /** of a plan: the time that somebody chose for it, else empty */
  chosen_time: string
  /** what finance last said to a wish to change it */
  change_answer: string
  /** names joined by "、", and as records */
  salesman_name: string
  salesmen: { id: number; name: string }[]
}

/**
 * The kinds of documents that a receipt form settles, by their code, each with the request key that carries them. The
 * company owes the customer for some of them: their amounts are negative.
 */
export const SETTLED_KINDS = {
  1: { name: '销售开单', list: 'pay_list' },
  2: { name: '销售退货开单', list: 'back_list' },
  3: { name: '线上订单', list: 'online_pay_list' },
  4: { name: '维修', list: 'repair_list' },
  5: { name: '租赁', list: 'lease_list' },
  6: { name: '租赁押金', list: 'lease_deposit' },
  7: { name: '租赁退款', list: 'deposit_back' },
} as const
type SettledType = keyof typeof SETTLED_KINDS

/** A document with something left to settle. Amounts are yuan texts. */
export interface OpenDocument {
  id: number
  type: SettledType
  order_sn: string
  add_time: string
  order_amount: string
  /** settled so far, returned so far, and what is left */
  cash_price: string
  back_price: string
  arrears_price: string
  /** not 0 while another receipt form holds it, and the number of that */
  two_pay: 0 | 1
  undone_form?: UndoneForm
  form_sn?: string
  /** ids, comma list, and the name of the first */
  salesman_id: string
  salesman_name: string
  contract_sn: string
  pay_period: string
}

/** A sales document that waits for finance. */
export interface SalesReviewRow extends ReviewRow {
  customer_name: string
}
