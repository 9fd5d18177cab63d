// Goods of a shipped order that come back: asked for line by line, then agreed to or refused.
import { CHANGE_WISH, closedText, DECISION } from '@/contract/books'
import { SHIPPED_ORDER } from '@/contract/delivery'
import { wayOfCode } from '@/contract/finance'
import { addNumbers, plainNumber, readNumber, sumOf, toFen, yuan } from '@/contract/money'
import { isShipped, ORDER_STATE, REFUND, returnAmount, type ReturnLine, soldPrice } from '@/contract/sales-orders'
import type { Bill } from '../books/bills'
import { goodsCameBack } from '../books/followers'
import { accountFor } from '../books/money'
import { bookRefund, type Refund, refundText, refuseMoreThanPaid, SET_OFF, slackOf, worthBack } from '../books/returns'
import { orderKey } from '../books/settlement'
import { customer } from '../books/sides'
import { placeOf, stockRowOf } from '../books/stock'
import { Warehouses } from '../books/tables/stock'
import { bookTrade, bringBack, noEarlier } from '../books/trade'
import { unbook } from '../books/undo'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { isAllBack, markReturned, shipmentOf } from '../delivery/shipments'
import { linesOf } from './lines'
import { billOf, goodsLeftOf, orderOf } from './road'
import { FIRST_LINE, type LineReturn, LineReturns, type SalesLine, SalesLines, SalesOrders } from './tables'
import { updateWarranties } from './warranties'

/** Of a whole order whatever is left comes back at the price it was sold for; a single line says how many and at what price. */
function fileReturn({ records, account }: Booker, sent: ReturnLine, apply_remarke: string) {
  const line = records.get(SalesLines, Number(sent.id) || 0) ?? refuse('没有找到要退的商品')
  const order = orderOf(records, line.order_id)
  const name = `“${line.goods_name}”`
  if (!isShipped(order.order_status)) refuse('订单还没有发货，不能退货')
  const sold = { shop_price: line.price, zekou: line.rate, back_number: addNumbers(line.returned, line.returning) }
  const left = addNumbers(line.quantity, -sold.back_number)
  const whole = sent.back_type === undefined
  if (whole && left <= 0) return
  const quantity = whole ? left : Number(plainNumber(sent.quantity))
  if (quantity <= 0) refuse(`请输入${name}的退货数量`)
  if (quantity > left) refuse(`${name}最多还能退${plainNumber(left)}`)
  if (!whole && (readNumber(sent.price) ?? -1) < 0) refuse(`请输入${name}的退货单价`)
  if (!whole && toFen(sent.price) > soldPrice(sold)) refuse(`${name}的退货单价不能高于成交价${yuan(soldPrice(sold))}`)
  const amount = returnAmount(sold, quantity, whole ? undefined : sent.price)
  const back_type = whole ? REFUND.setOff : sent.back_type
  if (back_type !== REFUND.paidBack && back_type !== REFUND.setOff) return refuse('请选择退款类型')
  const paidBack = back_type === REFUND.paidBack
  const asked = records.find(LineReturns, { where: { order_id: order.id, status: DECISION.waits } })
  if (paidBack) refuseMoreThanPaid(records, 'customer', [{ ...orderKey(order), worth: amount + sumOf(asked, paidBackBy) }])
  const account_id = paidBack ? accountFor(records, { way: wayOfCode(sent.cash_way ?? ''), name: sent.account }, '请选择付款账号').id : 0
  if (sent.warehouse_id === '') refuse(`请选择${name}的退货仓库`)
  const wid = Number(sent.warehouse_id) || placeOf(records, line.wid)
  if (!records.get(Warehouses, wid)) refuse('没有找到退货仓库')

  records.add(LineReturns, {
    line_id: line.id,
    quantity,
    amount,
    back_type,
    wid,
    user_name: account.user_name,
    order_id: order.id,
    order_sn: order.order_sn,
    customer_id: order.customer_id,
    customer_name: order.customer_name,
    goods_name: line.goods_name,
    attr_value: line.attr_value,
    price: whole ? line.price : sent.price,
    cash_way: sent.cash_way ?? '',
    account: sent.account ?? '',
    account_id,
    apply_remarke,
    status: DECISION.waits,
    apply_edit: CHANGE_WISH.none,
    add_time: clock.now(),
  })
  // Whoever agrees by the line agrees to all that waits there.
  records.edit(SalesLines, line.id, { returning: addNumbers(line.returning, quantity), is_back: DECISION.waits })
  return records.change(SalesOrders, order.id, { back_count: order.back_count + 1 })
}

export function fileReturns(call: Booker, lines: ReturnLine[], apply_remarke: string) {
  const filed = lines.map((line) => fileReturn(call, line, apply_remarke))
  if (!filed.some(Boolean)) refuse('没有可以退的商品')
}

/** Order lists know a return by its goods line, finance by its own id. */
const waitingReturns = (records: Records, id: number): LineReturn[] =>
  records.find(LineReturns, { where: id >= FIRST_LINE ? { line_id: id, status: DECISION.waits } : { id, status: DECISION.waits } })

