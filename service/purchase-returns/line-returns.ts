// Lines of an arrived order that go back: asked for by the buyer, and booked on the order when finance agrees.
import { DECISION } from '@/contract/books'
import { wayOfCode } from '@/contract/finance'
import { addNumbers, plainNumber, readNumber, sumOf } from '@/contract/money'
import type { PurchaseReturnRequestLine } from '@/contract/purchase-returns'
import { PURCHASE_STATE, taxOn } from '@/contract/purchasing'
import { REFUND } from '@/contract/sales-orders'
import type { Bill } from '../books/bills'
import { accountFor } from '../books/money'
import { bookRefund, type Refund, refuseMoreThanPaid, slackOf, worthBack } from '../books/returns'
import { orderKey } from '../books/settlement'
import { supplier } from '../books/sides'
import { shelfOf } from '../books/stock'
import { bookTrade, noEarlier } from '../books/trade'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { oneOf, refuse } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import { baseUnits, goodsLeftOf, linesOf } from '../purchasing/lines'
import { type PurchaseLine, PurchaseLines, type PurchaseOrder, PurchaseOrders } from '../purchasing/tables'
import { countOnPurchases, sendBack } from './bought'
import { type PurchaseLineReturn, PurchaseLineReturns } from './tables'

const refundKind = oneOf(['', REFUND.paidBack, REFUND.setOff], '退款类型')
const payWay = oneOf(['', '1', '2', '3'], '付款方式')

/** Each return takes up where the one before ended, so that all of them add up to the order's lines and tax to the fen. */
function priced(records: Records, order: PurchaseOrder, line: PurchaseLine, quantity: number) {
  const worth = (some: number) => Math.round((line.amount * some) / line.quantity)
  const amount = worth(addNumbers(line.returned, quantity)) - worth(line.returned)
  const agreed = records.find(PurchaseLineReturns, { where: { order_id: order.id, status: DECISION.passed } })
  const before = sumOf(agreed, (each) => each.amount)
  const tax = taxOn(before + amount, order.tax_rate) - taxOn(before, order.tax_rate)
  const stays = linesOf(records, order.id).some((each) => addNumbers(each.returned, each.id === line.id ? quantity : 0) < each.quantity)
  const all = worthBack({ worth: amount + tax, slack: slackOf(line) }, goodsLeftOf(order), stays)
  return { amount: all - tax, tax }
}

export const refundOf = ({ order_id, amount, tax, account_id }: PurchaseLineReturn): Refund => ({
  amount: amount + tax,
  account_id,
  of: [{ ...orderKey({ id: order_id }), worth: amount + tax }],
})

const paidBackBy = ({ account_id, amount, tax }: PurchaseLineReturn) => (account_id ? amount + tax : 0)

/** `id` is the order, or its one line. Lines with the quantity 0 stay. Returns the number of the request. */
export function fileReturns({ records, account }: Booker, id: number, sent: PurchaseReturnRequestLine[], apply_remarke: string) {
  const wanted = sent.filter(({ back_number }) => readNumber(back_number) !== 0)
  if (!wanted.length) refuse('没有可以退的商品')
  const lineOf = (each: PurchaseReturnRequestLine) => records.need(PurchaseLines, Number(each.id) || 0, '没有找到要退的商品')
  const order = records.need(PurchaseOrders, lineOf(wanted[0]!).order_id)
  if (order.status !== PURCHASE_STATE.arrived) refuse('采购单还没有入库，不能退货')
  const order_sn = nextNumber(records, 'CT')

  for (const each of wanted) {
    const line = lineOf(each)
    if (line.order_id !== order.id || (id !== order.id && id !== line.id)) refuse('退货商品不属于这张采购单')
    const quantity = Number(plainNumber(each.back_number))
    if (baseUnits(line, quantity) <= 0) refuse(`请输入“${line.goods_name}”的退货数量`)
    countOnPurchases(records, [{ line_id: line.id, quantity }], { to: 'returning' })
    const paidBack = refundKind(each.back_type, 'back_type') === REFUND.paidBack
    const choice = { way: wayOfCode(payWay(each.pay_type, 'pay_type')), name: each.back_pay_accout }
    records.add(PurchaseLineReturns, {
      order_sn,
      status: DECISION.waits,
      order_id: order.id,
      line_id: line.id,
      quantity,
      ...priced(records, order, line, quantity),
      account_id: paidBack ? accountFor(records, choice, '请选择付款账号').id : 0,
      apply_remarke,
      user_name: account.user_name,
      add_time: clock.now(),
    })
  }

  const waiting = records.find(PurchaseLineReturns, { where: { order_id: order.id, status: DECISION.waits } })
  if (waiting.some((each) => each.order_sn === order_sn && paidBackBy(each)))
    refuseMoreThanPaid(records, 'supplier', [{ ...orderKey(order), worth: sumOf(waiting, paidBackBy) }])
  return order_sn
}

export function decideReturn(call: Booker, id: number, agrees: boolean, answer = ''): PurchaseLineReturn {
  const { records } = call
  const asked = records.need(PurchaseLineReturns, id)
  if (asked.status !== DECISION.waits) refuse('这个申请已经处理过')
  const booked = agrees ? book(call, asked) : {}
  countOnPurchases(records, [asked], { from: 'returning', to: agrees ? 'returned' : undefined })
  return records.change(PurchaseLineReturns, id, { ...booked, answer, status: agrees ? DECISION.passed : DECISION.refused })!
}

/** The goods leave the warehouses that they came to; their price and tax are set off or paid back. */
function book(call: Booker, asked: PurchaseLineReturn) {
  const { records } = call
  const [order, line] = [records.need(PurchaseOrders, asked.order_id), records.need(PurchaseLines, asked.line_id)]
  const { suppliers_id } = order
  const { amount, tax } = priced(records, order, line, asked.quantity)
  const bill: Bill = { kind: 'purchaseLineReturn', id: asked.id, sn: asked.order_sn, party_name: order.suppliers_name }
  const quantity = baseUnits(line, asked.quantity)
  const rows = line.arrived.map(({ stock_id }) => shelfOf(records, stock_id, line.goods_id, line.goods_attr))
  const from = { of: [{ bought: line, pieces: quantity }], rows }
  const lines = sendBack(call, bill, { line_id: line.id, quantity, amount, ...from })
  const date = noEarlier(asked.add_time, order.add_time)
  bookTrade(call, bill, { date, party_id: suppliers_id, salesman_id: order.buyer_id, lines, fees: tax })
  const refund = refundOf({ ...asked, amount, tax })
  if (asked.account_id) refuseMoreThanPaid(records, 'supplier', refund.of)
  bookRefund(call, bill, supplier(suppliers_id), refund)
  return { amount, tax }
}
