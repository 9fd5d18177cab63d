// The road of a repair order. It is that of a sales order, without plans, changes after the review and returns.
import { REPAIR_LINE_FIELDS, REPAIR_TEXTS, type RepairTexts } from '@/contract/repairs'
import { CASH_TYPE, CASH_WAY, ORDER_STATE, type OrderState } from '@/contract/sales-orders'
import type { Bill } from '../books/bills'
import { sellerOf } from '../books/sellers'
import { UNSETTLED } from '../books/settlement'
import { Customers } from '../books/tables/parties'
import { bookTrade } from '../books/trade'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { day, fewAlike, type Field, id, oneOf, price, records as listOf, refuse, required, text, type Values, whole } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { timeOn } from '../core/order-time'
import { refuseUnknown } from '../core/references'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { chosenPoint } from '../delivery/points'
import { readLines } from '../sales-orders/lines'
import { accountOf, amountOf, charge, dueOf, holdLines, shipLines, standingIn, whyNot } from '../sales-orders/sale'
import { type RepairOrder, RepairOrders, RepairPoints } from './tables'

/**
 * One text field for each entry of `REPAIR_TEXTS`. An entry added there is thereby accepted by the
 * form, stored, and shown by the order's detail.
 */
const texts = Object.fromEntries(Object.entries(REPAIR_TEXTS).map(([name, label]) => [name, text(label)]))

/**
 * `writeOrder` spreads most of these into the stored order under the same names, so renaming a
 * field here also renames what is stored.
 */
export const orderFields = {
  id: id('维修单'),
  goods_list: required(fewAlike(listOf(REPAIR_LINE_FIELDS, '商品'), 'goods_id', 'goods_attr'), '商品'),
  shipping_id: required(id('配送方式'), '配送方式'),
  cash_type: oneOf(['1', '2'], '收款类型'),
  cash_way: oneOf(['', '1', '2', '3'], '收款方式'),
  customerid: required(id('客户'), '客户'),
  salesman_id: id('负责维修人'),
  add_time: day('下单时间'),
  repair_address_id: id('维修地点'),
  repair_cost: price('维修费'),
  shipping_fee: price('运费'),
  self_shipping_fee: price('公司承担运费'),
  whether: whole('是否定期保养'),
  ...(texts as Record<keyof RepairTexts, Field<string>>),
}

/** While it waits for finance, or was refused, its writer may change or delete it. */
export const whyClosed = (order: RepairOrder, step = '修改') =>
  order.order_status === ORDER_STATE.waits || order.order_status === ORDER_STATE.refused ? '' : whyNot(order, step)

/**
 * Gives the order if its writer may still touch it, and otherwise refuses with the reason. `step`
 * names the attempted action in that reason.
 */
function undecidedOrder(records: Records, order_id: number, step: string) {
  const order = records.need(RepairOrders, order_id)
  const closed = whyClosed(order, step)
  return closed ? refuse(closed) : order
}

/**
 * Stricter than `undecidedOrder`: the order must stand in exactly this state, which makes each
 * later step possible just once.
 */
const orderIn = (records: Records, order_id: number, state: OrderState, step: string) =>
  standingIn(records.need(RepairOrders, order_id), state, step)

/**
 * How the books of stock, money and trade refer to the order. It needs the stored id, so the order
 * has to exist first.
 */
const billOf = (order: RepairOrder): Bill => ({ kind: 'repairOrder', id: order.id, sn: order.order_sn, party_name: order.customer_name })

