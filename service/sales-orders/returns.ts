// Goods of a shipped order that come back: asked for line by line, then agreed to or refused.
import { SHIPPED_ORDER } from '@/contract/delivery'
import { addNumbers, plainNumber, readNumber, toFen, yuan } from '@/contract/money'
import { returnAmount, type ReturnLine, soldPrice } from '@/contract/sales-orders'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'
import { justWritten } from '../core/repeats'
import type { Records } from '../core/store'
import { bookArrears } from '../customers/arrears'
import { markShipment } from '../delivery/shipments'
import { accountNamed } from '../finance/money'
import { moveStock, stockRowOf } from '../warehouses/stock'
import { Warehouses } from '../warehouses/tables'
import { openOf, orderOf, payInto } from './road'
import { FIRST_LINE, type LineReturn, LineReturns, SalesLines, SalesOrders } from './tables'

/** Of a whole order whatever is left comes back at the price it was sold for; a single line says how many and at what price. */
function fileReturn({ records, account }: Booker, sent: ReturnLine, apply_remarke: string) {
  const line = records.get(SalesLines, Number(sent.id) || 0) ?? refuse('没有找到要退的商品')
  const order = orderOf(records, line.order_id)
  const name = `“${line.goods_name}”`
  if (order.order_status < 3) refuse('订单还没有发货，不能退货')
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
  const back_type = whole ? '5' : sent.back_type
  if (back_type !== '1' && back_type !== '5') return refuse('请选择退款类型')
  if (back_type === '1' && amount > order.settled) refuse(`订单只收了${yuan(order.settled)}，退款类型请选“冲抵往来”`)
  if (back_type === '1' && sent.cash_way === '3' && !accountNamed(records, sent.account ?? '')) refuse('请选择付款账号')
  const wid = Number(sent.warehouse_id) || line.wid
  if (!records.get(Warehouses, wid)) refuse('退货仓库不存在')
  const request = { line_id: line.id, quantity, amount, back_type, wid, user_name: account.user_name } as const
  if (justWritten(records, LineReturns, { line_id: line.id, status: 0 }, request)) refuse('这次退货刚刚已经提交')

  records.add(LineReturns, {
    ...request,
    order_id: order.id,
    order_sn: order.order_sn,
    customer_id: order.customer_id,
    customer_name: order.customer_name,
    goods_name: line.goods_name,
    attr_value: line.attr_value,
    price: whole ? line.price : sent.price,
    cash_way: sent.cash_way ?? '',
    account: sent.account ?? '',
    apply_remarke,
    status: 0,
    add_time: clock.now(),
  })
  records.change(SalesLines, line.id, { returning: addNumbers(line.returning, quantity), is_back: 0 })
  return records.change(SalesOrders, order.id, { back_count: order.back_count + 1 })
}

export function fileReturns(call: Booker, lines: ReturnLine[], apply_remarke: string) {
  const filed = lines.map((line) => fileReturn(call, line, apply_remarke))
  if (!filed.some(Boolean)) refuse('没有可以退的商品')
}

/** Order lists know a return by its goods line, finance by its own id. */
const waitingReturns = (records: Records, id: number): LineReturn[] =>
  records.find(LineReturns, { where: id >= FIRST_LINE ? { line_id: id, status: 0 } : { id, status: 0 } })

export function decideReturn(call: Booker, id: number, agrees: boolean) {
  const waiting = waitingReturns(call.records, id)
  if (!waiting.length) refuse('没有待处理的退货申请')
  for (const request of waiting) {
    const { line_id, quantity } = request
    const line = call.records.get(SalesLines, line_id)!
    call.records.change(SalesLines, line_id, {
      returning: addNumbers(line.returning, -quantity),
      returned: addNumbers(line.returned, agrees ? quantity : 0),
      is_back: agrees ? 1 : -1,
    })
    call.records.change(LineReturns, request.id, { status: agrees ? 1 : -1 })
    if (!agrees) continue
    takeBack(call, request)
    markShipment(call.records, SHIPPED_ORDER.sales, request.order_id, 'returned')
  }
}

/** The goods go back on the shelf; their price is set off or paid back. */
function takeBack(call: Booker, { order_id, line_id, quantity, amount, back_type, wid, cash_way, account }: LineReturn) {
  const { records } = call
  const line = records.get(SalesLines, line_id)!
  const order = orderOf(records, order_id)
  const { order_sn: bill_sn, customer_id } = order
  const row = stockRowOf(records, { wid, gid: line.goods_id, goods_attr: line.goods_attr })
  const lot_id = wid === line.wid ? line.lot_id : 0
  moveStock(call, { stock_id: row.id, lot_id, quantity, bill_type: 1, bill_id: order_id, bill_sn })
  const returned = order.returned + amount
  bookArrears(call, customer_id, -amount, { reason: '销售退货', bill_sn })
  if (back_type === '5') {
    records.change(SalesOrders, order_id, { returned, open: openOf({ ...order, returned }) })
    return
  }
  if (amount > order.settled) refuse(`订单只收了${yuan(order.settled)}，不能退还现款`)
  const settled = order.settled - amount
  bookArrears(call, customer_id, amount, { reason: '退还现款', bill_sn })
  payInto(call, { order_sn: bill_sn, cash_way, pay_account: account }, -amount, '销售退货退款')
  records.change(SalesOrders, order_id, { returned, settled, open: openOf({ ...order, returned, settled }) })
}
