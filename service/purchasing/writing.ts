// Writing a purchase order: a new one, a changed one, a plan.
import { CHANGE_WISH } from '@/contract/books'
import { wayOfClassicCode, wayOfCode } from '@/contract/finance'
import { addNumbers, plainNumber, readNumber, sumOf, yuan } from '@/contract/money'
import { ARRIVES, CLASSIC_PAY, PURCHASE_PAY, PURCHASE_STATE, taxOn } from '@/contract/purchasing'
import { purchaseChanged } from '../books/followers'
import { accountFor } from '../books/money'
import { leaveForm, orderKey, UNSETTLED } from '../books/settlement'
import { Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { day, dayAndTime, type Field, given, id, number, oneOf, optional, price, refuse, text, type Values } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { timeOn, timesOfPlan } from '../core/order-time'
import { refuseUnknown } from '../core/references'
import { demand } from '../core/rights'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { chosenPoint } from '../delivery/points'
import { linesOf, readLines, type SentLine, storeLines } from './lines'
import { passOrder, whyClosed } from './road'
import { type PurchaseOrder, PurchaseOrders } from './tables'

/** One of these codes; undefined where none is sent, so that the stored one stays. */
const codeOf =
  <const C extends number>(codes: readonly C[], label: string): Field<C | undefined> =>
  (value, name) => {
    // A code outside the list is refused, such as 4 as an order type. A listed 0 is kept, because
    // `??` passes over undefined and null but not over 0.
    const sent = number(label)(value, name)
    return sent === undefined ? undefined : (codes.find((code) => code === sent) ?? refuse(`${label}不正确`))
  }

/**
 * A missing rate counts as 0, and both 0 and 100 are allowed. The result is text, as the order
 * stores it.
 */
export const taxRate: Field<string> = (value, name) => {
  const rate = number('税率')(value, name) ?? 0
  return rate < 0 || rate > 100 ? refuse('税率应在0到100之间') : plainNumber(rate)
}

/** What forms send beside the goods lines. A key that a form does not send keeps its stored value. */
export const orderFields = {
  suppliers_id: optional(id('供应商')),
  buyer_id: optional(id('采购员')),
  order_type: codeOf([1, 2, 3], '订单类型'),
  tax_rate: optional(taxRate),
  shipping_fee: optional(price('运费')),
  invoice_type: codeOf([0, 1, 2, 3], '发票类型'),
  pay_type: codeOf([1, 2], '付款类型'),
  pay_way: optional(oneOf(['', '1', '2', '3'], '付款方式')),
  pay_account: optional(text('付款账号')),
  suppliers_pay_id: codeOf([0, 1, 2, 3, 4], '支付方式'),
  suppliers_pay_name: optional(text('支付账户')),
  pay_period: optional(day('付款截止时间')),
  add_time: optional(dayAndTime('下单时间')),
  purchase_note: optional(text('备注')),
  bill_marke: optional(text('单据备注')),
  print_title: optional(text('单据抬头')),
  contract_sn: optional(text('合同')),
  contract: optional(text('合同图片')),
  lot_number: optional(text('批号')),
  arrears_price: optional(text('欠款金额')),
  shipping_id: optional(id('配送方式')),
  scm_order_id: optional(id('直采单')),
  is_plan: codeOf([0, 1], '计划单'),
}
type SentOrder = Partial<Values<typeof orderFields>>

/**
 * A new order is stored with these values before the form's fields are laid over it, so that
 * `saveOrder` can treat new and stored orders alike.
 */
const blank = {
  status: PURCHASE_STATE.waits,
  suppliers_id: 0,
  suppliers_name: '',
  goods_names: '',
  buyer_id: 0,
  order_type: ARRIVES.later,
  tax_rate: '0',
  invoice_type: 0,
  pay_type: PURCHASE_PAY.owed,
  pay_way: '',
  pay_account: '',
  suppliers_pay_id: null,
  suppliers_pay_name: '未付款',
  pay_period: '',
  purchase_note: '',
  bill_marke: '',
  print_title: '',
  contract_sn: '',
  contract: '',
  lot_number: '',
  shipping_id: 0,
  scm_order_id: 0,
  stated_arrears: '',
  total_num: 0,
  goods_amount: 0,
  tax: 0,
  shipping_fee: 0,
  order_amount: 0,
  ...UNSETTLED,
  account_id: 0,
  paid_at_once: 0,
  audit_user: '',
  more: '',
  apply_edit: CHANGE_WISH.none,
  arrival_time: '',
  arrival_user: '',
  arrival_checked: 0,
} satisfies Partial<PurchaseOrder>

/**
 * The account is cleared together with the way of paying, so an order that goes back to credit
 * keeps no account that would pay at its arrival.
 */
const ON_CREDIT = { pay_type: PURCHASE_PAY.owed, pay_way: '', pay_account: '', account_id: 0 } as const

/**
 * The terms of payment, from the keys of the classic forms or of the others. Terms that come back as they were stay: their
 * account may have got another name since.
 */
function payment(records: Records, stored: PurchaseOrder, sent: SentOrder): Partial<PurchaseOrder> {
  // The presence of `suppliers_pay_id` decides which keys count. When it is sent, `pay_type`,
  // `pay_way` and `pay_account` are not read at all.
  const { suppliers_pay_id, suppliers_pay_name = '' } = sent
  if (suppliers_pay_id !== undefined) {
    // An empty result leaves the stored terms and `account_id` as they are, without looking the
    // account up by a name it may no longer have.
    if (suppliers_pay_id === stored.suppliers_pay_id && suppliers_pay_name === stored.suppliers_pay_name) return {}
    if (suppliers_pay_id === CLASSIC_PAY.owed) return { ...ON_CREDIT, suppliers_pay_id, suppliers_pay_name: suppliers_pay_name || '欠钱' }
    const account = accountFor(records, { way: wayOfClassicCode(suppliers_pay_id), name: suppliers_pay_name }, '请选择付款账号')
    // The classic choice is stored in the other form's keys as well: cash as way '1' without an
    // account name, the rest as way '3' with the name of the account found.
    const way =
      suppliers_pay_id === CLASSIC_PAY.cash
        ? ({ pay_way: '1', pay_account: '' } as const)
        : ({ pay_way: '3', pay_account: account.pay_name } as const)
    const named = { suppliers_pay_id, suppliers_pay_name: suppliers_pay_name || account.pay_name }
    return { pay_type: PURCHASE_PAY.atArrival, ...way, ...named, account_id: account.id }
  }
  // Keys that were not sent are filled from the order, so a form that sends just a new
  // `pay_account` is compared, and looked up, with the stored way.
  const { pay_type = stored.pay_type, pay_way = stored.pay_way, pay_account = stored.pay_account } = sent
  if (pay_type === stored.pay_type && pay_way === stored.pay_way && pay_account === stored.pay_account) return {}
  // The null classic id marks terms that came by the other keys. A classic form sent later never
  // equals it, so its terms are worked out anew.
  if (pay_type === PURCHASE_PAY.owed) return { ...ON_CREDIT, suppliers_pay_id: null, suppliers_pay_name: blank.suppliers_pay_name }
  const account = accountFor(records, { way: wayOfCode(pay_way), name: pay_account }, '请选择付款账号')
  return {
    pay_type,
    pay_way: pay_way || '1',
    pay_account,
    suppliers_pay_id: null,
    suppliers_pay_name: account.pay_name,
    account_id: account.id,
  }
}

/**
 * The row is added before the form is applied, because the goods lines need the order's id to
 * belong to.
 */
function newOrder({ records, account: { user_id, user_name } }: Booker) {
  const order_sn = nextNumber(records, 'CG')
  return records.add(PurchaseOrders, { ...blank, order_sn, user_id, user_name, add_time: clock.now(), written_at: clock.now() })
}

/** Stores an order, with id 0 a new one, and sends it on its way: a plan, to review, or past it into stock. */
export function saveOrder(call: Booker, order_id: number, sent: SentOrder, goods: SentLine[]): PurchaseOrder {
  const { records } = call
  const stored = order_id ? records.need(PurchaseOrders, order_id) : newOrder(call)
  // For an order that may no longer be changed this gives the reason, which becomes the refusal
  // before lines or terms are touched.
  const closed = whyClosed(stored)
  if (closed) refuse(closed)
  // The payment keys are taken out because `payment` decides them as a group; copied one by one,
  // they could disagree with `account_id`. Time, plan and arrears are handled under their own
  // rules below.
  const { add_time, is_plan, arrears_price, pay_type: _, pay_way: _way, pay_account: _account, ...others } = sent
  const { suppliers_pay_id: _classic, suppliers_pay_name: _name, ...terms } = others
  const fields = given({ ...terms, stated_arrears: arrears_price })
  // The stored values fill in for keys the form left out, so the checks and sums below work with
  // what the order will hold.
  const { suppliers_id, order_type, tax_rate, shipping_fee } = { ...stored, ...fields }
  const wasPlan = stored.status === PURCHASE_STATE.plan
  // A plan stays a plan until a form sends `is_plan` 0; an order becomes one when a form sends 1.
  const plan = is_plan ?? wasPlan
  // Such an order skips the review and goes straight to `passOrder`, so whoever saves it needs the
  // right to review. A plan needs no such right yet, whatever its order type.
  const unreviewed = !plan && order_type === ARRIVES.whenSaved
  if (unreviewed) demand(call, 'purchasing.review')
  const { suppliers_name } = records.need(Suppliers, suppliers_id || refuse('未选中供应商'))
  refuseUnknown(records, Accounts, '采购员', sent.buyer_id, stored.buyer_id)
  chosenPoint(records, sent.shipping_id, stored.shipping_id)
  if (!goods.length) refuse('未配置商品')

  // The key is taken from the order while it still has its old supplier. A new order has supplier
  // 0, so it passes through here too.
  if (suppliers_id !== stored.suppliers_id) leaveForm(records, 'supplier', orderKey(stored))
  // Must be read before `storeLines` replaces them: `readLines` works from the old lines, and the
  // edit at the end is given both sets.
  const linesBefore = linesOf(records, stored.id)
  const lines = readLines(records, goods, linesBefore)
  storeLines(records, stored.id, suppliers_id, lines)
  // The tax rate ends at 100, so twice the goods amount plus freight bounds the whole order. Goods
  // of 1000 yuan with 50 freight are tested as 2050.
  const goods_amount = sumOf(lines, (line) => line.amount)
  // What no field could read any more would spoil every sum.
  if (readNumber(yuan(2 * goods_amount + shipping_fee)) === undefined) refuse('订单金额太大')
  const tax = taxOn(goods_amount, tax_rate)
  // Later keys win, so the computed values replace what `fields` holds. Any save sets the status
  // back to plan or waiting and clears the old decision and the reset wish, so a changed order is
  // decided anew.
  const written = {
    ...fields,
    ...payment(records, stored, sent),
    suppliers_name,
    // Whoever wrote it bought it, unless it names somebody else.
    buyer_id: (fields.buyer_id ?? stored.buyer_id) || stored.user_id,
    goods_names: [...new Set(lines.map((line) => line.goods_name))].join(' '),
    ...(wasPlan ? timesOfPlan(stored, !!plan, add_time) : { add_time: timeOn(add_time, stored.add_time) }),
    total_num: addNumbers(...lines.map((line) => line.quantity)),
    goods_amount,
    tax,
    order_amount: goods_amount + tax + shipping_fee,
    status: plan ? PURCHASE_STATE.plan : PURCHASE_STATE.waits,
    audit_user: '',
    more: '',
    apply_edit: CHANGE_WISH.none,
  }
  // The new lines are read back from the store, so this has to follow `storeLines`.
  const order = records.edit(PurchaseOrders, stored.id, written, linesBefore, linesOf(records, stored.id))!
  purchaseChanged(records, order.id)
  // Passing comes last, when the lines, amounts and payment terms it builds on are stored.
  return unreviewed ? passOrder(call, order.id) : order
}
