// Purchase orders: their codes, what they cost, and what passes between the forms, the lists and the service.
import type { ReviewRow, UndoneForm } from './books'
import type { Reviewed } from './envelope'
import { addNumbers, lineAmount, sumOf, yuan } from './money'
import { withTones } from './states'

export const PURCHASE_STATE = { plan: 0, waits: 1, refused: 2, passed: 3, arrived: 4 } as const
export type PurchaseState = (typeof PURCHASE_STATE)[keyof typeof PURCHASE_STATE]
export const PURCHASE_STATUS: Record<PurchaseState, string> = { 0: '计划中', 1: '未审核', 2: '未通过', 3: '待收货', 4: '已完成' }
export const PURCHASE_TAGS = withTones(PURCHASE_STATUS, { 1: 'wait', 2: 'bad', 4: 'good' })
/** `step` in the details of an order, by its state. */
export const PURCHASE_STEP: Record<PurchaseState, number> = { 0: 0, 1: 0, 2: 1, 3: 2, 4: 4 }
/** Until finance has decided, an order may be changed or deleted; afterwards finance must agree to reset it. */
export const isUndecided = (status: PurchaseState) => status === PURCHASE_STATE.plan || status === PURCHASE_STATE.waits
export const isResettable = (status: PurchaseState) => status === PURCHASE_STATE.refused || status === PURCHASE_STATE.passed
/** The filter for every state. */
export const ALL_PURCHASES = '-5'

/** `order_type`: when the goods go into stock. */
export const ARRIVES = { later: 1, whenPassed: 2, whenSaved: 3 } as const
export const PURCHASE_TYPES = [
  { value: ARRIVES.later, name: '正常下单(需要审核，到货入库)' },
  { value: ARRIVES.whenPassed, name: '审核后直接入库' },
  { value: ARRIVES.whenSaved, name: '免审入库' },
] as const

export const TAX_RATES = ['13', '9', '6', '3', '0']
export const INVOICE_TYPES = ['普票', '专票', '无'].map((name, at) => ({ value: at + 1, name }))

/** `pay_type`: paid when the goods arrive, or owed. */
export const PURCHASE_PAY = { atArrival: 1, owed: 2 } as const
export const PURCHASE_PAY_TYPES = [
  { value: PURCHASE_PAY.atArrival, name: '现金' },
  { value: PURCHASE_PAY.owed, name: '未付款' },
] as const

/** `suppliers_pay_id`, by which the classic forms say both: these two need no account. */
export const CLASSIC_PAY = { cash: 0, owed: 4 } as const

/** The fields of a goods line on the wire. */
export const PURCHASE_LINE_FIELDS = [
  'gid',
  'goods_attr',
  'number',
  'discount',
  'attr_value',
  'note',
  'wid',
  'lot_number',
  's_price',
  'give',
  'unit',
  'unit_ratio',
  'q_number',
  'cost_price',
] as const
export type PurchaseOrderLine = Record<(typeof PURCHASE_LINE_FIELDS)[number], string | number>

/** A part of an arrival on the wire: so many of this line go into that warehouse. */
export const ARRIVAL_FIELDS = ['line_id', 'wid', 'quantity'] as const

type PricedLine = Pick<PurchaseOrderLine, 'number' | 's_price' | 'discount' | 'give'>

/** In fen; a gift costs nothing. */
export const purchaseLineAmount = ({ number, s_price, discount, give }: PricedLine) =>
  Number(give) ? 0 : lineAmount(number, s_price, discount)

/** The tax on an amount, both in fen. */
export const taxOn = (amount: number, tax_rate: unknown) => lineAmount(1, yuan(amount), tax_rate)

/** A purchase costs its lines, the tax on them and the freight. All in fen. */
export function purchaseAmounts(lines: readonly PricedLine[], tax_rate: unknown, shipping_fee: number) {
  const goods_amount = sumOf(lines, purchaseLineAmount)
  const tax = taxOn(goods_amount, tax_rate)
  return { goods_amount, tax, order_amount: goods_amount + tax + shipping_fee }
}

/** What is stored of an order as forms send it. */
export interface PurchaseTerms {
  suppliers_id: number
  /** a colleague, 0 for none */
  buyer_id: number
  order_type: (typeof ARRIVES)[keyof typeof ARRIVES]
  /** percent, as typed */
  tax_rate: string
  /** 1 普票, 2 专票, 3 无; 0 where a classic form wrote it */
  invoice_type: number
  pay_type: (typeof PURCHASE_PAY)[keyof typeof PURCHASE_PAY]
  /** 1 cash, 2 draft, 3 transfer; with the number of the draft or the account */
  pay_way: '' | '1' | '2' | '3'
  pay_account: string
  /** the same as the classic forms say it: 0 cash, 1 WeChat, 2 Alipay, 3 bank, 4 on credit; null from the other forms */
  suppliers_pay_id: number | null
  /** how it is paid, in words */
  suppliers_pay_name: string
  pay_period: string
  add_time: string
  purchase_note: string
  bill_marke: string
  print_title: string
  /** comma list */
  contract_sn: string
  /** address of a contract's picture */
  contract: string
  /** the batch of lines that name none */
  lot_number: string
  /** a shipping point, which only the classic forms ask for; 0 for none */
  shipping_id: number
  /** the direct-purchase order that it follows, 0 for none */
  scm_order_id: number
}