/** Returns what is paid back in money, in words: whoever agrees may have to count it out. */
export function decideReturn(call: Booker, id: number, agrees: boolean, answer = ''): string[] {
  const waiting = waitingReturns(call.records, id)
  if (!waiting.length) refuse('没有待处理的退货申请')
  const decision = agrees ? DECISION.passed : DECISION.refused
  const told: string[] = []
  for (const request of waiting) {
    const { line_id, quantity } = request
    const line = call.records.get(SalesLines, line_id)!
    call.records.change(LineReturns, request.id, { status: decision, answer })
    call.records.change(SalesLines, line_id, {
      returning: addNumbers(line.returning, -quantity),
      returned: addNumbers(line.returned, agrees ? quantity : 0),
      is_back: waitingReturns(call.records, line_id).length ? DECISION.waits : decision,
    })
    if (!agrees) continue
    bookReturn(call, request)
    noteReturn(call.records, request.order_id)
    const refund = refundText(call.records, 'customer', request, () => refundOf(request), billOfReturn(request))
    if (refund !== SET_OFF) told.push(refund)
  }
  return told
}

/** Nobody can confirm that an order arrived of which all has come back: it has ended, until such a return is undone. */
function endReturned(records: Records, id: number, lines: SalesLine[]) {
  const { order_status } = orderOf(records, id)
  const isBack = isAllBack(lines)
  if (isBack && order_status === ORDER_STATE.shipped) records.change(SalesOrders, id, { order_status: ORDER_STATE.done })
  if (!isBack && order_status === ORDER_STATE.done && shipmentOf(records, SHIPPED_ORDER.sales, id)?.received_time === '')
    records.change(SalesOrders, id, { order_status: ORDER_STATE.shipped })
}

export function noteReturn(records: Records, order_id: number) {
  const lines = linesOf(records, order_id)
  endReturned(records, order_id, lines)
  markReturned(records, SHIPPED_ORDER.sales, order_id, lines)
  updateWarranties(records, lines)
  goodsCameBack(records, order_id)
}

const paidBackBy = ({ back_type, amount }: LineReturn) => (back_type === REFUND.paidBack ? amount : 0)

/** Each return books by itself, under the number of its order. */
export const billOfReturn = ({ id, order_sn, customer_name }: LineReturn): Bill => ({
  kind: 'salesLineReturn',
  id,
  sn: order_sn,
  party_name: customer_name,
})

export const refundOf = ({ order_id, amount, account_id }: LineReturn): Refund => ({
  amount,
  account_id,
  of: [{ ...orderKey({ id: order_id }), worth: amount }],
})

/** The goods go back on the shelf at what they had cost; their price is set off or paid back. */
function bookReturn(call: Booker, asked: LineReturn) {
  const { records } = call
  const { order_id, line_id, customer_id, quantity, wid } = asked
  const line = records.get(SalesLines, line_id)!
  const order = orderOf(records, order_id)
  const stays = linesOf(records, order_id).some((each) => each.returned < each.quantity)
  const amount = worthBack({ worth: asked.amount, slack: slackOf(line) }, goodsLeftOf(order), stays)
  const request = records.change(LineReturns, asked.id, { amount })!
  const bill = billOfReturn(request)

  const stock_id = stockRowOf(records, { wid, gid: line.goods_id, goods_attr: line.goods_attr }).id
  const sold = { sale: billOf(order), line_id, goods_attr: line.goods_attr, quantity, back: addNumbers(line.returned, -quantity) }
  const moved = bringBack(call, bill, [sold], { stock_id, quantity, amount, line_id })
  const lines = [{ line_id, stock_id, quantity, amount, cost: moved.value }]
  const date = noEarlier(request.add_time, order.add_time)
  bookTrade(call, bill, { date, party_id: customer_id, salesman_id: order.seller_id, lines })
  const refund = refundOf(request)
  if (request.account_id) refuseMoreThanPaid(records, 'customer', refund.of)
  bookRefund(call, bill, customer(customer_id), refund)
}

/** Takes an agreed return out of the books and closes it. Nobody can edit it, so the goods are asked back anew. */
export function closeReturn(call: Booker, request: LineReturn) {
  const { records } = call
  const { order_id, line_id, quantity } = request
  const line = records.get(SalesLines, line_id)!
  const refund = refundText(records, 'customer', request, () => refundOf(request), billOfReturn(request))
  // The customer still has the money: entered anew as set off, the goods would bring it twice.
  const remark = refund === SET_OFF ? '' : `客户已拿到${refund}，重新录入时仍选“退还现款”`
  unbook(call, billOfReturn(request), '撤回退货')
  records.change(LineReturns, request.id, { status: DECISION.refused, answer: closedText(remark) })
  const is_back = records.first(LineReturns, { line_id, status: [DECISION.waits, DECISION.passed] }, ['status'])?.status ?? null
  records.change(SalesLines, line_id, { returned: addNumbers(line.returned, -quantity), is_back })
  noteReturn(records, order_id)
}