/** A new order, or a change of one that waits for finance or was refused. */
export function writeOrder({ records, account }: Booker, request: Values<typeof orderFields>): RepairOrder {
  const { id: order_id, goods_list, customerid: customer_id, ...sent } = request
  const stored = order_id ? undecidedOrder(records, order_id, '修改') : undefined
  chosenPoint(records, sent.shipping_id, stored?.shipping_id)
  refuseUnknown(records, Accounts, '负责维修人', sent.salesman_id, stored?.salesman_id)
  refuseUnknown(records, RepairPoints, '维修点', sent.repair_address_id)

  // Payment at once without a stated way counts as cash. For an order on credit the way and the
  // account number are emptied, even if the form sent them.
  const payment =
    Number(sent.cash_type) === CASH_TYPE.paid
      ? { cash_type: CASH_TYPE.paid, cash_way: sent.cash_way || CASH_WAY.cash, pay_account: sent.pay_account }
      : ({ cash_type: CASH_TYPE.owed, cash_way: '', pay_account: '' } as const)
  if (payment.cash_way === CASH_WAY.draft && !payment.pay_account) refuse('汇票号码不能为空')

  // Repair lines have no place and no gift mark, so both are filled in blank for the `readLines`
  // of sales orders.
  const parts = goods_list.map((line) => ({ ...line, place: '', isgift: '' }))
  // A part's specification may be described in other words than the catalogue's.
  const lines = readLines(records, parts, 0, stored?.lines).map((line, at) => ({ ...line, attr_value: parts[at]!.attr_value }))
  // The old lines let go of their parts before the new ones take theirs, or the order would stand
  // in its own way. Going from 2 pieces to 2.5 and 1 releases 2 and then holds 3.5. The release
  // goes by the stored state, since a refused order has already given its parts back.
  if (stored) holdLines(records, stored.order_status, stored.lines, -1)
  holdLines(records, ORDER_STATE.waits, lines)

  // `payment` follows `sent` to override what the form said. The customer pays for lines, repair
  // and shipping, but `self_shipping_fee` is not added. Two parts at 12.50 and a rate of 90 make
  // 22.50, and with a repair cost of 50 the amount is 72.50, kept as 7250.
  const fields = {
    ...sent,
    ...payment,
    lines,
    customer_id,
    customer_name: records.need(Customers, customer_id).name,
    seller_id: sellerOf(records, { ...sent, customer_id }, account.user_id, stored),
    whether: sent.whether ? 1 : 0,
    add_time: timeOn(sent.add_time, stored?.add_time ?? clock.now()),
    account_id: accountOf(records, payment, stored),
    order_amount: amountOf(lines, sent.repair_cost + sent.shipping_fee),
  }
  // A refused order goes back to waiting when it is changed, and the note of its refusal is
  // emptied. An order that never had a note gets none.
  if (stored)
    return records.edit(RepairOrders, order_id, { ...fields, order_status: ORDER_STATE.waits, audit_note: stored.audit_note && '' })!
  // These are set once, for a new order; a change leaves the number and the settled sums alone.
  const fresh = { order_sn: nextNumber(records, 'WX'), order_status: ORDER_STATE.waits, invoice_no: '', paid_at_once: 0 }
  return records.add(RepairOrders, { ...fields, ...fresh, ...UNSETTLED, user_name: account.user_name })
}

/**
 * Gives the held parts back before the record goes, as its lines are the only account of what was
 * held.
 */
export function removeOrder({ records }: Booker, order_id: number): RepairOrder {
  const order = undecidedOrder(records, order_id, '删除')
  holdLines(records, order.order_status, order.lines, -1)
  records.remove(RepairOrders, order_id)
  return order
}

/**
 * Here the order first counts as money: the customer is charged, or the payment is booked, and the
 * sale enters the trade books. The goods stay held until `shipOrder` takes them out.
 */
export function passOrder(call: Booker, order_id: number): RepairOrder {
  const order = orderIn(call.records, order_id, ORDER_STATE.waits, '审核')
  const { add_time: date, customer_id: party_id, seller_id: salesman_id } = order
  // By these ids the logs tell its parts apart.
  const parts = order.lines.map((line, at) => ({ ...line, id: at + 1 }))
  // What is due is set together with the state, and `charge` below works on this changed order,
  // not on the one read above.
  const passed = call.records.change(RepairOrders, order_id, { ...dueOf(order), lines: parts, order_status: ORDER_STATE.passed })!
  const lines = parts.map((part) => ({ ...part, line_id: part.id }))
  charge(call, billOf(order), passed)
  // The fees are the same two that `writeOrder` added to the amount, so the trade adds up to it:
  // 2250 for lines and 5000 for the repair make 7250. The trade is dated by the order, not by the
  // day of the review.
  bookTrade(call, billOf(order), { date, party_id, salesman_id, lines, fees: order.repair_cost + order.shipping_fee })
  return passed
}

/**
 * Releases the parts while the order read above still says that it waits. It stays in the records,
 * and its writer may change or delete it.
 */
export function refuseOrder({ records }: Booker, order_id: number, audit_note: string): RepairOrder {
  const order = orderIn(records, order_id, ORDER_STATE.waits, '审核')
  holdLines(records, order.order_status, order.lines, -1)
  return records.change(RepairOrders, order_id, { order_status: ORDER_STATE.refused, audit_note })!
}

/**
 * May replace the shipping point that was chosen when the order was written.
 */
export function shipOrder(call: Booker, order_id: number, sent: Pick<RepairOrder, 'shipping_id' | 'invoice_no'>): RepairOrder {
  const order = orderIn(call.records, order_id, ORDER_STATE.passed, '发货')
  chosenPoint(call.records, sent.shipping_id, order.shipping_id)
  // This comes before the change of state: if the stock falls short it refuses, and the order
  // remains passed.
  shipLines(call, billOf(order), order.lines)
  return call.records.change(RepairOrders, order_id, { ...sent, order_status: ORDER_STATE.shipped, send_time: clock.now() })!
}

/**
 * Moves neither goods nor money; both were booked when the order was shipped and passed.
 */
export function completeOrder({ records }: Booker, order_id: number): RepairOrder {
  orderIn(records, order_id, ORDER_STATE.shipped, '完成')
  return records.change(RepairOrders, order_id, { order_status: ORDER_STATE.done })!
}