/** A goods line as the service returns it. */
export interface PurchaseListLine {
  id: number
  goods_id: number
  goods_name: string
  goods_thumb: string
  goods_attr_id: number
  /** specification text: empty for none in the first, "null" in the second */
  goods_attr: string
  goods_attr_value: string
  /** in the line's unit, as are the prices */
  number: number
  /** went back, waits to, and may still be asked to */
  back_number: number
  returning_number: number
  is_back_number: number
  unit: string
  /** so many of the base unit are one of it */
  unit_ratio: number
  base_unit: string
  shop_price: string
  old_unit_price: string
  /** percent, 100 for no discount */
  zekou_price: string
  total_price: string
  cost_price: string
  is_gift: 0 | 1
  wid: number
  warehouse_name: string
  goods_lot_number: string
  quality_control: string
  note: string
  /** where it went when it arrived */
  in_number: { w_name: string; inStorage_number: number }[]
}

/** So many of a unit in base units. Two of a box of three are 0.666667 boxes, and two again. */
export function piecesIn(quantity: number, unit_ratio: number) {
  const pieces = quantity * unit_ratio
  return addNumbers(Math.abs(pieces - Math.round(pieces)) < unit_ratio / 1e6 ? Math.round(pieces) : pieces)
}

type Counted = Pick<PurchaseListLine, 'unit' | 'unit_ratio' | 'base_unit'>

/** The unit in which people count so many of a line: what is no whole box, in pieces. */
export const countedIn = (quantity: number, { unit, unit_ratio, base_unit }: Counted) =>
  Number.isInteger(quantity) || unit_ratio === 1 ? { number: quantity, unit } : { number: piecesIn(quantity, unit_ratio), unit: base_unit }

/** What has gone back of a line and what waits to, in words; empty where nothing has. */
export function returnsOf({ back_number, returning_number, ...line }: PurchaseListLine) {
  const told = (what: string, quantity: number) => {
    const { number, unit } = countedIn(quantity, line)
    return quantity ? `${what} ${number}${unit === line.unit ? '' : unit}` : ''
  }
  return [told('已退数量', back_number), told('退货中', returning_number)].filter(Boolean).join(' · ')
}

/** An order in a list. Amounts are yuan texts. */
export interface PurchaseListRow extends Reviewed, Pick<PurchaseTerms, 'suppliers_id' | 'order_type' | 'suppliers_pay_name' | 'add_time'> {
  id: number
  order_sn: string
  status: PurchaseState
  /** the state's name */
  step: string
  totalAmount: string
  arrears_price: string
  /** the payment form that came to nothing, while nobody has paid anew */
  undone_form?: UndoneForm
  /** what its arrival pays at once, and from which account; empty where it is owed */
  pays: string
  total_num: number
  /** 1 once finance has passed it, and once it has arrived */
  audit_purchase: 0 | 1
  inStorage_status: 0 | 1
  /** 1 while a reset may be asked for */
  refuse_able: 0 | 1
  /** 1 while finance has yet to decide on one */
  reset_waits: 0 | 1
  /** 1 while its writer has it back to change */
  given_back: 0 | 1
  /** why finance refused to reset it */
  refused_reset: string
  /** who asks for a reset that waits or was agreed to, and why */
  reset_reason: string
  /** 1 after finance took its arrival back, until the goods arrive anew; and why that was, also afterwards */
  taken_back: 0 | 1
  refused_arrival: string
  /** who wrote it, and the remark of finance */
  salesman: string
  more: string
  users: { suppliers_id: number; suppliers_name: string; phone: string } | null
  /** how many lines it has: of a very long order, lists have only the first */
  goods_count: number
  goods_info: PurchaseListLine[]
  /** where finance decides: the prices that may be mistyped, in words */
  far_prices?: string
}

/** An order on its details pages. Here the state is the text and the step the number. */
export interface PurchaseDetail extends Omit<PurchaseListRow, 'status' | 'step'>, Omit<PurchaseTerms, 'suppliers_pay_id'> {
  state: PurchaseState
  status: string
  step: number
  /** both the way of payment in words */
  suppliers_pay_id: string
  pay_name: string
  buyer: string
  shipping_name: string
  goods_amount: string
  tax: string
  shipping_fee: string
  audit_user: string
  arrival_user: string
  arrival_time: string
  /** whether finance has checked the arrival; before it, the order's state */
  arrival_status: string
  /** what finance last said to a wish to reset it */
  reset_answer: string
}

/** An order as its editors read it. Here `goods_attr` is the specification's id, and `arrears_price` what the form once sent. */
export interface PurchaseDraft extends Omit<PurchaseTerms, 'pay_way'>, Pick<PurchaseListRow, 'id' | 'order_sn' | 'users' | 'salesman'> {
  buyer: string
  pay_way: number | ''
  shipping_fee: string
  arrears_price: string
  is_plan: '0' | '1'
  goods_info: (Omit<PurchaseListLine, 'goods_attr'> & {
    goods_attr: number
    goods_sn: string
    base_unit: string
    /** what one of the base unit usually costs, is sold for, and came in at last; empty where the goods have gone */
    in_price: string
    retail: string
    came_at: string
    product_id: number
  })[]
}

export const PURCHASE_REVIEW_NAMES = { 1: '采购开单', 2: '采购退货开单', 3: '采购开单申请修改', 4: '采购退货开单申请修改' } as const

/** A purchase document that waits for finance. */
export interface PurchaseReviewRow extends ReviewRow {
  type_name: string
  suppliers_name: string
  /** on an order: its prices that may be mistyped, in words */
  far_prices?: string
}
